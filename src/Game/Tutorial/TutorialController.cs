using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.Tutorial;

/// <summary>
/// Runs the steps of a tutorial, one after the other. Each step waits until it can start, is shown, takes input a little later, and ends
/// with the expected action. The screen is locked all the time.
/// </summary>
public sealed class TutorialController : Component
{
    public const string LogFilter = "Tutorial";

    private const string IndexKey = "TutorialIndex", PauseTimeKey = "TutorialTimeSentBackground", CheckpointKey = "TutorialStepIndex";
    private const long LongAbsence = 10_000;

    /// <summary>The number of a step in which the chef only talks. It is left out if the player returns after a longer absence.</summary>
    private const int DispensableStep = 24;

    public LockStateController LockStateController = null!;
    public TutorialAnalytics TutorialAnalytics = null!;
    public VisiblePanels VisiblePanels = null!;
    public IntVariable TutorialIndex = null!;
    public BoolVariable IsTutorialActive = null!, IsTutorialCompleted = null!, IsAutoSpinUnlocked = null!, IsBetMultiplierEnabled = null!;

    private readonly HashSet<string> heardEvents = [];
    private Tutorials tutorialNumber;
    private TutorialStep[] tutorialSteps = [];

    /// <summary>The present time in whole milliseconds.</summary>
    private long Milliseconds => (long)Math.Round(1000 * Game.Time.RealNow);

    /// <summary>Whether something that takes the taps lies above the tutorial, such as the question whether to leave the game.</summary>
    private bool IsCovered => VisiblePanels.Top is { Object.Layer: > Layers.Tutorial };

    private Action? completed;
    private StepState state;
    private Routine? delay;
    private bool isTapStarted, gameNeedsToBeRestarted;

    /// <summary>The state of the current step. Due means that its start action has come, but the game isn't ready yet.</summary>
    private enum StepState { Waiting, Due, Scheduled, Presented, Accepting, Ended }

    public TutorialUIController Overlay { get; } = new();
    public TutorialPointer Pointer { get; } = new();
    public TutorialObjectsController Copies => field ??= new() { Tutorial = this };
    public TutorialStep? CurrentTutorialStep { get; private set; }

    public bool IsRunning(Tutorials tutorial) => CurrentTutorialStep != null && tutorialNumber == tutorial;

    public bool IsCurrentStepStarted() => CurrentTutorialStep != null && state >= StepState.Accepting;

    public bool IsCurrentStepEnded() => CurrentTutorialStep != null && state == StepState.Ended;

    public int IndexOf(string stepName) => Array.FindIndex(tutorialSteps, step => step.StepEventName == stepName);

    public void StartTutorial(Tutorials tutorial, TutorialStep[] steps, Action onCompleted)
    {
        if (IsTutorialActive.Value) return;
        tutorialNumber = tutorial;
        tutorialSteps = steps;
        completed = onCompleted;
        (IsTutorialActive.Value, IsTutorialCompleted.Value) = (true, false);
        // A button that is still pressed would act at its release, as no button is locked during a tutorial.
        if (Game.Input.Pointer.Owner != null) Game.Input.Pointer.Capture(Object);
        foreach (string name in steps.Select(step => step.EndEvent).OfType<string>().Where(heardEvents.Add))
            Hear(Game.Assets.Get<GameEvent>(name), () => ReceivedSpecificGameEvent(name));
        TutorialAnalytics.TutorialStarted((int)tutorial);
        if (tutorial == Tutorials.Main) JumpTo(0);
        else GoTo(0);
    }

    /// <summary>Jumps to another tutorial step without waiting for its start action, and without the current step's end actions.</summary>
    public void JumpTo(int index)
    {
        GoTo(index);
        if (CurrentTutorialStep is not { } step) return;
        Log.Write($"currentTutorialStep : {step.StepEventName}", LogFilter);
        state = StepState.Due;
    }

