namespace Bistro.Wire;

/// The rules and prizes of a team tournament.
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

/// A band of ranks and its prize. A rank belongs to the first band that reaches it.
public sealed class RankData
{
    public int? MinRank { get; set; }
    public int? MaxRank { get; set; }
    public List<RewardDataObject> Rewards { get; set; } = [];
}
