/*
 * Turns each press of a button into an action, and a longer hold into auto spin. OnPointerDown
 * acts at once and restarts the hold's clock, Update runs that clock and answers the hold, and
 * OnPointerUp ends auto spin unless the hold was answered. IsLocked keeps out new presses for a
 * moment after a release or a start of auto spin.
 */
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.MiniGames;
using Bistro.Game.Slot;
using Bistro.Game.Ui;

namespace Bistro.Game.DevTools;

/// <summary>A simpler spin button for the trail game, which doesn't use it. Every press acts, and a hold needs no spin before it.</summary>
public sealed class TrailButtonController : SpinButtonController
{
    public TrailConfig TrailConfig = null!;
    public LocalizationManager LocalizationManager = null!;
    public IntVariable TrailBetMultiplier = null!;
    public BoolVariable IsTrailGameAutoSpinEnabled = null!, IsUIBlockingWorldObjects = null!;
    public GameEvent OutOfTrailItem = null!;

    private float threshold = ClickEnableAutoThreshold;
    private bool isHoldAnswered;

    private bool IsBlocked => IsUIBlockingWorldObjects.Value || IsActionBlockedByAnyBoolVariable();

    public override void OnPointerDown()
    {
        if (IsBlocked || IsLocked) return;
        base.OnPointerDown();
        (ClickDuration, isHoldAnswered) = (0, false);
        MoveKey(ButtonMaxDownWhileNotSpinning, 0.1f);
        ButtonActions();
    }

    public override void OnPointerUp()
    {
        if (!IsButtonPressedDown) return;
        base.OnPointerUp();
        // A short press turns auto spin off, so it also stops one that is running. After an
        // answered hold, the switch stays as Update left it.
        if (!isHoldAnswered) SetAutoSpin(false);
        if (!IsTrailGameAutoSpinEnabled.Value) MoveKey(ButtonBasePosY, 0.25f);
        LockFor(IsTrailGameAutoSpinEnabled.Value ? 0.1f : 0.25f);
    }

    public void SetButtonPropertiesOnConfig()
    {
        threshold = 0.35f;
        SetAutoSpin(false);
    }

    protected override void Start() => SetAutoSpin(false);

    protected override void Update()
    {
        // ClickDuration grows only if the checks before it pass, so blocked time doesn't count
        // towards the hold. With a threshold of 0.35 and frames of 0.1 s, the hold is answered in
        // the fourth frame.
        if (!IsButtonPressedDown || IsBlocked || isHoldAnswered || (ClickDuration += Game.Time.Delta) <= threshold) return;
        isHoldAnswered = true;
        if (TrailConfig.TrailItems.Value < TrailBetMultiplier.Value)
        {
            OutOfTrailItem.Raise();
            return;
        }
        SetAutoSpin(true);
        LockFor(0.25f);
        ButtonActions();
    }

    private void LockFor(float seconds)
    {
        IsLocked = true;
        Invoke(() => IsLocked = false, seconds);
    }

    private void SetAutoSpin(bool isOn)
    {
        IsTrailGameAutoSpinEnabled.Value = isOn;
        if (isOn) SetLook(ButtonColor.Blue, LocalizationManager.TrailGameStop());
        else SetLook(ButtonColor.Green, LocalizationManager.TrailGameGo());
    }
}
