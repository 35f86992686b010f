using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Raids;

namespace Bistro.Game.LiveOps;

/// <summary>
/// After every spin and its raid, shows what they have brought: in the live event, in the tournaments, then in the contests. The end is
/// always reported, because automatic spins wait for it. If an event ends meanwhile, the client asks for the next one afterwards.
/// </summary>
public sealed partial class LiveEventStateMachine : Component
{
    public enum EventType { PiggyBank, LiveEvent, TournamentEvent, TeamTournamentEvent, ContestEvent, Completed }

    private const float DeferredRequestDelay = 0.25f, LongestWaitForReply = 10;

    public LockStateController LockStateController = null!;
    public FeatureUnlockController FeatureUnlockController = null!;
    public StateVariableHolder CurrentGameState = null!;
    public EnumVariable GameStateCore = null!;
    public GameEvent LiveEventStateMachineLiveOpsProgressionCompleted = null!;

    public LiveEventConfig LiveEventConfig = null!;
    public GameEvent PlayLiveEventParticleAnimation = null!, CheckLiveEventPendingReward = null!, RequestLiveEventConfig = null!;

    public TournamentConfig TournamentConfig = null!;
    public GameEvent PlayTournamentEventParticleAnimation = null!, PlayTournamentEventProgressBarAnimation = null!;
    public GameEvent CheckTournamentEventMilestonePendingRewards = null!, RequestTournamentConfig = null!;

    public TeamTournamentConfig TeamTournamentConfig = null!;
    public GameEvent PlayTeamTournamentEventParticleAnimation = null!, RequestTeamTournamentConfig = null!;

    private bool isWaitingForSpinToEnd, isWaitingForLiveOpsParticleAnimation, isWaitingForLiveOpsProgressBarAnimation;
    private bool shouldCheckPendingRewards, isWaitingToReceiveReturnFromSabotageHeist, isWaitingForGetLiveEventConfigForLiveEventStart;
    private bool configRequestWaitingLiveEventEnd, configRequestWaitingTournamentEnd, configRequestWaitingTeamTournamentEnd;
    private Routine? liveEventReplyTimeout, teamTournamentReplyTimeout;

    public EventType CurrentEventType { get; private set; }

    public bool LiveOpsMachineCantInterrupt => IsAnimating || isWaitingForSpinToEnd;

    private bool IsAnimating => isWaitingForLiveOpsParticleAnimation || isWaitingForLiveOpsProgressBarAnimation;

    /// <summary>Remembers that a spin is running, until ObserveSpinPhaseEnd is called. An earlier raid is over by then.</summary>
    [Hears("SpinStartEvent")]
    public void ObserveSpinPhaseStart() => (isWaitingForSpinToEnd, isWaitingToReceiveReturnFromSabotageHeist) = (true, false);

    [Hears("SpinPhaseEnd")]
    public void ObserveSpinPhaseEnd() => isWaitingForSpinToEnd = false;

    /// <summary>Shows the event items of a spin. If the client doesn't know the event yet, it first asks for it.</summary>
    [Hears("SpinResultEvent.ResultEvent"), Hears("SpinResultCoinEvent.ResultEvent")]
    public void ObserveSpinResultEventActual()
    {
        isWaitingForGetLiveEventConfigForLiveEventStart = FeatureUnlockController.IsLiveEventEnabled() && !LiveEventConfig.IsAvailable;
        if (isWaitingForGetLiveEventConfigForLiveEventStart) AskForLiveEvent();
        else CheckStateMachine();
    }

    [Hears("SpinResultCoin.ResultEvent"), Hears("SpinResultShield.ResultEvent"), Hears("SpinResultEnergy.ResultEvent")]
    [Hears("SpinResultNoReward.ResultEvent"), Hears("SpinResultNone.ResultEvent")]
    public void CheckStateMachine() => GoOnWith(EventType.LiveEvent);

    [Hears("SpinResultHeist.ResultEvent"), Hears("SpinResultSabotage.ResultEvent"), Hears("SpinResultMegaSabotage.ResultEvent")]
    [Hears("SpinResultWild.ResultEvent")]
    public void ReceivedSabotageHeistOutcome() => isWaitingToReceiveReturnFromSabotageHeist = true;

