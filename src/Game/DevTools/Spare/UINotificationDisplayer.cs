using Bistro.Engine;
using Bistro.Game.MiniGames;
using Bistro.Game.Ui;
using Bistro.Game.World;

namespace Bistro.Game.DevTools;

/// <summary>The dot on the restaurant's tab: the level is complete. A wheel with friends that waits there makes it a 1.</summary>
public sealed class UINotificationDisplayer : Component
{
    public RestaurantNews RestaurantNews = null!;
    public KitchenConfig KitchenConfig = null!;
    public FriendsWheelConfig FriendsWheelConfig = null!;

    private readonly Badge bottomNotificationDot = new() { Size = new(30, 30) };

    [Hears("ResponsePlayerState")]
    public void CheckForNotification() =>
        bottomNotificationDot.Show(
            RestaurantNews.CanMoveOn, FriendsWheelConfig is { IsAvailable: true, IsClaimable: true } ? "1" : "!");

    public void HideNotificationDots()
    {
        if (KitchenConfig.IsLevelCompleted) bottomNotificationDot.IsActive = false;
    }

    protected override void Layout() => Object.Children.Add(bottomNotificationDot);

    protected override void Start() => CheckForNotification();
}
