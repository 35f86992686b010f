/*
 * Sets up the shared phase game config for tridents and accepts every game type but Treasure.
 */
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

public sealed class PearlGameConfig() : PhaseGameConfig("PearlGame", "trident")
{
    protected override bool IsOwnType(int gameType) => gameType != PearlGameTypeDto.Treasure;
}
