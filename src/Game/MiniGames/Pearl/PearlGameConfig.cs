namespace Bistro.Game.MiniGames;

/// The pearl game.
public sealed class PearlGameConfig : PhaseGameConfig;
