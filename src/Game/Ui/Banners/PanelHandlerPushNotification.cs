using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;

namespace Bistro.Game.Ui;

/// <summary>
/// Shows banners on the slot machine's page, one at a time. What other players did comes from below; the player's own missions and contests
/// come from above.
/// </summary>
public sealed partial class PanelHandlerPushNotification : Component
{
    private const float PanelMoveInDuration = 0.4f, PanelDisplayDuration = 3.6f, PanelMoveOutDuration = 0.3f, RetrySeconds = 1;

    public InGameNotification InGameNotification = null!;
    public VisiblePanels VisiblePanels = null!;
    public LocalizationManager LocalizationManager = null!;
    public BoolVariable IsScreenChangeLocked = null!, IsScreenChangingTransitionOngoing = null!;
    public StateVariableHolder CurrentGameState = null!;
    public EnumVariable GameStateCore = null!;
    public GameEvent RequestNewsFeedRead = null!;
    public TopBarLocator TopBarLocator = null!;
    public AudioSourceHolder AudioSourceHolder = null!;
    public AudioClip AchievementSfx = null!, TeamSfx = null!;

    /// <summary>Whether banners still wait for the popups after the login, which tell what happened in the player's absence.</summary>
    private bool isHeldBack = true;
    private bool isNotificationDisplaying;
    private Sequence? sequence;
    private Routine? retry;

    private List<Notification> Queue => InGameNotification.NotificationQueue;

    /// <summary>Whether the window of an outside service, such as the store, covers the banners.</summary>
    private bool IsCovered => VisiblePanels.Top?.Object.Layer >= Layers.Sheets;

    /// <summary>
    /// Drops the banners that came before or during the popups after the login, as these have told the same. After later popups, waiting
    /// banners look for their moment themselves: what opens next, such as a lesson, would cover one that came at once.
    /// </summary>
    [Hears("PopupPriorityQueueManagerEnded")]
    public void ObservePopupPriorityManagerQueueCompleted()
    {
        if (!isHeldBack) return;
        DropBanners();
        isHeldBack = false;
        CheckQueueAndDisplayNotification();
    }

    [Hears("ResponsePlayerStateAfterPushNotificationReceived")]
    public void ObservePlayerStateResponseWithNotification()
    {
        if (isHeldBack) return;
        RequestNewsFeedRead.Raise();
        CheckQueueAndDisplayNotification();
    }

    /// <summary>Shows the next banner as soon as possible. During the popups after the login, only a contest's start is shown.</summary>
    [Hears("InGameNotificationQueued")]
    public void CheckQueueAndDisplayNotification()
    {
        retry?.Stop();
        if ((isHeldBack ? Waiting(NotificationEnums.Contest) : Waiting(NotificationEnums.Notice) ?? Queue.FirstOrDefault()) is not { } next)
            return;
        // A notice explains what the player sees at this moment, which may be a popup.
        bool isItsMoment = next.Type == NotificationEnums.Notice
            ? CurrentGameState.IsOnAPage
            : CurrentGameState.Value == GameStateCore && !IsScreenChangeLocked.Value;
        if (isNotificationDisplaying || IsCovered || IsScreenChangingTransitionOngoing.Value || !isItsMoment)
        {
            retry = Invoke(CheckQueueAndDisplayNotification, RetrySeconds);
            return;
        }
        Display(InGameNotification.Take(next));
        TopBarLocator.ObjectHeld?.UpdateStar();
    }

    private void DropBanners()
    {
        Notification[] dropped = [.. Queue.Where(static waiting => waiting.Type != NotificationEnums.Notice)];
        Queue.RemoveAll(dropped.Contains);
        TopBarLocator.ObjectHeld?.UpdateStar();
        foreach (var notification in dropped) notification.Told?.Invoke();
    }

    private Notification? Waiting(NotificationEnums type) => Queue.Find(waiting => waiting.Type == type);

    private void Display(Notification notification)
    {
        isNotificationDisplaying = true;
        bool hasSound =
            notification.Type is NotificationEnums.RequestEnergy or NotificationEnums.RequestCard or NotificationEnums.Achievement;
        switch (notification.Type)
        {
            case NotificationEnums.Achievement: SlideIn(AchievementBanner(notification), hasSound, notification.Told); break;
            case NotificationEnums.Notice: SlideIn(NoticeBanner(notification), hasSound, notification.Told); break;
            case NotificationEnums.Contest: SlideIn(ContestBanner(notification), hasSound, notification.Told); break;
            default:
                var avatar = new Avatar();
                var banner = NewsBanner(notification, avatar);
                avatar.Show(notification.PlayerImage, () => SlideIn(banner, hasSound, notification.Told));
                break;
        }
    }

    private string MessageOf(Notification notification) => notification.Type switch
    {
        NotificationEnums.Heist => LocalizationManager.PopupNewsfeedHeist(notification.Data > 0 ? notification.Data.ToPrice() : ""),
        NotificationEnums.SabotageSuccess => LocalizationManager.PopupNewsfeedSabotageSuccessful(),
        NotificationEnums.SabotageFail => LocalizationManager.PopupNewsfeedSabotageFail(),
        NotificationEnums.RequestEnergy => LocalizationManager.PopupNewsfeedTeamEnergyReceived($"{notification.AmountEnergy}"),
        NotificationEnums.RequestCard => LocalizationManager.PopupNewsfeedTeamCardReceived(),
        _ => "",
    };

    private void SlideIn(Button banner, bool hasSound, Action? told)
    {
        if (IsDestroyed) return;
        if (hasSound)
        {
            AudioSourceHolder.PlaySFX(AchievementSfx);
            AudioSourceHolder.PlaySFX(TeamSfx);
        }
        var outside = banner.Position;
        banner.IsActive = true;
        banner.Clicked = SlideOut;
        sequence = NewSequence()
            .Insert(0, banner.MoveTo(RestingPlaceOf(banner), PanelMoveInDuration).Ease(Ease.OutQuad))
            .Call(2 * PanelMoveInDuration + PanelDisplayDuration, SlideOut);

        void SlideOut()
        {
            sequence?.Kill();
            banner.IsInteractable = false;
            banner.MoveTo(outside, PanelMoveOutDuration).Ease(Ease.InQuad).OnComplete(() =>
            {
                banner.Destroy();
                isNotificationDisplaying = false;
                told?.Invoke();
                CheckQueueAndDisplayNotification();
            });
        }
    }
}
