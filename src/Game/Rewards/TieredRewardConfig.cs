using Bistro.Engine;
using Bistro.Game.Cards;
using Bistro.Game.Social;
using Bistro.Game.World;
using Bistro.Wire;

namespace Bistro.Game.Rewards;

/// <summary>Chooses from prizes that list several collectibles. The player gets the first one that he doesn't have yet.</summary>
public sealed class TieredRewardConfig : Asset
{
    public ChefSkinPlayer ChefSkinPlayer = null!;
    public CollectibleCardsPlayerConfig CollectibleCardsPlayerConfig = null!;
    public TeamConfig TeamConfig = null!;

    public bool IsRewardClaimable(RewardDataObject item) => item.Name switch
    {
        "card" => !CollectibleCardsPlayerConfig.CheckPlayerHasCard(item.Value),
        "skin" => !ChefSkinPlayer.CheckPlayerHasSkin($"{item.Value}"),
        "emote" => !TeamConfig.PlayerEmotesList.Exists(emote => emote.Id == (int)item.Value),
        "chef_exp" => !ChefSkinPlayer.AreAllAtTop,
        _ => true,
    };

    /// <summary>Returns the first collectible that the player doesn't have. If he has them all, returns the normal rewards.</summary>
    public RewardData GetTieredReward(RewardData? tieredRewards, RewardData normalRewards) =>
        tieredRewards?.ContainedRewards.Find(IsRewardClaimable) is { } item
            ? new RewardData { Id = normalRewards.Id, ContainedRewards = [item] }
            : normalRewards;

    /// <summary>Returns the normal rewards, and in addition the first collectible that the player doesn't have.</summary>
    public RewardData CombineTieredReward(RewardData? tieredRewards, RewardData normalRewards)
    {
        if (tieredRewards is not { ContainedRewards: [_, ..] tiers }) return normalRewards;
        var collectible = tiers.Where(IsRewardClaimable).Take(1);
        return new RewardData { Id = normalRewards.Id, ContainedRewards = [.. normalRewards.ContainedRewards, .. collectible] };
    }
}
