namespace Bistro.Game.Social;

/// A member of a team.
public sealed class TeamPlayer
{
    public string Id = "", Name = "", Image = "";
    public int Role, Rank;

    /// In the list of a team tournament, his points.
    public int Star;
    public bool IsTeamTournamentElement;

    public int Points => Star;
}
