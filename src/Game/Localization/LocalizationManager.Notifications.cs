/*
 * Supplies the wording for floating notices and the phone reminder; showing or scheduling them is
 * up to the callers. Most texts come from TableNotification under the method's own name with an
 * underscore after "Notification". The reminder's title and body come from TableGeneral instead,
 * and the wheel's refresh notice from TablePopupGeneral. Two notices carry values: one takes a
 * time from its caller, the other reads a level from FeatureUnlockController.
 */
using Bistro.Game.Framework;

namespace Bistro.Game.Localization;

/// <summary>Texts of the short notices that float over the screen, and of the reminder on the phone's lock screen.</summary>
public sealed partial class LocalizationManager
{
    /// <summary>
    /// Title and body are separate lookups that belong to one reminder, as their shared
    /// Notification_Shield prefix shows, so translate and change them as a pair.
    /// </summary>
    public string NotificationTitle() => TableGeneral["Notification_Shield_Title"];
    public string NotificationBody() => TableGeneral["Notification_Shield_Body"];

    /// <summary>
    /// The remaining time is inserted as given, so the caller formats it. The result is a plain
    /// string that does not count down; a fresh time needs another call.
    /// </summary>
    public string DisplayNotificationCommunityWheelRefresh(string remainingTime) =>
        TablePopupGeneral.Fill("RefreshInTimer", ("TIME", remainingTime));

    /// <summary>
    /// The prefix "Notification_" is part of each key even though the table holds notices already,
    /// so a new entry needs it too.
    /// </summary>
    private StringTable TableNotification => Tables[nameof(TableNotification)];

    public string NotificationTeamFull() => TableNotification["Notification_TeamFull"];
    public string NotificationAlreadyAppliedToTeam() => TableNotification["Notification_AlreadyAppliedToTeam"];
    public string NotificationNeedMoreStars() => TableNotification["Notification_NeedMoreStars"];
    public string NotificationCardMissing() => TableNotification["Notification_CardMissing"];
    public string NotificationEmoteMissing() => TableNotification["Notification_EmoteMissing"];
    public string NotificationEnergyAlreadySent() => TableNotification["Notification_EnergyAlreadySent"];
    public string NotificationCantDonateYourself() => TableNotification["Notification_CantDonateYourself"];
    public string NotificationCantClaimOldOffer() => TableNotification["Notification_CantClaimOldOffer"];
    public string NotificationReachedMaxTeamMemberCount() => TableNotification["Notification_ReachedMaxTeamMemberCount"];
    public string NotificationReceivedCard() => TableNotification["Notification_ReceivedCard"];
    public string NotificationReceivedEnergy() => TableNotification["Notification_ReceivedEnergy"];
    public string NotificationTeamStarsCantExceedPlayerStars() => TableNotification["Notification_TeamStarsCantExceedPlayerStars"];
    public string NotificationNameYourTeam() => TableNotification["Notification_NameYourTeam"];
    public string NotificationSearchTooShort() => TableNotification["Notification_SearchTooShort"];
    public string NotificationSearchNoResult() => TableNotification["Notification_SearchNoResult"];
    public string NotificationNotEnoughCoins() => TableNotification["Notification_NotEnoughCoins"];
    public string NotificationNeedPurchaseMultipack() => TableNotification["Notification_NeedPurchaseMultipack"];
    public string NotificationFriendRequestSent() => TableNotification["Notification_FriendRequestSent"];
    public string NotificationRepairedInstead() => TableNotification["Notification_RepairedInstead"];
    public string NotificationNewFriend() => TableNotification["Notification_NewFriend"];
    public string NotificationRemovedFromTeam() => TableNotification["Notification_RemovedFromTeam"];
    public string NotificationFriendLimit() => TableNotification["Notification_FriendLimit"];
    public string NotificationSelectAllPersonalizedOffers() => TableNotification["Notification_SelectAllPersonalizedOffers"];
    public string NotificationPremiumCalendarPurchase() => TableNotification["Notification_PremiumCalendarPurchase"];
    public string NotificationCardForChest() => TableNotification["Notification_CardForChest"];
    public string NotificationLowerBet() => TableNotification["Notification_LowerBet"];
    /// <summary>
    /// The level is read from FeatureUnlockController rather than written into the translations, so
    /// the notice follows when the unlock level changes. The key ends in BetUnlock, not BetLocked,
    /// which matters when searching the table by method name.
    /// </summary>
    public string NotificationBetLocked() =>
        TableNotification.Fill("Notification_BetUnlock", ("LEVEL", $"{FeatureUnlockController.BetMultiplierMinLevel}"));
}
