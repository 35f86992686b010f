namespace Bistro.Wire;

/// <summary>The team tournament that runs, if there is one for the player.</summary>
public sealed record TeamTournament(bool IsAvailable, Tournament? Tournament = null, StateDto? State = null);

/// <summary>The final lists of the team tournament that has ended.</summary>
public class OldTeamTournamentResponse
{
    public List<OldTeamLeaderboardEntry>? TeamLeaderboard { get; set; }
    public List<PlayerLeaderboardEntry>? PlayerLeaderboard { get; set; }
    public required TournamentData Data { get; set; }
}

/// <summary>The running team tournament, and where the player and his team stand in it.</summary>
public sealed class Tournament : OldTeamTournamentResponse
{
    public string? EventId { get; set; }
    public long EventEndsAt { get; set; }
    public bool IsPlayerParticipating { get; set; }
    public int PlayerPoints { get; set; }
    public int TeamPoints { get; set; }
    public string? RoomId { get; set; }
}

public sealed record OldTeamLeaderboardEntry(string Id, int Rank, int Points, string? Name, int Badge, int Population);

public sealed record PlayerLeaderboardEntry(int Rank, int Points, string Id, string? Name, string? Image);

/// <summary>The rules and prizes of a team tournament.</summary>
public sealed class TournamentData
{
    public int RoomMaxPopulation { get; set; }
    public int PointsToParticipate { get; set; }
    public int PointsOnHeist { get; set; }
    public int PointsOnHeistPerfect { get; set; }
    public int PointsOnSabotageHit { get; set; }
    public int PointsOnSabotageBlocked { get; set; }
    public List<RankData> TeamRanks { get; set; } = [];
    public List<RankData> PlayerRanks { get; set; } = [];
}

/// <summary>A band of ranks and its prize. A rank belongs to the first band that reaches it.</summary>
public sealed class RankData
{
    public int? MinRank { get; set; }
    public int? MaxRank { get; set; }
    public List<RewardDataObject> Rewards { get; set; } = [];
}
