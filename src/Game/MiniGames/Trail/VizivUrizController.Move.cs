/*
 * Carries out the move that the wheel has shown. AdvanceAmountOfOutcome sets the number of steps,
 * then the steward goes hop by hop, and CheckMovementCompleted decides after each hop whether to
 * go on or finish. Before each hop, IsThereRewardOnNextMove may take over to halt him at a
 * milestone. A finished move ends in CheckTrailGameRewards, which requests one collection at a
 * time; the completion event leads back through GoOnAfterCollection to CheckMovementCompleted. The
 * step counters stay untouched during a collection, so the walk resumes where it halted.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Rewards;
using Bistro.Wire;
using Trigger = Bistro.Wire.EnumVariablesRewardTriggers.Enums;

namespace Bistro.Game.MiniGames;

/// <summary>A move: the steward hops, halts before each milestone until it is collected, and takes what lies on his last tile.</summary>
public sealed partial class VizivUrizController
{
    private const int JumpStepCount = 10, FastForwardThreshold = 100;
    private const float SpeedPerStep = 0.2f, SpeedBaseMovement = 0.2f, HopAnimBreakDurationBase = 0.05f, StrechAnimDuration = 0.4f;
    private static readonly Easing MovementEase = Ease.InOutQuad;

    public PendingRewards PlayerPendingRewards = null!;
    public PendingRewardsStateMachine PendingRewardsStateMachine = null!;
    public IntVariable VizivUrizOutcomeValue = null!, VizivUrizStepType = null!, VizivUrizBonusIndex = null!;
    public BoolVariable VizivUrizIsFastForwarding = null!;
    public GameEvent StewardMovementOnTrailCompleted = null!;
    public GameEvent RequestCollectPendingRewardsVizivUrizStepRewards = null!;
    public GameEvent RequestCollectPendingRewardsVizivUrizMilestoneRewards = null!;

    private int currentlyMovedManySteps, totalStepsToMove;
    private float animDuration, hopAnimBreakDuration;
    private bool shouldDoubleMove, isWaitingToCollectStepRewards, isWaitingToCollectMilestoneRewards;
    private VizivUrizPathTile? tileWithOpenChest;

    private int StepsLeft => totalStepsToMove - currentlyMovedManySteps;

    /// <summary>
    /// The last hop shrinks to what is left: a bet of 3 with 7 steps to go makes hops of 3, 3 and
    /// 1. At a bet of 1, a bonus index other than -1 raises the hop to 10.
    /// </summary>
    private int StepsOfNextHop => Math.Min(CalculateStepCountToTake(), StepsLeft);

    /// <summary>A higher bet makes longer hops.</summary>
    private int CalculateStepCountToTake() => VizivUrizGameBetMultiplier.Value == 1 && VizivUrizBonusIndex.Value != -1
        ? JumpStepCount
        : Math.Min(VizivUrizGameBetMultiplier.Value, JumpStepCount);

    [Hears("VizivUrizWheelAnimationCompleted")]
    public void ObserveVizivUrizWheelStopEvent() => AdvanceAmountOfOutcome();

    /// <summary>
    /// Only the end of a collection that the board has asked for lets it go on: a purchase, say, must not start a second move.
    /// </summary>
    [Hears("PendingRewardCollectionQueueSteppedForCurrentSO")]
    public void ReceivedPendingRewardsStateMachineCollectionCompleted()
    {
        if (!isWaitingToCollectStepRewards && !isWaitingToCollectMilestoneRewards) return;
        // The lists must be emptied here, or CheckTrailGameRewards would find them filled and
        // request the same collection again.
        if (isWaitingToCollectStepRewards) VizivUrizConfig.StepRewards.Clear();
        if (isWaitingToCollectMilestoneRewards) VizivUrizConfig.MilestoneRewards.Clear();
        isWaitingToCollectStepRewards = isWaitingToCollectMilestoneRewards = false;
        StartRoutine(GoOnAfterCollection());
    }

    private IEnumerator<Wait> GoOnAfterCollection()
    {
        // Null after step rewards and after the temple's chest, which does not belong to a tile.
        tileWithOpenChest?.CollectReward();
        tileWithOpenChest = null;
        yield return Wait.Seconds(0.5f);
        while (!PendingRewardsStateMachine.IsIdle) yield return Wait.Frame;
        CheckMovementCompleted();
    }

    private void AdvanceAmountOfOutcome()
    {
        LockStateController.PreserveCurrentLockStates(this, LockTypes.Minigame);
        VizivUrizIsGameStepOngoing.Value = true;
        // Compares the full outcome, not the shortened one: 120 is fast-forwarded even if 30 steps
        // remain.
        VizivUrizIsFastForwarding.Value = VizivUrizOutcomeValue.Value >= FastForwardThreshold;
        currentlyMovedManySteps = 0;
        // The move stops at the temple: at step 290 of 300, an outcome of 25 gives 10 steps. The
        // step type then becomes Milestone before shouldDoubleMove is read, so a shortened move is
        // not doubled.
        totalStepsToMove = Math.Min(VizivUrizOutcomeValue.Value, VizivUrizConfig.TrailLength - stewardsCurrentTrailStep);
        if (totalStepsToMove < VizivUrizOutcomeValue.Value) VizivUrizStepType.Value = (int)TrailStepType.Milestone;
        shouldDoubleMove = VizivUrizStepType.Value == (int)TrailStepType.DoubleMove;

        // If IsThereRewardOnNextMove returns true, it has already started a hop or a collection,
        // so starting another one here would move him twice.
        if (VizivUrizIsFastForwarding.Value) Invoke(PrepareFastForwarding, StrechAnimDuration);
        else if (!IsThereRewardOnNextMove())
        {
            AnimateStewardMoving();
            Invoke(AdvanceStewardPiggy, StrechAnimDuration);
        }
    }

    /// <summary>He turns towards his first hop and crouches.</summary>
    private void AnimateStewardMoving()
    {
        SetPiggyDirectionRegardingItsPostionAndTarget(TrailPath.StepPosition(stewardsCurrentTrailStep + StepsOfNextHop));
        steward.Animator.SetTrigger("Start");
    }

    private void SetPiggyDirectionRegardingItsPostionAndTarget(Vector2 target) => steward.Face(target.X - steward.Object.Position.X);

    private void RecalculateSpeedAndAnimDuration(int manyStepsAtTurn)
    {
        // One step takes (0.2 + 0.2 + 0.2) / 2 = 0.3 seconds; five or more take 0.7. The break
        // after the hop grows with it, from 0.08 to 0.12.
        animDuration = (SpeedBaseMovement + 0.2f + SpeedPerStep * Math.Min(manyStepsAtTurn, 5)) / 2;
        hopAnimBreakDuration = HopAnimBreakDurationBase + 0.1f * animDuration;
    }

    private void AdvanceStewardPiggy() => AdvanceStewardPiggyBySpecificAmount(StepsOfNextHop);

    private void AdvanceStewardPiggyBySpecificAmount(int manyStepsAtTurn)
    {
        RecalculateSpeedAndAnimDuration(manyStepsAtTurn);
        // CurrentTrailPathTile follows the step, so the old tile goes dark before SetStep and the
        // new one blinks after it.
        CurrentTrailPathTile.ExtinguishPathTile();
        SetStep(stewardsCurrentTrailStep + manyStepsAtTurn);
        currentlyMovedManySteps += manyStepsAtTurn;
        CurrentTrailPathTile.BlinkPathTile(animDuration);

        var target = TrailPath.StepPosition(stewardsCurrentTrailStep);
        VizivUrizAudioManager.PlayStepSFX(isLeft: target.X < steward.Object.Position.X);
        SetPiggyDirectionRegardingItsPostionAndTarget(target);
        // Relies on currentlyMovedManySteps having been raised above, so the bounce sounds on the
        // last hop of the move.
        if (StepsLeft == 0) VizivUrizAudioManager.PlayStepBounceSFX(animDuration);
        steward.Animator.SetFloat("AnimationDurationMultiplier", 1 / (animDuration * 0.9f));
        steward.Object.CompleteTweens();
        steward.Object.MoveTo(target, animDuration).Ease(MovementEase);
        steward.StartJumping(animDuration, manyStepsAtTurn, hopAnimBreakDuration);
        // The board's scroll, not the steward's own tween, carries the flow on. Both last
        // animDuration, so he has landed when the next hop or the rewards are decided.
        AdvanceBaseObjects(stewardsCurrentTrailStep, animDuration).Ease(MovementEase).OnUpdate(UpdateBasePositions).OnComplete(() =>
        {
            UpdateBasePositions();
            StewardMovementOnTrailCompleted.Raise();
            CheckMovementCompleted();
        });
    }

    private Tween AdvanceBaseObjects(int toStep, float seconds)
    {
        var (from, to) = (vizivUrizScrollBaseObject.Position, TrailPath.BoardPosition(toStep));
        return vizivUrizScrollBaseObject.Animate(seconds, share => ScrollTo(Vector2.Lerp(from, to, share)));
    }

    private void UpdateBasePositions()
    {
        foreach (var section in vizivUrizBases) section.UpdatePosition();
    }

    private void CheckMovementCompleted()
    {
        if (StepsLeft > 0)
        {
            if (!IsThereRewardOnNextMove()) Invoke(AdvanceStewardPiggy, hopAnimBreakDuration);
            return;
        }
        steward.Stop();
        // Gives back the locks kept by AdvanceAmountOfOutcome. This end of the method runs again
        // after each collection made on the last tile.
        LockStateController.RestorePreservedLockStates(this);
        CurrentTrailPathTile.LightPathTile();
        CheckTrailGameRewards();
    }

    /// <summary>
    /// If so, the steward hops to the step before it, or collects it from there. Those of a double move's second pass wait for that.
    /// </summary>
    private bool IsThereRewardOnNextMove()
    {
        // An empty list does not match the pattern, so a trail without milestones ahead is walked
        // in plain hops.
        if (VizivUrizConfig.MilestoneRewardSteps is not [int milestone, ..]) return false;
        int distance = milestone - stewardsCurrentTrailStep;
        // With a bet of 3 at step 10 and enough steps left, a milestone at 14 is 4 away: he hops 3
        // to step 13, and the next check finds a distance of 1 and collects. One at 15 waits for a
        // later hop, and one beyond StepsLeft for a later move.
        if (distance > CalculateStepCountToTake() + 1 || distance > StepsLeft) return false;
        if (distance > 1) AdvanceStewardPiggyBySpecificAmount(distance - 1);
        else PrepareMilestoneRewardsCollection(milestone);
        return true;
    }

    private void PrepareMilestoneRewardsCollection(int milestone)
    {
        // Taken off before the collection, so the next check looks at the following milestone and
        // does not open this chest again.
        VizivUrizConfig.MilestoneRewardSteps.RemoveAt(0);
        if (VizivUrizConfig.MilestoneRewards.Count > 0) VizivUrizConfig.MilestoneRewards.RemoveAt(0);
        steward.Stop();
        if (milestone == VizivUrizConfig.TrailLength)
        {
            StartRoutine(VizivUrizEndingChestOpeningThenRewardCollectingEnumarator());
            return;
        }
        // The chest lies on the tile ahead of the steward. It is kept so that GoOnAfterCollection
        // can clear it once the rewards are in.
        tileWithOpenChest = TileOf(milestone);
        tileWithOpenChest.CollectRewardByOpeningChest();
        Invoke(SendRequestCollectPendingRewardsVizivUrizMilestoneRewards, 0.5f);
    }

    private IEnumerator<Wait> VizivUrizEndingChestOpeningThenRewardCollectingEnumarator()
    {
        yield return Wait.Seconds(0.2f);
        vizivUrizBaseEnding.PlayChestOpeningAnimation();
        yield return Wait.Seconds(1.5f);
        SendRequestCollectPendingRewardsVizivUrizMilestoneRewards();
    }

    private void SendRequestCollectPendingRewardsVizivUrizMilestoneRewards()
    {
        // Set before the event is raised, because a completion that came back at once would
        // otherwise be ignored.
        isWaitingToCollectMilestoneRewards = true;
        RequestCollectPendingRewardsVizivUrizMilestoneRewards.Raise();
    }

    /// <summary>Runs again after each collection, until nothing is left.</summary>
    private void CheckTrailGameRewards()
    {
        // The second pass walks the same outcome again, so 6 becomes 12 steps in all. Resetting
        // the step type to -1 keeps AdvanceAmountOfOutcome from doubling once more.
        if (shouldDoubleMove)
        {
            (shouldDoubleMove, VizivUrizStepType.Value) = (false, -1);
            doubleMoveAnimationText.Play("×2");
            Invoke(AdvanceAmountOfOutcome, 1);
            return;
        }
        // InitializeScene arrives here with this flag off. It must be on while rewards are
        // collected, and CheckForAutoSpin clears it when nothing is left.
        VizivUrizIsGameStepOngoing.Value = true;
        CurrentTrailPathTile.CollectReward();
        if (VizivUrizConfig.StepRewards.Count > 0)
        {
            isWaitingToCollectStepRewards = true;
            RequestCollectPendingRewardsVizivUrizStepRewards.Raise();
        }
        else if (VizivUrizConfig.MilestoneRewards.Count > 0 || PlayerPendingRewards.Has(Trigger.TrailGameMilestoneReward))
            SendRequestCollectPendingRewardsVizivUrizMilestoneRewards();
        else
        {
            // Must be settled before the two calls below, since both read isGameOver: one to stop
            // auto spin, the other to open the popup.
            isGameOver = VizivUrizConfig.IsCompleted = VizivUrizConfig.CurrentTrailStep == VizivUrizConfig.TrailLength;
            CheckForAutoSpin();
            TriggerEndGamePopupIfGameIsOver();
        }
    }
}
