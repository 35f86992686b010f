using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Slot;

/// <summary>Base of the game's spin buttons: a thick key that sinks when it is pressed and rises when it is released.</summary>
public abstract partial class SpinButtonController : Component
{
    /// <summary>
    /// How high the button's key is: while it is released, while it is pressed with the reels at rest and with turning reels, and while
    /// automatic spins hold it down.
    /// </summary>
    protected const float ButtonBasePosY = 0.17f, ButtonMaxDownWhileNotSpinning = -0.06f;
    protected const float ButtonMaxDownWhileSpinningPosY = 0.1f, ButtonBaseDownPosY = -0.06f;

    /// <summary>After how many seconds of holding the button automatic spins begin.</summary>
    protected const float ClickEnableAutoThreshold = 0.75f;

    /// <summary>Seconds for which the button keeps its look while spins are blocked. It mustn't flicker at every small win.</summary>
    private const float DimAfter = 0.5f;

    private float secondsHeldUp;
    private bool isHeldByKeyboard;

    public enum ButtonState { Clickable, HalfClickable, NotClickable, PressedStuck }

    public ButtonState CurrentButtonState { get; set; }

    /// <summary>Called when the player presses the button to spin.</summary>
    public Action ButtonActions { get; set; } = static () => { };

    /// <summary>The spin button does nothing when it is pressed while one of these is true.</summary>
    public List<BoolVariable> ActionBlockingBoolVariables { get; } = [];

    /// <summary>Whether the spin button reacts to presses. If not, it doesn't even move.</summary>
    public bool IsSpinButtonActive { get; set; } = true;

    /// <summary>Whether the space bar presses the spin button. It doesn't while the button starts a video or a purchase.</summary>
    public bool AnswersSpaceBar { get; set; } = true;

    /// <summary>How many seconds the present press of the spin button has lasted.</summary>
    protected float ClickDuration { get; set; }

    /// <summary>Whether the spin button stays down, as it does during automatic spins.</summary>
    protected bool IsLocked { get; set; }

    protected bool IsButtonPressedDown { get; set; }

    /// <summary>Whether spins have been blocked for so long that the spin button shows it: its text is then dim.</summary>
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

    /// <summary>Hides the spin button. It still reacts to its events.</summary>
    public void HideButton() => PlayButtonBase.IsActive = false;
    public void ShowButton() => PlayButtonBase.IsActive = true;

    public void ToggleButtonClickability(bool isClickable) => IsSpinButtonActive = isClickable;

    public void ToggleButtonClickabilityForTutorial(bool isClickable)
    {
        IsSpinButtonActive = isClickable;
        PutKey(ButtonBasePosY);
    }

    /// <summary>Moves the spin button down a little and up again, to say that it can't be used now.</summary>
    public void ButtonSemiClickThenReturn()
    {
        MoveKey(ButtonMaxDownWhileSpinningPosY, 0.1f);
        ButtonTrigger.MoveTo(KeyPosition(ButtonBasePosY), 0.25f).Delay(0.15f);
    }

    /// <summary>Lets the space bar press the spin button. Holding the space bar never starts automatic spins.</summary>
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

    /// <summary>
    /// Counts in every frame how long spins have been blocked by something on the screen (isShowOn). Returns true when the button's look
    /// has to change.
    /// </summary>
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
