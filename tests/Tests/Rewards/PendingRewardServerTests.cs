using Bistro.GameServer.Rewards;
using Bistro.GameServer.World;
using Bistro.Tests.GameServer;
using Bistro.Wire;

namespace Bistro.Tests.Rewards;

public class PendingRewardServerTests
{
    [Fact]
    public void ABundleIsPaidOnce_AndAnUnknownIdNever()
    {
        using var player = new ServerPlayer();
        long before = player.State.Wallet!.Coin;
        player.Act(turn => PendingRewards.Grant(turn, Trigger.EventReward, new("coin", 500), new("chest", ChestTypes.Deluxe)));
        string id = player.Get<GetAllPendingRewardsResponseDto>("pending-rewards", 1).PendingRewards.Single().Id!;

        var reply = Collect(player, id, "somebody else's", id);

        Assert.Equal(["coin", "chest"], Assert.Single(reply.Collect).Rewards.Select(item => item.Name));
        Assert.Empty(reply.State!.PendingRewards!);
        Assert.Equal((int)Trigger.EventReward, Assert.Single(reply.State.PendingChests!).RewardTrigger);
        Assert.Equal(before + 500, Collect(player, id).State!.Wallet!.Coin);
    }

    [Fact]
    public void LevelsBringChestsAndNowAndThenAPinata()
    {
        using var player = new ServerPlayer(new() { Level = 3 });
        for (int i = 0; i < 3; i++) player.Act(turn => { Restaurants.LevelUp(turn); });

        var chests = player.State.PendingRewards!.SelectMany(bundle => bundle.Value!).Where(item => item.Name == "chest");
        Assert.Equal([ChestTypes.Common, ChestTypes.Deluxe, ChestTypes.Pinata], chests.Select(chest => (int)chest.Value));
    }

    private static CollectManyByIdsResponseDto Collect(ServerPlayer player, params List<string> ids) =>
        player.Post<CollectManyByIdsResponseDto>("pending-rewards/collect-many", 3, new CollectManyPendingRewardsBody { RewardIds = ids });
}
