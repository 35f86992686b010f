using Bistro.Game.Framework;

namespace Bistro.Game.Raids;

/// The tournament that the player runs in alone.
public sealed class TournamentConfig : ConfigWithMissions
{
    /// Says what is collected, and picks the pictures.
    public int Type;

    public int Rank;
    public bool IsCompleted, IsInLeaderboard;

    /// The room of players in which it is played.
    public string RoomId = "";
}
