using Bistro.Engine;
using Bistro.Game.Analytics;
using Bistro.Game.Framework;

namespace Bistro.Game.Ui;

public enum PanelStatus
{
    Visible,

    /// <summary>Also while it still moves out.</summary>
    Hidden,

    /// <summary>Nothing is seen yet: the popup holds its lock and waits for pictures, prices or a reply.</summary>
    Opening,
}

/// <summary>
/// Base of every popup: it pops in over the dimmed screen, keeps the game behind it locked, and leaves again.
/// A popup draws itself in CreatePanel and says in its properties where it differs from the usual one.
/// </summary>
public abstract partial class PanelHandler : Component
{
    public LockStateController LockStateController = null!;
    public VisiblePanels VisiblePanels = null!;
    public AnalyticsManager AnalyticsManager = null!;
    public BoolVariable AreRewardsFlying = null!;
    public AudioSourceHolder AudioSourceHolder = null!;
    public AudioClip PopupOpen = null!, PopupClose = null!;

    /// <summary>For a popup that tells others when it is asked for and when it moves in.</summary>
    public GameEvent? UIButtonClick, UIPanelOpening;

    /// <summary>Every popup tells when it moves out: the dots of icons and menu are then counted anew.</summary>
    public GameEvent UIPanelClosing = null!;

    private PopupWait? wait;
    private bool? isBackButtonToggledOn;
    private Routine? delayedShow, moveIn, openingEnd, backButtonDelay, delayedHide, hideEnd;

    /// <summary>The identifier the popup was opened with. One popup can serve several.</summary>
    public StringVariable? PopupTypeID { get; private set; }

    /// <summary>Run at the start and the end of every opening and closing.</summary>
    public Action? PanelPreOpenEvent { get; set; }
    public Action? PanelPostOpenEvent { get; set; }
    public Action? PanelPreClosingEvent { get; set; }
    public Action? PanelPostCloseEvent { get; set; }

    /// <summary>Set by who shows popups one after the other. Runs once, when the popup has closed, declined or given up.</summary>
    public Action? PanelPostCloseQueueAction { get; set; }

    public PanelStatus CurrentPanelStatus { get; private set; } = PanelStatus.Hidden;

    /// <summary>True while the popup moves in or out.</summary>
    public bool IsVisibilityAnimationOngoing { get; private set; }

    /// <summary>True from the moment it moves in until it has moved out.</summary>
    public bool IsVisible => backdrop.IsActive;

    /// <summary>Before, it stands there unseen, until its pictures are drawn and nothing flies.</summary>
    internal bool IsSeen => IsVisible && Object.Alpha > 0;

    /// <summary>Asked for, and not seen yet.</summary>
    public bool IsOpening => CurrentPanelStatus == PanelStatus.Opening || delayedShow is { IsRunning: true };

    /// <summary>On the screen or on its way there: who shows popups one after the other has to wait for it.</summary>
    public bool IsPanelActive => IsVisible || IsOpening;

    /// <summary>Whether a tap beside the popup, or the back key, closes it now.</summary>
    internal bool ClosesOnBack => isBackButtonToggledOn ?? IsBackButtonFunctional;

    /// <summary>A tap beside the popup, or the back key, closes it.</summary>
    protected internal virtual bool IsBackButtonFunctional => true;

    /// <summary>A double tap on the button that opened the popup must not close it at once.</summary>
    protected virtual float BackButtonFunctionalityDelay => 0.2f;

    /// <summary>Closes by itself after that many seconds. 0 waits for the player.</summary>
    protected virtual float AutoCloseDuration => 0;

    /// <summary>Closes when the game comes back from the background.</summary>
    protected virtual bool ShouldCloseOnApplicationPauseReturn => false;

    /// <summary>Comes and goes without a sound.</summary>
    protected internal virtual bool IsSilent => false;

    /// <summary>Built anew for every opening: for popups that are rarely needed.</summary>
    protected virtual bool ShouldDestroyOnHide => false;

    public virtual void SetPopupTypeID(StringVariable popupTypeID) => PopupTypeID = popupTypeID;

    /// <summary>A queue lets the popup pick its config and design for the identifier that it has just been given.</summary>
    public virtual void SetPanelConfigByTypeIndex()
    {
    }

    /// <summary>Whether the popup has something to show when its turn in a queue comes.</summary>
    public virtual bool CheckQueueAvailability() => true;

    /// <summary>Offers that show only once remember here that they have.</summary>
    public virtual void SetIsPopupDisplayedBefore()
    {
    }

    /// <summary>Locks the game now and opens the popup later.</summary>
    public virtual void ShowPanel(float delay)
    {
        LockStateController.Lock(this, LockTypes.Popup);
        hideEnd?.Stop();
        delayedShow?.Stop();
        delayedShow = Invoke(ShowOrDecline, delay);
    }

    /// <summary>
    /// Popups fill in their texts and numbers here, then call the base, or ShowWhenReady. One that does neither has declined.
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

