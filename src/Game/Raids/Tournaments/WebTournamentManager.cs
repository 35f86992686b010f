/*
 * Fetches tournament data and writes it into the shared configs, rankings and variables that the
 * popups and the icon read. The running tournament arrives either with the initial state, through
 * ParseTournamentConfig, or as the answer to a request; both ways lead to ParseTournament. The
 * ended one has its own request and handler, which fill the old fields. The response events tell
 * listeners that the data can be read.
 */
using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.Raids;

/// <summary>Requests the running tournament, and the result of the one that has ended.</summary>
public sealed class WebTournamentManager : HttpClientBase
{
    private const int ApiVersion = 2;

    public TournamentConfig TournamentConfig = null!;
    public LeaderboardDatabase TournamentLeaderboardDatabase = null!, TournamentLeaderboardDatabaseOld = null!;
    public PlayerStateHandler PlayerStateHandler = null!;
    public LongVariable ServerTime = null!;
    public IntVariable PlayerLeaderboardRankTournament = null!;
    public GameEvent ResponseTournament = null!, ResponseTournamentOld = null!;

    [Hears("RequestTournamentConfig")]
    public void RequestTournamentGet() => SendGetRequest("tournament/get", ApiVersion, isSequential: true,
        LockUntilTaken<PlayerTournamentConfigExternal>(LockTypes.WebRequest, ParseTournament, ResponseTournament));

    [Hears("RequestTournamentOld")]
    public void RequestTournamentOldGet() => SendGetRequest("tournament/old", ApiVersion, isSequential: true,
        LockUntilTaken<OldTournamentResultResponse>(LockTypes.WebRequest, ResponseHandlerTournamentOld, ResponseTournamentOld));

    public void ParseTournamentConfig(PlayerTournamentConfigExternal? reply)
    {
        ParseTournament(reply);
        // A request hands this event to LockUntilTaken, but the initial state has no request, so
        // the event is raised here. It is raised even if no tournament is available.
        ResponseTournament.Raise();
    }

    private void ParseTournament(PlayerTournamentConfigExternal? reply)
    {
        // Availability is withdrawn first, so a reply without a config, missions or a player
        // leaves the tournament off. The other fields then keep their earlier values.
        TournamentConfig.IsAvailable = false;
        if (reply is not { IsAvailable: true, Config: { Missions.Count: > 0 } config, Player: { } player }) return;
        // A server time of 0 counts as not sent and leaves the clock as it is.
        if (reply.ServerTime != 0) ServerTime.Value = reply.ServerTime;
        TournamentConfig.Parse(config, player);
        TournamentConfig.SetEndTime(config.EndsAt);
        (TournamentConfig.IsAvailable, TournamentConfig.FloatingIconOrder) = (true, reply.FloatingIconOrder);
        if (player.Leaderboard != null) TournamentLeaderboardDatabase.LeaderboardParser(player.Leaderboard);
        // The pictures of the first three players are stored under places 0 to 2. If the reply had
        // no ranking, they come from the list already held.
        foreach (var (place, leader) in TournamentLeaderboardDatabase.LeaderboardList.Take(3).Index())
            Game.Preferences.Set($"TournamentTop_{place}", leader.Image);
        PlayerLeaderboardRankTournament.Value = player.IsInLeaderboard ? player.Rank : -1;
    }

    private void ResponseHandlerTournamentOld(OldTournamentResultResponse reply)
    {
        var config = TournamentConfig;
        // The type is reset before the checks, so a refused request or a reply without a
        // tournament can't pass off an earlier result as new.
        config.TypeOld = TournamentConfig.NoEndedTournament;
        if (!reply.IsSuccess) return;
        if (reply.Tournament is { } ended)
        {
            config.TypeOld = ended.Type;
            config.ParseTournamentEndRewards(ended.EndRewards, isOld: true);
            TournamentLeaderboardDatabaseOld.LeaderboardParser(ended.Leaderboard, isEndedEvent: true);
        }
        if (reply.Player is { } player)
            (config.OldPlayerRank, config.OldPlayerTournamentPoints, config.RoomId) =
                (player.Rank, player.Points, player.RoomId ?? config.RoomId);
        PlayerStateHandler.Apply(reply.State);
    }
}
