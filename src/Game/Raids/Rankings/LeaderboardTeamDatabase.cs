using Bistro.Engine;
using Bistro.Game.Social;

namespace Bistro.Game.Raids;

/// <summary>One team in a ranking, or among the results of a search.</summary>
public sealed class LeaderboardTeamDataObject
{
    public string Id = "", Name = "";
    public int Rank, Star, Badge, Population;

    /// <summary>Whether the team is a search result, whose row has buttons for more information and for joining.</summary>
    public bool IsInfoButtonEnabled;
    public bool IsTeamTournamentElement;

    /// <summary>The team's points in a tournament. They are stored in place of its stars.</summary>
    public int Points { get => Star; set => Star = value; }
}

/// <summary>A row of a team tournament, which can show a team or one of its members.</summary>
public interface ITeamTournamentRow : ICell
{
    void UpdateContent(LeaderboardTeamDataObject team);

    void UpdateContent(TeamPlayer member);
}

/// <summary>A list of teams, in the order in which it is shown.</summary>
public sealed class LeaderboardTeamDatabase : Asset, IRecyclableScrollRectDataSource
{
    public List<LeaderboardTeamDataObject> LeaderboardTeamList { get; } = [];
    public Dictionary<string, LeaderboardTeamDataObject> LeaderboardTeamMap { get; } = [];

    public int GetItemCount() => LeaderboardTeamList.Count;

    public void SetCell(ICell cell, int index)
    {
        var team = LeaderboardTeamList[index];
        if (LeaderboardTeamList[0].IsTeamTournamentElement && cell is ITeamTournamentRow row) row.UpdateContent(team);
        else (cell as LeaderboardTeamRowObject)?.UpdateContent(team);
    }
}

/// <summary>The members of the player's team, ranked by their points in the team tournament.</summary>
public sealed class LeaderboardTeamPlayerDatabase : Asset, IRecyclableScrollRectDataSource
{
    public List<TeamPlayer> LeaderboardTeamPlayers { get; } = [];
    public Dictionary<string, TeamPlayer> LeaderboardTeamPlayersMap { get; } = [];

    public int GetItemCount() => LeaderboardTeamPlayers.Count;

    public void SetCell(ICell cell, int index) => (cell as ITeamTournamentRow)?.UpdateContent(LeaderboardTeamPlayers[index]);
}
