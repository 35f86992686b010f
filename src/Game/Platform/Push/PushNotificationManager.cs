using System.Globalization;
using Bistro.Engine;
using Bistro.Game.Analytics;
using Bistro.Game.Framework;
using Bistro.Game.Localization;

namespace Bistro.Game.Platform;

/// <summary>
/// Asks whether the game may send notifications, gets the token by which the server reaches this device, and reports messages and taps.
/// </summary>
public sealed class PushNotificationManager : Component
{
    private const string MainGroup = "Main", LocalChannel = "Local", LastReminderKey = "lastLocalNotificationShield";
    private const int ShieldReminderId = 1071;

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
    public IntVariable PlayerShield = null!;
    public BoolVariable IsSocialNotificationsEnabled = null!, IsGeneralNotificationsEnabled = null!;
    public StringVariableListVariable CurrentQueue = null!, StringVariableListOutOfEnergyQueue = null!;
    public LockStateController LockStateController = null!;
    public GameEvent RefreshNotificationSettings = null!;
    public GameEvent PushNotificationTokenReceived = null!, PushNotificationClicked = null!, PushNotificationReceived = null!;

    private bool isPurchaseOrAdsInProgress;

    [Hears("ResponseVersionCheck")]
    public void SetUp()
    {
        if (PushService.MessageReceived != null) return;
        PushService.MessageReceived = OnMessageReceived;
        // This doesn't wait for the player's answer: the attribution service looks for the token only in the first half minute.
        PushService.GetToken(OnTokenReceived);
        PushService.RegisterChannels((MainGroup, "Main notifications"), Channels);
    }

    /// <summary>
    /// Asks whether the game may send notifications, when the player has just spent his energy. At this moment he has a reason to want
    /// them.
    /// </summary>
    [Hears("PopupPriorityQueueManagerEnded")]
    public void AskForPermission()
    {
        if (CurrentQueue.Value == StringVariableListOutOfEnergyQueue.Value && CurrentQueue.Value.Count == 0
            && !LockStateController.IsAnyObjectIdLocking())
            PushService.RequestPermission(TakeAnswer);
    }

    [Hears("PurchaseStarted"), Hears("RewardedAdDisplayed")]
    public void ObservePurchaseOrAdStarted() => isPurchaseOrAdsInProgress = true;

    [Hears("PurchaseFinished"), Hears("AcceptedRewardAd"), Hears("RewardedAdInterrupted")]
    public void ObservePurchaseOrAdFinished() => isPurchaseOrAdsInProgress = false;

    /// <summary>Schedules a reminder for a player who leaves without shields, at most once a day. Nothing calls this yet.</summary>
    public void ScheduleShieldReminder()
    {
        if (PlayerShield.Value != 0 || isPurchaseOrAdsInProgress) return;
        var now = Game.Time.Calendar.GetUtcNow();
        if (DateTime.FromBinary(Game.Preferences.Get(LastReminderKey, 0L)).Date == now.UtcDateTime.Date) return;
        Game.Preferences.Set(LastReminderKey, now.UtcDateTime.ToBinary());
        var (title, text) = (LocalizationManager.NotificationTitle(), LocalizationManager.NotificationBody());
        PushService.Schedule(new(ShieldReminderId, LocalChannel, title, text, now.AddSeconds(2)));
    }

    /// <summary>Takes the player's answer whether the game may send notifications. He can change it in the settings.</summary>
    private void TakeAnswer(bool isAllowed)
    {
        if (isAllowed) return;
        foreach (var setting in new[] { IsSocialNotificationsEnabled, IsGeneralNotificationsEnabled })
        {
            setting.Value = false;
            Game.Preferences.Set(setting.Name, false);
        }
        RefreshNotificationSettings.Raise();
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
