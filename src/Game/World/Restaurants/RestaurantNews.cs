using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.World;

/// What waits for the player in his restaurant, for the dots on the ways there.
public sealed class RestaurantNews : Asset
{
    private const int ItemCount = 4;
    private const string Finished = "522";

    public KitchenConfig KitchenConfig = null!;
    public PlayerMetaData PlayerMetaData = null!;
    public LongVariable PlayerCoin = null!;
    public FeatureUnlockController FeatureUnlockController = null!;

    /// How many items he could build or repair, each taken alone.
    public int AffordableItemCount => Enumerable.Range(0, ItemCount).Count(IsAffordable);

    /// The restaurant is complete and there is somewhere to go: the next level, or after the last one an arena.
    public bool CanMoveOn => KitchenConfig.IsLevelCompleted && !FeatureUnlockController.IsOnArena()
        && (!KitchenConfig.IsLastLevel || FeatureUnlockController.IsArenaActive());

    private bool IsAffordable(int item)
    {
        string code = PlayerMetaData.LevelMetaAtIndex(item);
        return code != Finished && KitchenConfig.PriceListForStructureIndex(item).TryGetValue(code, out long price)
            && PlayerCoin.Value >= price;
    }
}
