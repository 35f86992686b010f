using Bistro.Engine;
using Bistro.Game.Platform;

namespace Bistro.Game.Analytics;

/// <summary>
/// Base of the classes that report events to the analytics service. Each feature has its own, with a method for each event. An error in a
/// report is logged and loses the event, but never disturbs the game.
/// </summary>
public abstract class AnalyticsEvents : Asset
{
    public AnalyticsManager AnalyticsManager = null!;
    public AttributionService AttributionService = null!;

    /// <summary>The player's level, a parameter that most events have.</summary>
    protected (string Name, EventValue Value) Level => ("level", AnalyticsManager.CalculateLevelWithArena());

    protected void Send(string name) => AnalyticsManager.CheckSdkInitAndSendOrStoreEvent(name, null);

    protected void Send(string name, Func<(string Name, EventValue Value)[]> parameters) =>
        Guard(() => AnalyticsManager.CheckSdkInitAndSendOrStoreEvent(name, parameters()));

    /// <summary>Reports an event to the attribution service, which accepts events from the start of the game.</summary>
    protected void Attribute(string name, Func<(string Name, EventValue Value)[]>? values = null) =>
        Guard(() => AttributionService.SendEvent(name, values?.Invoke()));

    /// <summary>Runs a report and logs its errors. For reports that have to work something out before they send.</summary>
    protected static void Guard(Action report)
    {
        try { report(); }
        catch (Exception exception) { Log.Error(exception, "Analytics"); }
    }
}
