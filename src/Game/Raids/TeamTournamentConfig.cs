using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.Raids;

/// The tournament that the player's team runs in.
public sealed class TeamTournamentConfig : Config
{
    /// By the last raid.
    public int PointsEarned;

    public TournamentData TournamentData { get; set; } = new();
}
