using Bistro.Game.Connection;
using Bistro.Game.Slot;

namespace Bistro.Game.Analytics;

/// <summary>Adds the reports about how the game is used.</summary>
public sealed class AnalyticsFeature : Feature
{
    /// <summary>
    /// Reports about screens. The object is created with this feature, so that it hears events from the start of the game.
    /// </summary>
    public ScreenAnalytics ScreenAnalytics = null!;
    public StartAnalytics StartAnalytics = null!;
    public LoginAnalytics LoginAnalytics = null!;
    public NetworkAnalytics NetworkAnalytics = null!;
    public SpinAnalytics SpinAnalytics = null!;

    protected override void Declare()
    {
        InEveryScene<FirebaseManager>();
        InEveryScene<FPSCalculator>();
        Game.MemoryRanLow = StartAnalytics.OnLowMemory;
    }
}
