using Bistro.Game.Connection;
using Bistro.Game.Slot;

namespace Bistro.Game.Analytics;

/// <summary>What the game reports about itself.</summary>
public sealed class AnalyticsFeature : Feature
{
    /// <summary>Named here so that they hear their events from the start.</summary>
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
