namespace Bistro.Game.Ui;

/// <summary>What a bar does when it has reached a goal.</summary>
public enum ProgressionType
{
    /// <summary>Asks for the reward, and goes on once that is collected.</summary>
    CollectRewardAtEachMilestoneReached,

    /// <summary>Goes straight on to the next goal.</summary>
    WaitForWholeCompletion,
}
