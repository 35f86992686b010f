using Bistro.Game.Framework;

namespace Bistro.Game.Raids;

/// The arena: a season in which players race through restaurants of their choice.
public sealed class ArenaConfig : Config
{
    /// The player takes part in an arena now.
    public bool IsActive;
}
