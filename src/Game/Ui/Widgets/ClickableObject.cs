using Bistro.Engine;
using Bistro.Game.Framework;
using SkiaSharp;

namespace Bistro.Game.Ui;

/// Something in the game's world that can be tapped: a building, a chest, a card on the table.
/// It gives way under the finger, and does nothing while popups, spins or journeys hold the game.
public class ClickableObject : Button
{
    private const float ScaleSeconds = 0.03f, PressedScale = 0.9f;

    private string? spriteDefault;
    private bool looksPressed;

    /// Mini-games hold the screen for their whole length: what is played with there switches this off.
    public bool ObeysScreenChangeLock { get; init; } = true;

    /// The sound of a tap. Without one it is silent.
    public string Sound { get; init; } = "";

    public bool HasScaleAnimation { get; set; } = true;

    /// What gives way, if not the whole of it.
    public SceneObject? ObjectToScale { get; set; }

    /// The picture that takes the colour, and SpritePressed in place of its own source while the finger is on it.
    public Picture? ObjectSpriteRenderer { get; set; }
    public string SpritePressed { get; set; } = "";

    /// Whatever has tinted the picture, a touch brings its colour back.
    public bool IsColorChanging { get; set; } = true;
    public SKColor DefaultColor { get; set; } = SKColors.White;

    private LockStateController Locks => Game.Assets.Get<LockStateController>();

    private bool IsBlocked => Locks.IsUIBlockingWorldObjects.Value || (ObeysScreenChangeLock && Locks.IsScreenChangeLocked.Value);

    public virtual void ResetColor()
    {
        if (IsColorChanging) ObjectSpriteRenderer?.Tint = DefaultColor;
    }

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

    /// Holding it down keeps the screen from changing. Being switched on or off leaves its look and its motions alone.
    protected override void OnLookChanged()
    {
        if (!IsLive || looksPressed == IsPressed) return;
        looksPressed = IsPressed;
        if (!IsBlocked) Locks.IsScreenChangeLockedByButtonPress.Value = IsPressed;
        ResetColor();
        SwapSprite();
        if (!HasScaleAnimation) return;
        var scaled = ObjectToScale ?? this;
        scaled.CompleteTweens();
        scaled.ScaleTo(IsPressed ? PressedScale : 1, ScaleSeconds);
    }

    private void SwapSprite()
    {
        if (ObjectSpriteRenderer == null || SpritePressed == "") return;
        if (IsPressed) (spriteDefault, ObjectSpriteRenderer.Source) = (spriteDefault ?? ObjectSpriteRenderer.Source, SpritePressed);
        else if (spriteDefault != null) (ObjectSpriteRenderer.Source, spriteDefault) = (spriteDefault, null);
    }
}
