using Bistro.Engine;
using Bistro.Game.Analytics;
using Bistro.Game.Framework;

namespace Bistro.Game.LiveOps;

public sealed class LiveEventAnalytics : AnalyticsEvents
{
    public LiveEventConfig LiveEventConfig = null!;
    public LongVariable PlayerCoin = null!;
    public IntVariable PlayerEnergy = null!;

    private (string, EventValue) Id => ("id", LiveEventConfig.ConfigId);
    private (string, EventValue) EventName => ("event_name", LiveEventConfig.Code);
    private (string, EventValue) EndTime => ("remaining_time", LiveEventConfig.CountdownData.EndTime);

    private (string, EventValue)[] Mission =>
        [("mission_number", LiveEventConfig.CurrentMissionIndex), ("mission_limit", LiveEventConfig.Missions.Count)];

    public void LiveEventProgress() => Send("live_event_progress", () =>
    [
        Id, EventName, Level, .. Mission, EndTime,
        ("progress_number", LiveEventConfig.CurrentPoint), ("progress_limit", LiveEventConfig.GetCurrentPointGoal()),
    ]);

    [Hears("LiveEventMissionAccomplished")]
    public void LiveEventMission() => Send("live_event_mission",
        () => [Level, EventName, .. Mission, ("coin", PlayerCoin.Value), ("energy", PlayerEnergy.Value), EndTime, Id]);
}
