/*
 * Builds the analytics events for claimed missions, reached milestones and purchases in the
 * mission games. The public methods choose the event's name and the game's config. The private
 * helpers turn that config into named values, which Send receives as a function that builds the
 * list.
 */
using Bistro.Game.Analytics;
using Bistro.Game.Framework;

namespace Bistro.Game.LiveOps;

public sealed class AchievementAnalytics : AnalyticsEvents
{
    public AchievementConfig DailyAchievementConfig = null!, WeeklyAchievementConfig = null!;
    public AchievementConfig MerchantMadnessConfig = null!, ProgressPackConfig = null!;
    public IntVariable PlayerMerchantToken = null!;

    public void DailyAchievementCompleted() => SendClaim("daily_achievement_completed", DailyAchievementConfig);

    public void WeeklyAchievementCompleted() => SendClaim("weekly_achievement_completed", WeeklyAchievementConfig);

    public void DailyAchievementMilestoneCompleted(int number) =>
        SendMilestone("daily_milestone_completed", DailyAchievementConfig, number);

    public void WeeklyAchievementMilestoneCompleted(int number) =>
        SendMilestone("weekly_milestone_completed", WeeklyAchievementConfig, number);

    /// <summary>
    /// Sends the player's token count in place of the points that Progress adds for the daily and
    /// weekly games.
    /// </summary>
    public void MerchantMadnessAchievementCompleted() => Send("merchant_achievement_completed", () =>
        [.. When(MerchantMadnessConfig), .. Claimed(MerchantMadnessConfig), ("collected_items", PlayerMerchantToken.Value), Level]);

    public void MerchantMadnessPurchase()
    {
        // Sends nothing unless an offer is claimed and has at least one reward. Further rewards of
        // the offer aren't reported.
        if (MerchantMadnessConfig.GetClaimedMerchantOffer() is not { Rewards.ContainedRewards: [var reward, ..] } offer) return;
        Send("merchant_purchase", () =>
            [.. When(MerchantMadnessConfig), ("reward_name", reward.Name), ("reward_amount", reward.Value), ("spent_item", offer.Price),
                Level]);
    }

    /// <summary>
    /// AchievementConfig calls this when a mission is completed, not when it is claimed. There x
    /// and y are the mission's targets, and y is 0 because missions with a VarY are skipped before
    /// the call.
    /// </summary>
    public void ProgressPackAchievementCompleted(string name, long x, long y) => Send("progress_achievement_completed", () =>
        [("achievement_date", ProgressPackConfig.StartedAt), .. Mission(name, x, y), Level]);

    private static (string, EventValue)[] When(AchievementConfig game) =>
        [("achievement_week", game.StartedAt), ("achievement_day", game.CurrentDay)];

    private static (string, EventValue)[] Mission(string name, long x, long y) =>
        [("achievement_name", name), ("achievement_x", x), ("achievement_y", y)];

    /// <summary>
    /// Reads the mission from ClaimedAchievementId, so the config must already hold the claimed id
    /// when the values are built.
    /// </summary>
    private static (string, EventValue)[] Claimed(AchievementConfig game)
    {
        long id = game.ClaimedAchievementId;
        return Mission(game.GetAchievementName(id), game.GetAchievementXValue(id), game.GetAchievementYValue(id));
    }

    /// <summary>
    /// The limit is the goal of the last milestone in the list: with goals of 10, 20 and 30 it is
    /// 30. The list must not be empty. The daily game's events use these "weekly" names too.
    /// </summary>
    private static (string, EventValue)[] Progress(AchievementConfig game) =>
        [("weekly_progress_item", game.CurrentPoint), ("weekly_progress_limit", game.Milestones[^1].PointGoal)];

    private void SendClaim(string name, AchievementConfig game) => Send(name, () =>
        [.. When(game), ("achievement_order", game.GetAchievementOrder(game.ClaimedAchievementId)), .. Claimed(game), .. Progress(game),
            Level]);

    /// <summary>
    /// "milestone_limit" is the number of milestones, while the limit from Progress is in points.
    /// </summary>
    private void SendMilestone(string name, AchievementConfig game, int number) => Send(name, () =>
        [.. When(game), ("milestone_number", number), ("milestone_limit", game.Milestones.Count), .. Progress(game), Level]);
}
