using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.MiniGames;

/// <summary>Shows the lock and the dot on the icon of the friends wheel, and handles a tap on it. Each page has its own icon.</summary>
public sealed class FriendsWheelIcon(GamePage page) : FloatingIconsUpdateHandler
{
    public FriendsWheelConfig FriendsWheelConfig = null!;
    public NotificationControllerLocator NotificationControllerLocator = null!;
    public StringVariable FriendsWheel = null!;
    public IntVariable ScreenIndex = null!;
    public GameEvent ShowFriendsWheelInfoPopup = null!, OpenFriendsWheelGame = null!;

    public override GamePage Page => page;

    private bool IsLocked => !FriendsWheelConfig.IsClaimable || FriendsWheelConfig.CurrentSpin > 0;

    public override void UpdateAppendFloatingIcons() => IconOf(FriendsWheel)?.SetLockIconStatus(IsLocked);

    public override void SetAppendNotifications() =>
        IconOf(FriendsWheel)?.SetEmptyNotification(FriendsWheelConfig is { IsClaimable: true, IsAvailable: true });

    public void OnButtonClickedFriendsWheel()
    {
        if (ScreenIndex.Value != (int)page) return;
        if (!FriendsWheelConfig.HasEnoughFriends) ShowFriendsWheelInfoPopup.Raise();
        else if (IsLocked) TellTimeLeft();
        else if (FriendsWheelConfig is { CurrentSpin: 0, IsAvailable: true }) OpenFriendsWheelGame.Raise();
    }

    protected override void Awake() => Hear(FriendsWheelConfig.OnButtonClickEvent, OnButtonClickedFriendsWheel);

    private void TellTimeLeft()
    {
        IconOf(FriendsWheel)?.PlayUnlocksLockIconAnimation();
        NotificationControllerLocator.ObjectHeld?.DisplayNotificationCommunityWheelRefresh(
            TimeFormat.ToHMS(FriendsWheelConfig.CountdownData.RemainingTimeCountdown, shouldAlwaysDisplayMinutes: true));
    }
}
