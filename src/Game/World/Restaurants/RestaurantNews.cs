using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.World;

/// <summary>What waits for the player in his restaurant, for the dots on the ways there.</summary>
public sealed class RestaurantNews : Asset
{
    public KitchenConfig KitchenConfig = null!;
    public PlayerMetaData PlayerMetaData = null!;
    public LongVariable PlayerCoin = null!;
    public FeatureUnlockController FeatureUnlockController = null!;

    /// <summary>How many items he could build or repair, each taken alone.</summary>
    public int AffordableItemCount => CountAffordable(KitchenConfig.PriceListForStructureIndex);

    /// <summary>The same, were there no discount.</summary>
    public int AffordableItemCountAtNormalPrices => CountAffordable(KitchenConfig.NormalPriceListForStructureIndex);

    /// <summary>The restaurant is complete and there is somewhere to go: the next level, or after the last one an arena.</summary>
    public bool CanMoveOn => KitchenConfig.IsLevelCompleted && !FeatureUnlockController.IsOnArena()
        && (!KitchenConfig.IsLastLevel || FeatureUnlockController.IsArenaActive());

    private int CountAffordable(Func<int, IReadOnlyDictionary<string, long>> pricesOf) =>
        Enumerable.Range(0, MetaData.MetaBuildingCount).Count(item => PlayerMetaData.LevelMetaAtIndex(item) is var code
            && code != MetaData.Finished && pricesOf(item).TryGetValue(code, out long price) && PlayerCoin.Value >= price);
}
