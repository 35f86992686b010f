using Bistro.Wire;

namespace Bistro.GameServer.Rewards;

public sealed class RewardRecord
{
    public List<RewardData> Pending { get; set; } = [];
    public List<string> RedeemedCodes { get; set; } = [];
}

/// Rewards that wait until the player collects them.
public static class PendingRewards
{
    public static void Grant(Turn turn, EnumVariablesRewardTriggers.Enums trigger, params List<RewardDataObject> rewards) =>
        turn.Player.Rewards.Pending.Add(new(Guid.NewGuid().ToString("N"), (int)trigger, rewards));

    public static List<GetPendingRewardDto> State(Turn turn) => turn.Player.Rewards.Pending.ConvertAll(bundle => new GetPendingRewardDto
    {
        Id = bundle.Id,
        RewardTrigger = bundle.RewardTrigger ?? -1,
        Value = bundle.ContainedRewards,
    });
}