    /// <summary>Tells the tutorial what the player or the game has done. Ignored if the current step doesn't wait for it now.</summary>
    public void ReceivedTutorialStepEventWithType(ExpectedActionType action)
    {
        CheckStepStart(action);
        CheckStepEnd(action);
    }

    public void ReceivedTutorialStepEvent() => ReceivedTutorialStepEventWithType(ExpectedActionType.StepEvent);

    public void ReceivedTap() => ReceivedTutorialStepEventWithType(ExpectedActionType.RandomTap);

    public void ReceivedOKButtonClick() => ReceivedTutorialStepEventWithType(ExpectedActionType.OkButtonClick);

    public void ReceivedMaskedButtonClick() => ReceivedTutorialStepEventWithType(ExpectedActionType.MaskedAreaClick);

    public void ReceivedWorldObjectClick() => ReceivedTutorialStepEventWithType(ExpectedActionType.WorldObjectClick);

    [Hears("SpinResultTutorial.ResultEvent")]
    public void ReceivedTutorialSpinResult() => ReceivedTutorialStepEventWithType(ExpectedActionType.TutorialSpinResult);

    /// <summary>Hides everything that the tutorial step shows, as the player has done his part. The step itself isn't over.</summary>
    public void HideStep()
    {
        Overlay.HideTutorialPanels();
        Pointer.HidePointer();
        Pointer.HideSwipePointer();
    }

    /// <summary>Unlocks the screen at the end of a tutorial, or for a player who needs none.</summary>
    public void ReleasePlayer()
    {
        LockStateController.Unlock(this);
        IsAutoSpinUnlocked.Value = IsBetMultiplierEnabled.Value = IsTutorialCompleted.Value = true;
        IsTutorialActive.Value = false;
    }

    protected override void Layout()
    {
        Object.RelativeSize = Vector2.One;
        Overlay.Confirmed = ReceivedOKButtonClick;
        Object.Children.Add(Overlay, Copies, Pointer);

        // Slow swipes count as well, because a mouse can't swipe quickly.
        Object.Components.Add(new SwipeDetector
        {
            TimeThreshold = float.MaxValue, IsWanted = IsCurrentStepStarted,
            OnSwipeLeft = () => ReceivedSwipe(-1), OnSwipeRight = () => ReceivedSwipe(1),
        });
    }

    protected override void Awake()
    {
        Game.Preferences.Set(IndexKey, 0);
        Game.Preferences.Set(PauseTimeKey, 0L);
    }

    protected override void Update()
    {
        if (CurrentTutorialStep is not { } step) return;
        // "Swipe left" shows the page on the right, so both arrow keys are accepted, and both ways of a touchpad.
        bool isPageTurned = Game.Input.Arrow != 0 || Game.Input.PageTurn != 0;
        if (isPageTurned && step.SwipeDirection != 0 && IsCurrentStepStarted()) ReceivedSwipe(step.SwipeDirection);
        else if (state == StepState.Due && step.StartsWhen?.Invoke() != false) Schedule(step);
        else if (state == StepState.Accepting && step.EndsWhen?.Invoke() == true) CheckStepEnd(ExpectedActionType.GameEvent);
        else if (step.ExpectedActionToEndStep == ExpectedActionType.RandomTap) ObservePress(Game.Input.Pointer);
    }

    protected override void OnApplicationPause(bool isPaused)
    {
        if (CurrentTutorialStep is not { } step) return;
        if (isPaused)
        {
            Game.Preferences.Set(IndexKey, TutorialIndex.Value);
            Game.Preferences.Set(PauseTimeKey, Milliseconds);
            Game.Preferences.Save();
        }
        else if (gameNeedsToBeRestarted) Resume(step);
        gameNeedsToBeRestarted = isPaused;
    }

