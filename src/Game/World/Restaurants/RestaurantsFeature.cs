using Bistro.Game.Connection;
using Bistro.Game.Framework;

namespace Bistro.Game.World;

/// <summary>The restaurants that the player builds.</summary>
public sealed class RestaurantsFeature : Feature
{
    protected override void Declare()
    {
        Page(GamePage.Restaurant, () => new RestaurantScreen());
        Popup<PanelHandlerNewLevelsComingSoon>("NewLevelsComingSoonPopup", "new_levels_coming_soon");
        Popup<PanelHandlerUpdateYourApp>("ID_Popup_UpdateYourApp", "update_your_app");
        InMainScene<WebMetaUpgradeManager>();
        InMainScene<LevelCompletionController>();
        InMainScene<MetaLevelEndChecker>();
        InMainScene(() => new MetaLevelCompleteAnimationController());
        OnInit<WebMetaUpgradeManager>(InitStep.Restaurant, (manager, init) => manager.ParseKitchenConfig(init.Config.Restaurant));
    }
}
