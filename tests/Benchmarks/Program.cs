using Bistro.Benchmarks;
using SkiaSharp;

SKGraphics.Init();

// "-- restaurants" measures the pictures of all levels alone, as their memory can only be told in a process that has done nothing else.
if (args is ["restaurants"])
{
    RestaurantBenchmark.Run();
    return;
}

// "-- map" measures only the map, and so takes only seconds.
if (args is ["map"])
{
    MapBenchmark.Run();
    return;
}

// The whole game comes first, while nothing is loaded or compiled yet. "-- whole" stops after it.
WholeGameBenchmark.Run();
if (args is ["whole"]) return;

// These measure the parts of the game. To measure something new, call Measure.Run("what", () => one run of it).
DrawingBenchmark.Run();
MotionBenchmark.Run();
ListBenchmark.Run();
MapBenchmark.Run();
LiveEventBenchmark.Run();
AnalyticsBenchmark.Run();
PagesBenchmark.Run();
PearlGameBenchmark.Run();
PiggyBankBenchmark.Run();
ChefBenchmark.Run();
CardBenchmark.Run();
ChestBenchmark.Run();
CoinSlotBenchmark.Run();
CompetitionBenchmark.Run();
ConnectionBenchmark.Run();
DevSceneBenchmark.Run();
EagleGameBenchmark.Run();
FriendsBenchmark.Run();
TeamChatBenchmark.Run();
GridGameBenchmark.Run();
RestaurantBenchmark.Run();
RewardBenchmark.Run();
ShopBenchmark.Run();
SpinBenchmark.Run();
TrailBenchmark.Run();
TeamServerBenchmark.Run();
TutorialBenchmark.Run();
WildBenchmark.Run();
RaidBenchmark.Run();
WorldBenchmark.Run();
