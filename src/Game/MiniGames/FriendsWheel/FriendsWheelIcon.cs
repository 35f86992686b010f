using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.MiniGames;

/// <summary>The lock and the dot of the wheel's icon on one page, and what a tap on it does.</summary>
public sealed class FriendsWheelIcon(GamePage page) : FloatingIconsUpdateHandler
{
    public CollectWithFriendsConfig CollectWithFriendsConfig = null!;
    public NotificationControllerLocator NotificationControllerLocator = null!;
    public StringVariable CollectWithFriends = null!;
    public IntVariable ScreenIndex = null!;
    public GameEvent ShowCollectWithFriendsInfoPopup = null!, OpenCollectWithFriendsGame = null!;

    public override GamePage Page => page;

    private bool IsLocked => !CollectWithFriendsConfig.IsClaimable || CollectWithFriendsConfig.CurrentSpin > 0;

    public override void UpdateAppendFloatingIcons() => IconOf(CollectWithFriends)?.SetLockIconStatus(IsLocked);

    public override void SetAppendNotifications() =>
        IconOf(CollectWithFriends)?.SetEmptyNotification(CollectWithFriendsConfig is { IsClaimable: true, IsAvailable: true });

    public void OnButtonClickedCollectWithFriends()
    {
        if (ScreenIndex.Value != (int)page) return;
        if (!CollectWithFriendsConfig.HasEnoughFriends) ShowCollectWithFriendsInfoPopup.Raise();
        else if (IsLocked) TellTimeLeft();
        else if (CollectWithFriendsConfig is { CurrentSpin: 0, IsAvailable: true }) OpenCollectWithFriendsGame.Raise();
    }

    protected override void Awake() => Hear(CollectWithFriendsConfig.OnButtonClickEvent, OnButtonClickedCollectWithFriends);

    private void TellTimeLeft()
    {
        IconOf(CollectWithFriends)?.PlayUnlocksLockIconAnimation();
        NotificationControllerLocator.ObjectHeld?.DisplayNotificationCommunityWheelRefresh(
            TimeFormat.ToHMS(CollectWithFriendsConfig.CountdownData.RemainingTimeCountdown, shouldAlwaysDisplayMinutes: true));
    }
}
