using Bistro.Game.Framework;

namespace Bistro.Game.Raids;

/// A contest of one player against another.
public sealed class PvPConfig : ConfigWithMissions
{
    /// The player's points have reached the goal, and the result hasn't been shown yet.
    public bool HasCompletion;

    /// The trigger under which the server keeps the contest's rewards.
    public int RewardTrigger;
}
