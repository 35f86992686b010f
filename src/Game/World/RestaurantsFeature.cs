using Bistro.Game.Connection;

namespace Bistro.Game.World;

/// The restaurants that the player builds.
public sealed class RestaurantsFeature : Feature
{
    public KitchenConfig KitchenConfig = null!;

    protected override void Declare() => OnInit(InitStep.Restaurant, init => KitchenConfig.SetPrices(init.Config.Restaurant));
}
