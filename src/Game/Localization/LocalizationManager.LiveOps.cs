namespace Bistro.Game.Localization;

/// <summary>Texts about events that last for a limited time: calendars, missions and boosters.</summary>
public sealed partial class LocalizationManager
{
    private StringTable TableAchievement => Tables[nameof(TableAchievement)];

    public string AchievementType(string type, string x, string y) =>
        y == "0" ? TableAchievement.Fill(type, ("X", x)) : TableAchievement.Fill(type, ("X", x), ("Y", y));

    private StringTable TablePopupWeeklyAchievement => Tables[nameof(TablePopupWeeklyAchievement)];

    public string WeeklyAchievementDay(string day) => TablePopupWeeklyAchievement.Fill("WeeklyAchievement_Day", ("AMOUNT", day));
    public string WeeklyAchievementClaimNotification(string day) =>
        TablePopupWeeklyAchievement.Fill("WeeklyAchievement_ClaimNotification", ("DAY", day));

    private StringTable TablePopupDailyAchievement => Tables[nameof(TablePopupDailyAchievement)];

    public string DailyAchievementComplete(string no) => TablePopupDailyAchievement.Fill("DailyAchievement_Complete", ("NO", no));
    public string DailyAchievementCollectAfter(string no) => TablePopupDailyAchievement.Fill("DailyAchievement_CollectAfter", ("NO", no));
    public string DailyAchievementCompletedDescription() => TablePopupDailyAchievement["DailyAchievement_CompletedDescription"];
    public string DailyAchievementDefaultDescription() => TablePopupDailyAchievement["DailyAchievement_Description"];
    public string DailyAchievementDayLeft(string day) => TablePopupDailyAchievement.Fill("DailyAchievement_DaysLeft", ("DAY", day));

    private StringTable TableBoosters => Tables[nameof(TableBoosters)];

    public string BoosterPanelTitle(string boosterType) => TableBoosters[boosterType + "_Title"];
    public string BoosterPanelGreenButton(string boosterType) => TableBoosters[boosterType + "_GreenButton"];
    public string BoosterCoinCrazeDescription(string amount) => TableBoosters.Fill("CoinCrazeDescription", ("AMOUNT", amount));
    public string BoosterCardsBoomOff(string amount) => TableBoosters.Fill("CardsBoom_Off", ("AMOUNT", amount));
    public string BoosterCardsBoomChestMore(string amount) => TableBoosters.Fill("CardsBoomChestMore", ("AMOUNT", amount));
    public string BoosterVillageManiaDescription(string amount) => TableBoosters.Fill("VillageMania_Description_2", ("AMOUNT", amount));
    public string BoosterUltraAttackDescription(string amount) => TableBoosters.Fill("UltraAttack_Description_3", ("AMOUNT", amount));

    public string PopupLiveEventCollect(string goal) => TablePopupGeneral.Fill("LiveEvent_Collect", ("AMOUNT", goal));

    private StringTable TablePopupRewardCalendar => Tables[nameof(TablePopupRewardCalendar)];

    public string PopupRewardCalendarRefreshesIn(string remainingTime) =>
        TablePopupRewardCalendar.Fill("RefreshesIn", ("TIME", remainingTime));
    public string PopupRewardCalendarCollect() => TablePopupRewardCalendar["BUTTON_Collect"];
    public string PopupRewardCalendarTapToClaim() => TablePopupRewardCalendar["TapToClaim"];
    public string PopupRewardCalendarTapToClose() => TablePopupRewardCalendar["TapToClose"];
    public string PopupRewardCalendarButton2XReward() => TablePopupRewardCalendar["BUTTON_2XReward"];
    public string PopupRewardCalendarDay(int day) => TablePopupRewardCalendar[$"Day{day}"];
    public string NotificationPremiumCalendarClaim(string remainingTime, string day) =>
        TablePopupRewardCalendar.Fill("PremiumCalendarClaimNotification", ("TIME", remainingTime), ("DAY", day));

    private StringTable TablePopupLiveEventTitle => Tables[nameof(TablePopupLiveEventTitle)];

    public string PopupLiveEventTitle(int type) => TablePopupLiveEventTitle[$"LiveEventTitle_{type:D2}"];
}
