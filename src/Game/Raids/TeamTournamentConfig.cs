using Bistro.Game.Framework;

namespace Bistro.Game.Raids;

/// The tournament that the player's team runs in.
public sealed class TeamTournamentConfig : Config
{
    /// By the last raid.
    public int PointsEarned;
}
