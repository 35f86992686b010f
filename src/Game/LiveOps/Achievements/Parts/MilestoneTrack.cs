/*
 * Draws the points of a mission game against its milestones and animates their growth after a
 * claim. SetProgressBar shows the game's state at once and remembers the points shown. When the
 * game's points have grown, Rise compares them with the remembered ones, counts up, fills the bar
 * and ticks the milestones passed. Rise therefore has to run before SetProgressBar is called with
 * the new points, or no milestone counts as newly reached.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;

namespace Bistro.Game.LiveOps;

/// <summary>
/// The progress in the daily or the weekly mission game: a bar with the milestones' prizes along it, and the grand prize at its end.
/// </summary>
public sealed class MilestoneTrack : Component
{
    /// <summary>How full the progress bar of the missions is at 0 points.</summary>
    private const float HeadStart = 0.04f;
    private const float TickSeconds = 0.5f, Dimmed = 0.5f;

    public TieredRewardConfig TieredRewardConfig = null!;

    private readonly UIProgressBarController bar = new() { Object = { Position = new(-26, -56), Size = new(350, 34) } };
    /// <summary>
    /// The first shows the current points, the second the goal of the last milestone.
    /// </summary>
    private readonly Text textMilestonePoint = Number(new(-228, 6)), textMilestonePointLast = Number(new(205, 54));
    private readonly UIRewardBackground grandPrize = new() { Name = "GrandPrize", Position = new(205, -16), Size = new(124, 118) };
    private readonly Picture lastMissionTickIcon = new() { Source = "Check", Position = new(205, -14), Size = new(64) };
    private AchievementConfig game = null!;

    /// <summary>The icon to which the points of a claimed mission fly.</summary>
    public Picture ProgressBarIcon { get; } = new() { Source = "achievements/Medal", Position = new(-228, -50), Size = new(68) };

    /// <summary>The points that the progress bar shows. They rise to the mission game's points while a claim is animated.</summary>
    public long CurrentPointAmount { get; private set; }

    /// <summary>
    /// Uses the game's real points, not the ones shown. Throws if there are no milestones, so both
    /// users check for that first.
    /// </summary>
    private float Fill => FillShaping.Ratio(game.CurrentPoint, game.Milestones[^1].PointGoal) + HeadStart;

    public void SetProgressBar(AchievementConfig config)
    {
        game = config;
        // Makes the shown points equal to the real ones, so CheckMilestoneComplete finds nothing
        // until the game's points rise again.
        SetMilestonePointText(game.CurrentPoint);
        // Without milestones there is no goal to measure against, so only the number is updated.
        if (game.Milestones is not [.., var last]) return;
        grandPrize.ShowPrize(TieredRewardConfig.GetTieredReward(last.TieredRewards, last.Rewards));
        textMilestonePointLast.Value = last.PointGoal.ToKMB();
        bar.UpdateProgressBarMilestonesAchievement(game.Milestones, hangsLow: true);
        bar.SetSliderValue(Fill);
        foreach (var marker in bar.ProgressDays) Enlarge(marker.UIRewardBackground);
        foreach (var (i, milestone) in game.Milestones.Index())
        {
            var (prize, tick) = MarksOf(i);
            tick.IsActive = game.CurrentPoint >= milestone.PointGoal;
            prize.Alpha = tick.IsActive ? Dimmed : 1;
        }
    }

    /// <summary>The indexes of the milestones that the last claim has reached.</summary>
    public IEnumerable<int> CheckMilestoneComplete() => game.Milestones.Index()
        .Where(one => CurrentPointAmount < one.Item.PointGoal && one.Item.PointGoal <= game.CurrentPoint).Select(one => one.Index);

    /// <summary>
    /// Adds the animation to "show". The times are seconds from its start, except countSeconds,
    /// which is a duration.
    /// </summary>
    public void Rise(Sequence show, float countAt, float countSeconds, float fillAt, float ticksAt)
    {
        // Copied into an array now, because counting raises CurrentPointAmount and a later
        // evaluation would find nothing. With 40 points shown, 60 in the game and goals of 50 and
        // 100, it holds only index 0.
        int[] reached = [.. CheckMilestoneComplete()];
        show.Insert(countAt, Object.Count(CurrentPointAmount, game.CurrentPoint, countSeconds, SetMilestonePointText).Ease(Ease.OutCirc));
        if (game.Milestones.Count > 0) show.Call(fillAt, () => bar.SetSliderValueWithDuration(Fill, 0.5f));
        show.Call(ticksAt, () => SetMilestoneTicks(reached));
    }

    protected override void Layout()
    {
        Object.Size = new(540, 176);
        Object.Children.Add(
            new Panel { Color = PanelColor.Plum, RelativeSize = Vector2.One, Radius = 24, EdgeDepth = 7, HasShadow = false },
            bar, ProgressBarIcon, textMilestonePoint, grandPrize, lastMissionTickIcon, textMilestonePointLast);
    }

    private static void Enlarge(UIRewardBackground prize)
    {
        prize.Size = new(104);
        prize.SetRewardGridCellSizesAutomatically();
    }

    private static Text Number(Vector2 position) =>
        new() { Position = position, Size = new(80, 36), FontSize = 28, MaxLines = 1, Style = Title.Golden };

    /// <summary>
    /// The last milestone is drawn as the grand prize, the others on the bar. Of five milestones,
    /// index 4 gives the grand prize and 0 to 3 index ProgressDays.
    /// </summary>
    private (SceneObject Prize, Picture Tick) MarksOf(int milestone) => milestone == game.Milestones.Count - 1
        ? (grandPrize, lastMissionTickIcon)
        : (bar.ProgressDays[milestone].UIRewardBackground, bar.ProgressDays[milestone].MilestoneChecks);

    /// <summary>
    /// Also the callback of the count in Rise, so CurrentPointAmount follows the number on screen
    /// at each step.
    /// </summary>
    private void SetMilestonePointText(long points) => (CurrentPointAmount, textMilestonePoint.Value) = (points, $"{points}");

    private void SetMilestoneTicks(int[] reached) => Array.ForEach(reached, PopTick);

    /// <summary>
    /// Ends in the same look that SetProgressBar gives a reached milestone, so a refresh afterwards
    /// causes no jump. The tick starts at scale zero to pop up from nothing.
    /// </summary>
    private void PopTick(int milestone)
    {
        var (prize, tick) = MarksOf(milestone);
        (tick.IsActive, tick.Scale) = (true, default);
        tick.ScaleTo(1, TickSeconds).Ease(Ease.OutBack);
        prize.FadeTo(Dimmed, TickSeconds);
        tick.PlaySound("SFXToPlayOnMissionComplete");
    }
}
