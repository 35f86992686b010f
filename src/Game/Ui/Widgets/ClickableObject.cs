using Bistro.Engine;
using Bistro.Game.Framework;
using SkiaSharp;

namespace Bistro.Game.Ui;

/// <summary>
/// Something in the game's world that can be tapped: a building, a chest, a card on the table.
/// It gives way under the finger, and does nothing while popups, spins or journeys hold the game.
/// </summary>
public class ClickableObject : Button
{
    private const float ScaleSeconds = 0.03f, PressedScale = 0.9f;

    private string? spriteDefault;
    private bool looksPressed;

    /// <summary>Mini-games hold the screen for their whole length: what is played with there switches this off.</summary>
    public bool ObeysScreenChangeLock { get; init; } = true;

    /// <summary>The sound of a tap. Without one it is silent.</summary>
    public string Sound { get; init; } = "";

    public bool HasScaleAnimation { get; set; } = true;

    /// <summary>What gives way, if not the whole of it.</summary>
    public SceneObject? ObjectToScale { get; set; }

    /// <summary>The picture that takes the colour, and SpritePressed in place of its own source while the finger is on it.</summary>
    public Picture? ObjectSpriteRenderer { get; set; }
    public string SpritePressed { get; set; } = "";

    /// <summary>Whatever has tinted the picture, a touch brings its colour back.</summary>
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

    /// <summary>Holding it down keeps the screen from changing. Being switched on or off leaves its look and its motions alone.</summary>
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