    /// <summary>Shows what a raid or the wild game has brought for the events, when the player is back on the slot screen.</summary>
    [Hears("CurtainExitTransitionAnimationEnd"), Hears("ProgressionEndWildOutcome")]
    public void ReceivedReturnFromEnemyScene()
    {
        if (!isWaitingToReceiveReturnFromSabotageHeist || CurrentGameState.Value != GameStateCore) return;
        isWaitingToReceiveReturnFromSabotageHeist = false;
        CheckStateMachine();
    }

    [Hears("ResponseConfigLiveEvent")]
    public void ObserveResponseConfigLiveEvent()
    {
        liveEventReplyTimeout?.Stop();
        ReleaseRequestLock();
        if (!isWaitingForGetLiveEventConfigForLiveEventStart) return;
        isWaitingForGetLiveEventConfigForLiveEventStart = false;
        CheckStateMachine();
    }

    [Hears("ResponseTeamTournament")]
    public void ObserveResponseTeamTournamentConfig()
    {
        if (teamTournamentReplyTimeout == null) return;
        teamTournamentReplyTimeout.Stop();
        teamTournamentReplyTimeout = null;
        ReleaseRequestLock();
    }

    [Hears("AnimationEndLiveEventParticle"), Hears("AnimationEndTournamentEventParticle"), Hears("AnimationEndTeamTournamentEventParticle")]
    public void ReceivedParticleAnimationEnd() => EndAnimation(ref isWaitingForLiveOpsParticleAnimation);

    [Hears("AnimationEndLiveEventProgressBar"), Hears("UIProgressBarFilled")]
    public void ReceivedProgressBarAnimationEnd() => EndAnimation(ref isWaitingForLiveOpsProgressBarAnimation);

    [Hears("RewardBatchEnded")]
    public void ReceivedPendingRewardCollectionStepEnd()
    {
        isTournamentEventCheckingPendingRewards = false;
        if (!shouldCheckPendingRewards) return;
        shouldCheckPendingRewards = false;
        Evaluate();
    }

    [Hears("LiveEventCountdownEnded")]
    public void ObserveLiveEventCountdownEnd()
    {
        configRequestWaitingLiveEventEnd = LiveOpsMachineCantInterrupt;
        if (configRequestWaitingLiveEventEnd) return;
        LockStateController.Lock(this, LockTypes.WebRequest);
        Invoke(AskForLiveEvent, 1);
    }

    [Hears("TournamentCountdownEnded")]
    public void ObserveTournamentCountdownEnd()
    {
        configRequestWaitingTournamentEnd = LiveOpsMachineCantInterrupt;
        if (!configRequestWaitingTournamentEnd) RequestTournamentConfig.Raise();
        StartTournamentEndRewardPoll();
    }

    [Hears("TeamTournamentCountdownEnded")]
    public void ObserveTeamTournamentCountdownEnd()
    {
        configRequestWaitingTeamTournamentEnd = LiveOpsMachineCantInterrupt;
        if (!configRequestWaitingTeamTournamentEnd) RequestTeamTournamentConfig.Raise();
    }

    protected override void Awake()
    {
        IsTournamentEventCheckingTournamentEndPendingRewardsFromState.Value = false;
        AnnounceEnd(LiveEventConfig, "LiveEventCountdownEnded");
        AnnounceEnd(TournamentConfig, "TournamentCountdownEnded");
        AnnounceEnd(TeamTournamentConfig, "TeamTournamentCountdownEnded");
        foreach (var contest in ContestConfigs.Elements.Values) AnnounceEnd(contest, "ContestCountdownEnded");

        void AnnounceEnd(Config config, string name) => config.CountdownData.CountdownEndEvents.Add(Game.Assets.Get<GameEvent>(name));
    }

    private void GoOnWith(EventType step)
    {
        CurrentEventType = step;
        bool hasSomethingToShow = step switch
        {
            EventType.LiveEvent => isWaitingToReceiveReturnFromSabotageHeist || ShowLiveEventProgress(),
            EventType.TournamentEvent => ShowTournamentProgress(),
            EventType.TeamTournamentEvent => ShowTeamTournamentProgress(),
            EventType.ContestEvent => ShowContestResult(),
            _ => false,
        };
        if (hasSomethingToShow) return;
        SendDeferredRequest(step);
        if (step == EventType.Completed) Complete();
        else GoOnWith(step + 1);
    }

