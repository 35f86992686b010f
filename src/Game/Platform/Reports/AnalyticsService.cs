using Bistro.Game.Analytics;

namespace Bistro.Game.Platform;

/// <summary>Stands in for analytics and crash reports by writing everything that they would get into the journal.</summary>
public sealed class AnalyticsService : StandIn
{
    public EventJournal EventJournal = null!;

    public void CheckAndFixDependencies(Action<bool> answer) => Later(() => answer(!Fails(ServiceFault.AnalyticsStart)));

    public void LogEvent(string name, (string Name, EventValue Value)[]? parameters) => EventJournal.Add("analytics", name, parameters);

    public void SetUserId(string id) => EventJournal.Add("analytics", "user_id", [("id", id)]);

    public void SetUserProperty(string name, string value) => EventJournal.Add("analytics", "user_property", [(name, value)]);

    public void SetCrashUserId(string id) => EventJournal.Add("crash", "user_id", [("id", id)]);
}
