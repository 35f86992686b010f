using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.World;

/// <summary>What waits for the player in his restaurant, for the dots on the ways there.</summary>
public sealed class RestaurantNews : Asset
{
    public KitchenConfig KitchenConfig = null!;
    public PlayerMetaData PlayerMetaData = null!;
    public LongVariable PlayerCoin = null!, ShownCoinAmount = null!;
    public FeatureUnlockController FeatureUnlockController = null!;

    /// <summary>
    /// How many items he could build or repair, each taken alone. Coins that he has yet to see don't count: the reels may still turn.
    /// </summary>
    public int AffordableItemCount => CountAffordable(KitchenConfig.PriceListForStructureIndex, SeenCoins);

    /// <summary>The same, were there no discount.</summary>
    public int AffordableItemCountAtNormalPrices => CountAffordable(KitchenConfig.NormalPriceListForStructureIndex, SeenCoins);

    /// <summary>He has the coins for an item, seen or not.</summary>
    public bool CanBuild => CountAffordable(KitchenConfig.PriceListForStructureIndex, PlayerCoin.Value) > 0;

    /// <summary>The restaurant is complete and there is somewhere to go: the next level, or after the last one an arena.</summary>
    public bool CanMoveOn => KitchenConfig.IsLevelCompleted && !FeatureUnlockController.IsOnArena()
        && (!KitchenConfig.IsLastLevel || FeatureUnlockController.IsArenaActive());

    private long SeenCoins => Math.Min(ShownCoinAmount.Value, PlayerCoin.Value);

    private int CountAffordable(Func<int, IReadOnlyDictionary<string, long>> pricesOf, long coins) =>
        Enumerable.Range(0, MetaData.MetaBuildingCount).Count(item => PlayerMetaData.LevelMetaAtIndex(item) is var code
            && code != MetaData.Finished && pricesOf(item).TryGetValue(code, out long price) && coins >= price);
}
