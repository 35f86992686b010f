using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Rewards;
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

/// <summary>Moves the steward. He stops before each milestone to collect its rewards, and gets the reward of his last step.</summary>
public sealed partial class TrailController
{
    private const int JumpStepCount = 10, FastForwardThreshold = 100;
    private const float SpeedPerStep = 0.2f, SpeedBaseMovement = 0.2f, HopAnimBreakDurationBase = 0.05f, StretchAnimDuration = 0.4f;
    private static readonly Easing MovementEase = Ease.InOutQuad;

    public PendingRewards PlayerPendingRewards = null!;
    public PendingRewardsStateMachine PendingRewardsStateMachine = null!;
    public IntVariable TrailOutcomeValue = null!, TrailLandingType = null!, TrailBonusIndex = null!;
    public BoolVariable TrailIsFastForwarding = null!;
    public GameEvent StewardMovementOnTrailCompleted = null!;
    public GameEvent RequestCollectPendingRewardsTrailStepRewards = null!;
    public GameEvent RequestCollectPendingRewardsTrailMilestoneRewards = null!;

    private int currentlyMovedManySteps, totalStepsToMove;
    private float animDuration, hopAnimBreakDuration;
    private bool shouldDoubleMove, isWaitingToCollectStepRewards, isWaitingToCollectMilestoneRewards;
    private TrailPathTile? tileWithOpenChest;

    private int StepsLeft => totalStepsToMove - currentlyMovedManySteps;

    private int StepsOfNextHop => Math.Min(CalculateStepCountToTake(), StepsLeft);

    /// <summary>How many steps the steward moves with one hop. A higher bet makes longer hops.</summary>
    private int CalculateStepCountToTake() => TrailGameBetMultiplier.Value == 1 && TrailBonusIndex.Value != -1
        ? JumpStepCount
        : Math.Min(TrailGameBetMultiplier.Value, JumpStepCount);

    [Hears("TrailWheelAnimationCompleted")]
    public void ObserveTrailWheelStopEvent() => AdvanceAmountOfOutcome();

    /// <summary>Lets the steward go on after the player has collected his rewards, but only if this scene had asked for that.</summary>
    [Hears("RewardBatchEnded")]
    public void ReceivedPendingRewardsStateMachineCollectionCompleted()
    {
        if (!isWaitingToCollectStepRewards && !isWaitingToCollectMilestoneRewards) return;
        if (isWaitingToCollectStepRewards) TrailConfig.StepRewards.Clear();
        if (isWaitingToCollectMilestoneRewards) TrailConfig.MilestoneRewards.Clear();
        isWaitingToCollectStepRewards = isWaitingToCollectMilestoneRewards = false;
        StartRoutine(GoOnAfterCollection());
    }

    private IEnumerator<Wait> GoOnAfterCollection()
    {
        tileWithOpenChest?.CollectReward();
        tileWithOpenChest = null;
        yield return Wait.Seconds(0.5f);
        while (!PendingRewardsStateMachine.IsIdle) yield return Wait.Frame;
        CheckMovementCompleted();
    }

    private void AdvanceAmountOfOutcome()
    {
        LockStateController.Lock(this, LockTypes.Minigame);
        TrailIsGameStepOngoing.Value = true;
        TrailIsFastForwarding.Value = TrailOutcomeValue.Value >= FastForwardThreshold;
        currentlyMovedManySteps = 0;
        totalStepsToMove = Math.Min(TrailOutcomeValue.Value, TrailConfig.TrailLength - stewardsCurrentTrailStep);
        if (totalStepsToMove < TrailOutcomeValue.Value) TrailLandingType.Value = (int)TrailStepType.Milestone;
        shouldDoubleMove = TrailLandingType.Value == (int)TrailStepType.DoubleMove;

        if (TrailIsFastForwarding.Value) Invoke(PrepareFastForwarding, StretchAnimDuration);
        else if (!TryGoToMilestone())
        {
            AnimateStewardMoving();
            Invoke(AdvanceStewardPiggy, StretchAnimDuration);
        }
    }

    /// <summary>Turns the steward towards his next step and lets him crouch, before he hops.</summary>
    private void AnimateStewardMoving()
    {
        SetPiggyDirectionRegardingItsPositionAndTarget(TrailPath.StepPosition(stewardsCurrentTrailStep + StepsOfNextHop));
        steward.Animator.SetTrigger("Start");
    }

    private void SetPiggyDirectionRegardingItsPositionAndTarget(Vector2 target) => steward.Face(target.X - steward.Object.Position.X);

    private void RecalculateSpeedAndAnimDuration(int manyStepsAtTurn)
    {
        animDuration = (SpeedBaseMovement + 0.2f + SpeedPerStep * Math.Min(manyStepsAtTurn, 5)) / 2;
        hopAnimBreakDuration = HopAnimBreakDurationBase + 0.1f * animDuration;
    }

    private void AdvanceStewardPiggy() => AdvanceStewardPiggyBySpecificAmount(StepsOfNextHop);

