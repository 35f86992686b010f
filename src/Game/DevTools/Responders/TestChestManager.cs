/*
 * Plays the server's part in two steps: one request lists a pending chest, the other fills it with
 * 1000 coins and 15 energy. FeatureScene adds it to its canned scripts. The list has to be
 * requested first, because opening looks up the chest in the PendingChestRewards that the first
 * step sets. Both handlers raise their response after the data is in place.
 */
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Rewards;
using Bistro.Wire;

namespace Bistro.Game.DevTools;

/// <summary>Answers requests for chests in place of the server. There is always one lucky chest, with the same content.</summary>
public sealed class TestChestManager : Component
{
    public const string ChestId = "TestChestId";

    [Asset("PendingChestRewardsToBeCollected")]
    public ChestRewards PendingChestRewards = null!;
    public StringVariable ChestIdToOpen = null!;
    public StringArrayVariable PendingRewardTypeListToPlayAnimation = null!;
    public GameEvent ResponseGetAllPendingChests = null!, ResponseOpenPendingChest = null!;

    [Hears("RequestChestAsPendingReward")]
    public void RequestGetAllPendingChests()
    {
        // Type 4 matches the SkinId that MockPlayerData gives to LuckyChest.
        PendingChestRewards.Set([new() { Id = ChestId, Type = 4, RewardTrigger = (int)Trigger.IAP }]);
        ResponseGetAllPendingChests.Raise();
    }

    [Hears("RequestOpenPendingChest")]
    public void RequestCollectPendingChestWithId()
    {
        RewardDataObject[] items = [MadeUp.CreateCoinReward(1000), MadeUp.CreateEnergyReward(15)];
        // If ChestIdToOpen names no listed chest, nothing is added to a chest, but the reward
        // types are still queued and the response still goes out.
        PendingChestRewards.ChestRewardsList.GetValueOrDefault(ChestIdToOpen.Value)?.ContainedRewards.AddRange(items);
        // A type that is already waiting isn't added again, so "coin" and "energy" don't pile up
        // over several chests.
        foreach (string name in items.Select(static item => item.Name!))
            if (!PendingRewardTypeListToPlayAnimation.Value.Contains(name)) PendingRewardTypeListToPlayAnimation.AddValue(name);
        ResponseOpenPendingChest.Raise();
    }
}
