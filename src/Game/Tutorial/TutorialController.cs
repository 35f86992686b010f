using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Tutorial;

/// Leads through a list of steps: each waits for its moment, is shown, takes input a little later, and ends on its action.
/// The screen is locked all the while.
public sealed class TutorialController : Component
{
    private const string LogFilter = "Tutorial", IndexKey = "TutorialIndex", PauseTimeKey = "TutorialTimeSentBackground";
    private const float LongAbsence = 10;

    /// A step of the first play that is only talk, and isn't worth coming back to.
    private const int DispensableStep = 24;

    public LockStateController LockStateController = null!;
    public TutorialAnalytics TutorialAnalytics = null!;
    public IntVariable TutorialIndex = null!;
    public BoolVariable IsTutorialActive = null!, IsTutorialCompleted = null!, IsAutoSpinUnlocked = null!, IsBetMultiplierEnabled = null!;

    private readonly HashSet<string> heardEvents = [];
    private Tutorials tutorialNumber;
    private TutorialStep[] tutorialSteps = [];
    private Action? completed;
    private StepState state;
    private Routine? delay;
    private bool isTapStarted;

    private enum StepState { Waiting, Scheduled, Presented, Accepting }

    public TutorialUIController Overlay { get; } = new();
    public TutorialObjectsController Copies { get; } = new();
    public TutorialStep? CurrentTutorialStep { get; private set; }

    public bool IsCurrentStepStarted() => CurrentTutorialStep != null && state == StepState.Accepting;

    public void StartTutorial(Tutorials tutorial, TutorialStep[] steps, Action onCompleted)
    {
        if (IsTutorialActive.Value) return;
        (tutorialNumber, tutorialSteps, completed) = (tutorial, steps, onCompleted);
        (IsTutorialActive.Value, IsTutorialCompleted.Value) = (true, false);
        foreach (string name in steps.Select(step => step.EndEvent).OfType<string>().Where(heardEvents.Add))
            Hear(Game.Assets.Get<GameEvent>(name), () => ReceivedSpecificGameEvent(name));
        TutorialAnalytics.TutorialStarted((int)tutorial);
        GoTo(0);
    }

    /// An action that comes before the step takes input, or isn't the one that it waits for, is forgotten.
    public void Receive(ExpectedActionType action)
    {
        if (CurrentTutorialStep is not { } step || state != StepState.Accepting || action != step.ExpectedActionToEndStep) return;
        Log.Write($"StepEnd idx: {TutorialIndex.Value}", LogFilter);
        state = StepState.Waiting;
        step.EndActions?.Invoke();
        TutorialAnalytics.TutorialStepCompleted((int)tutorialNumber, TutorialIndex.Value, step.StepEventName);
        GoTo(TutorialIndex.Value + 1);
    }

    [Hears("SpinResultTutorial.ResultEvent")]
    public void ReceivedTutorialSpinResult() => Receive(ExpectedActionType.TutorialSpinResult);

    /// Gives the screen back, also to a player who needs no tutorial.
    public void ReleasePlayer()
    {
        LockStateController.RestorePreservedLockStates(this);
        IsAutoSpinUnlocked.Value = IsBetMultiplierEnabled.Value = IsTutorialCompleted.Value = true;
        IsTutorialActive.Value = false;
    }

    protected override void Layout()
    {
        Object.RelativeSize = System.Numerics.Vector2.One;
        Overlay.Confirmed = () => Receive(ExpectedActionType.OkButtonClick);
        Copies.IsTakingInput = IsCurrentStepStarted;
        Object.Children.Add(Overlay, Copies);

        // A mouse has no flick, so a drag may take its time.
        Object.Components.Add(new SwipeDetector
        {
            TimeThreshold = float.MaxValue, IsWanted = IsCurrentStepStarted,
            OnSwipeLeft = () => ReceivedSwipe(-1), OnSwipeRight = () => ReceivedSwipe(1),
        });
    }

    protected override void Update()
    {
        if (CurrentTutorialStep is not { } step) return;
        if (state == StepState.Waiting && step.StartsWhen?.Invoke() != false) Schedule(step);
        else if (state == StepState.Accepting && step.EndsWhen?.Invoke() == true) Receive(ExpectedActionType.GameEvent);
        else ObservePress(Game.Input.Pointer);
    }

    protected override void OnApplicationPause(bool isPaused)
    {
        if (CurrentTutorialStep is not { } step) return;
        if (isPaused)
        {
            Game.Preferences.Set(IndexKey, TutorialIndex.Value);
            Game.Preferences.Set(PauseTimeKey, (float)Game.Time.RealNow);
            Game.Preferences.Save();
        }
        else if (Game.Time.RealNow - Game.Preferences.Get(PauseTimeKey, float.MaxValue) > LongAbsence) Resume(step);
    }

    /// The step is shown again, but its start actions have had their effect, and what the player has set off goes on.
    private void Resume(TutorialStep step)
    {
        if (tutorialNumber == Tutorials.Main && TutorialIndex.Value == DispensableStep) GoTo(DispensableStep + 1);
        else if (Overlay.IsShowing) Overlay.ShowTutorialPanels(step);
    }

    private void GoTo(int index)
    {
        delay?.Stop();
        Overlay.HideTutorialPanels();
        Copies.Uncover();
        (TutorialIndex.Value, state, isTapStarted) = (index, StepState.Waiting, false);
        CurrentTutorialStep = tutorialSteps.ElementAtOrDefault(index);
        Overlay.Guard(CurrentTutorialStep);
        if (CurrentTutorialStep == null) Complete();
        else TutorialPlayerControlLocks();
    }

    private void TutorialPlayerControlLocks()
    {
        LockStateController.PreserveCurrentLockStates(this, LockTypes.Tutorial);
        (IsAutoSpinUnlocked.Value, IsBetMultiplierEnabled.Value) = (false, true);
    }

    private void Schedule(TutorialStep step)
    {
        state = StepState.Scheduled;
        delay = Invoke(() => PrepareTutorialStep(step), step.StartDelay);
    }

    private void PrepareTutorialStep(TutorialStep step)
    {
        Log.Write($"StepStart idx: {TutorialIndex.Value}", LogFilter);
        state = step.StepInputDelay > 0 ? StepState.Presented : StepState.Accepting;
        if (state == StepState.Presented) delay = Invoke(() => state = StepState.Accepting, step.StepInputDelay);
        step.StartActions?.Invoke();
        if (ReferenceEquals(CurrentTutorialStep, step)) Overlay.ShowTutorialPanels(step);
    }

    private void Complete()
    {
        ReleasePlayer();
        TutorialAnalytics.TutorialCompleted((int)tutorialNumber);
        completed?.Invoke();
    }

    /// A tap is a press and a release that both fall into the time in which the step takes input.
    private void ObservePress(Pointer pointer)
    {
        if (pointer.WentDown) isTapStarted = state == StepState.Accepting && !Overlay.IsOnCornerButtons(pointer.Start);
        if (pointer.WentUp && isTapStarted) Receive(ExpectedActionType.RandomTap);
    }

    private void ReceivedSwipe(int direction)
    {
        if (CurrentTutorialStep?.SwipeDirection == direction) Receive(ExpectedActionType.Swipe);
    }

    private void ReceivedSpecificGameEvent(string name)
    {
        if (CurrentTutorialStep?.EndEvent == name) Receive(ExpectedActionType.GameEvent);
    }
}