    private void Complete()
    {
        // Ask for what follows events that ended after their step had passed.
        for (var step = EventType.LiveEvent; step <= EventType.TeamTournamentEvent; step++) SendDeferredRequest(step);
        LockStateController.Unlock(this);
        LiveEventStateMachineLiveOpsProgressionCompleted.Raise();
    }

    /// <summary>Shows progress in the live event, or only the rewards if it is over. Returns false if there is no progress.</summary>
    private bool ShowLiveEventProgress()
    {
        if (!LiveEventConfig.HasProgression) return false;
        if (FeatureUnlockController.IsLiveEventEnabled() && LiveEventConfig.IsAvailable)
        {
            BeginAnimation(LiveEventConfig, hasBar: true);
            PlayLiveEventParticleAnimation.Raise();
        }
        else
        {
            (LiveEventConfig.HasProgression, shouldCheckPendingRewards) = (false, true);
            Evaluate();
        }
        return true;
    }

    private bool ShowTournamentProgress()
    {
        if (TournamentConfig is not { IsAvailable: true, HasProgression: true }) return false;
        BeginAnimation(TournamentConfig, hasBar: true);
        Invoke(PlayTournamentEventParticleAnimation.Raise, 0.5f);
        Invoke(PlayTournamentEventProgressBarAnimation.Raise, 0.5f);
        return true;
    }

    private bool ShowTeamTournamentProgress()
    {
        if (TeamTournamentConfig is not { IsAvailable: true, HasProgression: true }) return false;
        BeginAnimation(TeamTournamentConfig, hasBar: false);
        Invoke(PlayTeamTournamentEventParticleAnimation.Raise, 1);
        return true;
    }

    private void BeginAnimation(Config config, bool hasBar)
    {
        config.HasProgression = false;
        LockStateController.Lock(this, LockTypes.Animation);
        (isWaitingForLiveOpsParticleAnimation, isWaitingForLiveOpsProgressBarAnimation) = (true, hasBar);
    }

    private void EndAnimation(ref bool isWaiting)
    {
        if (!isWaiting) return;
        isWaiting = false;
        // The team tournament has no milestones.
        shouldCheckPendingRewards = CurrentEventType != EventType.TeamTournamentEvent;
        Evaluate();
    }

    /// <summary>
    /// Continues when an animation or the collection of rewards has ended: with the next part of this event, or the next.
    /// </summary>
    private void Evaluate()
    {
        if (IsAnimating || CurrentEventType is < EventType.LiveEvent or > EventType.TeamTournamentEvent) return;
        if (shouldCheckPendingRewards)
        {
            (CurrentEventType == EventType.LiveEvent ? CheckLiveEventPendingReward : CheckTournamentEventMilestonePendingRewards).Raise();
            return;
        }
        SendDeferredRequest(CurrentEventType);
        LockStateController.Unlock(this);
        GoOnWith(CurrentEventType + 1);
    }

    /// <summary>Asks the server for the event that follows, if this event has ended while its progress was shown.</summary>
    private void SendDeferredRequest(EventType step)
    {
        if (step == EventType.LiveEvent && Take(ref configRequestWaitingLiveEventEnd))
            Invoke(AskForLiveEvent, DeferredRequestDelay);
        else if (step == EventType.TournamentEvent && Take(ref configRequestWaitingTournamentEnd))
            Invoke(RequestTournamentConfig.Raise, DeferredRequestDelay);
        else if (step == EventType.TeamTournamentEvent && Take(ref configRequestWaitingTeamTournamentEnd))
            Invoke(AskForTeamTournament, DeferredRequestDelay);
    }

    private void AskForLiveEvent()
    {
        liveEventReplyTimeout?.Stop();
        liveEventReplyTimeout = Invoke(ObserveResponseConfigLiveEvent, LongestWaitForReply);
        RequestLiveEventConfig.Raise();
    }

    private void AskForTeamTournament()
    {
        LockStateController.Lock(this, LockTypes.WebRequest, requestWaitingCircle: true);
        teamTournamentReplyTimeout = Invoke(ObserveResponseTeamTournamentConfig, LongestWaitForReply);
        RequestTeamTournamentConfig.Raise();
    }

    private void ReleaseRequestLock() => LockStateController.Unlock(this, LockTypes.WebRequest);

    private static bool Take(ref bool flag)
    {
        bool wasSet = flag;
        flag = false;
        return wasSet;
    }
}
