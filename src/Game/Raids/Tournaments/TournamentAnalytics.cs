using Bistro.Engine;
using Bistro.Game.Analytics;
using Bistro.Game.Framework;

namespace Bistro.Game.Raids;

public sealed class TournamentAnalytics : AnalyticsEvents
{
    public TournamentConfig TournamentConfig = null!;
    public LeaderboardDatabase TournamentLeaderboardDatabaseOld = null!;
    public LongVariable PlayerCoin = null!;
    public IntVariable PlayerEnergy = null!;

    private (string, EventValue)[] Player =>
        [Level, ("coin", PlayerCoin.Value), ("energy", PlayerEnergy.Value), ("room_id", TournamentConfig.RoomId)];

    public void TournamentMission() => Send("tournament_mission", () =>
    [
        .. Player, ("tournament_name", TournamentConfig.Type), ("mission_number", TournamentConfig.CurrentMissionIndex),
        ("mission_limit", TournamentConfig.Missions.Count), ("rank", TournamentConfig.Rank),
        ("remaining_time", TournamentConfig.CountdownData.EndTime),
    ]);

    public void TournamentEnd() => Send("tournament_end", () =>
    [
        .. Player, ("tournament_name", TournamentConfig.TypeOld), ("rank", TournamentConfig.OldPlayerRank),
        ("collected_items", TournamentConfig.OldPlayerTournamentPoints),
        ("competitors_numbers", TournamentLeaderboardDatabaseOld.GetItemCount()),
    ]);
}
