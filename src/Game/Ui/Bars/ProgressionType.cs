namespace Bistro.Game.Ui;

/// <summary>What a progress bar does when it has reached a goal.</summary>
public enum ProgressionType
{
    /// <summary>The progress bar asks for the reward, and goes on when the player has collected it.</summary>
    CollectRewardAtEachMilestoneReached,

    /// <summary>The progress bar goes on to the next goal at once.</summary>
    WaitForWholeCompletion,
}
