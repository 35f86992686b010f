using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.World;

/// What waits for the player in his restaurant, for the dots on the ways there.
public sealed class RestaurantNews : Asset
{
    public KitchenConfig KitchenConfig = null!;
    public PlayerMetaData PlayerMetaData = null!;
    public LongVariable PlayerCoin = null!;
    public FeatureUnlockController FeatureUnlockController = null!;

    /// How many items he could build or repair, each taken alone.
    public int AffordableItemCount => CountAffordable(KitchenConfig.PriceListForStructureIndex);

    /// The same, were there no discount.
    public int AffordableItemCountAtNormalPrices => CountAffordable(KitchenConfig.NormalPriceListForStructureIndex);

    /// The restaurant is complete and there is somewhere to go: the next level, or after the last one an arena.
    public bool CanMoveOn => KitchenConfig.IsLevelCompleted && !FeatureUnlockController.IsOnArena()
        && (!KitchenConfig.IsLastLevel || FeatureUnlockController.IsArenaActive());

    private int CountAffordable(Func<int, IReadOnlyDictionary<string, long>> pricesOf) =>
        Enumerable.Range(0, MetaData.MetaBuildingCount).Count(item => PlayerMetaData.LevelMetaAtIndex(item) is var code
            && code != MetaData.Finished && pricesOf(item).TryGetValue(code, out long price) && PlayerCoin.Value >= price);
}
