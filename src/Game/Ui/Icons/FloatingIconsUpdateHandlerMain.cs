using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.World;

namespace Bistro.Game.Ui;

/// <summary>Attends to the frame's own icons: the offer to sign in, and the dots of the ways to the other pages.</summary>
public sealed class FloatingIconsUpdateHandlerMain : FloatingIconsUpdateHandler
{
    public FeatureUnlockController FeatureUnlockController = null!;
    public RestaurantNews RestaurantNews = null!;
    public ChefSkinPlayer ChefSkinPlayer = null!;
    public Config FacebookLoginFloatingIconConfig = null!;
    public StringVariable Meta = null!, CollectibleSkins = null!;

    public override void UpdatePrependFloatingIcons() =>
        FacebookLoginFloatingIconConfig.IsAvailable = FeatureUnlockController.IsFacebookLoginButtonEnabled();

    /// <summary>How many items the player can pay for, or "!" for a restaurant that waits to be left; and a chef's free meal.</summary>
    [Hears("ResponseConfigChefs")]
    public override void SetAppendNotifications()
    {
        int count = RestaurantNews.AffordableItemCountAtNormalPrices;
        IconOf(Meta)?.ShowNotification(count > 0 || RestaurantNews.CanMoveOn, count > 0 ? FloatingIcon.CountText(count) : "!");
        bool hasMeal = ChefSkinPlayer.IsFreeFoodAvailable && FeatureUnlockController.IsCollectibleSkinsEnabled();
        IconOf(CollectibleSkins)?.ShowNotification(hasMeal, FloatingIcon.CountText(1));
    }
}
