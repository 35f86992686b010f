using Bistro.Engine;

namespace Bistro.Game.Slot;

/// Base of the game's spin buttons: a thick key that sinks when it is pressed and rises when it is released.
public abstract partial class SpinButtonController : Component
{
    /// Heights of the key: free, pressed while the reels stand or run, and held down by automatic spins.
    protected const float ButtonBasePosY = 0.17f, ButtonMaxDownWhileNotSpinning = -0.06f;
    protected const float ButtonMaxDownWhileSpinningPosY = 0.1f, ButtonBaseDownPosY = -0.06f;

    /// Seconds to hold the button until the spins go on by themselves.
    protected const float ClickEnableAutoThreshold = 0.75f;

    /// Seconds that the present press has lasted.
    protected float ClickDuration { get; set; }

    /// The key stays down.
    protected bool IsLocked { get; set; }

    protected bool IsButtonPressedDown { get; set; }

    public virtual void OnPointerDown() => IsButtonPressedDown = true;
    public virtual void OnPointerUp() => IsButtonPressedDown = false;
    public virtual void OnPointerExit() => IsButtonPressedDown = false;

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