    /// <summary>Gone at once, without motion or sound.</summary>
    public void HidePanelInstant()
    {
        if (CurrentPanelStatus == PanelStatus.Hidden) return;
        BeginClosing();
        HidePanelEnd();
    }

    /// <summary>Takes the place of an earlier such call. 0 waits as long as the closing takes.</summary>
    public void HideWithDelay(float delay)
    {
        delayedHide?.Stop();
        delayedHide = Invoke(HidePanel, delay == 0 ? MoveOutAnimationDuration : delay);
    }

    public void TogglePanel()
    {
        if (IsVisible) HidePanel();
        else ShowPanel();
    }

    /// <summary>Says from now on whether a tap beside the popup, or the back key, closes it.</summary>
    public void ToggleBackButtonClickability(bool isEnabled) => isBackButtonToggledOn = backdrop.IsInteractable = isEnabled;

    public void RevertBackButtonClickability() => backdrop.IsInteractable = ClosesOnBack;

    public void EnableBackButtonClickability() => backdrop.IsInteractable = true;

    /// <summary>
    /// The way to open a popup that needs something first. "request" asks for it and tells the wait; when all has come, "fill" runs
    /// and the popup moves in. Until then it holds its lock and its place in the queue, and further calls to open it do nothing.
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
    /// The way back to a list from which something was taken: it closes, and opens anew before the player can tap what lies below.
    /// A queue goes on when he has closed it himself.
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

    /// <summary>Leaves the screen to something that the player will come back from. Until then it stays as he has left it.</summary>
    internal void PutAside()
    {
        MoveAside();
        VisiblePanels.Remove(this);
        LockStateController.Unlock(this);
    }

    /// <summary>
    /// Moves the open popup out of sight until AllOpeningAnimations, as if it closed. A popup without such a motion fades.
    /// So does one below another popup, and faster: it would come to light if that one leaves, too.
    /// </summary>
    protected void MoveAside()
    {
        AllClosingAnimations();
        bool isCovered = VisiblePanels.HasOneAbove(this), hasMotion = ScaleAnimation || MoveOutEndPosition != null;
        if (isCovered) backdrop.FadeTo(0, MoveOutAnimationDuration / 2);
        else if (!hasMotion) backdrop.FadeTo(0, MoveOutAnimationDuration);
        hideEnd = Invoke(() => backdrop.IsActive = false, MoveOutAnimationDuration);
    }

    /// <summary>Unless it has been closed meanwhile.</summary>
    internal void BringBack()
    {
        if (CurrentPanelStatus != PanelStatus.Visible) return;
        LockStateController.Lock(this, LockTypes.Popup);
        VisiblePanels.Add(this);
        AllOpeningAnimations();
    }

    /// <summary>
    /// The way to end an opening that can't succeed: frees the lock and the queue, and tells the player. HidePanel does so silently.
    /// </summary>
    protected internal void GiveUpOpening(string? message = null)
    {
        if (CurrentPanelStatus != PanelStatus.Opening) return;
        HidePanelInstant();
        var notifications = Game.Assets.Get<NotificationControllerLocator>().ObjectHeld;
        notifications?.DisplayNotification(message ?? notifications.LocalizationManager.PopupCouldNotOpen());
    }

    /// <summary>The back key, or a tap beside the popup. A popup with popups of its own closes the uppermost of those first.</summary>
    protected internal virtual void OnBackKey() => HidePanel();

    /// <summary>The popup has closed and released its locks.</summary>
    protected virtual void OnPanelPostClose()
    {
    }

    protected override void OnApplicationPause(bool isPaused)
    {
        if (!isPaused && ShouldCloseOnApplicationPauseReturn && IsVisible && !IsVisibilityAnimationOngoing) HidePanel();
    }

    /// <summary>The popup may go away with its scene while it is open.</summary>
    protected override void OnDestroy()
    {
        wait?.End();
        VisiblePanels.Remove(this);
        LockStateController.Unlock(this);
    }

    /// <summary>A popup may decline to open, or fail to. The lock must not stay, nor the queue wait for ever.</summary>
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
        IsVisibilityAnimationOngoing = !SkipAnimation;
        Log.Write($"ShowPanel {Object.Name}", "Panel");
        // The popup may still be on its way out. Its lock then simply stays.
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
        // What the player has won flies over the popups, and isn't to be covered with news.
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
        shield.IsActive = IsVisibilityAnimationOngoing;
        PanelPostOpenEvent?.Invoke();
    }

    private void BeginClosing()
    {
        CurrentPanelStatus = PanelStatus.Hidden;
        IsVisibilityAnimationOngoing = true;
        wait?.End();
        moveIn?.Stop();
        delayedHide?.Stop();
        backButtonDelay?.Stop();
        backdrop.IsInteractable = false;
    }

    private void HidePanelEnd()
    {
        openingEnd?.Stop();
        bool wasSeen = IsVisible;
        Disappear();
        if (wasSeen)
        {
            PanelPostCloseEvent?.Invoke();
            OnPanelPostClose();
        }
        RunQueueAction();
        // Any of them may have opened the popup again.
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
