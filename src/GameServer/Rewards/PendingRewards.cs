using Bistro.GameServer.World;
using Bistro.Wire;

namespace Bistro.GameServer.Rewards;

public sealed class RewardRecord
{
    public List<RewardData> Pending { get; set; } = [];
    public List<string> RedeemedCodes { get; set; } = [];
}

/// <summary>Rewards that wait until the player collects them.</summary>
public static class PendingRewards
{
    public static void Register(Rulebook rules)
    {
        rules.Get("pending-rewards", 1, turn => new GetAllPendingRewardsResponseDto { PendingRewards = Listed(turn) });
        rules.Post<CollectManyPendingRewardsBody>("pending-rewards/collect-many", 3, CollectMany);
    }

    public static void Grant(Turn turn, Trigger trigger, params List<RewardDataObject> rewards) =>
        turn.Player.Rewards.Pending.Add(
            new(Guid.NewGuid().ToString("N"), (int)trigger, rewards.ConvertAll(prize => GameTokens.AsOfNow(turn, prize))));

    /// <summary>Pays all rewards with this trigger that the player hasn't collected yet.</summary>
    public static void PayUncollected(Turn turn, Trigger trigger) => Prizes.Credit(turn, trigger, TakeBack(turn, trigger));

    /// <summary>Removes and returns the waiting rewards with this trigger. The caller must give them to the player another way.</summary>
    public static List<RewardDataObject> TakeBack(Turn turn, Trigger trigger)
    {
        var waiting = turn.Player.Rewards.Pending.FindAll(bundle => bundle.RewardTrigger == (int)trigger);
        turn.Player.Rewards.Pending.RemoveAll(waiting.Contains);
        return [.. waiting.SelectMany(bundle => bundle.ContainedRewards)];
    }

    /// <summary>Returns the waiting rewards that the game is told of. WelcomeBack keeps some for later.</summary>
    public static List<RewardData> Listed(Turn turn) =>
    [
        .. turn.Player.Rewards.Pending.Where(bundle => !turn.Player.Absence.Later.Contains(bundle.Id!))
            .Select(bundle => new RewardData(bundle.Id, bundle.RewardTrigger, AsOfNow(turn, bundle))),
    ];

    public static List<GetPendingRewardDto> State(Turn turn) => Listed(turn).ConvertAll(bundle => new GetPendingRewardDto
    {
        Id = bundle.Id,
        RewardTrigger = bundle.RewardTrigger ?? -1,
        Value = bundle.ContainedRewards,
    });

    /// <summary>Returns what a reward holds now. Tokens of a finished game and outfits that the player owns become energy.</summary>
    private static List<RewardDataObject> AsOfNow(Turn turn, RewardData bundle) =>
        bundle.ContainedRewards.ConvertAll(prize => Outfits.AsOfNow(turn, GameTokens.AsOfNow(turn, prize)));

    /// <summary>Pays the rewards with these ids. Ids that don't belong to a waiting reward of the player are left out.</summary>
    private static CollectManyByIdsResponseDto CollectMany(Turn turn, CollectManyPendingRewardsBody body)
    {
        var reply = new CollectManyByIdsResponseDto();
        var pending = turn.Player.Rewards.Pending;
        foreach (string id in body.RewardIds ?? [])
        {
            if (pending.Find(bundle => bundle.Id == id) is not { } bundle) continue;
            pending.Remove(bundle);
            var prizes = AsOfNow(turn, bundle);
            Prizes.Credit(turn, (Trigger)(bundle.RewardTrigger ?? -1), prizes);
            var result = new CollectPendingRewardResultExternal { Rewards = prizes };
            turn.Rules.OnCollected?.Invoke(turn, bundle, result);
            reply.Collect.Add(result);
        }
        reply.State = States.Of(turn);
        return reply;
    }
}
