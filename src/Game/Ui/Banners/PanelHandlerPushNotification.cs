using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;

namespace Bistro.Game.Ui;

/// <summary>
/// Tells the player at the slot machine what has happened meanwhile, one banner at a time: what others did comes from below,
/// his own achievements and contests from above.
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

    /// <summary>Until the popups after the login are through. They tell what happened while the player was away.</summary>
    private bool isHeldBack = true;
    private bool isNotificationDisplaying;
    private Sequence? sequence;
    private Routine? retry;

    private List<Notification> Queue => InGameNotification.NotificationQueue;

    /// <summary>A notice shows above popups, but no banner above the questions that the system asks.</summary>
    private bool IsCovered => VisiblePanels.Top?.Object.Layer >= Layers.Sheets;

    [Hears("PopupPriorityQueueManagerEnded")]
    public void ObservePopupPriorityManagerQueueCompleted()
    {
        isHeldBack = false;
        Notification[] dropped = [.. Queue.Where(static waiting => waiting.Type != NotificationEnums.Notice)];
        Queue.RemoveAll(dropped.Contains);
        TopBarLocator.ObjectHeld?.UpdateStar();
        foreach (var notification in dropped) notification.Told?.Invoke();
        CheckQueueAndDisplayNotification();
    }

    [Hears("ResponsePlayerStateAfterPushNotificationReceived")]
    public void ObservePlayerStateResponseWithNotification()
    {
        if (isHeldBack) return;
        RequestNewsFeedRead.Raise();
        CheckQueueAndDisplayNotification();
    }

    /// <summary>The start of a contest doesn't wait for the popups.</summary>
    [Hears("InGameNotificationQueued")]
    public void CheckQueueAndDisplayNotification()
    {
        retry?.Stop();
        if ((isHeldBack ? Waiting(NotificationEnums.Contest) : Waiting(NotificationEnums.Notice) ?? Queue.FirstOrDefault()) is not { } next)
            return;
        // A notice explains what the player sees just now, perhaps in a popup.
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
