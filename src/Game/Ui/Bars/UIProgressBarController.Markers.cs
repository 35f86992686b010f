using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Rewards;
using Bistro.Wire;

namespace Bistro.Game.Ui;

/// <summary>Rewards along the progress bar: for the days of the reward calendar, or for the milestones of missions.</summary>
public sealed partial class UIProgressBarController
{
    /// <summary>Where the rewards of missions are on a bar of the usual width: they begin at TrackStart and take up TrackLength.</summary>
    private const float UsualWidth = 495, TrackLength = 445, TrackStart = 25;
    private const int TotalDays = 30;

    public TieredRewardConfig TieredRewardConfig = null!;

    private readonly SceneObject MilestonesBase = new() { RelativeSize = Vector2.One };
    private readonly List<ProgressBarMilestoneObject> markers = [];

    public IReadOnlyList<ProgressBarMilestoneObject> ProgressDays => markers;

    /// <summary>Whether the rewards are shown as closed gift boxes, as in the reward calendar.</summary>
    public bool ShowAsGiftBox { get; set; } = true;

    public void DisableBarComponents() => MilestonesBase.IsActive = false;

    public void UpdateProgressBarMilestonesRewardCalendar(int currentProgress, IReadOnlyList<(int Day, RewardData Rewards)> dates)
    {
        ShowMarkers(dates.Count);
        foreach (var (i, (day, rewards)) in dates.Index())
        {
            var marker = markers[i];
            marker.Position = new Vector2(0.95f * Object.Size.X / TotalDays * day, 0);
            marker.ShowAsGiftBox = ShowAsGiftBox;
            marker.ToggleProgressBarRewardsInfoButtonVisibilityAndClickability(isVisible: false, isClickable: false);
            marker.SetCustomGiftBoxSkin(i + 1);
            marker.ToggleHaloVisibility(currentProgress < day);
            marker.SetRewards(rewards);
            if (currentProgress >= day) marker.OpenChest();
            marker.MilestoneChecks.IsActive = false;
            marker.MilestoneTexts.Value = $"{day}";
        }
    }

    /// <summary>Fills the progress bar of the reward calendar, and opens the gift box with this index; -1 opens none.</summary>
    public void SetProgressBarRewardCalendar(float ratio, int dayIndex = -1)
    {
        SetSliderValue(ratio);
        OpenMarker(dayIndex);
    }

    public void MoveProgressBarRewardCalendar(float ratio, float duration, int dayIndex = -1) =>
        SetSliderValueWithDuration(ratio, duration, () => OpenMarker(dayIndex));

    /// <summary>Ends all animations of the rewards on the progress bar.</summary>
    public void ClearTweens()
    {
        foreach (var marker in markers)
        {
            marker.CompleteTweens();
            (marker.Scale, marker.Rotation) = (Vector2.One, 0);
        }
    }

    /// <summary>
    /// Shows on the progress bar the rewards of all milestones but the last, whose reward is at the end of the bar. With hangsLow, they are
    /// farther below the bar.
    /// </summary>
    public void UpdateProgressBarMilestonesAchievement(IReadOnlyList<Milestone> milestones, bool hangsLow)
    {
        ShowMarkers(milestones.Count - 1);
        for (int i = 0; i < milestones.Count - 1; i++)
        {
            var (marker, milestone) = (markers[i], milestones[i]);
            float along = FillShaping.Ratio(milestone.PointGoal, milestones[^1].PointGoal) * TrackLength + TrackStart;
            marker.Position = YUp.Canvas(along * Object.Size.X / UsualWidth, hangsLow ? -66.2f : -32.9f);
            marker.ShowAsGiftBox = false;
            marker.ToggleProgressBarRewardsInfoButtonVisibilityAndClickability(isVisible: false, isClickable: true);
            marker.ToggleHaloVisibility(false);
            marker.SetRewards(TieredRewardConfig.GetTieredReward(milestone.TieredRewards, milestone.Rewards));
            marker.MilestoneTexts.Value = milestone.PointGoal.ToKMB();
            marker.MilestoneTexts.Style = Title.Golden;
        }
    }

    private void OpenMarker(int index)
    {
        if (index != -1) markers[index].OpenChest();
    }

    private void ShowMarkers(int count)
    {
        MilestonesBase.IsActive = true;
        while (markers.Count < count)
        {
            markers.Add(new ProgressBarMilestoneObject());
            MilestonesBase.Children.Add(markers[^1]);
        }
        for (int i = 0; i < markers.Count; i++) markers[i].IsActive = i < count;
    }
}
