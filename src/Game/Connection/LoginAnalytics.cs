using System.Globalization;
using Bistro.Engine;
using Bistro.Game.Analytics;
using Bistro.Game.Framework;
using Bistro.Game.Platform;
using Bistro.Wire;

namespace Bistro.Game.Connection;

/// <summary>Reports logins to analytics: how the player logs in, and why a login fails.</summary>
public sealed class LoginAnalytics : AnalyticsEvents
{
    private const string LatestRetentionKey = "AppsflyerLatestRetentionKey";

    public AnalyticsService AnalyticsService = null!;
    public StringVariable PlayerId = null!;
    public LongVariable PlayerCreatedDate = null!;
    public IntVariable LoginType = null!, PlayerRetentionCount = null!;

    [Hears("ShowLoginPanels")]
    public void LoginReady() => Send("login_ready");

    public void AutoLogin(string type) => Send("auto_login", () => [("type", type)]);

    [Hears("LoginFacebookFromMain")]
    public void FacebookButtonClickedHamburger() => Send("fb_hamburger_clicked");

    [Hears("SuccessFacebookLogin")]
    public void FacebookLoginSuccess() => Send("fb_login_success");

    public void FacebookLoginFailedWithReason(string reason) => Send("fb_login_failed", () => [("reason", reason)]);

    [Hears("FacebookUnauthorized")]
    public void FacebookUnauthorized() => Send("facebook_unauthorized");

    [Hears("SuccessAppleLogin")]
    public void AppleLoginSuccess() => Send("apple_login_success");

    public void AppleLoginFailedWithReason(string reason) => Send("apple_login_failed", () => [("reason", reason)]);

    [Hears("AppleUnauthorized")]
    public void AppleUnauthorized() => Send("apple_unauthorized");

    [Hears("ServerLoginFailed")]
    public void ServerLoginFailed() => Send("server_login_failed");

    public void AppsflyerCompleteRegistration() => Attribute("af_complete_registration");

    [Hears("ResponsePlayerLogin")]
    public void SetPlayerProperties() => Guard(() =>
    {
        AnalyticsService.SetCrashUserId(PlayerId.Value);
        AnalyticsService.SetUserId(PlayerId.Value);
        AnalyticsService.SetUserProperty("environment", "prod");
        AnalyticsService.SetUserProperty("login_type", LoginType.Value switch
        {
            LoginTypes.Guest => "guest",
            LoginTypes.SocialNetwork => "fb",
            LoginTypes.PlatformAccount => "apple",
            _ => "",
        });
        AnalyticsService.SetUserProperty("created_date", PlayerCreatedDate.Value.ToString(CultureInfo.InvariantCulture));
        AnalyticsService.SetUserProperty("appsflyer_id", AttributionService.InstallationId);
    });

    [Hears("ResponsePlayerLogin")]
    public void PlayerLogin()
    {
        var viewport = Game.Input.Viewport;
        var window = viewport.ToWindow(GameHost.CanvasSize) + viewport.Offset;
        Send("login", () =>
            [("resolution", $"{window.X:0}x{window.Y:0}"), ("architecture", Environment.Is64BitProcess ? "64bit" : "32bit")]);
        ReportRetention(PlayerRetentionCount.Value);
    }

    /// <summary>Reports that the player has come back after a certain number of days. Each of these days is reported once.</summary>
    private void ReportRetention(int day)
    {
        bool isMilestone = day is 1 or 3 or 7 or 14 || day % 30 == 0;
        if (!isMilestone || day <= Game.Preferences.Get(LatestRetentionKey, 0)) return;
        Attribute($"ret_{day}");
        Game.Preferences.Set(LatestRetentionKey, day);
    }
}
