using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.Ui;

/// <summary>Adds the icons to the pages, and declares those that belong to no single feature.</summary>
public sealed class IconsFeature : Feature
{
    public FeatureUnlockController FeatureUnlockController = null!;
    public RewardDataVariable RewardDataConnectWithFacebook = null!;
    public Config MetaFloatingIconConfig = null!, CollectibleSkinsFloatingIconConfig = null!, FacebookLoginFloatingIconConfig = null!;

    protected override void Declare()
    {
        OnPage(GamePage.Slot, () => new PanelHandlerFloatingIcons(GamePage.Slot, IconColumns.Slot));
        OnPage(GamePage.Restaurant, () => new PanelHandlerFloatingIcons(GamePage.Restaurant, IconColumns.Restaurant));
        InMainScene<ConfigNotificationDisplayController>();
        InMainScene<FloatingIconsUpdateHandlerMain>();
        OnInit(InitStep.FloatingIcons, _ => MetaFloatingIconConfig.IsAvailable = CollectibleSkinsFloatingIconConfig.IsAvailable = true);
        OnInit(InitStep.Rewards, init => CheckAndParseRewardsConfig(init.Config.Rewards));

        var wayToRestaurant = Icon("Meta", MetaFloatingIconConfig, new()
        {
            AlignmentType = Alignment.BottomRight, SpriteBackground = "MenuRestaurant",
        });
        (wayToRestaurant.Raises, wayToRestaurant.IsFollowedAfterSpins) = ("OnButtonClickedCornerMeta", true);

        Icon("CollectibleSkins", CollectibleSkinsFloatingIconConfig, new()
        {
            AlignmentType = Alignment.BottomLeft, SpriteBackground = "MenuChefs", GameObjectLocator = "ChefsIconTarget",
            IsUnlocked = FeatureUnlockController.IsCollectibleSkinsEnabled,
            LevelToUnlock = FeatureUnlockController.CollectibleOutfitsMinLevel,
        }).Raises = "ChangeScreenToCollectibleSkins";

        // This order is between the offers and the boosters, so that the icon needn't move for them.
        FacebookLoginFloatingIconConfig.FloatingIconOrder = 105;
        Icon("ID_Popup_ConnectWithFacebook", FacebookLoginFloatingIconConfig, new() { SpriteBackground = "MenuConnect" });
    }

    /// <summary>Reads which rewards the player gets for his first Facebook login.</summary>
    private void CheckAndParseRewardsConfig(RewardsDto? rewards)
    {
        if (rewards?.FacebookLoginRewards is not { } promised) return;
        RewardDataConnectWithFacebook.Value = new RewardData { Id = "ConnectWithFacebookRewardLevel", ContainedRewards = promised };
    }
}
