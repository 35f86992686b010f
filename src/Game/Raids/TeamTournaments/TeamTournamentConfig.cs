using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Social;
using Bistro.Wire;

namespace Bistro.Game.Raids;

/// <summary>The tournament that the player's team runs in, with the ranking of the teams and that of its members.</summary>
public sealed class TeamTournamentConfig : ConfigWithMissions
{
    /// <summary>The picture of its points.</summary>
    public const string TournamentToken = "TeamTournament01_Icon";

    public LeaderboardTeamDatabase LeaderboardTeamDatabase = null!;
    public LeaderboardTeamPlayerDatabase LeaderboardTeamPlayerDatabase = null!;

    public string EventId = "", RoomId = "";
    public int TournamentType, PlayerPoints, TeamPoints;
    public bool IsPlayerParticipating;

    /// <summary>By the last raid.</summary>
    public int PointsEarned;

    /// <summary>The rules of the tournament that was read last, the running or the ended one.</summary>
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

    /// <summary>Takes the lists and the rules, and nothing else.</summary>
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
