using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Slot;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.LiveOps;

/// <summary>The look of one live event. Its item has only one picture, from which the game makes all others.</summary>
public sealed class DesignConfigLiveEvent : DesignConfig
{
    public required string Item { get; init; }
    public required string AssetReferenceHeader { get; init; }
    public required SurfaceColor Color { get; init; }
}

/// <summary>The look of the live event that runs.</summary>
public sealed class LiveEventSpriteDataHolder : Asset
{
    /// <summary>
    /// The numbers of the events that collect what is on the reels anyway: rockets during an ultra attack, and the restaurant's dish.
    /// </summary>
    public const int SabotageItemEventIndex = 5, FoodItemEventIndex = 7;

    public LiveEventConfig LiveEventConfig = null!;
    public DesignConfigHolder DesignConfigHolderLiveEvent = null!;
    public CoreSpriteData CurrentCoreSpriteData = null!;

    public DesignConfigLiveEvent CurrentDesignConfigLiveEvent =>
        DesignConfigHolderLiveEvent.Get<DesignConfigLiveEvent>($"{LiveEventConfig.EventIndex}")
        ?? DesignConfigHolderLiveEvent.Get<DesignConfigLiveEvent>("0")!;

    /// <summary>The picture of the item that the player collects in the live event.</summary>
    public string IconBig => DishOr(CurrentCoreSpriteData.WildFoodIcon);

    public string IconReelNormal => DishOr(CurrentCoreSpriteData.FoodIcon);

    public int GetIndex() => LiveEventConfig.EventIndex < DesignConfigHolderLiveEvent.DesignConfigs.Count ? LiveEventConfig.EventIndex : 0;

    /// <summary>The first reward of the bundle, because the live event's bar and popup have no room for more.</summary>
    public static RewardData FirstOf(RewardData? bundle) => new(null, bundle?.RewardTrigger, [.. bundle?.ContainedRewards.Take(1) ?? []]);

    private string DishOr(string dish) => GetIndex() == FoodItemEventIndex && dish != "" ? dish : CurrentDesignConfigLiveEvent.Item;
}
