using Bistro.Engine;
using Bistro.Game.Ui;
using static Bistro.Game.Framework.TransitionType;

namespace Bistro.Game.Framework;

/// <summary>
/// Runs the transitions between two screens. The curtain closes, asks for what the next screen needs, waits until that is confirmed,
/// announces that the screen is covered, and opens. The player can do nothing meanwhile. If he is being asked whether he wants to leave the
/// game, it all waits for his answer.
/// </summary>
public sealed partial class TransitionAnimationController : Component
{
    private const float CarComesAt = 0.25f, ClosedAt = 1.2f, CarStandsAt = 1.917f, CarLeavingSeconds = 0.7f;
    private const float OpensAt = 0.25f, ScreenShowsAt = 0.75f, EndsAt = 1.1f, LongWaitSeconds = 10;

    /// <summary>Seconds until a progress bar appears on the curtain. With a short wait, it would only flash.</summary>
    private const float BarDelay = 0.3f;

    public LockStateController LockStateController = null!;
    public VisiblePanels VisiblePanels = null!;
    public StringVariable ID_Popup_LeaveApp = null!;
    public TransitionStateMachine TransitionStateMachine = null!;
    public Transitions Transitions = null!;
    public ContentStore ContentStore = null!;
    public BoolVariable IsScreenChangingTransitionOngoing = null!;
    public FloatVariable LoadingProgressAddressablesDownload = null!;
    public AudioSourceHolder AudioSourceHolder = null!;
    public AudioClip CloudSound = null!, SabotageHeistSound = null!;

    private Curtain curtain = null!;
    private AudioClip currentAudioClip = null!;
    private int receivedTransitionConfirmationCount;
    private double timelineStart;
    private bool isWayBackWanted;

    private TransitionType Type => TransitionStateMachine.TransitionTypeIndex;

    private RaidCar? Car => Type switch
    {
        EnemySceneTransitionSabotage or EnemySceneShortSabotageTransition => sabotageCar,
        EnemySceneTransitionHeist => heistCar,
        _ => null,
    };

    /// <summary>
    /// Starts a transition. While another one runs, this does nothing, unless the player wants to go back: the way back then follows.
    /// </summary>
    public void PlayTransitionAnimation(TransitionType type)
    {
        if (TransitionStateMachine.Current is { } running)
        {
            isWayBackWanted |= running.WayBack?.Type == type;
            return;
        }
        isWayBackWanted = false;
        var transition = Transitions[type];
        Log.Write($"PlayTransitionAnimation index: {(int)type}", "Animations");
        TransitionStateMachine.TransitionTypeIndex = type;
        receivedTransitionConfirmationCount = 0;
        StartRoutine(Play(transition));
    }

    public void ConfirmationReceivedForTransitionIndex(TransitionType type)
    {
        if (type == Type) receivedTransitionConfirmationCount++;
    }

    [Hears("OnSceneLoadingCompletedForTransition")]
    [Hears("AddressablesDownloadCompletedForTransition")]
    public void ConfirmCurrentTransition() => ConfirmationReceivedForTransitionIndex(Type);

    [Hears("AddressableRequestedDownloadStarted")]
    public void ReceivedAddressableRequestedDownloadStarted()
    {
        if (TransitionStateMachine.Current is { Label: not null, Type: not GoingFromCoreToWildGame }) ShowBar();
    }

    protected override void Awake()
    {
        TransitionStateMachine.TransitionTypeIndex = None;
        Transitions.Curtain = this;
        foreach (var transition in Transitions.All)
        {
            foreach (string name in transition.StartEvents) Hear(Event(name), () => PlayTransitionAnimation(transition.Type));
            foreach (string name in transition.ConfirmationEvents)
                Hear(Event(name), () => ConfirmationReceivedForTransitionIndex(transition.Type));
        }
    }

    /// <summary>Keeps IsScreenChangingTransitionOngoing true during a transition, as every change of the locks clears it.</summary>
    protected override void LateUpdate()
    {
        if (inputShield.IsActive) IsScreenChangingTransitionOngoing.Value = true;
    }

