using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.MiniGames;
using Bistro.Game.Raids;
using Bistro.Game.Rewards;

namespace Bistro.Game.Slot;

/// <summary>The end of a spin: others present what it brought, and automatic spins go on when they are done.</summary>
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

    /// <summary>What has to be shown to its end before the next automatic spin.</summary>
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

    /// <summary>Automatic spins wait for rewards and their chests.</summary>
    [Hears("RewardBatchEnded")]
    public void ContinueAutoSpin()
    {
        if (IsAutoSpinEnabled.Value && !IsSlotSpinning.Value) CheckForAutoSpin();
    }

    /// <summary>The button hears it too, and must be down first.</summary>
    [Hears("ResumeAutoSpin")]
    public void ResumeAutoSpin() => Invoke(ContinueAutoSpin, 0);

    /// <summary>
    /// Lets the next automatic spin follow when nothing stands against it. Without automatic spins it only notices an empty wallet.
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
    /// Coins may still fly during the next spin. Raids, and the reward of a coin contest, lead to steps of the live events.
    /// </summary>
    private SpinPrizes PrizesToPresent(SpinPrizes brought)
    {
        var prizes = brought & ~SpinPrizes.Coins;
        if (PiggyBankConfig.IsProgress) prizes |= SpinPrizes.PiggyBank;
        if ((brought & RaidOrWild) != 0 || (brought.HasFlag(SpinPrizes.Coins) && HasContestReward())
            || TreasureTombConfig.HasProgression || LiveEventConfig.HasProgression
            || TournamentConfig.HasProgression || TeamTournamentConfig.HasProgression)
            prizes |= SpinPrizes.LiveEvents;
        return prizes;
    }

    private bool HasContestReward() => CoinRaceConfig is { IsAvailable: true, HasCompletion: true }
        && PlayerPendingRewards.List.Exists(reward => reward.RewardTrigger == CoinRaceConfig.RewardTrigger);

    private void EndPresentation(SpinPrizes ended)
    {
        if ((awaited & ended) == 0) return;
        Log.Write($"{ended} presented", LogFilter);
        awaited &= ~ended;
        // The lock is the next spin's then.
        if (IsSlotSpinning.Value) return;
        LockStateController.Unlock(this);
        CheckForAutoSpin();
    }

    private IEnumerator<Wait> SpinAgain()
    {
        if (awaited != SpinPrizes.None || CurrentGameState.Value != GameStateCore) yield break;
        // It may bring energy, and waits for the end of automatic spins.
        if (IsTournamentEventCheckingTournamentEndPendingRewardsFromState.Value && PlayerEnergy.Value < BetMultiplier.Value) TurnOffAutoSpin.Raise();
        if (!IsAutoSpinEnabled.Value)
        {
            // There may be energy among the prizes that come first.
            while (IsTournamentEventCheckingTournamentEndPendingRewardsFromState.Value || !PendingRewardsStateMachine.IsIdle) yield return Wait.Frame;
            if (PlayerEnergy.Value < BetMultiplier.Value) OutOfEnergy.Raise();
            yield break;
        }
        if (IsShellGameActive.Value || IsChestOpeningActive.Value || !PendingRewardsStateMachine.IsIdle) yield break;

        // What a new day has changed is read between two spins.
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
