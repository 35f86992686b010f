/*
 * Plays the opening of ten chests from start to end, with a listener in the server's place that
 * fills in the rewards whenever the controller asks for a chest. The loop taps and plays frames
 * until the controller's flag says that the show is over. Frame times come from that loop, the
 * memory counts from the listener.
 */
using Bistro.Engine;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Benchmarks;

/// <summary>Measures the opening of ten chests with twelve cards each, which is the longest show of its kind. Nothing is drawn.</summary>
public static class ChestBenchmark
{
    private const int Chests = 10, CardsInChest = 12, FramesBetweenTaps = 45;

    public static void Run()
    {
        using var game = Bench.NewGame();
        OpenChests(game);
    }

    private static void OpenChests(GameHost game)
    {
        var controller = new ChestOpeningController();
        game.Scenes.Persistent.Children.Add(controller, new PanelHandlerTopBar(), new RewardParticleHandler());
        var afterEachChest = new List<(int Objects, long Bytes)>();
        new GameEventListener(controller.RequestOpenPendingChest, () =>
        {
            // Counts before answering, so entry 0 precedes the first chest and entry 1 shows what
            // that chest has left.
            afterEachChest.Add((Count(game.Scenes.Persistent), GC.GetTotalMemory(forceFullCollection: true)));
            Answer(controller);
        }).Enable();
        controller.PendingChestRewardsToBeCollected.Set(
            [.. Enumerable.Range(0, Chests).Select(i => new PlayerChestDto { Id = $"{i}", Type = 3 })]);
        controller.ResponseGetAllPendingChests();

        var reveal = controller.Object.GetAll<ChestCardReveal>().Single();
        var times = new List<double>(20_000);
        while (controller.IsChestOpeningActive.Value)
        {
            double start = Measure.Milliseconds;
            // The number of times noted is the number of frames played, so taps fall on frames 0,
            // 45, 90 and so on, 0.75 seconds apart in game time.
            if (times.Count % FramesBetweenTaps == 0) reveal.OnPointerDown();
            game.Frame(1 / 60.0);
            times.Add(Measure.Milliseconds - start);
        }
        times.Sort();
        // The last entry is taken when the tenth chest is requested, so the difference covers
        // chests two to nine.
        var (second, last) = (afterEachChest[1], afterEachChest[^1]);
        Measure.Print("a frame of 10 chests of 12 cards (at most 4 ms)",
            $"{times[times.Count / 2]:0.000} ms, 99 of 100 under {times[times.Count * 99 / 100]:0.000} ms");
        Measure.Print("  what stays after the first chest (nothing)",
            $"{last.Objects - second.Objects} objects, {(last.Bytes - second.Bytes) / 1024} KB");
    }

    /// <summary>Answers the request to open a chest, as the server would.</summary>
    private static void Answer(ChestOpeningController controller)
    {
        // The chest to open serves as an index into the list.
        controller.PendingChestRewardsToBeCollected.ChestRewardsList[controller.ChestIdToOpen.Value].ContainedRewards
            .AddRange([new("coin", 250_000), new("energy", 12)]);
        // Since 9 and 7 share no factor, the names repeat only after 63 cards: card 0 is "1_1",
        // card 7 "8_1", card 9 "1_3".
        controller.PendingCardRewardsToBeCollected.Set(
            Enumerable.Range(0, CardsInChest)
                .Select(i => new CollectedCardDto { Name = $"{i % 9 + 1}_{i % 7 + 1}", Star = 5, IsNew = true }));
        // Comes last, because the rewards must be in place when the controller hears of the reply.
        controller.ResponseOpenChestWithId();
    }

    private static int Count(SceneObject root) => 1 + root.Children.Sum(Count);
}
