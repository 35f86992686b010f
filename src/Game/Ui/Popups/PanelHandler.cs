using Bistro.Engine;
using Bistro.Game.Analytics;
using Bistro.Game.Framework;

namespace Bistro.Game.Ui;

public enum PanelStatus
{
    Visible,

    /// <summary>The popup is closed, or is still moving out.</summary>
    Hidden,

    /// <summary>The popup is still invisible. It holds its lock and waits for pictures, prices or a reply.</summary>
    Opening,
}

/// <summary>
/// The base of every popup. A popup appears above the darkened screen and locks the game behind it. Each class builds its content in
/// CreatePanel, and overrides the properties in which it differs.
/// </summary>
public abstract partial class PanelHandler : Component
{
    public LockStateController LockStateController = null!;
    public VisiblePanels VisiblePanels = null!;
    public AnalyticsManager AnalyticsManager = null!;
    public BoolVariable AreRewardsFlying = null!;
    public AudioSourceHolder AudioSourceHolder = null!;
    public AudioClip PopupOpen = null!, PopupClose = null!;

    /// <summary>Raised when the popup is asked for, and when it moves in. Null for most popups.</summary>
    public GameEvent? UIButtonClick, UIPanelOpening;

    /// <summary>Raised when the popup moves out. The badges of icons and menu are then updated.</summary>
    public GameEvent UIPanelClosing = null!;

    private PopupWait? wait;
    private bool? isBackButtonToggledOn;
    private Routine? delayedShow, moveIn, openingEnd, backButtonDelay, delayedHide, hideEnd;

    /// <summary>The identifier with which the popup was opened. One popup can have several identifiers.</summary>
    public StringVariable? PopupTypeID { get; private set; }

    /// <summary>Called before the popup opens.</summary>
    public Action? PanelPreOpenEvent { get; set; }
    public Action? PanelPostOpenEvent { get; set; }
    public Action? PanelPreClosingEvent { get; set; }
    public Action? PanelPostCloseEvent { get; set; }

    /// <summary>Called once, when the popup has closed or hasn't opened. Queues of popups use this to show the next one.</summary>
    public Action? PanelPostCloseQueueAction { get; set; }

    public PanelStatus CurrentPanelStatus { get; private set; } = PanelStatus.Hidden;

    /// <summary>Whether the popup is moving in or out.</summary>
    public bool IsVisibilityAnimationOngoing { get; private set; }

    /// <summary>Whether the popup is on the screen, from the moment it moves in until it has moved out.</summary>
    public bool IsVisible => backdrop.IsActive;

    /// <summary>Whether the player can see the popup. It is invisible until its pictures are loaded and no rewards fly.</summary>
    internal bool IsSeen => IsVisible && Object.Alpha > 0;

    /// <summary>Whether the popup has been asked for but isn't on the screen yet.</summary>
    public bool IsOpening => CurrentPanelStatus == PanelStatus.Opening || delayedShow is { IsRunning: true };

    /// <summary>Whether the popup is on the screen or will be soon. Queues wait for it then.</summary>
    public bool IsPanelActive => IsVisible || IsOpening;

    /// <summary>Whether a tap beside the popup, or the back key, closes it now.</summary>
    internal bool ClosesOnBack => isBackButtonToggledOn ?? IsBackButtonFunctional;

    /// <summary>Whether a tap beside the popup, or the back key, closes it, unless ToggleBackButtonClickability says otherwise.</summary>
    protected internal virtual bool IsBackButtonFunctional => true;

    /// <summary>Seconds until a tap beside the popup can close it, so that a double tap on the button that opens it doesn't.</summary>
    protected virtual float BackButtonFunctionalityDelay => 0.2f;

    /// <summary>
    /// Whether the popup closes without the player's doing, just when he may be about to tap it. This tap then doesn't press what is below.
    /// </summary>
    protected bool MayBeTappedLate { get; set; }

