using Bistro.Game.Framework;

namespace Bistro.Game.LiveOps;

/// The running live event: the player collects its item on the reels.
public sealed class LiveEventConfig : ConfigWithMissions
{
    /// The player has finished every mission.
    public bool IsCompleted;

    /// Which of the live events this is.
    public int EventIndex;
}
