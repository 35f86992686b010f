/*
 * Sets the treasure game's countdown buffer to zero, overriding Config.
 */
using Bistro.Game.Framework;

namespace Bistro.Game.MiniGames;

/// The treasure game.
public sealed class EgyptianTreasureConfig : Config
{
    public override long GetCountdownBuffer() => 0;
}
