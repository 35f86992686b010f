using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Slot;

/// <summary>Base of the game's spin buttons: a thick key that sinks when it is pressed and rises when it is released.</summary>
public abstract partial class SpinButtonController : Component
{
    /// <summary>Heights of the key: free, pressed while the reels stand or run, and held down by automatic spins.</summary>
    protected const float ButtonBasePosY = 0.17f, ButtonMaxDownWhileNotSpinning = -0.06f;
    protected const float ButtonMaxDownWhileSpinningPosY = 0.1f, ButtonBaseDownPosY = -0.06f;

    /// <summary>Seconds to hold the button until the spins go on by themselves.</summary>
    protected const float ClickEnableAutoThreshold = 0.75f;

    /// <summary>A small win is over before, and the key mustn't flicker at each.</summary>
    private const float DimAfter = 0.5f;

    private float secondsHeldUp;
    private bool isHeldByKeyboard;

    public enum ButtonState { Clickable, HalfClickable, NotClickable, PressedStuck }

    public ButtonState CurrentButtonState { get; set; }

    /// <summary>What the button does.</summary>
    public Action ButtonActions { get; set; } = static () => { };

    /// <summary>While one of these is set, it doesn't.</summary>
    public List<BoolVariable> ActionBlockingBoolVariables { get; } = [];

    /// <summary>Off, it doesn't even move.</summary>
    public bool IsSpinButtonActive { get; set; } = true;

    /// <summary>Off while the button starts a video or a purchase, which who only spins on didn't ask for.</summary>
    public bool AnswersSpaceBar { get; set; } = true;

    /// <summary>Seconds that the present press has lasted.</summary>
    protected float ClickDuration { get; set; }

    /// <summary>The key stays down.</summary>
    protected bool IsLocked { get; set; }

    protected bool IsButtonPressedDown { get; set; }

    /// <summary>A show that lasts holds up the next spin. The button's words are dim then.</summary>
    protected bool IsHeldUp => secondsHeldUp > DimAfter;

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

    /// <summary>Hidden, the button still hears its events.</summary>
    public void HideButton() => PlayButtonBase.IsActive = false;
    public void ShowButton() => PlayButtonBase.IsActive = true;

    public void ToggleButtonClickability(bool isClickable) => IsSpinButtonActive = isClickable;

    public void ToggleButtonClickabilityForTutorial(bool isClickable)
    {
        IsSpinButtonActive = isClickable;
        PutKey(ButtonBasePosY);
    }

    /// <summary>The key gives a little and comes back: not now.</summary>
    public void ButtonSemiClickThenReturn()
    {
        MoveKey(ButtonMaxDownWhileSpinningPosY, 0.1f);
        ButtonTrigger.MoveTo(KeyPosition(ButtonBasePosY), 0.25f).Delay(0.15f);
    }

    /// <summary>The space bar does what a finger does, but holding it never starts automatic spins.</summary>
    protected override void Update()
    {
        if (AnswersSpaceBar && Game.Input.IsPressed(Key.Space) && Game.Scenes.IsWithinReach(Object))
        {
            isHeldByKeyboard = true;
            OnPointerDown();
            IsButtonPressedDown = false;
        }
        if (!isHeldByKeyboard || Game.Input.IsHeld(Key.Space)) return;
        isHeldByKeyboard = false;
        OnPointerUp();
    }

    /// <summary>To be told in every frame whether a press would be in vain. Says when the button has to change its look.</summary>
    protected bool FollowShow(bool isShowOn)
    {
        bool wasHeldUp = IsHeldUp;
        secondsHeldUp = isShowOn ? secondsHeldUp + Game.Time.Delta : 0;
        return IsHeldUp != wasHeldUp;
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
