using Bistro.Engine;

namespace Bistro.Game.Connection;

/// <summary>What the game must still know about the player after it has restarted, although everything else is forgotten.</summary>
[Lasting]
public sealed class GuestRestart : Asset
{
    /// <summary>Whether the guest who was just playing is logged in again without being asked.</summary>
    public bool IsExpected { get; set; }

    /// <summary>Whether the player must choose a saved game: he was in another player's, or the server hasn't found his own.</summary>
    public bool IsChoiceDue { get; set; }
}
