namespace Bistro.Game.Ui;

/// What a bar does when it has reached a goal.
public enum ProgressionType
{
    /// Asks for the reward, and goes on once that is collected.
    CollectRewardAtEachMilestoneReached,

    /// Goes straight on to the next goal.
    WaitForWholeCompletion,
}
