using Bistro.Game.Framework;
using Bistro.Game.Rewards;
using Bistro.Wire;

namespace Bistro.Game.Raids;

/// <summary>The settings of the arena, a season in which players race through restaurants of their choice.</summary>
public sealed class ArenaConfig : Config
{
    public PendingRewards PlayerPendingRewards = null!;

    /// <summary>Whether the player takes part in an arena now.</summary>
    public bool IsActive;

    /// <summary>
    /// Whether the prize of an ended arena season waits to be handed over. By then, the player has left the arena's restaurant and is back
    /// in his own.
    /// </summary>
    public bool IsSeasonEnding => PlayerPendingRewards.Has(Trigger.ArenaEndReward);

    /// <summary>The prizes at the end of the arena season, one for each band of ranks.</summary>
    public List<ArenaEndData> ArenaEndRewards { get; } = [];

    /// <summary>The arena's prize for every rank beyond the bands, or null if there is none.</summary>
    public RewardData? ArenaEndRestRewards { get; private set; }

    /// <summary>Finds the arena's prize for a rank. It is null for a rank beyond all bands.</summary>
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
