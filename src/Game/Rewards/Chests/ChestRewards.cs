using Bistro.Engine;
using Bistro.Wire;

namespace Bistro.Game.Rewards;

/// <summary>A chest that the player has won. SkinId is the number of its kind in the ChestConfig.</summary>
public sealed record ChestData(string Id, int SkinId, int RewardTrigger)
{
    /// <summary>What was in the chest. Empty until the server has opened it.</summary>
    public List<RewardDataObject> ContainedRewards { get; } = [];
}

/// <summary>The chests that wait to be opened, by their ids, in the server's order.</summary>
public sealed class ChestRewards : Asset
{
    public OrderedDictionary<string, ChestData> ChestRewardsList { get; } = [];

    public void Set(List<PlayerChestDto>? chests)
    {
        ChestRewardsList.Clear();
        foreach (var chest in chests ?? [])
            if (chest.Id != null) ChestRewardsList[chest.Id] = new ChestData(chest.Id, chest.Type, chest.RewardTrigger);
    }
}