    /// <summary>Seconds after which the popup closes by itself; 0 if it doesn't.</summary>
    protected virtual float AutoCloseDuration => 0;

    /// <summary>Whether the popup closes when the player returns to the game from another program.</summary>
    protected virtual bool ShouldCloseOnApplicationPauseReturn => false;

    /// <summary>Whether the popup opens and closes without a sound.</summary>
    protected internal virtual bool IsSilent => false;

    /// <summary>Whether the popup is destroyed when it closes and created anew each time, as it is rarely needed.</summary>
    protected virtual bool ShouldDestroyOnHide => false;

    public virtual void SetPopupTypeID(StringVariable popupTypeID) => PopupTypeID = popupTypeID;

    /// <summary>Lets the popup choose its config and design for its new PopupTypeID. Queues call this before they show it.</summary>
    public virtual void SetPanelConfigByTypeIndex()
    {
    }

    /// <summary>Whether the popup has something to show now. Queues leave it out otherwise.</summary>
    public virtual bool CheckQueueAvailability() => true;

    /// <summary>Lets offers that are shown only once remember that they have been shown.</summary>
    public virtual void SetIsPopupDisplayedBefore()
    {
    }

    /// <summary>Locks the game at once, and opens the popup after the delay in seconds.</summary>
    public virtual void ShowPanel(float delay)
    {
        LockStateController.Lock(this, LockTypes.Popup);
        hideEnd?.Stop();
        delayedShow?.Stop();
        delayedShow = Invoke(ShowOrDecline, delay);
    }

    /// <summary>
    /// Opens the popup. Overrides set the texts and then call the base or ShowWhenReady; without that, the popup doesn't open.
    /// </summary>
    public virtual void ShowPanel() => Open();

    public virtual void HidePanel()
    {
        if (CurrentPanelStatus == PanelStatus.Opening) HidePanelInstant();
        if (CurrentPanelStatus != PanelStatus.Visible) return;
        BeginClosing();
        PanelPreClosingEvent?.Invoke();
        if (CurrentPanelStatus != PanelStatus.Hidden) return;
        if (SkipAnimation)
        {
            HidePanelEnd();
            return;
        }
        if (!IsSilent) AudioSourceHolder.PlaySFX(PopupClose);
        AllClosingAnimations();
        hideEnd = Invoke(HidePanelEnd, MoveOutAnimationDuration);
        UIPanelClosing.Raise();
    }

    /// <summary>Closes the popup at once, without animation and sound.</summary>
    public void HidePanelInstant()
    {
        if (CurrentPanelStatus == PanelStatus.Hidden) return;
        BeginClosing();
        HidePanelEnd();
    }

    /// <summary>Closes the popup after a delay in seconds, which replaces an earlier one. 0 stands for MoveOutAnimationDuration.</summary>
    public void HideWithDelay(float delay)
    {
        delayedHide?.Stop();
        delayedHide = Invoke(HideByItself, delay == 0 ? MoveOutAnimationDuration : delay);
    }

    public void TogglePanel()
    {
        if (IsVisible) HidePanel();
        else ShowPanel();
    }

    /// <summary>Sets whether a tap beside the popup, or the back key, closes it from now on.</summary>
    public void ToggleBackButtonClickability(bool isEnabled) => isBackButtonToggledOn = backdrop.IsInteractable = isEnabled;

    public void RevertBackButtonClickability() => backdrop.IsInteractable = ClosesOnBack;

    public void EnableBackButtonClickability() => backdrop.IsInteractable = true;

    /// <summary>Leaves a popup open that would close by itself, as the player is using it.</summary>
    protected void StayOpen() => delayedHide?.Stop();

