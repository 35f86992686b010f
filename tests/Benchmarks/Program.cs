using Bistro.Benchmarks;

// What the parts of the game cost. A new line: Measure.Run("what", () => one run of it).
DrawingBenchmark.Run();
MotionBenchmark.Run();
ListBenchmark.Run();
LiveEventBenchmark.Run();
AnalyticsBenchmark.Run();
PagesBenchmark.Run();
PearlGameBenchmark.Run();
PiggyBankBenchmark.Run();
ChefBenchmark.Run();
CardBenchmark.Run();
ChestBenchmark.Run();
CoinSlotBenchmark.Run();
ConnectionBenchmark.Run();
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
