using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Ui;

/// <summary>What every popup looks like, and how it comes and goes.</summary>
public abstract partial class PanelHandler
{
    /// <summary>For popups whose words and buttons lie on the screen behind: nothing there is to look like a part of them.</summary>
    protected const byte Dark = 220;

    /// <summary>For prizes that lie where the screen behind has its brightest button.</summary>
    protected const byte Darkest = 245;

    private readonly Backdrop backdrop = new() { IsActive = false, IsInteractable = false };
    private readonly SceneObject shield = new() { IsTouchable = true, RelativeSize = Vector2.One };
    private Vector2 panelContentDefaultPosition;

    /// <summary>The dimmed screen, with the popup on it. What is added here doesn't grow and slide with the popup.</summary>
    protected SceneObject PanelBase => backdrop;

    /// <summary>What CreatePanel has built.</summary>
    protected SceneObject PanelContent { get; private set; } = null!;

    /// <summary>
    /// Whatever is seen in the popup's box swallows taps. Without this only what is touchable does, and the rest closes the popup.
    /// </summary>
    protected virtual bool IsPanelSolid => true;

    /// <summary>How dark the screen behind gets, from 0 to 255. A paper's title and buttons stand beside it.</summary>
    protected virtual byte BackgroundImageMaxAlphaValue =>
        PanelContent is PopupFrame || VisiblePanels.HasOneBelow(this) ? Dark : (byte)160;

    /// <summary>False where the second click of a double click would do harm: the buttons then wait until the popup stands.</summary>
    protected virtual bool TakesTapsWhileMovingIn => true;

    /// <summary>There at once and gone at once.</summary>
    protected virtual bool SkipAnimation => false;

    /// <summary>Grows from its middle and shrinks into it. A popup that slides doesn't, unless it says so.</summary>
    protected virtual bool ScaleAnimation => MoveInStartPosition == null;
    protected virtual float ScaleUpStartScaleSize => 0;

    /// <summary>Fades away as it closes. A popup fades in, too, unless it slides or grows from nothing.</summary>
    protected virtual bool FadeAnimation => false;

    /// <summary>Where the popup slides in from, and out to.</summary>
    protected virtual Vector2? MoveInStartPosition => null;
    protected virtual Vector2? MoveOutEndPosition => MoveInStartPosition;

    /// <summary>How far a slide overshoots.</summary>
    protected virtual float MoveEaseAmplitude => 1.70158f;

    protected virtual float MoveInAnimationDuration => 0.2f;
    protected virtual float MoveOutAnimationDuration => 0.2f;

    /// <summary>Keeps the popup invisible for the first seconds, while it already takes the taps.</summary>
    protected virtual float MoveInDelay => 0;

    private bool FadesIn => FadeAnimation && MoveInStartPosition == null && (!ScaleAnimation || ScaleUpStartScaleSize > 0);

    /// <summary>Moves the popup out of sight. It stays open, and keeps its lock.</summary>
    public void AllClosingAnimations()
    {
        // A button pressed again while the popup leaves must not act twice.
        Shield();
        StopMotions();
        backdrop.DimTo(0, MoveOutAnimationDuration);
        if (FadeAnimation) PanelContent.FadeTo(0, MoveOutAnimationDuration);
        if (ScaleAnimation) PanelContent.ScaleTo(0, MoveOutAnimationDuration).Ease(Ease.InBack);
        if (MoveOutEndPosition is { } end) PanelContent.MoveTo(end, MoveOutAnimationDuration).Ease(SlideOut);
    }

    /// <summary>Brings a popup back that AllClosingAnimations has moved out of sight.</summary>
    public void AllOpeningAnimations()
    {
        hideEnd?.Stop();
        PlayOpening(startsHidden: true);
    }

    /// <summary>Builds what the player sees. That swallows taps; beside it, and where it is clear, they close the popup.</summary>
    protected abstract SceneObject CreatePanel();

    protected override void Layout()
    {
        Object.RelativeSize = Vector2.One;
        // Also one that belongs to a scene lies over the top bar.
        if (Object.Layer == Layers.Pages) Object.Layer = Layers.Popups;
        PanelContent = CreatePanel();
        if (IsPanelSolid && !PanelContent.IsTouchable) PanelContent.IsTouchable = PanelContent.IsClearToTouch = true;
        panelContentDefaultPosition = PanelContent.Position;
        PanelContent.IsScrolled = MoveInStartPosition != null;
        backdrop.Clicked = OnBackKey;
        backdrop.Children.Add(PanelContent, shield);
        Object.Children.Add(backdrop);
        Game.Assets.Get<IDToInstantiatorDictionary>().Register(this);
    }

    /// <summary>At its place, but unseen: the popup takes the taps, and no button of it does, while its pictures are being drawn.</summary>
    private void StandUnseen()
    {
        backdrop.IsActive = PanelContent.IsActive = true;
        Shield();
        StopMotions();
        (PanelContent.Position, PanelContent.Scale, Object.Alpha) = (panelContentDefaultPosition, Vector2.One, 0);
        if (FadeAnimation) PanelContent.Alpha = 1;
    }

    private void Shield()
    {
        shield.IsActive = true;
        shield.BringToFront();
    }

    private void PlayOpening(bool startsHidden)
    {
        (backdrop.IsActive, backdrop.Alpha, PanelContent.IsActive) = (true, 1, true);
        shield.IsActive = !TakesTapsWhileMovingIn && !SkipAnimation;
        StopMotions();
        if (FadeAnimation) PanelContent.Alpha = 1;
        if (SkipAnimation)
        {
            backdrop.Dimming = BackgroundImageMaxAlphaValue;
            return;
        }
        if (startsHidden) TakeStartPose();
        backdrop.DimTo(BackgroundImageMaxAlphaValue, MoveInAnimationDuration);
        if (FadesIn) PanelContent.FadeTo(1, MoveInAnimationDuration);
        if (ScaleAnimation) PanelContent.ScaleTo(1, MoveInAnimationDuration).Ease(Ease.OutBack);
        if ((MoveInStartPosition ?? MoveOutEndPosition) != null)
            PanelContent.MoveTo(panelContentDefaultPosition, MoveInAnimationDuration).Ease(SlideIn);
    }

    private void TakeStartPose()
    {
        backdrop.Dimming = 0;
        PanelContent.Position = MoveInStartPosition ?? panelContentDefaultPosition;
        if (FadesIn) PanelContent.Alpha = 0;
        if (ScaleAnimation) PanelContent.Scale = new Vector2(ScaleUpStartScaleSize);
    }

    private void StopMotions()
    {
        backdrop.KillTweens();
        PanelContent.KillTweens();
    }

    private float SlideOut(float t) => t * t * ((MoveEaseAmplitude + 1) * t - MoveEaseAmplitude);

    private float SlideIn(float t) => 1 - SlideOut(1 - t);
}
