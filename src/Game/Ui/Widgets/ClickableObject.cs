using Bistro.Engine;
using Bistro.Game.Framework;
using SkiaSharp;

namespace Bistro.Game.Ui;

/// <summary>
/// An object in the game's world that can be tapped, such as a building, a chest or a card. It gets smaller while it is pressed. It doesn't
/// react while popups, spins or transitions lock the screen.
/// </summary>
public class ClickableObject : Button
{
    private const float ScaleSeconds = 0.03f, PressedScale = 0.9f;

    private string? spriteDefault;
    private bool looksPressed;

    /// <summary>Whether the object ignores taps while the screen is locked. False in mini-games, which always lock the screen.</summary>
    public bool ObeysScreenChangeLock { get; init; } = true;

    /// <summary>The name of the sound that a tap makes; empty for no sound.</summary>
    public string Sound { get; init; } = "";

    public bool HasScaleAnimation { get; set; } = true;

    /// <summary>The part that gets smaller while the object is pressed. Null for the whole object.</summary>
    public SceneObject? ObjectToScale { get; set; }

    /// <summary>The picture that changes while the object is pressed: its source is then SpritePressed.</summary>
    public Picture? ObjectSpriteRenderer { get; set; }
    public string SpritePressed { get; set; } = "";

    /// <summary>Whether the picture gets DefaultColor when the object is pressed or released, so that it can't keep another one.</summary>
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

    /// <summary>Shows whether the object is pressed. While it is, the page can't change.</summary>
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
