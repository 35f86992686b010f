using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;

namespace Bistro.Game.MiniGames;

/// <summary>
/// The progress bar beside the trail: a column of milestones. It is filled as the steward moves, and scrolls to the next milestone. A tap
/// on a milestone shows its rewards and how far it is.
/// </summary>
public sealed partial class TrailGameProgressBarController : Component
{
    private const float ProgressBarAnimDuration = 1;
    private const float SpeedBaseMovement = 0.2f, MoveDownDuration = 0.5f, MilestonesMoveDownDelayDuration = 0.5f;

    public LockStateController LockStateController = null!;
    public TrailConfig TrailConfig = null!;
    public LocalizationManager LocalizationManager = null!;
    public AudioSourceHolder AudioSourceHolder = null!;
    public AudioClip ProgressBar_SFX = null!;
    public IntVariable TrailPiggyTrailStepNumber = null!;
    public BoolVariable TrailIsFastForwarding = null!, IsUIBlockingWorldObjects = null!;
    public GameEvent AutoSpinTurnOff = null!, AnimationEndEventProgressBar = null!;

    /// <summary>The index of the mission that the player is working on. After the last milestone, this is the number of missions.</summary>
    private int lastMissionIndex;

    private int MissionCount => TrailConfig.Missions.Count;

    private int Step => TrailPiggyTrailStepNumber.Value;

    private float StepsInMission => Step - TrailConfig.GoalOf(lastMissionIndex - 1);

    private Vector2 CurrentFillPosition => FillPosition(lastMissionIndex,
        lastMissionIndex == MissionCount ? 0 : Math.Clamp(StepsInMission / TrailConfig.GetCurrentPointGoal(lastMissionIndex), 0, 1));

    [Hears("TrailSceneInitializationCompleted")]
    public void InitialProgressBarUpdate()
    {
        SetMilestones();
        for (lastMissionIndex = 0; lastMissionIndex < MissionCount && TrailConfig.GoalOf(lastMissionIndex) <= Step; lastMissionIndex++)
            HolderOf(lastMissionIndex).TickAllObjects();
        progressBarFill.Position = CurrentFillPosition;
        milestoneParent.Position = RowPosition(lastMissionIndex - 1);
        ShowMission();
    }

    [Hears("StewardMovementOnTrailCompleted")]
    public void UpdateProgressOnStewardMovementCompletion()
    {
        progressBarFill.KillTweens();
        progressBarFill.MoveTo(CurrentFillPosition, SpeedBaseMovement);
    }

    [Hears("StewardMovementOnTrailUpdated")]
    public void UpdateProgressOnStewardFastForwarding()
    {
        while (lastMissionIndex < MissionCount && Step >= TrailConfig.GoalOf(lastMissionIndex)) TickCurrentMilestone();
        progressBarFill.KillTweens();
        progressBarFill.Position = CurrentFillPosition;
    }

    /// <summary>Ticks off the milestone at which the steward has stopped to collect its rewards.</summary>
    [Hears("RequestCollectPendingRewardsTrailMilestoneRewards")]
    public void ReceivedMilestoneRewardsCollectionRequest()
    {
        if (TrailIsFastForwarding.Value || lastMissionIndex == MissionCount) return;
        int goal = TrailConfig.GoalOf(lastMissionIndex);
        if (Step + 1 < goal || TrailConfig.CurrentTrailStep < goal) return;
        progressBarFill.KillTweens();
        progressBarFill.MoveTo(FillPosition(lastMissionIndex, 1), MoveDownDuration).Delay(MilestonesMoveDownDelayDuration);
        TickCurrentMilestone();
    }

    /// <summary>Fills the progress bar in one slow movement, instead of following each hop of the steward.</summary>
    public void UpdateProgressBar()
    {
        bool isCollected = lastMissionIndex < TrailConfig.CurrentMissionIndex;
        progressBarFill.CompleteTweens();
        progressBarFill.MoveTo(isCollected ? FillPosition(lastMissionIndex, 1) : CurrentFillPosition, ProgressBarAnimDuration)
            .OnComplete(isCollected ? TickCurrentMilestone : PlayProgressBarSFX);
        Invoke(AnimationEndEventProgressBar.Raise, ProgressBarAnimDuration + 0.1f + (isCollected ? MoveDownDuration : 0));
    }

    public void SetResetBarState() => progressBarFill.Position = FillPosition(lastMissionIndex, 0);

    public void ShowInfoPopupRemainingSteps(int index)
    {
        if (IsUIBlockingWorldObjects.Value || LockStateController.IsPlayerInteractionLocked()) return;
        AutoSpinTurnOff.Raise();
        int remaining = TrailConfig.GoalOf(index) - TrailConfig.CurrentTrailStep;
        if (remaining <= 0 || infoPopupTrailProgress.IsActive) return;
        infoPopupTrailProgressText.Value = index == MissionCount - 1
            ? LocalizationManager.TrailGameGrandPrize()
            : LocalizationManager.TrailGameStepsRemaining($"{remaining}");
        ShowBubble(HolderOf(index), TrailConfig.GetRewardData(index, 0));
    }

    public void ShowInfoPopupRemainingStepsGrandPrize() => ShowInfoPopupRemainingSteps(MissionCount - 1);

    private WorldRewardHolder HolderOf(int mission) => mission == MissionCount - 1 ? grandRewardMilestone : milestonePool[mission];

    private void TickCurrentMilestone()
    {
        HolderOf(lastMissionIndex).TickAllObjects();
        HolderOf(lastMissionIndex).Bump();
        PlayProgressBarSFX();
        milestoneParent.CompleteTweens();
        milestoneParent.MoveTo(RowPosition(lastMissionIndex), MoveDownDuration).Delay(MilestonesMoveDownDelayDuration);
        lastMissionIndex++;
        ShowMission();
    }

    private void PlayProgressBarSFX() => AudioSourceHolder.PlaySFX(ProgressBar_SFX);

    private void ShowMission()
    {
        TrailConfig.LastMissionIndex = Math.Min(lastMissionIndex, MissionCount - 1);
        milestoneProgressText.Value = $"{lastMissionIndex}/{MissionCount}";
    }
}
