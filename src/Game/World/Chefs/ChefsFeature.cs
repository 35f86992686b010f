using Bistro.Game.Connection;
using Bistro.Wire;

namespace Bistro.Game.World;

/// The chefs and their outfits.
public sealed class ChefsFeature : Feature
{
    public ChefSkinConfig ChefSkinConfig = null!;
    public ChefSkinPlayer ChefSkinPlayer = null!;

    protected override void Declare()
    {
        InMainScene<WebChefManager>();
        OnInit(InitStep.Chef, ReadChefs);
    }

    private void ReadChefs(InitV5Dto init)
    {
        if (init is not { Config.Chef: { } chefs, Player.Chef: { } playerChefs }) return;
        ChefSkinConfig.ParseChefConfig(chefs);
        ChefSkinPlayer.ParseChefPlayer(playerChefs);
    }
}
