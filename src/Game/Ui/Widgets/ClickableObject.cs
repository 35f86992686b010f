using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Ui;

/// Something in the game's world that can be tapped: a building, a chest, a card on the table.
/// It gives way under the finger, and does nothing while popups, spins or journeys hold the game.
public class ClickableObject : Button
{
    private const float ScaleSeconds = 0.03f, PressedScale = 0.9f;

    /// Mini-games hold the screen for their whole length: what is played with there switches this off.
    public bool ObeysScreenChangeLock { get; init; } = true;

    /// The sound of a tap. Without one it is silent.
    public string Sound { get; init; } = "";

    private LockStateController Locks => Game.Assets.Get<LockStateController>(nameof(LockStateController));

    private bool IsBlocked => Locks.IsUIBlockingWorldObjects.Value || (ObeysScreenChangeLock && Locks.IsScreenChangeLocked.Value);

    protected override void OnPointerDown(Pointer pointer)
    {
        if (!IsBlocked) base.OnPointerDown(pointer);
    }

    protected override void OnClick()
    {
        if (IsBlocked || Locks.IsUISoftBlockWorldObjects.Value) return;
        this.PlaySound(Sound);
        if (!Locks.IsScreenChangingTransitionOngoing.Value) base.OnClick();
    }

    /// Holding it down keeps the screen from changing.
    protected override void OnLookChanged()
    {
        if (!IsLive) return;
        if (!IsBlocked) Locks.IsScreenChangeLockedByButtonPress.Value = IsPressed;
        this.CompleteTweens();
        this.ScaleTo(IsPressed ? PressedScale : 1, ScaleSeconds);
    }
}
