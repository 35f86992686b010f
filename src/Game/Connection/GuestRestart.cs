using Bistro.Engine;

namespace Bistro.Game.Connection;

/// <summary>What a start that isn't the program's first does without being told.</summary>
[Lasting]
public sealed class GuestRestart : Asset
{
    /// <summary>The game starts anew in the middle of play, and the guest who has just logged in shouldn't be asked again.</summary>
    public bool IsExpected { get; set; }

    /// <summary>The player looks for his own game: he is in somebody else's, or the server doesn't find it.</summary>
    public bool IsChoiceDue { get; set; }
}
