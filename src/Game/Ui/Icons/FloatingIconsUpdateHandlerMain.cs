using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.World;

namespace Bistro.Game.Ui;

/// <summary>Updates the icons that belong to no feature: the offer of a Facebook login, and those that lead to the other pages.</summary>
public sealed class FloatingIconsUpdateHandlerMain : FloatingIconsUpdateHandler
{
    public FeatureUnlockController FeatureUnlockController = null!;
    public RestaurantNews RestaurantNews = null!;
    public ChefSkinPlayer ChefSkinPlayer = null!;
    public Config FacebookLoginFloatingIconConfig = null!;
    public StringVariable Meta = null!, CollectibleSkins = null!;

    public override void UpdatePrependFloatingIcons() =>
        FacebookLoginFloatingIconConfig.IsAvailable = FeatureUnlockController.IsFacebookLoginButtonEnabled();

    /// <summary>Shows on the restaurant's icon how many items the player can pay for, and on the chefs' icon a free meal.</summary>
    [Hears("ResponseConfigChefs")]
    public override void SetAppendNotifications()
    {
        int count = RestaurantNews.AffordableItemCountAtNormalPrices;
        IconOf(Meta)?.ShowNotification(count > 0 || RestaurantNews.CanMoveOn, count > 0 ? FloatingIcon.CountText(count) : "!");
        bool hasMeal = ChefSkinPlayer.IsFreeFoodAvailable && FeatureUnlockController.IsCollectibleSkinsEnabled();
        IconOf(CollectibleSkins)?.ShowNotification(hasMeal, FloatingIcon.CountText(1));
    }
}
