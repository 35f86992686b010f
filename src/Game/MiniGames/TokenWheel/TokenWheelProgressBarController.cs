/*
 * Shows how far the player is in the current mission and plays the change after a spin.
 * InitialProgressBarUpdate has to run first, because it sets the prize and the points that later
 * steps start from. CheckForChangeInProgress then builds one timed sequence per spin, in which a
 * completed mission hands its prize to the token counter or the bag before the next prize appears.
 * Both of its paths raise TokenWheelConditionSetAfterProgressBarUpdate, on which the controller
 * ends the spin.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

/// <summary>The progress bar of the token wheel's missions, with the current prize at its end. Hidden if there is a jackpot.</summary>
public sealed class TokenWheelProgressBarController : Component
{
    /// <summary>The place on the progress bar to which each spin's coin flies.</summary>
    public static readonly Vector2 CoinPlace = new(-236, 0);

    private const float InitialScaleRewardHolder = 0.275f, BagScaleRewardHolder = 0.12f;
    private static readonly Vector2 InitialPositionRewardHolder = new(232, -8), CounterPosition = new(-78, 112);

    public TokenWheelConfig TokenWheelConfig = null!;
    public TieredRewardConfig TieredRewardConfig = null!;
    public TokenWheelAudioManager TokenWheelAudioManager = null!;
    public LocalizationManager LocalizationManager = null!;
    public BoolVariable IsWheelSpinning = null!;
    public GameEvent TokenWheelConditionSetAfterProgressBarUpdate = null!, TokenWheelMissionAnimationCompleted = null!;

    private readonly ProgressBar bar = new() { Name = "MissionBar", Size = new(450, 56), Color = ButtonColor.Gold };
    private readonly Picture coin = new() { Source = "wheel/TokenWheelCoin", Position = CoinPlace, Size = new(80) };
    private readonly WorldRewardHolder rewardHolder = new()
    {
        Position = InitialPositionRewardHolder, Size = new(TokenWheelSlice.RewardSize), Scale = new(InitialScaleRewardHolder),
    };

    /// <summary>
    /// Copied from the config only at setup and when a spin's update begins, so between those
    /// moments it can lag behind AreAllMissionsDone.
    /// </summary>
    private bool isProgressionTotallyCompleted;
    /// <summary>
    /// The points and goal read last while missions remained. They outlive the config's change to
    /// the next mission until SetProgressTexts reads again.
    /// </summary>
    private long lastPointBar, lastGoalBar;
    /// <summary>
    /// The prize at the end of the bar, or null if the milestone has none. The controller reads it
    /// through the two properties below to hold back won tokens from the counter until they have
    /// flown there.
    /// </summary>
    private RewardDataObject? shownReward;

    public UIInventory UIInventory { get; set; } = null!;
    public string? CurrentRewardName => shownReward?.Name;
    public long CurrentRewardValue => shownReward?.Value ?? 0;

    /// <summary>
    /// The holder is a child of this object, so the bag's position has to be turned into an offset
    /// from the bar.
    /// </summary>
    private Vector2 BagPositionRewardHolder => UIInventory.Object.Position - Object.Position;

    /// <summary>
    /// Once all missions are done, points and goal aren't read at all. The cast keeps the fraction:
    /// 3 of 4 points give 0.75, not 0.
    /// </summary>
    private float Ratio =>
        isProgressionTotallyCompleted ? 1 : (float)TokenWheelConfig.GetCurrentPoint() / TokenWheelConfig.GetCurrentPointGoal();

    public void InitialProgressBarUpdate()
    {
        // The flag comes first, because the ratio, the texts and the milestone all depend on it.
        isProgressionTotallyCompleted = TokenWheelConfig.AreAllMissionsDone;
        SetProgressBarPositionInstant(Ratio);
        SetMilestones();
    }

    /// <summary>Fills the progress bar further when a spin's coin has arrived. If all missions were done before, nothing changes.</summary>
    public void CheckForChangeInProgress()
    {
        // The flag still dates from before this spin, so the spin that completes the last mission
        // gets its full animation. Only later spins take the short way below.
        if (!isProgressionTotallyCompleted)
        {
            UpdateProgressBar();
            return;
        }
        SetProgressTexts();
        rewardHolder.DisableAllRewards();
        // Without this event the controller would never unlock the wheel, even though the bar has
        // nothing to animate.
        TokenWheelConditionSetAfterProgressBarUpdate.Raise();
    }

    public void RewardClicked(SceneObject view, string rewardName, long value)
    {
        if (!IsWheelSpinning.Value) UIRewardContentPanel.Of(Game)?.OnRewardClicked(rewardName, value, view, isOnWorld: true);
    }

    /// <summary>Shows the text of a full bar, when a spin has just completed the mission.</summary>
    public void SetProgressTextFake() => ShowProgress(lastPointBar + 1, lastGoalBar);

    protected override void Layout() => Object.Children.Add(bar, coin, rewardHolder);

    private void UpdateProgressBar()
    {
        isProgressionTotallyCompleted = TokenWheelConfig.AreAllMissionsDone;
        bool isCompleted = TokenWheelConfig.HasSpinCompletedMission;
        coin.Bump();
        TokenWheelAudioManager.PlayProgressBarSfx();
        var sequence = NewSequence().Append(bar.FillTo(isCompleted ? 1 : Ratio, 1));
        if (!isCompleted) sequence.AppendCall(SetProgressTexts);
        else if (CurrentRewardName == TokenWheelController.Token)
            HandOver(sequence, CounterPosition, InitialScaleRewardHolder, 0.5f, TokenWheelMissionAnimationCompleted.Raise);
        else
        {
            // With 0.75 seconds of flight, the prize leaves at 1, arrives at 1.75, and the next
            // one grows from 1.85 to 2.35.
            HandOver(sequence, BagPositionRewardHolder, BagScaleRewardHolder, 0.75f, UIInventory.PlayBounceAnimation);
            // Kept in a local, because SetMilestones replaces shownReward at 1.85 seconds. The
            // call at 2.42 would otherwise put the next mission's prize into the bag.
            var prize = shownReward;
            sequence.Call(2.42, () => UpdateRewardData(prize)).LastAtLeast(2.52);
        }
        sequence.AppendCall(TokenWheelConditionSetAfterProgressBarUpdate.Raise);
    }

    /// <summary>Adds the start of the next mission to the sequence: the prize flies away, and the bar is empty with a new prize.</summary>
    private void HandOver(Sequence sequence, Vector2 target, float scale, float seconds, Action arrived) => sequence
        .Call(1, () =>
        {
            SetProgressTextFake();
            rewardHolder.Layer = Layers.Flights;
        })
        .Insert(1, rewardHolder.MoveTo(target, seconds))
        .Insert(1, rewardHolder.ScaleTo(scale, seconds))
        .Call(1 + seconds, () =>
        {
            // Here the saved points change to those of the new mission, so SetProgressTextFake has
            // to run earlier, as it does at second 1.
            SetProgressBarPositionInstant(isProgressionTotallyCompleted ? 1 : 0);
            (rewardHolder.Scale, rewardHolder.Position, rewardHolder.Layer) = (Vector2.Zero, InitialPositionRewardHolder, Layers.Pages);
            // The old prize is hidden during the 0.1 seconds until SetMilestones brings the new
            // one.
            rewardHolder.DisableAllRewards();
            arrived();
        })
        .Call(1.1 + seconds, SetMilestones)
        .Insert(1.1 + seconds, rewardHolder.ScaleTo(InitialScaleRewardHolder, 0.5f).Ease(Ease.OutBack));

    private void SetProgressBarPositionInstant(float ratio)
    {
        bar.Value = ratio;
        SetProgressTexts();
    }

    private void SetProgressTexts()
    {
        if (!isProgressionTotallyCompleted) (lastPointBar, lastGoalBar) = (TokenWheelConfig.CurrentPoint, TokenWheelConfig.PointGoal);
        ShowProgress(lastPointBar, lastGoalBar);
    }

    private void ShowProgress(long reportedPoints, long reportedGoal)
    {
        var config = TokenWheelConfig;
        (bar.Text, config.ProgressBarValue) = isProgressionTotallyCompleted
            ? (LocalizationManager.CompletedCheer(), 1)
            : ($"{config.CurrentPoint}/{config.PointGoal}", (double)reportedPoints / reportedGoal);
    }

    private void SetMilestones()
    {
        // After the last mission there is no milestone to look up. The holder stays empty, and
        // shownReward keeps the last prize.
        if (isProgressionTotallyCompleted) return;
        var milestone = TokenWheelConfig.GetMilestone(TokenWheelConfig.CurrentMissionIndex, 0);
        var bundle = TieredRewardConfig.GetTieredReward(milestone.TieredRewards, milestone.Rewards);
        // Only the first reward of the bundle is shown and handed over. An empty bundle gives
        // null, and the holder then gets no click handler.
        var prize = shownReward = bundle.ContainedRewards.FirstOrDefault();
        rewardHolder.SetRewards(Bundles.Of(null, prize));
        if (prize != null)
            rewardHolder.ToggleClickableComponentOfWorldRewardObjects(true, () => RewardClicked(rewardHolder, prize.Name!, prize.Value));
    }

    private void UpdateRewardData(RewardDataObject? prize)
    {
        if (prize == null) return;
        var bag = TokenWheelConfig.CurrentRewards;
        // The Id is a counter kept as text, so "0" becomes "1" with the first prize. The
        // controller must have set it before, since int.Parse throws on null or on text that isn't
        // a number.
        bag.Id = $"{int.Parse(bag.Id!) + 1}";
        bag.ContainedRewards.Add(prize);
        UpdateBag();
    }

    private void UpdateBag() => UIInventory.UpdateCountWithText();
}
