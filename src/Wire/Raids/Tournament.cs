namespace Bistro.Wire;

public sealed partial class InitPlayerV5
{
    public PlayerTournamentConfigExternal? Tournament { get; set; }
}

/// <summary>The tournament that runs, and where the player stands in it.</summary>
public sealed class PlayerTournamentConfigExternal
{
    public bool IsAvailable { get; set; }
    public PlayerTournamentPlayer? Player { get; set; }
    public TournamentConfigExternal? Config { get; set; }
    public long ServerTime { get; set; }
    public int FloatingIconOrder { get; set; }
}

public sealed class PlayerTournamentPlayer
{
    public bool IsInLeaderboard { get; set; }
    public List<LeaderboardElementV2>? Leaderboard { get; set; }
    public int Rank { get; set; }
    public int Points { get; set; }
    public bool IsCompleted { get; set; }
    public int CurrentMissionIndex { get; set; }
    public int CurrentMilestoneIndex { get; set; }
    public string? RoomId { get; set; }
}

public sealed class TournamentConfigExternal
{
    public string? Id { get; set; }
    public int Type { get; set; }

    /// <summary>The missions of the tournament. Each has one milestone, whose goal counts the points of all missions together.</summary>
    public List<PlayerMission> Missions { get; set; } = [];
    public int MinPointsToEnterLeaderboard { get; set; }
    public long EndsAt { get; set; }
    public EndRewards EndRewards { get; set; } = new();
    public int PointsOnSabotageMiss { get; set; }
    public int PointsOnSabotageHit { get; set; }
    public int PointsOnHeistRegular { get; set; }
    public int PointsOnHeistPerfect { get; set; }
}

/// <summary>The rewards for each rank at the end of a tournament or an arena season.</summary>
public sealed class EndRewards
{
    public List<TopTournamentReward> Top { get; set; } = [];

    /// <summary>The rewards of all ranks that no band of Top reaches.</summary>
    public List<RewardDataObject>? Rest { get; set; }

    public List<RewardDataObject> Of(int rank) => Top.Find(band => rank <= (band.MaxRank ?? int.MaxValue))?.Rewards ?? Rest ?? [];
}

/// <summary>
/// The rewards for ranks up to MaxRank, or for all ranks if it is null. A rank belongs to the first band that fits. In addition, the player
/// gets the first of the TieredRewards that he doesn't have yet.
/// </summary>
public sealed record TopTournamentReward(int? MaxRank, List<RewardDataObject>? Rewards, List<RewardDataObject>? TieredRewards = null);

public sealed class OldTournamentResultResponse
{
    public bool IsSuccess { get; set; }
    public TournamentInfo? Tournament { get; set; }
    public PlayerTournamentResult? Player { get; set; }
    public StateDto? State { get; set; }
}

public sealed record TournamentInfo(int Type, List<LeaderboardElementV2>? Leaderboard, EndRewards? EndRewards);

public sealed record PlayerTournamentResult(int Points, int Rank, string? RoomId);