    /// <summary>
    /// Opens a popup that must first wait for something. "request" asks for everything and registers it with the PopupWait. When all has
    /// arrived, "fill" is called and the popup moves in. Until then it holds its lock, and further calls are ignored.
    /// </summary>
    protected void ShowWhenReady(Action<PopupWait> request, Action? fill = null)
    {
        if (CurrentPanelStatus != PanelStatus.Hidden) return;
        CurrentPanelStatus = PanelStatus.Opening;
        hideEnd?.Stop();
        LockStateController.Lock(this, LockTypes.Popup);
        wait = new PopupWait(this, () =>
        {
            fill?.Invoke();
            if (CurrentPanelStatus == PanelStatus.Opening) Open();
        });
        wait.Begin(request);
    }

    /// <summary>
    /// Closes the popup and opens it anew, to show a list that has changed. A queue of popups doesn't go on because of this: it still waits
    /// until the player closes the popup.
    /// </summary>
    protected void ShowAgain()
    {
        if (CurrentPanelStatus != PanelStatus.Visible) return;
        var queueAction = PanelPostCloseQueueAction;
        PanelPostCloseQueueAction = null;
        HidePanelInstant();
        PanelPostCloseQueueAction = queueAction;
        ShowPanel(delay: 0);
    }

    /// <summary>Hides the popup while the player does something else, like a visit. BringBack shows it again as it was.</summary>
    internal void PutAside()
    {
        MoveAside();
        VisiblePanels.Remove(this);
        LockStateController.Unlock(this);
    }

    /// <summary>
    /// Moves the open popup out of sight until AllOpeningAnimations, as if it closed. A popup without a closing motion fades out. A popup
    /// behind another one fades out faster, so that it isn't seen if the other one closes, too.
    /// </summary>
    protected void MoveAside()
    {
        if (!IsSeen)
        {
            // MoveIn then waits until the popup is brought back.
            backdrop.IsActive = false;
            return;
        }
        AllClosingAnimations();
        bool isCovered = VisiblePanels.HasOneAbove(this), hasMotion = ScaleAnimation || MoveOutEndPosition != null;
        if (isCovered) backdrop.FadeTo(0, MoveOutAnimationDuration / 2);
        else if (!hasMotion) backdrop.FadeTo(0, MoveOutAnimationDuration);
        hideEnd = Invoke(() => backdrop.IsActive = false, MoveOutAnimationDuration);
    }

    /// <summary>Shows the popup again after PutAside, unless it has been closed meanwhile.</summary>
    internal void BringBack()
    {
        if (CurrentPanelStatus != PanelStatus.Visible) return;
        LockStateController.Lock(this, LockTypes.Popup);
        VisiblePanels.Add(this);
        AllOpeningAnimations();
    }

    /// <summary>Ends an opening that can't succeed. Releases the popup's lock, lets the next popup open, and tells the player.</summary>
    protected internal void GiveUpOpening(string? message = null)
    {
        if (CurrentPanelStatus != PanelStatus.Opening) return;
        HidePanelInstant();
        var notifications = Game.Assets.Get<NotificationControllerLocator>().ObjectHeld;
        notifications?.DisplayNotification(message ?? notifications.LocalizationManager.PopupCouldNotOpen());
    }

    /// <summary>Called for the back key, or for a tap beside the popup. Popups that belong to this one are closed first.</summary>
    protected internal virtual void OnBackKey() => HidePanel();

    /// <summary>Called when the popup has closed and released its locks.</summary>
    protected virtual void OnPanelPostClose()
    {
    }

    protected override void OnApplicationPause(bool isPaused)
    {
        if (!isPaused && ShouldCloseOnApplicationPauseReturn && IsVisible && !IsVisibilityAnimationOngoing) HidePanel();
    }

    /// <summary>Releases the lock, as a popup may be destroyed with its scene while it is open.</summary>
    protected override void OnDestroy()
    {
        wait?.End();
        VisiblePanels.Remove(this);
        LockStateController.Unlock(this);
    }

