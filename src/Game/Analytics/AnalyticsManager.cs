using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Analytics;

/// What the game reports about itself: events, named as the analytics service knows them. This program has no such service,
/// so they are lines of the log.
public sealed class AnalyticsManager : Asset
{
    private const int LongestText = 100;
    private const string ClientPlayerIdKey = "clientPlayerId", LatestRetentionKey = "AppsflyerLatestRetentionKey";

    public IntVariable PlayerLevel = null!, PlayerRetentionCount = null!;

    public void Send(string name, params ReadOnlySpan<(string Name, object Value)> parameters)
    {
        if (Log.Sink == null) return;
        string line = name;
        foreach (var (parameter, value) in parameters)
            line += FormattableString.Invariant($" {parameter}={(value is bool flag ? Convert.ToInt32(flag) : value)}");
        Log.Write(line, "Analytics");
    }

    public void AppOpen() => Send("app_open", ("client_player_id", GetClientPlayerId()));

    public void PlayerLogin()
    {
        var viewport = Game.Input.Viewport;
        var window = viewport.ToWindow(GameHost.CanvasSize) + viewport.Offset;
        Send("login", ("resolution", $"{window.X:0}x{window.Y:0}"), ("architecture", Environment.Is64BitProcess ? "64bit" : "32bit"));
        ReportRetention(PlayerRetentionCount.Value);
    }

    public void PopupOpen(string popup) => Send("popup_opened", ("name", popup), ("level", PlayerLevel.Value));

    /// A request that went wrong. Its body says what was asked, unless it is too long to be sent along.
    public void NetworkEvent(string name, string path, string body, int statusCode, string error)
    {
        string shortBody = body.Length > LongestText ? "limit_exceeded" : body;
        if (name == "web_no_connection") Send(name, ("uri", path), ("body", shortBody));
        else if (error == "") Send(name, ("status_code", statusCode), ("uri", path), ("body", shortBody));
        else Send(name, ("status_code", statusCode), ("uri", path), ("body", shortBody), ("exception", error));
    }

    /// Tells apart installations on which nobody has logged in yet.
    private string GetClientPlayerId()
    {
        string id = Game.Preferences.GetProtected(ClientPlayerIdKey, "");
        if (id != "") return id;
        id = Guid.NewGuid().ToString();
        Game.Preferences.SetProtected(ClientPlayerIdKey, id);
        return id;
    }

    /// Some days on which players come back count as milestones, each once.
    private void ReportRetention(int day)
    {
        bool isMilestone = day is 1 or 3 or 7 or 14 || day % 30 == 0;
        if (!isMilestone || day <= Game.Preferences.Get(LatestRetentionKey, 0)) return;
        Send($"ret_{day}");
        Game.Preferences.Set(LatestRetentionKey, day);
    }
}