    private IEnumerator<Wait> Play(Transition transition)
    {
        while (VisiblePanels.Contains(ID_Popup_LeaveApp)) yield return Wait.Frame;
        inputShield.IsActive = true;
        (curtain, currentAudioClip) = (clouds, CloudSound);
        if (Transitions.Looks.TryGetValue(transition.Curtain, out var look)) yield return Wait.For(StartRoutine(FetchCurtain(look())));
        LockStateController.Lock(this, LockTypes.Transition);
        IsScreenChangingTransitionOngoing.Value = true;

        yield return Wait.For(StartRoutine(Close(transition)));
        yield return Wait.For(StartRoutine(AwaitConfirmations(transition)));
        Announce(transition.CoveredEvent);
        Announce(transition.IsReturn ? "SceneTransitionReturnFromSide" : "SceneTransitionToDisplaySide");
        Announce("SceneTransitionAnimationClosedCoveringPlayerCameraAndReadyToAdvance");
        yield return Wait.For(StartRoutine(Open()));

        LockStateController.Unlock(this);
        TransitionStateMachine.TransitionTypeIndex = None;
        if (isWayBackWanted) PlayTransitionAnimation(transition.WayBack!.Type);
    }

    /// <summary>Downloads the curtain with this look. If its emblem can't be had, the clouds are used instead.</summary>
    private IEnumerator<Wait> FetchCurtain(CurtainLook look)
    {
        LockStateController.Lock(this, LockTypes.Transition, requestWaitingCircle: true);
        var download = ContentStore.Download(look.Label);
        yield return Wait.Until(() => download.IsDone);
        if (ContentStore.Find(look.Emblem) is not "" and var emblem)
            (curtain, currentAudioClip) = (ClothCurtainOf(look, emblem), Game.Assets.Get<AudioClip>(look.Sound));
        LockStateController.Unlock(this);
    }

    private IEnumerator<Wait> Close(Transition transition)
    {
        while (!curtain.TryStandReady() || Car?.TryStandReady() == false) yield return Wait.Frame;
        timelineStart = Game.Time.Now;
        AudioSourceHolder.PlaySFXVaried(currentAudioClip);
        curtain.Close();
        if (Car is { } car)
        {
            yield return Until(CarComesAt);
            car.DriveIn();
            AudioSourceHolder.PlaySFX(SabotageHeistSound, car.SoundDelay);
        }

        yield return Until(ClosedAt);
        LoadingProgressAddressablesDownload.Value = 0;
        foreach (string request in transition.RequestEvents) Announce(request);
        if (Car == null) yield break;

        yield return Until(CarStandsAt);
        ConfirmCurrentTransition();
        Announce($"Play{Car.Raid}ProfileTransitionClosingAnimation");
    }

    /// <summary>Waits until the next screen is ready, however long it takes, as a delayed request may still be answered.</summary>
    private IEnumerator<Wait> AwaitConfirmations(Transition transition)
    {
        double barComesAt = Type == GoingFromMapLevelAdvancementToCore ? Game.Time.Now + BarDelay : double.PositiveInfinity;
        var reminder = Invoke(() => Log.Write($"{transition.Type} still waits for confirmations", "Animations"), LongWaitSeconds);
        while (receivedTransitionConfirmationCount < transition.Confirmations)
        {
            if (Game.Time.Now >= barComesAt && !bar.IsActive) ShowBar();
            // The progress of a level's download is in percent, that of a mini-game from 0 to 1.
            if (bar.IsActive) FillBar(LoadingProgressAddressablesDownload.Value / (transition.Label == null ? 100 : 1));
            yield return Wait.Frame;
        }
        reminder.Stop();
        bar.IsActive = false;
    }

    private IEnumerator<Wait> Open()
    {
        timelineStart = Game.Time.Now + (Car == null ? 0 : CarLeavingSeconds);
        Car?.DriveOut();

        yield return Until(OpensAt);
        while (!Game.Scenes.IsDrawnBelow(Layers.Curtain)) yield return Wait.Frame;
        timelineStart = Game.Time.Now - OpensAt;
        AudioSourceHolder.PlaySFXVaried(currentAudioClip);
        curtain.Open();
        if (Car != null) Announce($"Play{Car.Raid}ProfileTransitionOpeningAnimation");

        yield return Until(ScreenShowsAt);
        inputShield.IsActive = IsScreenChangingTransitionOngoing.Value = false;
        if (TransitionStateMachine.IsTransitionEnemySceneExit) Announce("CurtainExitTransitionAnimationEnd");
        if (Type == ReturningFromWildGameToCore) Announce("ProgressionEndWildOutcome");
        yield return Until(EndsAt);
    }

    private Wait Until(float seconds) => Wait.Seconds((float)(timelineStart + seconds - Game.Time.Now));

    private GameEvent Event(string name) => Game.Assets.Get<GameEvent>(name);

    /// <summary>Raises an event of the transition. A listener that fails is only reported, as the curtain must still open.</summary>
    private void Announce(string eventName)
    {
        try { Event(eventName).Raise(); }
        catch (Exception exception) { Game.Report(exception); }
    }
}
