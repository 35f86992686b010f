using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.World;

/// <summary>What the player can do in his restaurant now. The buttons that lead there show it by a dot.</summary>
public sealed class RestaurantNews : Asset
{
    public KitchenConfig KitchenConfig = null!;
    public PlayerMetaData PlayerMetaData = null!;
    public LongVariable PlayerCoin = null!, ShownCoinAmount = null!;
    public FeatureUnlockController FeatureUnlockController = null!;

    /// <summary>
    /// How many items the player could build or repair, each taken alone. Coins that the screen doesn't show yet don't count.
    /// </summary>
    public int AffordableItemCount => CountAffordable(KitchenConfig.PriceListForStructureIndex, SeenCoins);

    /// <summary>How many items the player could build or repair if there were no discount.</summary>
    public int AffordableItemCountAtNormalPrices => CountAffordable(KitchenConfig.NormalPriceListForStructureIndex, SeenCoins);

    /// <summary>Whether the player can pay for any item, also with coins that the screen doesn't show yet.</summary>
    public bool CanBuild => CountAffordable(KitchenConfig.PriceListForStructureIndex, PlayerCoin.Value) > 0;

    /// <summary>Whether the restaurant is complete and the player can move on: to the next level, or after the last to the arena.</summary>
    public bool CanMoveOn => KitchenConfig.IsLevelCompleted && !FeatureUnlockController.IsOnArena()
        && (!KitchenConfig.IsLastLevel || FeatureUnlockController.IsArenaActive());

    private long SeenCoins => Math.Min(ShownCoinAmount.Value, PlayerCoin.Value);

    private int CountAffordable(Func<int, IReadOnlyDictionary<string, long>> pricesOf, long coins) =>
        Enumerable.Range(0, MetaData.MetaBuildingCount).Count(item => PlayerMetaData.LevelMetaAtIndex(item) is var code
            && code != MetaData.Finished && pricesOf(item).TryGetValue(code, out long price) && coins >= price);
}
