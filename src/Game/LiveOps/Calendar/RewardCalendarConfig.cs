using Bistro.Game.Framework;

namespace Bistro.Game.LiveOps;

/// The calendar with a gift for every day.
public sealed class RewardCalendarConfig : Config
{
    /// Which of the milestones falls on the day just claimed, or -1.
    public int IndexOfCurrentMilestone { get; set; } = -1;
}
