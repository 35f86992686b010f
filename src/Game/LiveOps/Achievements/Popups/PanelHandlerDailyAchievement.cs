/*
 * Fills the daily popup from the config and animates a granted claim. The base class calls Fill
 * and then CreateRowAnimation on opening, and ReportClaim and then OnAchievementClaim after a
 * claim. The config already holds the new state when the animation starts, so the texts and rows
 * are refreshed only at its end.
 */
using Bistro.Engine;

namespace Bistro.Game.LiveOps;

/// <summary>The popup with today's three missions, each opened by the one before it, and the week's milestones.</summary>
public sealed class PanelHandlerDailyAchievement : PanelHandlerAchievements
{
    private const int Days = 7, MissionsADay = 3;
    /// <summary>
    /// Later than the end of the points' count at 1.2 + 0.6 = 1.8 seconds, so the refresh does not
    /// cut into it.
    /// </summary>
    private const float ClaimSeconds = 1.95f;

    private readonly MissionList missions = new() { Size = new(552, 362) };
    private readonly MilestoneTrack track = new();
    private readonly Text textDescription = NewNote(), textDayLeft = NewNote();

    protected override float Height => 960;

    protected override void CreateContent()
    {
        Put(textDescription, 272);
        Put(track, 400);
        Put(missions, 682);
        Put(textDayLeft, 898);
    }

    protected override void Fill()
    {
        SetDescriptionText();
        SetDayLeftText();
        track.SetProgressBar(Config);
        SetRows();
    }

    protected override void CreateRowAnimation(Sequence show) => missions.Enter(show, EntranceDelay, MissionsADay);

    protected override void ReportClaim()
    {
        AchievementAnalytics.DailyAchievementCompleted();
        foreach (int milestone in track.CheckMilestoneComplete()) AchievementAnalytics.DailyAchievementMilestoneCompleted(milestone);
    }

    protected override void OnAchievementClaim(Sequence show)
    {
        // If the claimed mission has no row here, nothing flies, but the track still rises and the
        // texts and rows are refreshed.
        if (missions.RowOf(Config.ClaimedAchievementId) is { } row)
        {
            show.FlyPrize(row.UIRewardBackground, row.Prize, PrizeTarget, 1.5f, growSeconds: 0.75f)
                .FlyPoints(row.RightIcon, track.ProgressBarIcon, 1.2f, height: 2.5f)
                .Call(0.9375, () => row.SetState(AchievementRowState.Collected));
        }
        track.Rise(show, countAt: 1.2f, countSeconds: 0.6f, fillAt: 1.2f, ticksAt: ClaimSeconds);
        show.Call(ClaimSeconds, SetIsPopupDisplayedBefore).Call(ClaimSeconds, SetDescriptionText).Call(ClaimSeconds, SetRows);
    }

    private void SetDayLeftText() => textDayLeft.Value = LocalizationManager.DailyAchievementDayLeft($"{Days - Config.CompletedDay}");

    /// <summary>
    /// Only the last milestone decides: the completed text needs at least its points. An empty
    /// milestone list gives the default text.
    /// </summary>
    private void SetDescriptionText() => textDescription.Value =
        Config.Milestones is [.., var last] && Config.CurrentPoint >= last.PointGoal
            ? LocalizationManager.DailyAchievementCompletedDescription()
            : LocalizationManager.DailyAchievementDefaultDescription();

    private void SetRows()
    {
        // The fetched totals may have completed a mission that opens the next.
        Config.SetDailyLockedAchievements();
        Config.SetCollectibleAmount();
        missions.Show(Config, Config.OfDay(Config.CurrentDay), keepsOrder: true);
    }
}
