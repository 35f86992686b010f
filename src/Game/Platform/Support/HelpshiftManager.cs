using System.Globalization;
using Bistro.Engine;
using Bistro.Game.Analytics;
using Bistro.Game.Connection;
using Bistro.Game.Framework;

namespace Bistro.Game.Platform;

/// <summary>The game's side of customer support: it says who plays, opens the conversation, and counts unread answers.</summary>
public sealed class HelpshiftManager : Component
{
    public SupportService SupportService = null!;
    public AnalyticsManager AnalyticsManager = null!;
    public ServerConnection ServerConnection = null!;
    public StringVariable PlayerId = null!, FullName = null!, CountryCode = null!, PlayerEmail = null!;
    public IntVariable TotalPurchasePoint = null!, HelpshiftUnreadMessageCount = null!, HelpshiftNotificationCount = null!;
    public GameEvent HelpshiftUnreadMessageCountReceived = null!;
    public AttributionService AttributionService = null!;

    /// <summary>An id of this installation. It isn't the id with which a guest logs in, because that one opens his account.</summary>
    private string DeviceId => AttributionService.InstallationId;

    protected override void Start()
    {
        SupportService.UnreadCountReceived = SetUnreadMessageCount;
        SupportService.AuthenticationFailed = static reason => Log.Write(reason, "Support");
        Login();
    }

    public void Login() =>
        SupportService.Login(new(PlayerId.Value, FullName.Value, PlayerEmail.Value, DeviceId, AnalyticsManager.GetClientPlayerId()));

    [Hears("OpenHelpshift")]
    public void OpenHelpshift()
    {
        string version = ServerConnection.Settings.AppVersion, spent = TotalPurchasePoint.Value.ToString(CultureInfo.InvariantCulture);
        SupportService.ShowConversation(new(
            Tags: [PlayerId.Value, FullName.Value, version, CountryCode.Value, DeviceId, AnalyticsManager.GetClientPlayerId()],
            Fields: [("player_ltv", "number", spent), ("player_id", "singleline", PlayerId.Value)],
            InitialUserMessage: "Hello"));
    }

    public void SetUnreadMessageCount(int count)
    {
        HelpshiftUnreadMessageCount.Value = HelpshiftNotificationCount.Value = count;
        HelpshiftUnreadMessageCountReceived.Raise();
    }
}