    private void AdvanceStewardPiggyBySpecificAmount(int manyStepsAtTurn)
    {
        RecalculateSpeedAndAnimDuration(manyStepsAtTurn);
        CurrentTrailPathTile.ExtinguishPathTile();
        SetStep(stewardsCurrentTrailStep + manyStepsAtTurn);
        currentlyMovedManySteps += manyStepsAtTurn;
        CurrentTrailPathTile.BlinkPathTile(animDuration);

        var target = TrailPath.StepPosition(stewardsCurrentTrailStep);
        TrailAudioManager.PlayStepSFX(isLeft: target.X < steward.Object.Position.X);
        SetPiggyDirectionRegardingItsPositionAndTarget(target);
        if (StepsLeft == 0) TrailAudioManager.PlayStepBounceSFX(animDuration);
        steward.Animator.SetFloat("AnimationDurationMultiplier", 1 / (animDuration * 0.9f));
        steward.Object.CompleteTweens();
        steward.Object.MoveTo(target, animDuration).Ease(MovementEase);
        steward.StartJumping(animDuration, manyStepsAtTurn, hopAnimBreakDuration);
        AdvanceBaseObjects(stewardsCurrentTrailStep, animDuration).Ease(MovementEase).OnUpdate(UpdateBasePositions).OnComplete(() =>
        {
            UpdateBasePositions();
            StewardMovementOnTrailCompleted.Raise();
            CheckMovementCompleted();
        });
    }

    private Tween AdvanceBaseObjects(int toStep, float seconds)
    {
        var (from, to) = (trailScrollBaseObject.Position, TrailPath.BoardPosition(toStep));
        return trailScrollBaseObject.Animate(seconds, share => ScrollTo(Vector2.Lerp(from, to, share)));
    }

    private void UpdateBasePositions()
    {
        foreach (var section in trailBases) section.UpdatePosition();
    }

    private void CheckMovementCompleted()
    {
        if (StepsLeft > 0)
        {
            if (!TryGoToMilestone()) Invoke(AdvanceStewardPiggy, hopAnimBreakDuration);
            return;
        }
        steward.Stop();
        CurrentTrailPathTile.LightPathTile();
        CheckTrailGameRewards();
    }

    /// <summary>
    /// Lets the steward hop to the step before the next milestone, or collects the milestone if he is already there. Returns false if no
    /// milestone is near enough within this move.
    /// </summary>
    private bool TryGoToMilestone()
    {
        if (TrailConfig.MilestoneRewardSteps is not [int milestone, ..]) return false;
        int distance = milestone - stewardsCurrentTrailStep;
        if (distance > CalculateStepCountToTake() + 1 || distance > StepsLeft) return false;
        if (distance > 1) AdvanceStewardPiggyBySpecificAmount(distance - 1);
        else PrepareMilestoneRewardsCollection(milestone);
        return true;
    }

    private void PrepareMilestoneRewardsCollection(int milestone)
    {
        TrailConfig.MilestoneRewardSteps.RemoveAt(0);
        if (TrailConfig.MilestoneRewards.Count > 0) TrailConfig.MilestoneRewards.RemoveAt(0);
        steward.Stop();
        if (milestone == TrailConfig.TrailLength)
        {
            StartRoutine(TrailEndingChestOpeningThenRewardCollectingEnumerator());
            return;
        }
        tileWithOpenChest = TileOf(milestone);
        tileWithOpenChest.CollectRewardByOpeningChest();
        Invoke(SendRequestCollectPendingRewardsTrailMilestoneRewards, 0.5f);
    }

    private IEnumerator<Wait> TrailEndingChestOpeningThenRewardCollectingEnumerator()
    {
        yield return Wait.Seconds(0.2f);
        trailBaseEnding.PlayChestOpeningAnimation();
        yield return Wait.Seconds(1.5f);
        SendRequestCollectPendingRewardsTrailMilestoneRewards();
    }

    private void SendRequestCollectPendingRewardsTrailMilestoneRewards()
    {
        isWaitingToCollectMilestoneRewards = true;
        RequestCollectPendingRewardsTrailMilestoneRewards.Raise();
    }

    /// <summary>Collects the rewards of the steward's move, one kind at a time. If the move counts double, it is repeated first.</summary>
    private void CheckTrailGameRewards()
    {
        if (shouldDoubleMove)
        {
            (shouldDoubleMove, TrailLandingType.Value) = (false, -1);
            doubleMoveAnimationText.Play("×2");
            Invoke(AdvanceAmountOfOutcome, 1);
            return;
        }
        TrailIsGameStepOngoing.Value = true;
        CurrentTrailPathTile.CollectReward();
        if (TrailConfig.StepRewards.Count > 0)
        {
            isWaitingToCollectStepRewards = true;
            RequestCollectPendingRewardsTrailStepRewards.Raise();
        }
        else if (TrailConfig.MilestoneRewards.Count > 0 || PlayerPendingRewards.Has(Trigger.TrailGameMilestoneReward))
            SendRequestCollectPendingRewardsTrailMilestoneRewards();
        else
        {
            // Only now may anything else open, such as the way back, if the player has tapped it during the move.
            LockStateController.Unlock(this);
            isGameOver = TrailConfig.IsCompleted = TrailConfig.CurrentTrailStep == TrailConfig.TrailLength;
            CheckForAutoSpin();
            TriggerEndGamePopupIfGameIsOver();
        }
    }
}
