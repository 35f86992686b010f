using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Ui;

namespace Bistro.Game.Slot;

/// <summary>A slot machine's spin button. A tap spins once; holding the button starts automatic spins, which end at the next tap.</summary>
public abstract partial class AutoSpinButtonController : SpinButtonController
{
    private const float ShineAfter = 7, ShineEvery = 2, FirstShineAfter = 1;

    public LocalizationManager LocalizationManager = null!;
    public StateVariableHolder CurrentGameState = null!;
    public EnumVariable GameStateSabotage = null!;

    public LockStateController LockStateController = null!;
    public VisiblePanels VisiblePanels = null!;
    public BoolVariable IsAutoSpinUnlocked = null!, IsAutoSpinPausedAndToBeContinued = null!, IsSwipeLocked = null!;

    /// <summary>Whether automatic spins are on, and whether the reels turn. A machine other than the main one sets its own.</summary>
    public BoolVariable IsAutoSpinEnabled = null!, IsSlotSpinning = null!;
    public GameEvent AutoSpinEnabled = null!, AutoSpinDisabled = null!;

    private PressResult pressResult;
    private int frameOfPress;
    private float secondsUntilShine;

    /// <summary>What the player's present press has started so far.</summary>
    private enum PressResult { Nothing, Spin, AutoSpin }

    protected abstract bool CanPayBet { get; }

    /// <summary>Whether the player pressed the spin button while, for example, coins were still flying. The spin follows then.</summary>
    protected bool IsSpinAwaited { get; private set; }

    protected virtual bool IsSpinLocked => LockStateController.IsSpinLocked();

    protected virtual SurfaceColor BodyColor => IsAutoSpinEnabled.Value ? ButtonColor.Blue : ButtonColor.Green;

    private bool CanBePressed => IsSpinButtonActive && !LockStateController.IsUIBlockingWorldObjects.Value;

    public override void OnPointerDown()
    {
        base.OnPointerDown();
        Press();
    }

    public override void OnPointerUp()
    {
        base.OnPointerUp();
        Release();
    }

    /// <summary>Whether the spin button answers this press in another way than by a spin, for example with an offer.</summary>
    protected virtual bool RefusePress() => false;

    protected override void Start()
    {
        holdHint.Value = LocalizationManager.AssetSpinButtonHold();
        ResetButton();
    }

    protected override void OnEnable() => (secondsUntilShine, IsSpinAwaited) = (ShineAfter, false);

    protected override void OnApplicationPause(bool isPaused) => ForgetAwaitedSpin();

    protected override void Update()
    {
        base.Update();
        if (IsSpinAwaited) FollowAwaitedSpin();
        if (IsButtonPressedDown) Hold();
        // Behind a popup, the hint would shine through whatever stands in the same place.
        holdHint.IsActive =
            IsSpinButtonActive && !IsHeldUp && IsAutoSpinUnlocked.Value && !IsAutoSpinEnabled.Value && VisiblePanels.Top == null;
        if ((secondsUntilShine -= Game.Time.Delta) <= 0) Shine();
    }

    public void UpdateSpinButtonColor() => SetLook(
        BodyColor, IsAutoSpinEnabled.Value ? LocalizationManager.AssetSpinButtonStop() : LocalizationManager.AssetSpinButton());

    /// <summary>Lets the spin button shine soon, to invite the player to spin.</summary>
    public void Invite() => secondsUntilShine = FirstShineAfter;

    public void ResetButton()
    {
        IsLocked = false;
        PutKey(ButtonBasePosY);
        UpdateSpinButtonColor();
    }

    public void OnOutOfEnergy() => TurnOffAutoSpin(0.45f);

    public void TurnOffAutoSpin() => TurnOffAutoSpin(0.05f);

    /// <summary>Ends automatic spins when a popup or an error message opens, as the player wouldn't see them behind it.</summary>
    [Hears("OpenPanel")]
    [Hears("FailedToSendLastRequest")]
    [Hears("AddressableDownloadFailed")]
    public void OnAnyPopupTriggered()
    {
        if (IsAutoSpinEnabled.Value)
        {
            TurnOffAutoSpin();
            return;
        }
        UpdateSpinButtonColor();
        MoveKey(ButtonBasePosY, 0.15f);
        IsSwipeLocked.Value = false;
    }

