using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Raids;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.LiveOps;

/// <summary>Shows the result of a contest when nothing else is shown, and starts its next match some seconds later.</summary>
public sealed partial class LiveEventStateMachine
{
    private const float ShortestSearch = 3, LongestSearch = 10;

    /// <summary>All contests, by the identifier of their popup.</summary>
    public Table<StringVariable, ContestConfig> ContestConfigs = null!;
    public IntVariable ContestGameType = null!;
    public GameEvent RequestContestStart = null!, RequestContestConfigAll = null!, ResumeAutoSpin = null!;
    public BoolVariable IsAutoSpinEnabled = null!;
    public PopupOpener PopupOpener = null!;
    public VisiblePanels VisiblePanels = null!;
    public IDToInstantiatorDictionary IDToInstantiatorDictionary = null!;

    private bool waitingContestPanelOpening, waitingContestPanelToClose, isWaitingForContestEventConfigsAfterEventEnds;
    private bool isPopupPriorityManagerQueueCompletedObserved;

    private bool MayOpenPopup => CurrentGameState.Value == GameStateCore && isPopupPriorityManagerQueueCompletedObserved
        && !LockStateController.IsAnyObjectIdLocking();

    [Hears("ContestCountdownEnded")]
    public void ObserveContestCountdownEnded()
    {
        if (isWaitingForContestEventConfigsAfterEventEnds) return;
        isWaitingForContestEventConfigsAfterEventEnds = true;
        RequestContestConfigAll.Raise();
    }

    [Hears("ResponseContestGameConfig")]
    public void ObserveContestEventConfig()
    {
        waitingContestPanelOpening |= Take(ref isWaitingForContestEventConfigsAfterEventEnds);
        TryOpenContestPanel();
    }

    [Hears("CountdownTimerTicked")]
    public void TryOpenContestPanel()
    {
        if (MayOpenPopup && Take(ref waitingContestPanelOpening)) OpenEndedContestEventPanel();
    }

    [Hears("ContestRematch")]
    public void ContestRematchRequested()
    {
        foreach (var contest in ContestConfigs.Elements.Values)
            if (contest.IsAvailable) CheckForContestConfigToStart(contest);
    }

    /// <summary>Starts the contests and shows their results, when the player has closed the popups that come after the login.</summary>
    [Hears("PopupPriorityQueueManagerEnded")]
    public void ObservePopupPriorityManagerQueueCompleted()
    {
        if (isPopupPriorityManagerQueueCompletedObserved) return;
        isPopupPriorityManagerQueueCompletedObserved = true;
        StartLiveOpsQueue();
        foreach (var (popup, contest) in ContestConfigs.Elements)
        {
            if (!contest.IsAvailable) continue;
            if (!contest.HasUnseenResult) CheckForContestConfigToStart(contest);
            else if (!waitingContestPanelToClose) StartRoutine(ShowResult(popup, contest));
        }
    }

    private static bool IsContestNotStartedOrEnded(ContestConfig contest) =>
        contest.Status != PlayerContestStatus.Playing && (!contest.IsOnLastMission() || contest.Status == PlayerContestStatus.FinishedLoser);

    private bool ShowContestResult()
    {
        if (waitingContestPanelToClose) return true;
        if (Take(ref waitingContestPanelOpening) && OpenEndedContestEventPanel() is { } opened)
        {
            StartRoutine(CompleteWhenClosed(opened));
            return true;
        }
        foreach (var (popup, contest) in ContestConfigs.Elements)
        {
            bool isDecided = contest.HasCompletion || contest.Status is PlayerContestStatus.FinishedWinner or PlayerContestStatus.FinishedLoser;
            bool hasPrize = isDecided && PlayerPendingRewards.Has((Trigger)contest.RewardTrigger);
            if (!contest.IsAvailable || !(hasPrize || contest.HasUnseenResult)) continue;
            LockStateController.Lock(this, LockTypes.WebRequest);
            StartRoutine(ShowResult(popup, contest));
            return true;
        }
        return false;
    }

    /// <summary>Opens the popups of contests whose match has ended. Returns the identifier of the last one.</summary>
    private StringVariable? OpenEndedContestEventPanel()
    {
        StringVariable? opened = null;
        foreach (var (popup, contest) in ContestConfigs.Elements)
            if (contest.IsAvailable && contest.HasUnseenResult && !contest.IsOnLastMission()) Open(opened = popup, contest);
        return opened;
    }

    private void Open(StringVariable popup, ContestConfig contest)
    {
        ContestGameType.Value = contest.GameType;
        bool interruptsSpins = IsAutoSpinEnabled.Value;
        PopupOpener.Open(popup);
        if (interruptsSpins) StartRoutine(ResumeAutoSpinAfter(popup));
    }

    /// <summary>Continues the automatic spins after a contest's popup, unless it has led the player elsewhere.</summary>
    private IEnumerator<Wait> ResumeAutoSpinAfter(StringVariable popup)
    {
        yield return WaitUntilClosed(popup);
        if (VisiblePanels.Top == null && CurrentGameState.Value == GameStateCore) ResumeAutoSpin.Raise();
    }

    /// <summary>Waits until the popup is closed. A popup that doesn't open counts as closed, too.</summary>
    private Wait WaitUntilClosed(StringVariable popup)
    {
        var panel = IDToInstantiatorDictionary.Elements.GetValueOrDefault(popup)?.GetPanelHandler();
        return Wait.Until(() => panel is not { IsPanelActive: true });
    }

    private IEnumerator<Wait> ShowResult(StringVariable popup, ContestConfig contest)
    {
        (contest.HasCompletion, waitingContestPanelToClose) = (false, true);
        yield return Wait.Seconds(1);
        yield return Wait.Until(() => VisiblePanels.Top == null && CurrentGameState.Value == GameStateCore && !LiveOpsMachineCantInterrupt);
        ReleaseRequestLock();
        Open(popup, contest);
        StartRoutine(CompleteWhenClosed(popup));
    }

    private IEnumerator<Wait> CompleteWhenClosed(StringVariable popup)
    {
        waitingContestPanelToClose = true;
        yield return WaitUntilClosed(popup);
        waitingContestPanelToClose = false;
        GoOnWith(EventType.Completed);
    }

    private void CheckForContestConfigToStart(ContestConfig contest)
    {
        if (!IsContestNotStartedOrEnded(contest)) return;
        Invoke(() =>
        {
            if (!IsContestNotStartedOrEnded(contest)) return;
            ContestGameType.Value = contest.GameType;
            RequestContestStart.Raise();
        }, float.Lerp(ShortestSearch, LongestSearch, Game.Random.NextSingle()));
    }
}
