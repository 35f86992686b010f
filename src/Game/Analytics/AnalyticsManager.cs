using System.Globalization;
using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Analytics;

/// What the game reports about itself. Every feature adds its events here, named as the analytics service knows them.
/// Events that come before the service has started wait for it.
public sealed class AnalyticsManager : Asset
{
    private const int MostWaiting = 201;
    private const int LongestText = 100;

    public BoolVariable IsFirebaseInitialized = null!;
    public IntVariable PlayerLevel = null!;

    private readonly Queue<AnalyticsEvent> waiting = new();
    private bool hasFailed;

    /// Where the events go. This program has no analytics service: they are lines of the log.
    public Action<AnalyticsEvent> Service { get; set; } = static sent => Log.Write(sent.ToString(), "Analytics");

    /// Sends the event, or keeps it while the service is starting. A service that never starts must not fill the memory.
    public void Send(string name, params (string Name, object Value)[] parameters)
    {
        if (hasFailed) return;
        var analyticsEvent = new AnalyticsEvent(name, parameters);
        if (IsFirebaseInitialized.Value) Service(analyticsEvent);
        else if (waiting.Count < MostWaiting) waiting.Enqueue(analyticsEvent);
        else GiveUp();
    }

    /// The service has finished starting, well or not.
    public void SendOrClearStoredEvents()
    {
        if (!IsFirebaseInitialized.Value) GiveUp();
        while (waiting.TryDequeue(out var analyticsEvent)) Service(analyticsEvent);
    }

    public void AppOpen(string clientPlayerId) => Send("app_open", ("client_player_id", clientPlayerId));

    public void PlayerLogin() => Send("login", ("architecture", Environment.Is64BitProcess ? "64bit" : "32bit"));

    public void VersionCheck(string status) => Send("version_check", ("status", status));

    public void AutoLogin(string type) => Send("auto_login", ("type", type));

    public void PopupOpen(string popup) => Send("popup_opened", ("name", popup), ("level", PlayerLevel.Value));

    /// A request that went wrong. Its body says what was asked, unless it is too long to be sent along.
    public void NetworkEvent(string name, string path, string body, int statusCode, string error)
    {
        string shortBody = body.Length > LongestText ? "limit_exceeded" : body;
        if (name == "web_no_connection") Send(name, ("uri", path), ("body", shortBody));
        else if (error == "") Send(name, ("status_code", statusCode), ("uri", path), ("body", shortBody));
        else Send(name, ("status_code", statusCode), ("uri", path), ("body", shortBody), ("exception", error));
    }

    private void GiveUp()
    {
        hasFailed = true;
        waiting.Clear();
    }
}

public sealed record AnalyticsEvent(string Name, (string Name, object Value)[] Parameters)
{
    public override string ToString() =>
        string.Create(CultureInfo.InvariantCulture, $"{Name} {string.Join(", ", Parameters.Select(p => $"{p.Name}={p.Value}"))}");
}
