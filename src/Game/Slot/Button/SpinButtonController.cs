using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Slot;

/// Base of the game's spin buttons: a thick key that sinks when it is pressed and rises when it is released.
public abstract partial class SpinButtonController : Component
{
    /// Heights of the key: free, pressed while the reels stand or run, and held down by automatic spins.
    protected const float ButtonBasePosY = 0.17f, ButtonMaxDownWhileNotSpinning = -0.06f;
    protected const float ButtonMaxDownWhileSpinningPosY = 0.1f, ButtonBaseDownPosY = -0.06f;

    /// Seconds to hold the button until the spins go on by themselves.
    protected const float ClickEnableAutoThreshold = 0.75f;

    public enum ButtonState { Clickable, HalfClickable, NotClickable, PressedStuck }

    public ButtonState CurrentButtonState { get; set; }

    /// What the button does.
    public Action ButtonActions { get; set; } = static () => { };

    /// While one of these is set, it doesn't.
    public List<BoolVariable> ActionBlockingBoolVariables { get; } = [];

    /// Off, it doesn't even move.
    public bool IsSpinButtonActive { get; set; } = true;

    /// Seconds that the present press has lasted.
    protected float ClickDuration { get; set; }

    /// The key stays down.
    protected bool IsLocked { get; set; }

    protected bool IsButtonPressedDown { get; set; }

    public virtual void OnPointerDown() => IsButtonPressedDown = true;
    public virtual void OnPointerUp() => IsButtonPressedDown = false;
    public virtual void OnPointerExit() => IsButtonPressedDown = false;

    public bool IsActionBlockedByAnyBoolVariable() => ActionBlockingBoolVariables.Exists(static flag => flag.Value);

    public void LockButton() => IsLocked = true;
    public void SetButtonLock(bool isLocked) => IsLocked = isLocked;

    public void UnlockButton()
    {
        IsLocked = false;
        MoveKey(ButtonBasePosY, 0.25f);
    }

    /// Hidden, the button still hears its events.
    public void HideButton() => PlayButtonBase.IsActive = false;
    public void ShowButton() => PlayButtonBase.IsActive = true;

    public void ToggleButtonClickability(bool isClickable) => IsSpinButtonActive = isClickable;

    public void ToggleButtonClickabilityForTutorial(bool isClickable)
    {
        IsSpinButtonActive = isClickable;
        PutKey(ButtonBasePosY);
    }

    /// The key gives a little and comes back: not now.
    public void ButtonSemiClickThenReturn()
    {
        MoveKey(ButtonMaxDownWhileSpinningPosY, 0.1f);
        ButtonTrigger.MoveTo(KeyPosition(ButtonBasePosY), 0.25f).Delay(0.15f);
    }

    protected Tween MoveKey(float height, float seconds)
    {
        ButtonTrigger.CompleteTweens();
        return ButtonTrigger.MoveTo(KeyPosition(height), seconds);
    }

    protected void PutKey(float height)
    {
        ButtonTrigger.KillTweens();
        ButtonTrigger.Position = KeyPosition(height);
    }
}
