using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Ui;

/// <summary>
/// The icons at the sides of a page: one for every available feature, in the server's order. They slide in when the player comes to the
/// page. While he is there, single icons appear, disappear and close gaps.
/// </summary>
public sealed class PanelHandlerFloatingIcons(GamePage page, IconColumns columns) : Component
{
    public const float SlideDuration = 0.35f;

    private const float FirstOpeningDelay = 0.1f, EvaluationDelay = 0.05f, MoveDelay = 0.5f, MoveSeconds = 0.7f, TweenDelay = 0.05f;

    public FloatingIcons FloatingIcons = null!;
    public IntVariable ScreenIndex = null!;

    /// <summary>Asks ConfigNotificationDisplayController to update which features the player has looked at today.</summary>
    public GameEvent CheckCooldowns = null!;

    private readonly List<FloatingIcon> icons = [];
    private bool isFirstTimeSceneOpeningReceived;
    private Routine? slideEnd, evaluation, move;

    /// <summary>Whether the icons are on the screen or are sliding in.</summary>
    public bool IsFloatingIconsVisible { get; private set; }

    [Hears("FirstTimeSceneOpeningPassedTutorial")]
    public void ReceivedFirstTimeSceneOpeningEvent() => Invoke(() =>
    {
        isFirstTimeSceneOpeningReceived = true;
        FollowPage();
    }, FirstOpeningDelay);

    /// <summary>Slides the icons in or out when the page changes, or when the player returns from a side screen.</summary>
    [Hears("ScreenStateChanged")]
    public void FollowPage()
    {
        if (ScreenIndex.Value == (int)page) SlideInFloatingIcons();
        else SlideOutFloatingIcons();
    }

    [Hears("DetermineEnabledFloatingIcons")]
    [Hears("ResponseInitialConfig")]
    [Hears("ResponsePlayerState")]
    [Hears("ResponsePlayerStateAfterPushNotificationReceived")]
    public void DetermineEnabledFloatingIcons()
    {
        if (IsFloatingIconsVisible && evaluation is not { IsRunning: true })
            evaluation = Invoke(DetermineEnabledFloatingIconsInvoke, EvaluationDelay);
    }

    public void SlideInFloatingIcons()
    {
        if (!isFirstTimeSceneOpeningReceived || IsFloatingIconsVisible) return;
        IsFloatingIconsVisible = true;
        UpdateConditions();
        SlideFloatingIcons();
        Tell(static handler => handler.ShowSpecificIcons());
    }

    [Hears("SceneTransitionToDisplaySide")]
    public void SlideOutFloatingIcons()
    {
        if (!IsFloatingIconsVisible) return;
        IsFloatingIconsVisible = false;
        Tell(static handler => handler.KillWidgetAnimations());
        foreach (var icon in icons) icon.ResetWidgetAnimation();
        SlideFloatingIcons();
        Tell(static handler => handler.HideSpecificIcons());
    }

    /// <summary>Makes the feature available and slides only its icon in, as the tutorial does before the other icons are shown.</summary>
    public void SlideInFloatingIconWithName(StringVariable id)
    {
        if (FloatingIcons.GetRow(id, page) is not { } row) return;
        row.Config.IsAvailable = true;
        Refresh(row);
        SortAndOrderFloatingIcons();
        if (row.Icon is { IsActive: true } icon) BringIn(icon, MoveSeconds);
    }

    /// <summary>Updates the timers once a second, and shows or hides the icons of features that have begun or ended.</summary>
    [Hears("CountdownTimerTicked")]
    public void UpdateCountdowns()
    {
        if (!IsFloatingIconsVisible) return;
        foreach (var icon in icons) icon.UpdateTimer();
        foreach (var row in FloatingIcons.Rows)
            if (row.Page == page && row.IsAvailable != (row.Icon?.IsActive ?? false)) DetermineEnabledFloatingIcons();
    }

    [Hears("UpdateFloatingIconNotifications")]
    public void UpdateNotifications()
    {
        Tell(static handler => handler.SetPrependNotifications());
        foreach (var icon in icons) icon.SetNotification();
        Tell(static handler => handler.SetAppendNotifications());
    }

    [Hears("RequestCollectPendingRewardsAllSelectedIds")]
    public void ObserveRequestCollectPendingRewardsAllSelectedIds()
    {
        foreach (var icon in icons) icon.NotificationUpdateLocked = true;
    }

    /// <summary>Updates the badges of the icons after rewards have flown to them, or when there was nothing to fly.</summary>
    [Hears("AnimationEndPendingRewardParticles")]
    [Hears("RewardBatchEnded")]
    public void ObserveAnimationEndPendingRewardParticles()
    {
        foreach (var icon in icons) icon.NotificationUpdateLocked = false;
        UpdateNotifications();
    }

    protected override void Layout()
    {
        Object.RelativeSize = Vector2.One;
        Object.Name = $"{page}Icons";
    }

    private void DetermineEnabledFloatingIconsInvoke()
    {
        UpdateConditions();
        if (move is not { IsRunning: true }) move = Invoke(MoveFloatingIcons, MoveDelay);
        UpdateNotifications();
    }

    private void UpdateConditions()
    {
        Tell(static handler => handler.UpdatePrependFloatingIcons());
        icons.RemoveAll(static icon => icon.IsDestroyed);
        bool hasNewcomer = false;
        foreach (var row in FloatingIcons.Rows)
            if (row.Page == page) hasNewcomer |= Refresh(row);
        SortAndOrderFloatingIcons();
        if (hasNewcomer) CheckCooldowns.Raise();
        Tell(static handler => handler.UpdateAppendFloatingIcons());
    }

