using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

/// The state of a game that is played in phases: shells are opened, a token each, until the one that wins the phase is found.
public abstract class PhaseGameConfig : Config
{
    /// The prize of the last phase, the top prize of the game.
    public RewardData LastPhaseGrandPrize = new();

    public override long GetCountdownBuffer() => 0;
}
