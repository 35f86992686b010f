using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Ui;

/// <summary>The look of all popups, and how they appear and disappear.</summary>
public abstract partial class PanelHandler
{
    /// <summary>How dark the screen gets behind a popup that has no background of its own, from 0 to 255.</summary>
    protected const byte Dark = 220;

    /// <summary>How dark the screen gets behind rewards that lie in front of a bright button, from 0 to 255.</summary>
    protected const byte Darkest = 245;

    private readonly Backdrop backdrop = new() { IsActive = false, IsInteractable = false };
    private readonly SceneObject shield = new() { IsTouchable = true, RelativeSize = Vector2.One };
    private Vector2 panelContentDefaultPosition;

    /// <summary>The dark area behind the popup. Objects that are added here don't grow or move with the popup.</summary>
    protected SceneObject PanelBase => backdrop;

    /// <summary>The content of the popup, as CreatePanel has built it.</summary>
    protected SceneObject PanelContent { get; private set; } = null!;

    /// <summary>
    /// Whether everything visible in the popup takes taps. If not, only its touchable parts do, and a tap anywhere else closes the popup.
    /// </summary>
    protected virtual bool IsPanelSolid => true;

    /// <summary>How dark the screen behind the popup gets, from 0 to 255. By default it is darker for a PopupFrame.</summary>
    protected virtual byte BackgroundImageMaxAlphaValue =>
        PanelContent is PopupFrame || VisiblePanels.HasOneBelow(this) ? Dark : (byte)160;

    /// <summary>Whether buttons work while the popup still moves in. False where the second tap of a double tap would do harm.</summary>
    protected virtual bool TakesTapsWhileMovingIn => true;

    /// <summary>Whether the popup appears and disappears at once, without an animation.</summary>
    protected virtual bool SkipAnimation => false;

    /// <summary>Whether the popup grows when it opens and shrinks when it closes. By default only if it doesn't slide.</summary>
    protected virtual bool ScaleAnimation => MoveInStartPosition == null;
    protected virtual float ScaleUpStartScaleSize => 0;

    /// <summary>Whether the popup fades out when it closes. It also fades in, unless it slides or grows from nothing.</summary>
    protected virtual bool FadeAnimation => false;

    /// <summary>The position from which the popup slides in, and to which it slides out. Null if it doesn't slide.</summary>
    protected virtual Vector2? MoveInStartPosition => null;
    protected virtual Vector2? MoveOutEndPosition => MoveInStartPosition;

    /// <summary>How far the popup moves beyond its place when it slides in.</summary>
    protected virtual float MoveEaseAmplitude => 1.70158f;

    protected virtual float MoveInAnimationDuration => 0.2f;
    protected virtual float MoveOutAnimationDuration => 0.2f;

    /// <summary>Seconds for which the popup stays invisible. It already takes all taps then.</summary>
    protected virtual float MoveInDelay => 0;

    private bool FadesIn => FadeAnimation && MoveInStartPosition == null && (!ScaleAnimation || ScaleUpStartScaleSize > 0);

    /// <summary>Moves the popup out of sight. It still counts as open and keeps its lock.</summary>
    public void AllClosingAnimations()
    {
        // A button that is tapped again while the popup leaves must not act twice.
        Shield();
        StopMotions();
        backdrop.DimTo(0, MoveOutAnimationDuration);
        if (FadeAnimation) PanelContent.FadeTo(0, MoveOutAnimationDuration);
        if (ScaleAnimation) PanelContent.ScaleTo(0, MoveOutAnimationDuration).Ease(Ease.InBack);
        if (MoveOutEndPosition is { } end) PanelContent.MoveTo(end, MoveOutAnimationDuration).Ease(SlideOut);
    }

    /// <summary>Shows the popup again after AllClosingAnimations has moved it out of sight.</summary>
    public void AllOpeningAnimations()
    {
        hideEnd?.Stop();
        PlayOpening(startsHidden: true);
        openingEnd = Invoke(Unshield, MoveInAnimationDuration);
    }

    /// <summary>Builds the popup's content. The content takes taps; a tap beside it closes the popup.</summary>
    protected abstract SceneObject CreatePanel();

    protected override void Layout()
    {
        Object.RelativeSize = Vector2.One;
        // A popup that belongs to a scene must also lie above the top bar.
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

    /// <summary>Shows the popup invisibly while its pictures are loading. It takes all taps, but none of its buttons reacts.</summary>
    private void StandUnseen()
    {
        backdrop.IsActive = PanelContent.IsActive = true;
        Shield();
        StopMotions();
        PanelContent.Position = panelContentDefaultPosition;
        PanelContent.Scale = Vector2.One;
        Object.Alpha = 0;
        if (FadeAnimation) PanelContent.Alpha = 1;
    }

    private void Shield()
    {
        shield.IsActive = true;
        shield.BringToFront();
    }

    /// <summary>Lets the buttons work again, unless the popup is moving out.</summary>
    private void Unshield() => shield.IsActive = CurrentPanelStatus != PanelStatus.Visible;

    private void PlayOpening(bool startsHidden)
    {
        backdrop.IsActive = true;
        backdrop.Alpha = 1;
        PanelContent.IsActive = true;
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