    /// <summary>Creates, updates or hides the icon of a feature. True if the feature has just become available.</summary>
    private bool Refresh(FloatingIconRow row)
    {
        var icon = row.Icon is { IsDestroyed: false } known ? known : null;
        bool wasActive = icon is { IsActive: true };
        if (!row.IsAvailable)
        {
            icon?.IsActive = false;
            return false;
        }
        icon ??= CreateFloatingIcon(row);
        icon.IsActive = true;
        icon.SetSkin();
        icon.ToggleFloatingIcon(true);
        icon.UpdateTimer();
        return !wasActive;
    }

    private FloatingIcon CreateFloatingIcon(FloatingIconRow row)
    {
        var icon = row.Icon = new FloatingIcon(row) { Object = { Anchor = Place.TopLeft } };
        icons.Add(icon);
        Object.Children.Add(icon);
        icon.Object.IsActive = false;
        return icon;
    }

    /// <summary>Sorts the icons by the server's order, and icons of the same order as their features were declared.</summary>
    private void SortAndOrderFloatingIcons()
    {
        var sorted = icons.Where(icon => icon is { IsActive: true, Design.IgnoreSorting: false })
            .OrderBy(icon => icon.IconOrderBackend).ThenBy(icon => FloatingIcons.Rows.IndexOf(icon.Row));
        foreach (var column in sorted.GroupBy(icon => icon.Design.AlignmentType))
            foreach (var (slot, icon) in column.Index()) icon.IconOrder = slot;
    }

    private void SlideFloatingIcons()
    {
        Tell(static handler => handler.SetPrependNotifications());
        foreach (var icon in icons)
        {
            if (IsFloatingIconsVisible && icon.IsActive) BringIn(icon, SlideDuration);
            else if (icon.Object.IsActive) TakeOut(icon, SlideDuration, Ease.InBack);
        }
        slideEnd?.Stop();
        slideEnd = Invoke(DetermineEnabledFloatingIcons, SlideDuration + TweenDelay);
    }

    /// <summary>Moves all icons to their places. If an icon is still moving, this is repeated after it has arrived.</summary>
    private void MoveFloatingIcons()
    {
        if (!IsFloatingIconsVisible) return;
        bool isAnyMoving = false;
        foreach (var icon in icons)
        {
            if (!icon.IsMoving) Move(icon);
            isAnyMoving |= icon.IsMoving;
        }
        if (isAnyMoving) move = Invoke(MoveFloatingIcons, MoveSeconds + 2 * TweenDelay);
        else Tell(static handler => handler.PlayIconAnimations());
    }

    private void Move(FloatingIcon icon)
    {
        if (icon.IsActive && !icon.IsVisible) BringIn(icon, MoveSeconds);
        else if (!icon.IsActive && icon.IsVisible) TakeOut(icon, MoveSeconds, Ease.OutBack);
        else if (icon.IsActive && (icon.Object.Position != PlaceOf(icon, isInside: true) || icon.Object.Scale != ScaleOf(icon)))
        {
            icon.KeepTimerReadable(ScaleOf(icon));
            icon.Object.ScaleTo(ScaleOf(icon), MoveSeconds);
            Glide(icon, PlaceOf(icon, isInside: true), MoveSeconds, Ease.OutBack);
        }
    }

    private void BringIn(FloatingIcon icon, float seconds)
    {
        (icon.Object.IsActive, icon.Object.Position, icon.Object.Scale) = (true, PlaceOf(icon, isInside: false), ScaleOf(icon));
        icon.KeepTimerReadable(icon.Object.Scale);
        Glide(icon, PlaceOf(icon, isInside: true), seconds, Ease.OutBack).OnceDrawn().OnComplete(() =>
        {
            icon.IsVisible = true;
            if (!icon.Design.IgnoreSkeletalConditionSet) icon.SetSkeletalCondition("Loop");
        });
    }

    private void TakeOut(FloatingIcon icon, float seconds, Easing easing)
    {
        icon.ToggleFloatingIcon(false);
        Glide(icon, PlaceOf(icon, isInside: false) with { Y = icon.Object.Position.Y }, seconds, easing)
            .OnComplete(() => icon.IsVisible = icon.Object.IsActive = false);
    }

    private static Tween Glide(FloatingIcon icon, Vector2 place, float seconds, Easing easing)
    {
        icon.Motion?.Kill();
        return icon.Motion = icon.Object.MoveTo(place, seconds).Delay(TweenDelay).Ease(easing);
    }

    private Vector2 PlaceOf(FloatingIcon icon, bool isInside) => columns.PlaceOf(icon.Design, icon.IconOrder, LastSlot(icon), isInside);

    private Vector2 ScaleOf(FloatingIcon icon) => new(columns.ScaleOf(icon.Design, icon.IconOrder, LastSlot(icon)));

    /// <summary>The last place that is used in the icon's column. An icon that is leaving may still have a higher place.</summary>
    private int LastSlot(FloatingIcon icon)
    {
        int last = icon.IconOrder;
        foreach (var other in icons)
            if (other.IsActive && other.Design.AlignmentType == icon.Design.AlignmentType) last = Math.Max(last, other.IconOrder);
        return last;
    }

    private void Tell(Action<FloatingIconsUpdateHandler> hook)
    {
        foreach (var handler in FloatingIcons.Handlers)
            if (handler.Page == page) hook(handler);
    }
}
