using Bistro.Game.Framework;

namespace Bistro.Game.LiveOps;

/// One of the games of missions and milestones, such as the golden pass.
public sealed class AchievementConfig : ConfigWithMissions
{
    /// The player has bought its better rewards.
    public bool IsPaid;
}
