using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Platform;

namespace Bistro.Game.Analytics;

/// <summary>Starts the analytics service and tells whether it can be used.</summary>
public sealed class FirebaseManager : Component
{
    public AnalyticsService AnalyticsService = null!;
    public BoolVariable IsFirebaseInitialized = null!;
    public GameEvent FirebaseInitializationFinished = null!;

    protected override void Start()
    {
        IsFirebaseInitialized.Value = false;
        AnalyticsService.CheckAndFixDependencies(isUsable =>
        {
            IsFirebaseInitialized.Value = isUsable;
            FirebaseInitializationFinished.Raise();
            if (!isUsable) Log.Write("The analytics service is unavailable", "Analytics");
        });
    }
}
