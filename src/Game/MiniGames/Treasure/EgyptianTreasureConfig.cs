namespace Bistro.Game.MiniGames;

/// The treasure game.
public sealed class EgyptianTreasureConfig : PhaseGameConfig;
