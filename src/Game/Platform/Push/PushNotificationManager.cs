using System.Globalization;
using Bistro.Engine;
using Bistro.Game.Analytics;
using Bistro.Game.Framework;
using Bistro.Game.Localization;

namespace Bistro.Game.Platform;

/// <summary>
/// Asks for leave to send notifications, fetches the token with which the server reaches this device, and tells of messages and taps.
/// </summary>
public sealed class PushNotificationManager : Component
{
    private const string MainGroup = "Main", LocalChannel = "Local", LastReminderKey = "lastLocalNotificationShield";
    private const int ShieldReminderId = 1071;

    /// <summary>Between two of the popups that greet the player the screen is free for a moment.</summary>
    private const float RestSeconds = 1;

    private static readonly NotificationChannel[] Channels =
    [
        new(LocalChannel, "Local notifications", "Local notification default channel", MainGroup),
        new("Default", "Default notifications", "Default notification remote channel", MainGroup),
    ];

    public PushService PushService = null!;
    public ScreenAnalytics ScreenAnalytics = null!;
    public LocalizationManager LocalizationManager = null!;
    public StringVariable FcmToken = null!;
    public BoolVariable IsPushNotificationTokenReceived = null!;
    public IntVariable PlayerShield = null!, PlayerLevel = null!;
    public BoolVariable IsTutorialActive = null!;
    public LockStateController LockStateController = null!;
    public GameEvent PushNotificationTokenReceived = null!, PushNotificationClicked = null!, PushNotificationReceived = null!;

    private bool isPurchaseOrAdsInProgress;

    /// <summary>The first play is behind him, and nothing else is on the screen.</summary>
    private bool HasPlayed => PlayerLevel.Value > 1 && !IsTutorialActive.Value && !LockStateController.IsAnyObjectIdLocking();

    /// <summary>The question waits until it is clear that the game can be played.</summary>
    [Hears("ResponseVersionCheck")]
    public void SetUp()
    {
        if (PushService.MessageReceived == null) StartRoutine(SetUpPush());
    }

    [Hears("PurchaseStarted"), Hears("RewardedAdDisplayed")]
    public void ObservePurchaseOrAdStarted() => isPurchaseOrAdsInProgress = true;

    [Hears("PurchaseFinished"), Hears("AcceptedRewardAd"), Hears("RewardedAdInterrupted")]
    public void ObservePurchaseOrAdFinished() => isPurchaseOrAdsInProgress = false;

    /// <summary>
    /// Reminds a player who leaves without shields, at most once a day. It is ready for the day when the game wants that.
    /// </summary>
    public void ScheduleShieldReminder()
    {
        if (PlayerShield.Value != 0 || isPurchaseOrAdsInProgress) return;
        var now = Game.Time.Calendar.GetUtcNow();
        if (DateTime.FromBinary(Game.Preferences.Get(LastReminderKey, 0L)).Date == now.UtcDateTime.Date) return;
        Game.Preferences.Set(LastReminderKey, now.UtcDateTime.ToBinary());
        var (title, text) = (LocalizationManager.NotificationTitle(), LocalizationManager.NotificationBody());
        PushService.Schedule(new(ShieldReminderId, LocalChannel, title, text, now.AddSeconds(2)));
    }

    private IEnumerator<Wait> SetUpPush()
    {
        PushService.MessageReceived = OnMessageReceived;
        // Whatever the answer will be: the attribution service looks for the token only in a run's first half minute.
        PushService.GetToken(OnTokenReceived);
        PushService.RegisterChannels((MainGroup, "Main notifications"), Channels);
        // Nobody wants messages from a game that he hasn't played yet.
        for (float rested = 0; PushService.IsPermitted == null && rested < RestSeconds; rested = HasPlayed ? rested + Game.Time.Delta : 0)
            yield return Wait.Frame;
        PushService.RequestPermission();
    }

    private void OnTokenReceived(string token)
    {
        FcmToken.Value = token;
        IsPushNotificationTokenReceived.Value = true;
        PushNotificationTokenReceived.Raise();
    }

    private void OnMessageReceived(GameAddress message)
    {
        if (message.Kind == GameAddress.Push)
        {
            if (message.Parameters.GetValueOrDefault("opened") == "1") PushNotificationClicked.Raise();
            PushNotificationReceived.Raise();
        }
        else if (int.TryParse(message.Parameters.GetValueOrDefault("id"), CultureInfo.InvariantCulture, out int id))
        {
            ScreenAnalytics.LocalPushNotificationClicked(id.ToString(CultureInfo.InvariantCulture));
        }
    }
}
