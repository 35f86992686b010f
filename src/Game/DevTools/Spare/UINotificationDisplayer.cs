using Bistro.Engine;
using Bistro.Game.MiniGames;
using Bistro.Game.Ui;
using Bistro.Game.World;

namespace Bistro.Game.DevTools;

/// <summary>The dot on the restaurant's tab when the level is complete. It shows a 1 if a friends wheel waits there, else "!".</summary>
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