    /// <summary>Opens the popup. If it doesn't open or fails, this releases its lock and lets the queue go on.</summary>
    private void ShowOrDecline()
    {
        try
        {
            ShowPanel();
        }
        finally
        {
            if (CurrentPanelStatus == PanelStatus.Hidden && !IsOpening && hideEnd is not { IsRunning: true }) Release();
        }
    }

    private void Open()
    {
        if (CurrentPanelStatus == PanelStatus.Visible) return;
        CurrentPanelStatus = PanelStatus.Visible;
        MayBeTappedLate = false;
        IsVisibilityAnimationOngoing = !SkipAnimation;
        Log.Write($"ShowPanel {Object.Name}", "Panel");
        // The popup may still be moving out. It then keeps its lock.
        hideEnd?.Stop();
        delayedShow?.Stop();
        LockStateController.Lock(this, LockTypes.Popup);
        wait?.End();
        VisiblePanels.Add(this);
        PanelPreOpenEvent?.Invoke();
        UIButtonClick?.Raise();
        AnalyticsManager.PopupOpen(PopupTypeID?.Value ?? GetType().Name);
        if (CurrentPanelStatus == PanelStatus.Visible) moveIn = StartRoutine(MoveIn());
    }

    private IEnumerator<Wait> MoveIn()
    {
        Object.BringToFront();
        bool startsHidden = !IsVisible;
        if (startsHidden) StandUnseen();
        // Rewards that the player has won fly above the popups. A new popup must not cover them.
        while (!backdrop.IsActive || AreRewardsFlying.Value || !backdrop.IsDrawn()) yield return Wait.Frame;
        if (MoveInDelay > 0) yield return Wait.Seconds(MoveInDelay);
        Object.Alpha = 1;
        PlayOpening(startsHidden);
        backButtonDelay = Invoke(RevertBackButtonClickability, BackButtonFunctionalityDelay);
        if (AutoCloseDuration > 0) HideWithDelay(AutoCloseDuration + MoveInAnimationDuration);
        if (SkipAnimation) yield break;
        if (!IsSilent && !VisiblePanels.IsOneLeaving) AudioSourceHolder.PlaySFX(PopupOpen);
        openingEnd = Invoke(PostOpeningEvent, MoveInAnimationDuration);
        UIPanelOpening?.Raise();
    }

    private void PostOpeningEvent()
    {
        IsVisibilityAnimationOngoing = CurrentPanelStatus != PanelStatus.Visible && IsVisible;
        Unshield();
        PanelPostOpenEvent?.Invoke();
    }

    private void HideByItself()
    {
        MayBeTappedLate = ClosesOnBack;
        HidePanel();
    }

    private void BeginClosing()
    {
        CurrentPanelStatus = PanelStatus.Hidden;
        IsVisibilityAnimationOngoing = true;
        wait?.End();
        moveIn?.Stop();
        hideEnd?.Stop();
        delayedHide?.Stop();
        backButtonDelay?.Stop();
        backdrop.IsInteractable = false;
    }

    private void HidePanelEnd()
    {
        openingEnd?.Stop();
        bool wasSeen = IsVisible;
        Disappear();
        if (MayBeTappedLate) Game.Input.IgnoreLatePress();
        if (wasSeen)
        {
            PanelPostCloseEvent?.Invoke();
            OnPanelPostClose();
        }
        RunQueueAction();
        // One of the calls above may have opened the popup again.
        if (ShouldDestroyOnHide && !IsPanelActive) Object.Destroy();
    }

    private void Release()
    {
        Disappear();
        RunQueueAction();
    }

    private void Disappear()
    {
        backdrop.IsActive = IsVisibilityAnimationOngoing = false;
        VisiblePanels.Remove(this);
        LockStateController.Unlock(this);
    }

    private void RunQueueAction()
    {
        var queueAction = PanelPostCloseQueueAction;
        PanelPostCloseQueueAction = null;
        queueAction?.Invoke();
    }
}
