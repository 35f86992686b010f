using Bistro.Game.Connection;

namespace Bistro.Game.Rewards;

/// Chests, piñatas and card packs, and the stage on which they are opened.
public sealed class ChestsFeature : Feature
{
    public ChestConfig ChestConfig = null!;

    protected override void Declare()
    {
        OnInit(InitStep.Chests, init => ChestConfig.ParseChestConfig(init.Config.Chests));
        InMainScene<WebChestManager>();
    }
}
