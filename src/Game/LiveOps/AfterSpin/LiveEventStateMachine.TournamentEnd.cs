using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Rewards;
using Bistro.Wire;

namespace Bistro.Game.LiveOps;

/// <summary>Shows the end of a tournament: asks for the prize, shows the last ranking, and then lets the player collect it.</summary>
public sealed partial class LiveEventStateMachine
{
    private const int MostPolls = 5;
    private const float PollInterval = 3;

    public PendingRewards PlayerPendingRewards = null!;
    public GameEvent RequestPlayerState = null!, OpenOldTournamentLeaderboard = null!, CheckTournamentEndPendingRewards = null!;

    /// <summary>Whether a reply has brought the tournament's prize during play, and the popups for it are about to open.</summary>
    public BoolVariable IsTournamentEventCheckingTournamentEndPendingRewardsFromState = null!;

    /// <summary>Whether the tournament's prize was there when the game started, and is being shown.</summary>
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

    /// <summary>Asks for the player's state until it has the tournament's prize, as the server may need a moment for the ranking.</summary>
    private IEnumerator<Wait> TournamentEventEndPendingRewardChecker()
    {
        for (int poll = 0; poll < MostPolls; poll++)
        {
            if (IsTournamentEventCheckingTournamentEndPendingRewardsFromState.Value || HasTournamentEndReward) yield break;
            yield return Wait.Seconds(PollInterval);
            RequestPlayerState.Raise();
        }
    }

    /// <summary>Shows the ended tournament as soon as popups may open and no automatic spins run, which would go on behind it.</summary>
    private IEnumerator<Wait> TournamentEventEndChecker()
    {
        do yield return Wait.Seconds(0.1f);
        while (!MayOpenPopup || IsAutoSpinEnabled.Value);
        if (HasTournamentEndReward) ShowOldLeaderboard();
        else IsTournamentEventCheckingTournamentEndPendingRewardsFromState.Value = false;
    }
}
