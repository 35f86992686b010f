using Bistro.Game.Framework;
using Bistro.Game.Rewards;
using Bistro.Wire;

namespace Bistro.Game.Raids;

/// The arena: a season in which players race through restaurants of their choice.
public sealed class ArenaConfig : Config
{
    public PendingRewards PlayerPendingRewards = null!;

    /// The player takes part in an arena now.
    public bool IsActive;

    /// His own restaurant is back and the prize waits. That the restaurant is complete is no news then.
    public bool IsSeasonEnding => PlayerPendingRewards.Has(EnumVariablesRewardTriggers.Enums.ArenaEndReward);

    /// The prizes at the season's end, by bands of ranks.
    public List<ArenaEndData> ArenaEndRewards { get; } = [];

    /// For every rank beyond the bands.
    public RewardData? ArenaEndRestRewards { get; private set; }

    /// Null for a rank beyond all bands.
    public RewardData? RewardsOfRank(int rank) => ArenaEndRewards.Find(band => band.MaxRank >= rank)?.Rewards;

    public void ParseArenaRewards(EndRewards? rewards)
    {
        if (rewards == null) return;
        const int trigger = (int)EnumVariablesRewardTriggers.Enums.ArenaEndReward;
        ArenaEndRewards.Clear();
        ArenaEndRewards.AddRange(rewards.Top.Select(band =>
            new ArenaEndData(band.MaxRank ?? int.MaxValue, new($"ArenaRank{band.MaxRank}", trigger, band.Rewards ?? []))));
        if (rewards.Rest != null) ArenaEndRestRewards = new("ArenaRest", trigger, rewards.Rest);
    }

    public sealed record ArenaEndData(int MaxRank, RewardData Rewards);
}
