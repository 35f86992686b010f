using Bistro.Engine;
using Bistro.Game.Cards;
using Bistro.Game.Social;
using Bistro.Game.World;
using Bistro.Wire;

namespace Bistro.Game.Rewards;

/// <summary>Some prizes name several collectibles, of which the player gets the first that he doesn't own yet.</summary>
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

    /// <summary>That collectible in place of the normal rewards, or those if there is none.</summary>
    public RewardData GetTieredReward(RewardData? tieredRewards, RewardData normalRewards) =>
        tieredRewards?.ContainedRewards.Find(IsRewardClaimable) is { } item
            ? new RewardData { Id = normalRewards.Id, ContainedRewards = [item] }
            : normalRewards;

    /// <summary>That collectible on top of the normal rewards.</summary>
    public RewardData CombineTieredReward(RewardData? tieredRewards, RewardData normalRewards)
    {
        if (tieredRewards is not { ContainedRewards: [_, ..] tiers }) return normalRewards;
        var collectible = tiers.Where(IsRewardClaimable).Take(1);
        return new RewardData { Id = normalRewards.Id, ContainedRewards = [.. normalRewards.ContainedRewards, .. collectible] };
    }
}
