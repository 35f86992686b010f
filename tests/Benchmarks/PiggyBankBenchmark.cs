using Bistro.Game.Shop;

namespace Bistro.Benchmarks;

/// <summary>Measures the energy that flies into the piggy bank, as often as automatic spins can send it. Nothing is drawn.</summary>
public static class PiggyBankBenchmark
{
    /// <summary>How many frames the slot machine waits for the flying energy before it spins again.</summary>
    private const int FramesBetweenSpins = 57;

    public static void Run()
    {
        using var game = Bench.NewGame();
        var (piggy, icon, flights) =
            (game.Assets.Get<PiggyBankConfig>(), new PiggyBankIcon(), new PiggyBankAnimationController());
        (piggy.IsAvailable, piggy.PiggySize, piggy.FillAmount, piggy.NewFill) = (true, 100, 60, 1);
        game.Preferences.SetProtected(PiggyBankConfig.IntroShownKey, true);
        game.Scenes.Persistent.Children.Add(icon, flights);
        icon.ShowSpecificIcons();

        int frames = 0;
        Measure.Run("a frame with energy flying to the piggy (at most 4 ms)", Frame);
        long before = GC.GetTotalMemory(forceFullCollection: true);
        for (int i = 0; i < 1000 * FramesBetweenSpins; i++) Frame();
        long grown = GC.GetTotalMemory(forceFullCollection: true) - before;
        Measure.Print("1,000 fillings of the piggy (at most 3 particles)", $"{flights.ParticlePool.Count} particles, {grown} bytes kept");

        void Frame()
        {
            if (frames++ % FramesBetweenSpins == 0) flights.CheckProgress();
            game.Frame(1 / 60.0);
        }
    }
}
