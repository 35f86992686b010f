namespace Bistro.Game.Social;

/// <summary>A member of a team.</summary>
public sealed class TeamPlayer
{
    public string Id = "", Name = "", Image = "";
    public int Role, Rank;

    /// <summary>The member's stars. In the list of a team tournament, these are his points.</summary>
    public int Star;
    public bool IsTeamTournamentElement;

    public int Points => Star;
}
