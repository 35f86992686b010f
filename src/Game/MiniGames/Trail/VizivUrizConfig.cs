using Bistro.Game.Framework;

namespace Bistro.Game.MiniGames;

/// The trail board game.
public sealed class VizivUrizConfig : Config
{
    /// Which of the trails runs. Each has an item of its own to move with.
    public int CurrentTrailType;
}
