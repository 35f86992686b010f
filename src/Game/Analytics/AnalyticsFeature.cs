using Bistro.Game.Connection;
using Bistro.Game.Slot;

namespace Bistro.Game.Analytics;

/// What the game reports about itself.
public sealed class AnalyticsFeature : Feature
{
    /// Named here so that they hear their events from the start.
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
