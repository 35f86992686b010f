using Bistro.Game.Framework;
using Bistro.Game.Rewards;
using Bistro.Wire;

namespace Bistro.Game.Raids;

/// <summary>The arena: a season in which players race through restaurants of their choice.</summary>
public sealed class ArenaConfig : Config
{
    public PendingRewards PlayerPendingRewards = null!;

    /// <summary>The player takes part in an arena now.</summary>
    public bool IsActive;

    /// <summary>His own restaurant is back and the prize waits. That the restaurant is complete is no news then.</summary>
    public bool IsSeasonEnding => PlayerPendingRewards.Has(Trigger.ArenaEndReward);

    /// <summary>The prizes at the season's end, by bands of ranks.</summary>
    public List<ArenaEndData> ArenaEndRewards { get; } = [];

    /// <summary>For every rank beyond the bands.</summary>
    public RewardData? ArenaEndRestRewards { get; private set; }

    /// <summary>Null for a rank beyond all bands.</summary>
    public RewardData? RewardsOfRank(int rank) => ArenaEndRewards.Find(band => band.MaxRank >= rank)?.Rewards;

    public void ParseArenaRewards(EndRewards? rewards)
    {
        if (rewards == null) return;
        const int trigger = (int)Trigger.ArenaEndReward;
        ArenaEndRewards.Clear();
        ArenaEndRewards.AddRange(rewards.Top.Select(band =>
            new ArenaEndData(band.MaxRank ?? int.MaxValue, new($"ArenaRank{band.MaxRank}", trigger, band.Rewards ?? []))));
        if (rewards.Rest != null) ArenaEndRestRewards = new("ArenaRest", trigger, rewards.Rest);
    }

    public sealed record ArenaEndData(int MaxRank, RewardData Rewards);
}
