using Bistro.GameServer.Players;

namespace Bistro.GameServer;

/// One request as the rules see it: whose it is, when it came, and the dice.
public sealed class Turn(PlayerRecord player, long now, Random chance, int levelCount)
{
    /// Everything the rules may change. It is saved with the reply.
    public PlayerRecord Player => player;

    /// Milliseconds of the server's clock.
    public long Now => now;

    public Random Chance => chance;

    /// How many restaurant levels have been drawn so far.
    public int LevelCount => levelCount;
}
