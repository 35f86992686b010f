namespace Bistro.Game.Localization;

/// <summary>Texts that every screen uses: buttons, countdowns, times and the names of rewards.</summary>
public sealed partial class LocalizationManager
{
    public string ProgressBarCompletedText() => TableGeneral["Completed"];
    public string PopupGeneralNew() => TableGeneral["New"];
    public string PopupGeneralNewSkin() => TableGeneral["New_Skin"];
    public string PopupGeneralMiniGame() => TableGeneral["Mini_Game"];
    public string PopupGeneralCompleted() => TableGeneral["Completed"];

    /// <summary>The word "Completed" with an exclamation mark, or with two in languages such as Spanish.</summary>
    public string CompletedCheer() => TableGeneral["CompletedCheer"];

    public string PopupGeneralSend() => TableGeneral["Send"];
    public string PopupGeneralOk() => TableGeneral["Ok"];
    public string PopupGeneralLook() => TableGeneral["Look"];
    public string GeneralUnlocksAtLevel(string level) => TableGeneral.Fill("Generic_UnlocksAtLevel", ("LEVEL", level));
    public string RewardsCoin() => TableGeneral["Coin"];
    public string RewardsEnergy() => TableGeneral["Energy"];
    public string RewardsChest() => TableGeneral["Chest"];
    public string RewardsShellGame() => TableGeneral["ShellGame"];
    public string RewardsTrailItem() => TableGeneral["TrailItem"];
    public string RewardsArcadeToken() => TableGeneral["ArcadeToken"];
    public string RewardsCard() => TableGeneral["Card"];
    public string RewardsSkin() => TableGeneral["Skin"];
    public string RewardsChefFood() => TableGeneral["ChefFood"];
    public string RewardsChefExp() => TableGeneral["ChefExp"];
    public string RewardsReward() => TableGeneral["Reward"];
    public string PopupGeneralXDays(string dayCount) => TableGeneral.Fill("UTIL_Days", ("AMOUNT", dayCount));
    public string PopupGeneralXHour(string hourCount) => TableGeneral.Fill("UTIL_Hours", ("AMOUNT", hourCount));
    public string PopupGeneralXMin(string minCount) => TableGeneral.Fill("UTIL_Min", ("AMOUNT", minCount));
    public string PopupGeneralXSec(string secCount) => TableGeneral.Fill("UTIL_Secs", ("AMOUNT", secCount));

    public string PopupGeneralWatch() => TablePopupGeneral["VideoPack_Watch"];
    public string PopupGeneralFree() => TablePopupGeneral["General_Free"];
    public string PopupGeneralTapToCollect() => TablePopupGeneral["TapToCollect"];
    public string PopupGeneralTapToContinue() => TablePopupGeneral["TapToContinue"];
    public string PopupGeneralHoldToHurry() => TablePopupGeneral["HoldToHurry"];
    public string PopupClaimButton() => TablePopupGeneral["Button_Claim"];
    public string PopupGeneralAvailable(string availableRatio) => TablePopupGeneral.Fill("Available", ("AMOUNT", availableRatio));
    public string PopupGeneralLevel(string level) => TablePopupGeneral.Fill("General_Level", ("LEVEL", level));
    public string PopupGeneralDiscount(string discount) => TablePopupGeneral.Fill("General_Discount", ("DISCOUNT", discount));
    public string PopupGeneralTimesUp() => TablePopupGeneral["TimesUp"];
    public string PopupGeneralOfferEndsInTimer(string remainingTime) =>
        TablePopupGeneral.Fill("OfferEndsInTimer", ("TIME", remainingTime));

    public string PopupGeneralEndsInTimer(string remainingTime) => TablePopupGeneral.Fill("EndsInTimer", ("TIME", remainingTime));
    public string PopupGeneralMissionsRefreshInTimer(string remainingTime) =>
        TablePopupGeneral.Fill("MissionsRefreshInTimer", ("TIME", remainingTime));
    public string PopupGeneralOutOfEnergyWait(string time) => TablePopupGeneral.Fill("OutOfEnergy_Wait", ("VAR", time));
    public string PopupSettingsVersion() => TablePopupGeneral["Settings_Version"];
    public string PopupGeneralDayAgo(string dayCount) => TablePopupGeneral.Fill("NEWSFEED_DayAgo", ("VAR", dayCount));
    public string PopupGeneralHourAgo(string hourCount) => TablePopupGeneral.Fill("NEWSFEED_HourAgo", ("VAR", hourCount));
    public string PopupGeneralMinAgo(string minCount) => TablePopupGeneral.Fill("NEWSFEED_MinAgo", ("VAR", minCount));
    public string PopupGeneralLimitedTime() => TablePopupGeneral["LimitedTime"];

    private StringTable TablePopupPendingRewards => Tables[nameof(TablePopupPendingRewards)];

    public string PopupPendingRewardsEarned() => TablePopupPendingRewards["Earned"];
    public string PopupPendingRewardInfoText(int triggeredAnimationType) =>
        TablePopupPendingRewards[$"RewardTypeName_{triggeredAnimationType:D2}"];
}
