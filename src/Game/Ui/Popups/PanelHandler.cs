using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Analytics;
using Bistro.Game.Framework;

namespace Bistro.Game.Ui;

/// Base of every popup: it pops in over the dimmed screen, keeps the game behind it locked, and leaves again.
/// A popup draws itself in CreatePanel and says in its properties where it differs from the usual one.
public abstract class PanelHandler : Component
{
    private const float MoveInAnimationDuration = 0.2f, MoveOutAnimationDuration = 0.2f, BackButtonFunctionalityDelay = 0.2f;

    public LockStateController LockStateController = null!;
    public VisiblePanels VisiblePanels = null!;
    public AnalyticsManager AnalyticsManager = null!;
    public AudioSourceHolder AudioSourceHolder = null!;
    public AudioClip PopupOpen = null!, PopupClose = null!;

    /// From the call to open until the call to close, whatever still moves.
    private bool isOpen;
    private Backdrop panelBase = null!;
    private SceneObject panelContent = null!, closingShield = null!;
    private Vector2 panelContentDefaultPosition;
    private Routine? backButtonDelay, autoClose, hideEnd;

    /// The identifier the popup was opened with. One popup can serve several.
    public StringVariable? PopupTypeID { get; private set; }

    /// Set by who shows popups one after the other. Runs once, when the popup has closed.
    public Action? PanelPostCloseQueueAction { get; set; }

    /// True from the start of the opening to the end of the closing.
    public bool IsVisible => panelBase.IsActive;

    /// A tap beside the popup, or the back key, closes it.
    protected internal virtual bool IsBackButtonFunctional => true;

    /// Closes by itself after that many seconds. 0 waits for the player.
    protected virtual float AutoCloseDuration => 0;

    /// How dark the screen behind gets, from 0 to 255.
    protected virtual byte BackgroundImageMaxAlphaValue => 160;

    /// How far away the popup starts to slide in, instead of growing from its middle, and where it slides out to.
    protected virtual Vector2? MoveInStartPosition => null;

    /// Keeps the popup invisible for the first seconds, while it already takes the taps.
    protected virtual float MoveInDelay => 0;

    /// Comes and goes without a sound.
    protected virtual bool IsSilent => false;

    /// Built anew for every opening: for popups that are rarely needed.
    protected virtual bool ShouldDestroyOnHide => false;

    /// Builds what the player sees. Its box swallows taps; beside it they close the popup.
    protected abstract SceneObject CreatePanel();

    /// The popup has closed and released its locks.
    protected virtual void OnPanelPostClose()
    {
    }

    public virtual void SetPopupTypeID(StringVariable popupTypeID) => PopupTypeID = popupTypeID;

    /// Locks the game now and opens the popup later.
    public void ShowPanel(float delay)
    {
        LockStateController.PreserveCurrentLockStates(this, LockTypes.Popup);
        Invoke(() =>
        {
            ShowPanel();
            // A popup may decline to open. The lock must not stay, nor the queue wait for ever.
            if (!IsVisible) HidePanelEnd();
        }, delay);
    }

    /// Popups fill in their texts and numbers here, then call the base.
    public virtual void ShowPanel()
    {
        if (isOpen) return;
        isOpen = true;
        Log.Write($"ShowPanel {Object.Name}", "Panel");
        // The popup may still be on its way out. Its lock then simply stays.
        hideEnd?.Stop();
        LockStateController.PreserveCurrentLockStates(this, LockTypes.Popup);
        VisiblePanels.Add(this);
        AnalyticsManager.PopupOpen(PopupTypeID?.Value ?? GetType().Name);
        Object.BringToFront();
        if (!IsSilent) AudioSourceHolder.PlaySFX(PopupOpen);
        PlayOpening(startsHidden: !IsVisible);
        if (AutoCloseDuration > 0) autoClose = Invoke(HidePanel, AutoCloseDuration + MoveInAnimationDuration);
    }

    public virtual void HidePanel()
    {
        if (!isOpen) return;
        isOpen = false;
        autoClose?.Stop();
        backButtonDelay?.Stop();
        panelBase.IsInteractable = false;
        if (!IsSilent) AudioSourceHolder.PlaySFX(PopupClose);
        PlayClosing();
        hideEnd = Invoke(HidePanelEnd, MoveOutAnimationDuration);
    }

    protected override void Layout()
    {
        Object.RelativeSize = Vector2.One;
        panelContent = CreatePanel();
        panelContent.IsTouchable = true;
        panelContentDefaultPosition = panelContent.Position;
        closingShield = new SceneObject { IsTouchable = true, RelativeSize = Vector2.One };
        panelBase = new Backdrop { IsActive = false, IsInteractable = false, Clicked = HidePanel };
        panelBase.Children.Add(panelContent, closingShield);
        Object.Children.Add(panelBase);
    }

    /// The popup may go away with its scene while it is open.
    protected override void OnDestroy()
    {
        VisiblePanels.Remove(this);
        LockStateController.RestorePreservedLockStates(this);
    }

    private void PlayOpening(bool startsHidden)
    {
        panelBase.IsActive = true;
        closingShield.IsActive = false;
        panelBase.KillTweens();
        panelContent.KillTweens();
        panelBase.DimTo(BackgroundImageMaxAlphaValue, MoveInAnimationDuration).Delay(MoveInDelay);
        if (startsHidden)
        {
            panelContent.Position = MoveInStartPosition ?? panelContentDefaultPosition;
            panelContent.Scale = MoveInStartPosition == null ? Vector2.Zero : Vector2.One;
        }
        var motion = MoveInStartPosition == null
            ? panelContent.ScaleTo(1, MoveInAnimationDuration)
            : panelContent.MoveTo(panelContentDefaultPosition, MoveInAnimationDuration);
        motion.Delay(MoveInDelay).Ease(Ease.OutBack);
        // A double tap on the button that opened the popup must not close it at once.
        if (IsBackButtonFunctional) backButtonDelay = Invoke(() => panelBase.IsInteractable = true, BackButtonFunctionalityDelay);
    }

    private void PlayClosing()
    {
        // A button pressed again while the popup leaves must not act twice.
        closingShield.IsActive = true;
        panelBase.KillTweens();
        panelContent.KillTweens();
        panelBase.DimTo(0, MoveOutAnimationDuration);
        var motion = MoveInStartPosition is { } end
            ? panelContent.MoveTo(end, MoveOutAnimationDuration)
            : panelContent.ScaleTo(0, MoveOutAnimationDuration);
        motion.Ease(Ease.InBack);
    }

    private void HidePanelEnd()
    {
        VisiblePanels.Remove(this);
        LockStateController.RestorePreservedLockStates(this);
        OnPanelPostClose();
        var queueAction = PanelPostCloseQueueAction;
        PanelPostCloseQueueAction = null;
        queueAction?.Invoke();
        // Either of them may have opened the popup again.
        if (isOpen) return;
        panelBase.IsActive = false;
        if (ShouldDestroyOnHide) Object.Destroy();
    }
}
