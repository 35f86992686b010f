using Bistro.Engine;
using Bistro.Game.Analytics;
using Bistro.Game.Framework;

namespace Bistro.Game.LiveOps;

public sealed class LiveEventAnalytics : AnalyticsEvents
{
    public LiveEventConfig LiveEventConfig = null!;
    public LongVariable PlayerCoin = null!;
    public IntVariable PlayerEnergy = null!;

    private (string, EventValue)[] Event =>
    [
        ("id", LiveEventConfig.ConfigId), ("event_name", LiveEventConfig.Code), Level,
        ("mission_number", LiveEventConfig.CurrentMissionIndex), ("mission_limit", LiveEventConfig.Missions.Count),
        ("remaining_time", LiveEventConfig.CountdownData.EndTime),
    ];

    public void LiveEventProgress() => Send("live_event_progress",
        () => [.. Event, ("progress_number", LiveEventConfig.CurrentPoint), ("progress_limit", LiveEventConfig.GetCurrentPointGoal())]);

    [Hears("LiveEventMissionAccomplished")]
    public void LiveEventMission() =>
        Send("live_event_mission", () => [.. Event, ("coin", PlayerCoin.Value), ("energy", PlayerEnergy.Value)]);
}
