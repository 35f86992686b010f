using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Rewards;
using Bistro.Wire;

namespace Bistro.Game.LiveOps;

/// <summary>The end of a tournament: its prize is asked for, its last ranking shown, and then the prize collected.</summary>
public sealed partial class LiveEventStateMachine
{
    private const int MostPolls = 5;
    private const float PollInterval = 3;

    public PendingRewards PlayerPendingRewards = null!;
    public GameEvent RequestPlayerState = null!, OpenOldTournamentLeaderboard = null!, CheckTournamentEndPendingRewards = null!;

    /// <summary>A state has brought the prize, and its popups are on their way.</summary>
    public BoolVariable IsTournamentEventCheckingTournamentEndPendingRewardsFromState = null!;

    /// <summary>The prize was there at the start of the game, and is being dealt with.</summary>
    private bool isTournamentEventCheckingPendingRewards;
    private bool waitingTournamentPanelToClose;
    private Routine? tournamentEndPendingRewardWaitingRoutine;

    private bool HasTournamentEndReward => PlayerPendingRewards.Has(Trigger.TournamentEndReward);

    [Hears("ResponsePlayerState"), Hears("ResponsePlayerStateAfterPushNotificationReceived")]
    public void ObserveResponsePlayerState()
    {
        if (!isPopupPriorityManagerQueueCompletedObserved || isTournamentEventCheckingPendingRewards) return;
        if (IsTournamentEventCheckingTournamentEndPendingRewardsFromState.Value || !HasTournamentEndReward) return;
        IsTournamentEventCheckingTournamentEndPendingRewardsFromState.Value = true;
        StartRoutine(TournamentEventEndChecker());
    }

    [Hears("OnClosedTournament")]
    public void ReceivedTournamentPanelClosed()
    {
        if (!Take(ref waitingTournamentPanelToClose)) return;
        IsTournamentEventCheckingTournamentEndPendingRewardsFromState.Value = false;
        CheckTournamentEndPendingRewards.Raise();
    }

    private void StartLiveOpsQueue()
    {
        isTournamentEventCheckingPendingRewards = FeatureUnlockController.IsTournamentEnabled() && HasTournamentEndReward;
        if (isTournamentEventCheckingPendingRewards) ShowOldLeaderboard();
    }

    private void ShowOldLeaderboard()
    {
        waitingTournamentPanelToClose = true;
        OpenOldTournamentLeaderboard.Raise();
    }

    private void StartTournamentEndRewardPoll()
    {
        if (tournamentEndPendingRewardWaitingRoutine is not { IsRunning: true })
            tournamentEndPendingRewardWaitingRoutine = StartRoutine(TournamentEventEndPendingRewardChecker());
    }

    /// <summary>The server may need a moment to rank the room.</summary>
    private IEnumerator<Wait> TournamentEventEndPendingRewardChecker()
    {
        for (int poll = 0; poll < MostPolls; poll++)
        {
            if (IsTournamentEventCheckingTournamentEndPendingRewardsFromState.Value || HasTournamentEndReward) yield break;
            yield return Wait.Seconds(PollInterval);
            RequestPlayerState.Raise();
        }
    }

    /// <summary>Automatic spins pause at midnight until the new day is read. They would go on behind the popup.</summary>
    private IEnumerator<Wait> TournamentEventEndChecker()
    {
        do yield return Wait.Seconds(0.1f);
        while (!MayOpenPopup || IsAutoSpinEnabled.Value);
        if (HasTournamentEndReward) ShowOldLeaderboard();
        else IsTournamentEventCheckingTournamentEndPendingRewardsFromState.Value = false;
    }
}
