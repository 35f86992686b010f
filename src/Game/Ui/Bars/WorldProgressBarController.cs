/*
 * Closes the gap between the progress that the bar last showed and the progress in Config.
 * InitialProgressBarUpdate takes over the current state without animation and frees the milestone
 * holders, so SetMilestones has to come after it. CheckForChangeInProgress starts a run:
 * UpdateProgressBar fills the bar, PassGoal steps past a reached goal, and the run checks again
 * until the current points are shown or nothing is left, when End raises the event. Unless the
 * type is WaitForWholeCompletion, the run pauses at a goal until
 * ReceivedProgressRewardCollectionEnd is called.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Rewards;

namespace Bistro.Game.Ui;

/// <summary>
/// A progress bar in a scene that follows its config by itself. It moves, flashes at a goal, asks for the reward and goes on. It always
/// ends with AnimationEndEventProgressBar, because the slot machine waits for that event.
/// </summary>
public sealed class WorldProgressBarController : Component
{
    private const float ProgressBarAnimDuration = 1, CountSeconds = 0.5f, BlinkEnd = 1.4f;

    public LockStateController LockStateController = null!;
    public AudioSourceHolder AudioSourceHolder = null!;
    public AudioClip ProgressBar_SFX = null!;
    public GameEvent RequestRewardCollectionForProgressCompletion = null!, AnimationEndEventProgressBar = null!;

    private readonly List<WorldRewardHolder> MilestonePool = [];
    /// <summary>
    /// These hold what the bar has shown so far, not what Config says. A run is needed as long as
    /// the two differ, so they may only move on together with the picture.
    /// </summary>
    private int lastMissionIndex, lastMilestoneIndex;
    private long lastPoints;
    private bool isWaitingToCollectMilestoneRewardsToContinue, isProgressionTotallyCompleted;

    public required ConfigWithMissions Config { get; init; }
    public ProgressionType CurrentProgressionType { get; init; }

    /// <summary>The visible bar, which shows the percentage. It is as large as the component's object.</summary>
    public ProgressBar ProgressBarBase { get; } = new() { Size = default, RelativeSize = Vector2.One };

    /// <summary>Shows how many milestones of the progress bar are reached, if the owner has a text for it; else null.</summary>
    public Text? MilestoneProgressText { get; init; }

    private bool IsBehind => lastMissionIndex < Config.CurrentMissionIndex || lastMilestoneIndex < Config.CurrentMilestoneIndex;
    private float ConfigRatio => FillShaping.Ratio(Config.GetCurrentPoint(), Config.GetCurrentPointGoal());

    public void InitialProgressBarUpdate()
    {
        isProgressionTotallyCompleted = Config.IsLastMissionCompleted();
        ToggleProgressBarBaseObject(!isProgressionTotallyCompleted);
        if (isProgressionTotallyCompleted) return;
        lastMissionIndex = Config.CurrentMissionIndex;
        lastMilestoneIndex = Config.CurrentMilestoneIndex;
        lastPoints = Config.GetCurrentPoint();
        ShowAtOnce(ConfigRatio);
        foreach (var holder in MilestonePool) holder.IsActive = false;
    }

    public void CheckForChangeInProgress()
    {
        // Read before InitialProgressBarUpdate can change the last values, so that it compares
        // with what the bar really showed.
        bool isUnchanged = lastMissionIndex == Config.CurrentMissionIndex && lastMilestoneIndex == Config.CurrentMilestoneIndex
            && lastPoints == Config.GetCurrentPoint();
        // The config is behind the bar, so a new event has begun.
        bool isAhead = lastMissionIndex > Config.CurrentMissionIndex;
        if (isAhead) InitialProgressBarUpdate();
        if (isUnchanged || isAhead || isProgressionTotallyCompleted) End();
        else UpdateProgressBar();
    }

    public void ReceivedProgressRewardCollectionEnd()
    {
        if (!isWaitingToCollectMilestoneRewardsToContinue) return;
        isWaitingToCollectMilestoneRewardsToContinue = false;
        ResetProgressBarAfterMilestoneRewardCollection();
    }

    public void ToggleProgressBarBaseObject(bool isVisible) => ProgressBarBase.IsActive = isVisible;

    /// <summary>
    /// The callback comes at BlinkEnd, whatever the count. With count 2, blinkDuration 0.1 and
    /// interval 0.35, the flashes go on at 0 and 0.47 seconds and off at 0.35 and 0.82, so they are
    /// over before the callback at 1.4.
    /// </summary>
    public void BlinkProgressBar(Action onCompletion, int count, float blinkDuration, float interval)
    {
        var blinking = NewSequence().Call(BlinkEnd, onCompletion);
        for (int i = 0; i < count; i++)
        {
            float start = i * (interval + 1.2f * blinkDuration);
            blinking.Insert(start, ProgressBarBase.Flash(true, blinkDuration))
                .Insert(start + interval, ProgressBarBase.Flash(false, blinkDuration));
        }
    }

    /// <summary>Shows the reward of every milestone on the progress bar.</summary>
    public void SetMilestones()
    {
        foreach (var milestone in Config.Missions.SelectMany(mission => mission.Milestones))
        {
            var holder = GetFreeWorldRewardObjectFromPool();
            // Marks the holder as taken. The pool hands out inactive holders, so the next
            // milestone could otherwise get the same one.
            holder.IsActive = true;
            holder.SetRewards(milestone.Rewards);
            holder.Anchor = new Vector2(FillShaping.Ratio(milestone.PointGoal, Config.PointGoalTotal), 0.5f);
        }
    }

    protected override void Layout() => Object.Children.Add(ProgressBarBase);

    /// <summary>
    /// A bar destroyed in the middle of its animation doesn't reach End, so its lock is released
    /// here.
    /// </summary>
    protected override void OnDestroy() => LockStateController.Unlock(this);

    private void UpdateProgressBar()
    {
        ShowMilestoneCount();
        LockStateController.Lock(this, LockTypes.Animation);
        lastPoints = Config.GetCurrentPoint();
        isProgressionTotallyCompleted = Config.IsLastMissionCompleted();
        // A goal has been passed since the last run, so the bar first fills to the end, even if
        // the current ratio is lower.
        bool isReached = IsBehind || isProgressionTotallyCompleted;
        float fillRatio = isReached ? 1 : ConfigRatio;
        // No goal was passed here, but the milestone index in Config can be lower than the last
        // one. Taking it over lets the next check find the bar unchanged.
        if (!isReached) lastMilestoneIndex = Config.CurrentMilestoneIndex;
        var label = ProgressBarBase.Label;
        label.Count(Percent(ProgressBarBase.Value), Percent(fillRatio), CountSeconds, percent => label.Value = ((int)percent).ToPercent());
        AudioSourceHolder.PlaySFX(ProgressBar_SFX);
        ProgressBarBase.FillTo(fillRatio, ProgressBarAnimDuration).Ease(Ease.OutQuad).OnComplete(isReached ? PassGoal : End);
    }

    /// <summary>
    /// Missions catch up one at a time, but milestones all at once. If the bar is at mission 0 and
    /// Config at mission 2 with some points, the bar fills to the end twice, and then to the points
    /// of mission 2.
    /// </summary>
    private void PassGoal()
    {
        // Must come before the increment, so that Config gets the mission whose goal was just
        // shown.
        Config.LastMissionIndex = lastMissionIndex;
        if (lastMissionIndex < Config.CurrentMissionIndex) lastMissionIndex++;
        lastMilestoneIndex = Config.CurrentMilestoneIndex;
        if (CurrentProgressionType == ProgressionType.WaitForWholeCompletion)
        {
            ResetProgressBarAfterMilestoneRewardCollection();
            return;
        }
        isWaitingToCollectMilestoneRewardsToContinue = true;
        BlinkProgressBar(AskForReward, count: 2, blinkDuration: 0.1f, interval: 0.35f);
    }

    private void AskForReward()
    {
        // The lock is released while the bar waits for the reward. UpdateProgressBar takes it
        // again if the run goes on.
        LockStateController.Unlock(this);
        RequestRewardCollectionForProgressCompletion.Raise();
    }

    /// <summary>Starts the next part of the progress bar, and fills it with the points that were left over from the last goal.</summary>
    private void ResetProgressBarAfterMilestoneRewardCollection()
    {
        // The next part starts empty, so points left over count as a change and are animated. If
        // there are none and the indexes match, the check goes straight to End.
        lastPoints = 0;
        ShowAtOnce(isProgressionTotallyCompleted ? 1 : 0);
        CheckForChangeInProgress();
    }

    private void End()
    {
        if (isProgressionTotallyCompleted) ToggleProgressBarBaseObject(false);
        LockStateController.Unlock(this);
        AnimationEndEventProgressBar.Raise();
    }

    private void ShowAtOnce(float ratio)
    {
        (ProgressBarBase.Value, ProgressBarBase.Text) = (ratio, Percent(ratio).ToPercent());
        ShowMilestoneCount();
    }

    private void ShowMilestoneCount() => MilestoneProgressText?.Value = $"{Config.CurrentMilestoneIndex}/{Config.TotalMilestoneCount()}";

    /// <summary>
    /// The cast cuts off decimals, so 0.999 gives 99 and a bar that isn't full doesn't show 100.
    /// The small addition keeps a product that lands just below a whole number from losing one
    /// percent.
    /// </summary>
    private static int Percent(float ratio) => (int)(ratio * 100 + 0.0001f);

    private WorldRewardHolder GetFreeWorldRewardObjectFromPool()
    {
        if (MilestonePool.Find(static holder => !holder.IsActive) is { } free) return free;
        MilestonePool.Add(new WorldRewardHolder { Scale = new Vector2(0.25f), SmallestFont = 80 });
        ProgressBarBase.Children.Add(MilestonePool[^1]);
        return MilestonePool[^1];
    }
}
