using Bistro.Engine;

namespace Bistro.Game.Connection;

/// <summary>The game starts anew in the middle of play, and the guest who has just logged in shouldn't be asked again.</summary>
[Lasting]
public sealed class GuestRestart : Asset
{
    public bool IsExpected { get; set; }
}
