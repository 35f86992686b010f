/*
 * Turns events of the game into short localized messages, one method for each event. A call first
 * asks LocalizationManager for the words, then hands them to DisplayNotification in the other half
 * of this class, which plays the sound and moves the plate. LocalizationManager must therefore be
 * set before the first call. The methods share one plate: a call that comes within the 2.5 seconds
 * of an earlier message shows nothing, plays nothing and isn't made up for later. Callers get no
 * result, so they can't tell whether their message appeared.
 */
using Bistro.Game.Localization;

namespace Bistro.Game.Ui;

/// <summary>All short messages that the game shows in the middle of the screen.</summary>
public sealed partial class NotificationController
{
    /// <summary>
    /// The words are those of NotificationBetLocked, and the Toast sound is left out.
    /// </summary>
    public void DisplayNotificationBetUnlock() => DisplayNotification(LocalizationManager.NotificationBetLocked(), isSilent: true);
    public void DisplayNotificationLowerBet() => DisplayNotification(LocalizationManager.NotificationLowerBet());
    public void DisplayNotificationNotEnoughCoins() => DisplayNotification(LocalizationManager.NotificationNotEnoughCoins());

    /// <summary>
    /// The level comes as finished text and is put into the message as it is, so the caller decides
    /// how the number is written.
    /// </summary>
    public void DisplayNotificationFloatingIconUnlock(string level) =>
        DisplayNotification(LocalizationManager.GeneralUnlocksAtLevel(level), isSilent: true);

    /// <summary>
    /// Like the other calls that don't pass isSilent, this one plays Toast, but only if the message
    /// is really shown, because DisplayNotification checks the plate before it plays the sound.
    /// </summary>
    public void DisplayNotificationTeamFull() => DisplayNotification(LocalizationManager.NotificationTeamFull());
    public void DisplayNotificationAlreadyAppliedToTeam() => DisplayNotification(LocalizationManager.NotificationAlreadyAppliedToTeam());
    public void DisplayNotificationNeedMoreStars() => DisplayNotification(LocalizationManager.NotificationNeedMoreStars());
    public void DisplayNotificationNameYourTeam() => DisplayNotification(LocalizationManager.NotificationNameYourTeam());
    public void DisplayNotificationSearchTooShort() => DisplayNotification(LocalizationManager.NotificationSearchTooShort());
    public void DisplayNotificationCardMissing() => DisplayNotification(LocalizationManager.NotificationCardMissing());
    public void DisplayNotificationEmoteMissing() => DisplayNotification(LocalizationManager.NotificationEmoteMissing());
    /// <summary>
    /// Shows the text for energy that has already been sent, whatever the method's name suggests.
    /// </summary>
    public void DisplayNotificationEnergyMissing() => DisplayNotification(LocalizationManager.NotificationEnergyAlreadySent());
    public void DisplayNotificationReceivedCard() => DisplayNotification(LocalizationManager.NotificationReceivedCard());
    public void DisplayNotificationReceivedEnergy() => DisplayNotification(LocalizationManager.NotificationReceivedEnergy());
    public void DisplayNotificationCantDonateYourself() => DisplayNotification(LocalizationManager.NotificationCantDonateYourself());
    public void DisplayNotificationOldOffer() => DisplayNotification(LocalizationManager.NotificationCantClaimOldOffer());
    public void DisplayNotificationFriendRequestSent() => DisplayNotification(LocalizationManager.NotificationFriendRequestSent());
    public void DisplayNotificationNewFriend() => DisplayNotification(LocalizationManager.NotificationNewFriend());
    public void DisplayNotificationFriendLimit() => DisplayNotification(LocalizationManager.NotificationFriendLimit());

    public void DisplayNotificationTeamStarsCantExceedPlayerStars() =>
        DisplayNotification(LocalizationManager.NotificationTeamStarsCantExceedPlayerStars());

    public void DisplayNotificationReachedMaxTeamMemberCount() =>
        DisplayNotification(LocalizationManager.NotificationReachedMaxTeamMemberCount());

    /// <summary>Says that the search has found nothing. The player's words are shown exactly as he typed them.</summary>
    public void DisplayNotificationSearchNoResult(string searchString) =>
        DisplayNotification($"{LocalizationManager.NotificationSearchNoResult()} {PlayerText.Plain(searchString)}");

    /// <summary>
    /// The time is fixed text: it doesn't count down while the message is on the screen.
    /// </summary>
    public void DisplayNotificationCommunityWheelRefresh(string remainingTime) =>
        DisplayNotification(LocalizationManager.DisplayNotificationCommunityWheelRefresh(remainingTime));

    /// <summary>
    /// The day is written into the text as it is, so 3 becomes "3". Nothing is added to it or
    /// checked here.
    /// </summary>
    public void DisplayNotificationWeeklyAchievementClaim(int day) =>
        DisplayNotification(LocalizationManager.WeeklyAchievementClaimNotification($"{day}"));

    /// <summary>
    /// Both values are strings, so the compiler can't notice if they are swapped: the remaining
    /// time comes first, then the day.
    /// </summary>
    public void DisplayNotificationPremiumCalendarClaim(string remainingTime, string day) =>
        DisplayNotification(LocalizationManager.NotificationPremiumCalendarClaim(remainingTime, day));

    public void DisplayNotificationPremiumCalendarPurchase() =>
        DisplayNotification(LocalizationManager.NotificationPremiumCalendarPurchase());

    public void DisplayNotificationCardsForChest() => DisplayNotification(LocalizationManager.NotificationCardForChest());

    /// <summary>
    /// Silent, unlike the purchase message of the premium calendar above, which plays Toast.
    /// </summary>
    public void DisplayNotificationNeedPurchaseMultipack() =>
        DisplayNotification(LocalizationManager.NotificationNeedPurchaseMultipack(), isSilent: true);

    public void DisplaySelectAllPersonalizedOffers() => DisplayNotification(LocalizationManager.NotificationSelectAllPersonalizedOffers());
    public void DisplayNotificationMerchantMadnessResource() => DisplayNotification(LocalizationManager.MerchantMadnessNotification());

    public void DisplayNotificationProgressPackPurchase() =>
        DisplayNotification(LocalizationManager.ProgressPackNotification(), isSilent: true);
}