    /// <summary>Shows the tutorial step again after a longer absence. Its start actions aren't repeated.</summary>
    private void Resume(TutorialStep step)
    {
        long left = Game.Preferences.Get(PauseTimeKey, 0L), now = Milliseconds;
        Log.Write($"Left at {left / 1000} s, back at {now / 1000} s, away for {(now - left) / 1000} s", LogFilter);
        if (now - left <= LongAbsence) return;
        if (tutorialNumber == Tutorials.Main && TutorialIndex.Value == DispensableStep) AdvanceTutorial();
        else if (Overlay.IsShowing) Show(step);
    }

    private void CheckStepStart(ExpectedActionType action)
    {
        if (state != StepState.Waiting || action != CurrentTutorialStep?.ExpectedActionToStartStep) return;
        TutorialPlayerControlLocks();
        state = StepState.Due;
    }

    private void CheckStepEnd(ExpectedActionType action)
    {
        if (CurrentTutorialStep is not { } step || state != StepState.Accepting) return;
        Overlay.UnlockTutorialUI();
        if (action != step.ExpectedActionToEndStep) return;
        Log.Write($"StepEnd idx: {TutorialIndex.Value}", LogFilter);
        state = StepState.Ended;
        step.EndActions?.Invoke();
        TutorialAnalytics.TutorialStepCompleted((int)tutorialNumber, TutorialIndex.Value, step.StepEventName);
        AdvanceTutorial();
    }

    private void AdvanceTutorial() => GoTo(TutorialIndex.Value + 1);

    private void GoTo(int index)
    {
        delay?.Stop();
        HideStep();
        Copies.ToggleAllTutorialObjects(false);
        TutorialIndex.Value = index;
        state = StepState.Waiting;
        isTapStarted = false;
        CurrentTutorialStep = tutorialSteps.ElementAtOrDefault(index);
        Overlay.Guard(CurrentTutorialStep);
        if (CurrentTutorialStep == null)
        {
            Complete();
            return;
        }
        TutorialPlayerControlLocks();
        if (CurrentTutorialStep.CanContinueFromStep) SaveCheckpoint();
        ReceivedTutorialStepEvent();
    }

    /// <summary>Saves how far the player has come in the tutorial.</summary>
    private void SaveCheckpoint()
    {
        Game.Preferences.SetProtected(CheckpointKey, TutorialIndex.Value);
        Game.Preferences.Save();
    }

    private void TutorialPlayerControlLocks()
    {
        LockStateController.Lock(this, LockTypes.Tutorial);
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
        if (state == StepState.Presented) delay = Invoke(StepStartForDelayedInput, step.StepInputDelay);
        step.StartActions?.Invoke();
        if (ReferenceEquals(CurrentTutorialStep, step)) Show(step);
    }

    private void StepStartForDelayedInput() => state = StepState.Accepting;

    private void Show(TutorialStep step)
    {
        if (step.SwipeDirection != 0) Pointer.StartAnimationSwipePointer(step.SwipeDirection, step.PointerDelay);
        else Pointer.SetPointerLocation(step, step.PointerDelay);
        Overlay.ShowTutorialPanels(step);
    }

    private void Complete()
    {
        ReleasePlayer();
        TutorialAnalytics.TutorialCompleted((int)tutorialNumber);
        completed?.Invoke();
    }

    /// <summary>Counts a tap if the tutorial step was taking input both when it was pressed and when it was released.</summary>
    private void ObservePress(Pointer pointer)
    {
        if (pointer.WentDown) isTapStarted = state == StepState.Accepting && !IsCovered && !Overlay.IsOnCornerButtons(pointer.Start);
        if (pointer.WentUp && isTapStarted) ReceivedTap();
    }

    private void ReceivedSwipe(int direction)
    {
        if (CurrentTutorialStep?.SwipeDirection == direction) ReceivedTutorialStepEventWithType(ExpectedActionType.Swipe);
    }

    private void ReceivedSpecificGameEvent(string name)
    {
        if (CurrentTutorialStep?.EndEvent == name) ReceivedTutorialStepEventWithType(ExpectedActionType.GameEvent);
    }
}
