using Bistro.Engine;
using Bistro.Game.Social;

namespace Bistro.Game.Raids;

/// One team in a ranking, or among the results of a search.
public sealed class LeaderboardTeamDataObject
{
    public string Id = "", Name = "";
    public int Rank, Star, Badge, Population;

    /// The row is a search result.
    public bool IsInfoButtonEnabled;
    public bool IsTeamTournamentElement;

    /// In a tournament the points take the place of the stars.
    public int Points { get => Star; set => Star = value; }
}

/// The cell of both lists of a team tournament.
public interface ITeamTournamentRow : ICell
{
    void UpdateContent(LeaderboardTeamDataObject team);

    void UpdateContent(TeamPlayer member);
}

/// A list of teams, in the order in which it is shown.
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

/// The members of the player's team, by their points in its tournament.
public sealed class LeaderboardTeamPlayerDatabase : Asset, IRecyclableScrollRectDataSource
{
    public List<TeamPlayer> LeaderboardTeamPlayers { get; } = [];
    public Dictionary<string, TeamPlayer> LeaderboardTeamPlayersMap { get; } = [];

    public int GetItemCount() => LeaderboardTeamPlayers.Count;

    public void SetCell(ICell cell, int index) => (cell as ITeamTournamentRow)?.UpdateContent(LeaderboardTeamPlayers[index]);
}
