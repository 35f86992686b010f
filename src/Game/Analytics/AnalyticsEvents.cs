using Bistro.Engine;
using Bistro.Game.Platform;

namespace Bistro.Game.Analytics;

/// <summary>
/// Base of what a feature reports: one class in the feature's folder, one method an event.
/// An event that can't be built is lost, and nothing else happens: reports never disturb the game.
/// </summary>
public abstract class AnalyticsEvents : Asset
{
    public AnalyticsManager AnalyticsManager = null!;
    public AttributionService AttributionService = null!;

    /// <summary>The parameter that most events carry.</summary>
    protected (string Name, EventValue Value) Level => ("level", AnalyticsManager.CalculateLevelWithArena());

    protected void Send(string name) => AnalyticsManager.CheckSdkInitAndSendOrStoreEvent(name, null);

    protected void Send(string name, Func<(string Name, EventValue Value)[]> parameters) =>
        Guard(() => AnalyticsManager.CheckSdkInitAndSendOrStoreEvent(name, parameters()));

    /// <summary>Tells the attribution service, which takes events from the very start.</summary>
    protected void Attribute(string name, Func<(string Name, EventValue Value)[]>? values = null) =>
        Guard(() => AttributionService.SendEvent(name, values?.Invoke()));

    /// <summary>For reports that work something out before they send.</summary>
    protected static void Guard(Action report)
    {
        try { report(); }
        catch (Exception exception) { Log.Error(exception, "Analytics"); }
    }
}