    private void Press()
    {
        secondsUntilShine = ShineAfter;
        pressResult = PressResult.Nothing;
        ClickDuration = 0;
        IsSpinAwaited = false;
        if (!CanBePressed || RefusePress()) return;
        IsSwipeLocked.Value = true;
        if (IsLocked) return;

        bool isHard = IsSlotSpinning.Value || LockStateController.IsShowRunning() || IsAutoSpinPausedAndToBeContinued.Value
            || CurrentGameState.Value == GameStateSabotage;
        MoveKey(isHard ? ButtonMaxDownWhileSpinningPosY : ButtonMaxDownWhileNotSpinning, 0.1f);

        if (IsSlotSpinning.Value || IsActionBlockedByAnyBoolVariable()) return;
        if (IsSpinLocked)
        {
            (IsSpinAwaited, frameOfPress) = (true, Game.Time.FrameCount);
            return;
        }
        SpinOnPress();
    }

    private void SpinOnPress()
    {
        pressResult = PressResult.Spin;
        ButtonActions();
    }

    /// <summary>Starts the awaited spin as soon as possible. Drops it if a popup opens or the player does anything else.</summary>
    private void FollowAwaitedSpin()
    {
        bool hasDoneOther = Game.Input.HasActed && Game.Time.FrameCount != frameOfPress;
        bool isExpected = !hasDoneOther && CanBePressed && !IsSlotSpinning.Value && !IsAutoSpinEnabled.Value;
        if (isExpected && IsSpinLocked) return;
        ForgetAwaitedSpin();
        if (isExpected && CanPayBet) SpinOnPress();
    }

    private void ForgetAwaitedSpin()
    {
        if (IsSpinAwaited && !IsButtonPressedDown && !IsLocked) MoveKey(ButtonBasePosY, 0.25f).Ease(Ease.OutBack);
        IsSpinAwaited = false;
    }

    private void Release()
    {
        if (!CanBePressed)
        {
            if (!IsLocked) MoveKey(ButtonBasePosY, 0.25f);
            return;
        }
        IsSwipeLocked.Value = false;
        if (pressResult != PressResult.AutoSpin && !IsAutoSpinPausedAndToBeContinued.Value)
        {
            if (IsAutoSpinEnabled.Value) AutoSpinDisabled.Raise();
            IsAutoSpinEnabled.Value = false;
        }
        if (!IsAutoSpinEnabled.Value && !IsSpinAwaited)
        {
            IsLocked = false;
            MoveKey(ButtonBasePosY, 0.25f).Delay(0.15f).Ease(Ease.OutBack);
        }
        UpdateSpinButtonColor();
    }

    /// <summary>Counts how long the button is held, and then starts automatic spins. Runs in every frame of the press.</summary>
    private void Hold()
    {
        IsSwipeLocked.Value = false;
        if (!CanBePressed) return;
        ClickDuration += Game.Time.Delta;
        if (ClickDuration <= ClickEnableAutoThreshold || pressResult != PressResult.Spin) return;
        if (LockStateController.IsAutoSpinLocked() || !CanPayBet) return;

        pressResult = PressResult.AutoSpin;
        TurnOnAutoSpin();
        AutoSpinEnabled.Raise();
        ButtonActions();
    }

    protected void TurnOnAutoSpin()
    {
        IsAutoSpinEnabled.Value = IsLocked = true;
        UpdateSpinButtonColor();
        MoveKey(ButtonBaseDownPosY, 0.1f);
    }

    private void TurnOffAutoSpin(float delay)
    {
        if (!IsAutoSpinEnabled.Value) return;
        IsAutoSpinEnabled.Value = IsLocked = false;
        MoveKey(ButtonBasePosY, 0.25f).Delay(delay).Ease(Ease.OutBack).OnComplete(UpdateSpinButtonColor);
    }

    /// <summary>Lets light run over the spin button if the player hasn't used it for some time.</summary>
    private void Shine()
    {
        secondsUntilShine = IsAutoSpinEnabled.Value ? ShineAfter : ShineEvery;
        if (!IsAutoSpinEnabled.Value) PlayShine();
    }
}
