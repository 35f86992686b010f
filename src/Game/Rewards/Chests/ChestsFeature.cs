using Bistro.Game.Connection;
using Bistro.Game.Framework;

namespace Bistro.Game.Rewards;

/// <summary>Chests, piñatas and card packs, and the stage on which they open.</summary>
public sealed class ChestsFeature : Feature
{
    public ChestConfig ChestConfig = null!;
    public DesignConfigChest DesignConfigChestDefault = null!;

    protected override void Declare()
    {
        OnInit(InitStep.Chests, init => ChestConfig.ParseChestConfig(init.Config.Chests));
        InMainScene<WebChestManager>();
        InMainScene(() => new ChestOpeningController());
        InMainScene(() => new CardOpeningController());
        DesignConfigChestDefault.SeasonalDesignConfigs["Winter"] = new()
        {
            ChestBackground = "chests/ChestStageWinter", PinataBackground = "chests/PinataStageWinter",
        };
    }
}

public sealed class DesignConfigChest : SeasonalDesignConfig<DesignConfigChest>
{
    public string ChestBackground { get; init; } = "chests/ChestStage";
    public string PinataBackground { get; init; } = "chests/PinataStage";
}
