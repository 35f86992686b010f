/*
 * Builds the analytics events for a tournament's missions and for its end from the shared config
 * and the player's wallet. TournamentMission reads the running tournament, while TournamentEnd
 * reads the old fields and the old ranking, so those must be filled before it is called.
 */
using Bistro.Game.Analytics;
using Bistro.Game.Framework;

namespace Bistro.Game.Raids;

public sealed class TournamentAnalytics : AnalyticsEvents
{
    public TournamentConfig TournamentConfig = null!;
    public LeaderboardDatabase TournamentLeaderboardDatabaseOld = null!;
    public LongVariable PlayerCoin = null!;
    public IntVariable PlayerEnergy = null!;

    private (string, EventValue)[] Wallet => [("coin", PlayerCoin.Value), ("energy", PlayerEnergy.Value)];
    /// <summary>
    /// Both events read the same RoomId. The answer about an ended tournament overwrites it if it
    /// names a room.
    /// </summary>
    private (string, EventValue) Room => ("room_id", TournamentConfig.RoomId);

    public void TournamentMission() => Send("tournament_mission", () =>
    [
        Level, ("tournament_name", TournamentConfig.Type), ("mission_number", TournamentConfig.CurrentMissionIndex),
        ("mission_limit", TournamentConfig.Missions.Count), .. Wallet, ("rank", TournamentConfig.Rank),
        ("remaining_time", TournamentConfig.CountdownData.EndTime), Room,
    ]);

    public void TournamentEnd() => Send("tournament_end", () =>
    [
        Level, ("tournament_name", TournamentConfig.TypeOld), .. Wallet, ("rank", TournamentConfig.OldPlayerRank),
        ("collected_items", TournamentConfig.OldPlayerTournamentPoints),
        ("competitors_numbers", TournamentLeaderboardDatabaseOld.GetItemCount()), Room,
    ]);
}
