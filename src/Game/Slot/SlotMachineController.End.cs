using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.MiniGames;
using Bistro.Game.Raids;
using Bistro.Game.Rewards;
using Bistro.Wire;

namespace Bistro.Game.Slot;

/// <summary>The end of a spin. When everything that the spin has brought has been shown, the next automatic spin follows.</summary>
public sealed partial class SlotMachineController
{
    private const float AutoSpinDelay = 0.3f, LongestRefreshPause = 5;

    private const SpinPrizes RaidOrWild = SpinPrizes.Heist | SpinPrizes.Sabotage | SpinPrizes.Wild;

    public GameEvent SpinPhaseEnd = null!, SpinResultsAllSame = null!, TurnOffAutoSpin = null!;
    public StateVariableHolder CurrentGameState = null!;
    public EnumVariable GameStateCore = null!;
    public BoolVariable IsShellGameActive = null!, IsChestOpeningActive = null!, IsRefreshDue = null!;
    public BoolVariable IsTournamentEventCheckingTournamentEndPendingRewardsFromState = null!;
    public TreasureTombConfig TreasureTombConfig = null!;
    public TournamentConfig TournamentConfig = null!;
    public TeamTournamentConfig TeamTournamentConfig = null!;
    public ContestConfig CoinRaceConfig = null!;
    public PendingRewards PlayerPendingRewards = null!;
    public PendingRewardsStateMachine PendingRewardsStateMachine = null!;

    /// <summary>What must still be shown to its end before the next automatic spin.</summary>
    private SpinPrizes awaited;
    private Routine? autoSpinCheck;

    [Hears("LiveEventStateMachineLiveOpsProgressionCompleted")]
    public void ObserveLiveEventStateMachineLiveOpsProgressionCompleted() => EndPresentation(SpinPrizes.LiveEvents);

    [Hears("AnimationEndEnergyParticle")]
    [Hears("AnimationEndShieldOutcome")]
    public void ReceivedShieldEnergyAnimationEnd() => EndPresentation(SpinPrizes.Shields | SpinPrizes.Energy);

    [Hears("PiggyBankProgressionCompleted")]
    public void ReceivedPiggyBankProgressionEnd() => EndPresentation(SpinPrizes.PiggyBank);

    [Hears("ProgressionEndWildOutcome")]
    [Hears("SceneTransitionReturnFromSide")]
    public void ReceivedSabotageHeistWildPhaseEnd() => EndPresentation(RaidOrWild);

    /// <summary>Goes on with automatic spins after rewards have been collected.</summary>
    [Hears("RewardBatchEnded")]
    public void ContinueAutoSpin()
    {
        if (IsAutoSpinEnabled.Value && !IsSlotSpinning.Value) CheckForAutoSpin();
    }

    /// <summary>Goes on with automatic spins, a frame later: the spin button hears the same event and must turn them on first.</summary>
    [Hears("ResumeAutoSpin")]
    public void ResumeAutoSpin() => Invoke(ContinueAutoSpin, 0);

    /// <summary>
    /// Starts the next automatic spin if nothing prevents it. Without automatic spins, it only checks whether the energy has run out.
    /// </summary>
    public void CheckForAutoSpin()
    {
        if (autoSpinCheck is { IsRunning: true })
        {
            autoSpinCheck.Stop();
            LockStateController.Unlock(this);
        }
        autoSpinCheck = StartRoutine(SpinAgain());
    }

    protected override void SpinEnd()
    {
        LockStateController.Unlock(this);
        var outcome = SpinResultHolder.Value;
        awaited = PrizesToPresent(outcome.Prizes);
        Log.Write($"SpinEnd: {outcome.ResultCode}, waits for {awaited}", LogFilter);

        SpinPhaseEnd.Raise();
        outcome.ResultEvent.Raise();
        int[] symbols = SlotResults.Value;
        if (symbols[0] == symbols[1] && symbols[1] == symbols[2]) SpinResultsAllSame.Raise();
        if (isReconfigureReelItemsScheduledDuringSpin) HandleReelItems();
        CheckForAutoSpin();
    }

    /// <summary>
    /// What must be shown before the next automatic spin. Raids and the end of a match in the coin race count as progress in live events.
    /// </summary>
    private SpinPrizes PrizesToPresent(SpinPrizes brought)
    {
        var prizes = brought & ~SpinPrizes.Coins;
        if (PiggyBankConfig.IsProgress) prizes |= SpinPrizes.PiggyBank;
        if ((brought & RaidOrWild) != 0 || (brought.HasFlag(SpinPrizes.Coins) && HasContestReward()) || HasLostContest()
            || TreasureTombConfig.HasProgression || LiveEventConfig.HasProgression
            || TournamentConfig.HasProgression || TeamTournamentConfig.HasProgression)
            prizes |= SpinPrizes.LiveEvents;
        return prizes;
    }

    private bool HasContestReward() => CoinRaceConfig is { IsAvailable: true, HasCompletion: true }
        && PlayerPendingRewards.List.Exists(reward => reward.RewardTrigger == CoinRaceConfig.RewardTrigger);

    /// <summary>Whether the player hasn't seen yet that he has lost a match of the coin race.</summary>
    private bool HasLostContest() =>
        CoinRaceConfig is { IsAvailable: true, Status: PlayerContestStatus.FinishedLoser, HasUnseenResult: true };

    private void EndPresentation(SpinPrizes ended)
    {
        if ((awaited & ended) == 0) return;
        Log.Write($"{ended} presented", LogFilter);
        awaited &= ~ended;
        // In that case, the lock belongs to the next spin.
        if (IsSlotSpinning.Value) return;
        LockStateController.Unlock(this);
        CheckForAutoSpin();
    }

    private IEnumerator<Wait> SpinAgain()
    {
        if (awaited != SpinPrizes.None || CurrentGameState.Value != GameStateCore) yield break;
        // The tournament's reward may bring energy, and it comes only after automatic spins have ended.
        if (IsTournamentEventCheckingTournamentEndPendingRewardsFromState.Value && PlayerEnergy.Value < BetMultiplier.Value) TurnOffAutoSpin.Raise();
        if (!IsAutoSpinEnabled.Value)
        {
            // The rewards that are shown first may contain energy.
            while (IsTournamentEventCheckingTournamentEndPendingRewardsFromState.Value || !PendingRewardsStateMachine.IsIdle) yield return Wait.Frame;
            if (PlayerEnergy.Value < BetMultiplier.Value) OutOfEnergy.Raise();
            yield break;
        }
        if (IsShellGameActive.Value || IsChestOpeningActive.Value || !PendingRewardsStateMachine.IsIdle) yield break;

        // The changes of a new day are loaded between two spins.
        for (float waited = 0; IsRefreshDue.Value && waited < LongestRefreshPause; waited += Game.Time.Delta) yield return Wait.Frame;
        LockStateController.Lock(this, LockTypes.SlotMachineSpin);
        yield return Wait.Seconds(AutoSpinDelay);
        if (IsAutoSpinEnabled.Value && PendingRewardsStateMachine.IsIdle)
        {
            ChangeSlotMachineSpinSpeedConfigToFast();
            Spin();
        }
        else
        {
            LockStateController.Unlock(this);
            ChangeSlotMachineSpinSpeedConfigToNormal();
        }
    }
}
