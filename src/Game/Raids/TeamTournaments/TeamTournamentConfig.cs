using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Social;
using Bistro.Wire;

namespace Bistro.Game.Raids;

/// <summary>The state of the tournament in which the player's team takes part, with the rankings of the teams and of its members.</summary>
public sealed class TeamTournamentConfig : ConfigWithMissions
{
    /// <summary>The picture that stands for the tournament's points.</summary>
    public const string TournamentToken = "TeamTournament01_Icon";

    public LeaderboardTeamDatabase LeaderboardTeamDatabase = null!;
    public LeaderboardTeamPlayerDatabase LeaderboardTeamPlayerDatabase = null!;

    public string EventId = "", RoomId = "";
    public int TournamentType, PlayerPoints, TeamPoints;
    public bool IsPlayerParticipating;

    /// <summary>The points that the player's last raid has earned in the team tournament.</summary>
    public int PointsEarned;

    /// <summary>The rules of the tournament that was read last. It may be the running one or one that has ended.</summary>
    public TournamentData TournamentData { get; set; } = new();

    public void ParseTeamTournamentConfig(TeamTournament record)
    {
        IsAvailable = record.IsAvailable;
        if (record is not { IsAvailable: true, Tournament: { } tournament })
        {
            Log.Write($"RETURN  teamTournament.IsAvailable: {IsAvailable}  OR NULL: teamTournament.Tournament", "JSON");
            return;
        }
        (EventId, RoomId) = (tournament.EventId ?? "", tournament.RoomId ?? "");
        CountdownData.SetEndTime(tournament.EventEndsAt);
        (PlayerPoints, TeamPoints, IsPlayerParticipating) =
            (tournament.PlayerPoints, tournament.TeamPoints, tournament.IsPlayerParticipating);
        Log.Write($"ParseTeamTournamentConfig TeamTournamentConfig.IsPlayerParticipating: {IsPlayerParticipating}", "JSON");
        ParseTeamTournamentConfigOld(tournament);
    }

    /// <summary>Takes over only the rankings and the rules of a tournament.</summary>
    public void ParseTeamTournamentConfigOld(OldTeamTournamentResponse? record)
    {
        if (record == null) return;
        SetTeams(record.TeamLeaderboard ?? []);
        SetPlayers(record.PlayerLeaderboard ?? []);
        TournamentData = record.Data;
    }

    private void SetTeams(List<OldTeamLeaderboardEntry> entries)
    {
        var (list, map) = (LeaderboardTeamDatabase.LeaderboardTeamList, LeaderboardTeamDatabase.LeaderboardTeamMap);
        list.Clear();
        map.Clear();
        foreach (var entry in entries)
        {
            list.Add(new()
            {
                Id = entry.Id, Rank = entry.Rank, Name = entry.Name ?? "", Badge = entry.Badge, Population = entry.Population,
                Star = entry.Points, IsTeamTournamentElement = true,
            });
            map.TryAdd(entry.Id, list[^1]);
        }
    }

    private void SetPlayers(List<PlayerLeaderboardEntry> entries)
    {
        var (list, map) = (LeaderboardTeamPlayerDatabase.LeaderboardTeamPlayers, LeaderboardTeamPlayerDatabase.LeaderboardTeamPlayersMap);
        list.Clear();
        map.Clear();
        foreach (var entry in entries)
        {
            list.Add(new TeamPlayer
            {
                Id = entry.Id, Rank = entry.Rank, Name = entry.Name ?? "", Image = entry.Image ?? "", Star = entry.Points,
                IsTeamTournamentElement = true,
            });
            map.TryAdd(entry.Id, list[^1]);
        }
    }
}
