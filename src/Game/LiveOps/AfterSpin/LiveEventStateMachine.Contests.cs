using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Raids;
using Bistro.Game.Ui;
using Bistro.Wire;
using Trigger = Bistro.Wire.EnumVariablesRewardTriggers.Enums;

namespace Bistro.Game.LiveOps;

/// <summary>Contests: their results are shown when nothing else is, and the next match is started a few seconds after the last.</summary>
public sealed partial class LiveEventStateMachine
{
    private const float ShortestSearch = 3, LongestSearch = 10;

    /// <summary>By the identifier of the contest's popup.</summary>
    public Table<StringVariable, PvPConfig> PvPConfigs = null!;
    public IntVariable PvPGameType = null!;
    public GameEvent RequestPvPStart = null!, RequestPvPConfigAll = null!, ResumeAutoSpin = null!;
    public BoolVariable IsAutoSpinEnabled = null!;
    public PopupOpener PopupOpener = null!;
    public VisiblePanels VisiblePanels = null!;
    public IDToInstantiatorDictionary IDToInstantiatorDictionary = null!;

    private bool waitingPvPPanelOpening, waitingPvPPanelToClose, isWaitingForPvPEventConfigsAfterEventEnds;
    private bool isPopupPriorityManagerQueueCompletedObserved;

    private bool MayOpenPopup => CurrentGameState.Value == GameStateCore && isPopupPriorityManagerQueueCompletedObserved
        && !LockStateController.IsAnyObjectIdLocking();

    [Hears("PvPCountdownEnded")]
    public void ObservePvPCountdownEnded()
    {
        if (isWaitingForPvPEventConfigsAfterEventEnds) return;
        isWaitingForPvPEventConfigsAfterEventEnds = true;
        RequestPvPConfigAll.Raise();
    }

    [Hears("ResponsePvPGameConfig")]
    public void ObservePvPEventConfig()
    {
        waitingPvPPanelOpening |= Take(ref isWaitingForPvPEventConfigsAfterEventEnds);
        TryOpenPvPPanel();
    }

    [Hears("CountdownTimerTicked")]
    public void TryOpenPvPPanel()
    {
        if (MayOpenPopup && Take(ref waitingPvPPanelOpening)) OpenEndedPvPEventPanel();
    }

    [Hears("PvPRematch")]
    public void PvPRematchRequested()
    {
        foreach (var contest in PvPConfigs.Elements.Values)
            if (contest.IsAvailable) CheckForPvPConfigToStart(contest);
    }

    /// <summary>Only the first run of the popup queue counts: the one after the login.</summary>
    [Hears("PopupPriorityQueueManagerEnded")]
    public void ObservePopupPriorityManagerQueueCompleted()
    {
        if (isPopupPriorityManagerQueueCompletedObserved) return;
        isPopupPriorityManagerQueueCompletedObserved = true;
        StartLiveOpsQueue();
        foreach (var (popup, contest) in PvPConfigs.Elements)
        {
            if (!contest.IsAvailable) continue;
            if (!IsPvPCompleted(contest)) CheckForPvPConfigToStart(contest);
            else if (!waitingPvPPanelToClose) StartRoutine(ShowResult(popup, contest));
        }
    }

    private static bool IsPvPCompleted(PvPConfig contest) => contest.IsCurrentRoundEnded() && !contest.GetWaitingStatus();

    private static bool IsPvPNotStartedOrEnded(PvPConfig contest) =>
        contest.Status != PlayerPvPStatus.Playing && (!contest.IsOnLastMission() || contest.Status == PlayerPvPStatus.FinishedLoser);

    private bool ShowContestResult()
    {
        if (waitingPvPPanelToClose) return true;
        if (Take(ref waitingPvPPanelOpening))
        {
            if (OpenEndedPvPEventPanel() is not { } opened) return false;
            StartRoutine(CompleteWhenClosed(opened));
            return true;
        }
        foreach (var (popup, contest) in PvPConfigs.Elements)
        {
            bool isDecided = contest.HasCompletion || contest.Status is PlayerPvPStatus.FinishedWinner or PlayerPvPStatus.FinishedLoser;
            if (!contest.IsAvailable || !isDecided || !PlayerPendingRewards.Has((Trigger)contest.RewardTrigger)) continue;
            LockStateController.PreserveCurrentLockStates(this, LockTypes.WebRequest);
            StartRoutine(ShowResult(popup, contest));
            return true;
        }
        return false;
    }

    /// <summary>Returns the identifier of the last popup that it opened.</summary>
    private StringVariable? OpenEndedPvPEventPanel()
    {
        StringVariable? opened = null;
        foreach (var (popup, contest) in PvPConfigs.Elements)
            if (contest.IsAvailable && IsPvPCompleted(contest) && !contest.IsOnLastMission()) Open(opened = popup, contest);
        return opened;
    }

    private void Open(StringVariable popup, PvPConfig contest)
    {
        PvPGameType.Value = contest.GameType;
        bool interruptsSpins = IsAutoSpinEnabled.Value;
        PopupOpener.Open(popup);
        if (interruptsSpins) StartRoutine(ResumeAutoSpinAfter(popup));
    }

    /// <summary>Not when the popup has led elsewhere.</summary>
    private IEnumerator<Wait> ResumeAutoSpinAfter(StringVariable popup)
    {
        yield return WaitUntilClosed(popup);
        if (VisiblePanels.Top == null && CurrentGameState.Value == GameStateCore) ResumeAutoSpin.Raise();
    }

    /// <summary>The popup itself is watched, so one that declines or gives up counts as closed too.</summary>
    private Wait WaitUntilClosed(StringVariable popup)
    {
        var panel = IDToInstantiatorDictionary.Elements.GetValueOrDefault(popup)?.GetPanelHandler();
        return Wait.Until(() => panel is not { IsPanelActive: true });
    }

    private IEnumerator<Wait> ShowResult(StringVariable popup, PvPConfig contest)
    {
        (contest.HasCompletion, waitingPvPPanelToClose) = (false, true);
        yield return Wait.Seconds(1);
        yield return Wait.Until(() => VisiblePanels.Top == null && CurrentGameState.Value == GameStateCore && !LiveOpsMachineCantInterrupt);
        ReleaseRequestLock();
        Open(popup, contest);
        StartRoutine(CompleteWhenClosed(popup));
    }

    private IEnumerator<Wait> CompleteWhenClosed(StringVariable popup)
    {
        waitingPvPPanelToClose = true;
        yield return WaitUntilClosed(popup);
        waitingPvPPanelToClose = false;
        GoOnWith(EventType.Completed);
    }

    private void CheckForPvPConfigToStart(PvPConfig contest)
    {
        if (!IsPvPNotStartedOrEnded(contest)) return;
        Invoke(() =>
        {
            if (!IsPvPNotStartedOrEnded(contest)) return;
            PvPGameType.Value = contest.GameType;
            RequestPvPStart.Raise();
        }, float.Lerp(ShortestSearch, LongestSearch, Game.Random.NextSingle()));
    }
}
