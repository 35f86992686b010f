using Bistro.Engine;
using Bistro.Game.Rewards;
using Bistro.Wire;

namespace Bistro.Game.DevTools;

/// <summary>Pays pending rewards, as the server would.</summary>
public sealed class TestRewardCollector : Component
{
    public MockPlayerData MockPlayerData = null!;
    public PendingRewards PlayerPendingRewards = null!, PlayerPendingRewardsToBeCollected = null!;
    public ChestRewards PendingChestRewards = null!;
    public GameEvent ResponseCollectPendingRewards = null!;

    /// <summary>
    /// Gives the player the selected rewards in the next frame, and raises the event that stands for the server's answer.
    /// </summary>
    [Hears("RequestCollectPendingRewardsAllSelectedIds")]
    public void RequestPendingRewardsCollectAll() => Invoke(() =>
    {
        foreach (var bundle in PlayerPendingRewardsToBeCollected.List) Pay(bundle);
        ResponseCollectPendingRewards.Raise();
    }, 0);

    private void Pay(RewardData bundle)
    {
        PlayerPendingRewards.List.Remove(bundle);
        MockPlayerData.PlayerCoin.ApplyChange(bundle.GetTotalCoinReward());
        MockPlayerData.PlayerEnergy.ApplyChange((int)bundle.GetTotalEnergyReward());
        if (bundle.ContainsReward("chest"))
            PendingChestRewards.Set([new() { Id = bundle.Id, Type = bundle.GetChestType(), RewardTrigger = bundle.RewardTrigger ?? 0 }]);
    }
}
