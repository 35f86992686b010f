/*
 * Keeps a panel with the rewards of the milestone that the steward is heading for, and counts down
 * the steps to it. When the scene is ready, it runs through the missions once and then settles on
 * the current one. After that, movements of the steward drive it: it moves on past reached
 * milestones and renews the text. The index of the shown mission ties all this together, since the
 * steps left are worked out from it.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;

namespace Bistro.Game.MiniGames;

/// <summary>The panel above the trail's board. It shows the rewards of the next milestone, and how many steps are left to it.</summary>
public sealed class PanelHandlerTrailGrandPrize : Component
{
    /// <summary>
    /// Four cells of 70 with three gaps of 10 take 310 of the holder's width of 375. A fifth would
    /// need 390.
    /// </summary>
    private const int MostItemsAtFullSize = 4;

    public TrailConfig TrailConfig = null!;
    public LocalizationManager LocalizationManager = null!;
    public IntVariable TrailPiggyTrailStepNumber = null!;

    /// <summary>The background of the panel. It reaches up behind the counters, so that the board can't be seen between them.</summary>
    private readonly Panel panelContent = new()
    {
        Color = PanelColor.Plum, Size = new(656, 270), Position = new(0, -581), Radius = 30, IsActive = false,
    };

    private readonly UIRewardBackground uiRewardHolderGiftbox = new()
    {
        Size = new(140), CellSize = new(140), Position = new(-218, 55), ShouldEnableHalo = false,
    };

    private readonly UIRewardBackground uiRewardHolderRewards = new()
    {
        Size = new(375, 76), Position = new(64, 79), ShouldEnableHalo = false, ColumnCount = 8,
    };

    private readonly Text textNextRewardInSteps = new()
    {
        Name = "NextPrize", Size = new(420, 40), Position = new(64, 21), FontSize = 28, MaxLines = 1, Style = PanelColor.Plum.TextStyle,
    };

    /// <summary>
    /// This is -1 until the first mission is shown. ShowMission is the only method that changes it.
    /// </summary>
    private int currentUpdatedMilestoneIndex = -1;

    /// <summary>
    /// With a goal of 20 and the steward on step 15, this gives 5. It is zero or negative once the
    /// goal is reached or passed.
    /// </summary>
    private int StepsLeft => TrailConfig.GoalOf(currentUpdatedMilestoneIndex) - TrailPiggyTrailStepNumber.Value;

    public void SetPanelContentActive() => panelContent.IsActive = true;

    [Hears("TrailSceneInitializationCompleted")]
    public void SetCurrentGrandPrizeRewards()
    {
        SetPanelContentActive();

        // This shows every mission once, so that all pictures are ready before a flight passes them quickly.
        for (int mission = 0; mission < TrailConfig.Missions.Count; mission++)
        {
            ShowMission(mission);
            panelContent.DrawAhead();
        }
        // The index is held to the last mission, so a finished trail goes on showing the grand
        // prize.
        ShowMission(Math.Min(TrailConfig.CurrentMissionIndex, TrailConfig.Missions.Count - 1));
    }

    [Hears("StewardMovementOnTrailCompleted"), Hears("StewardMovementOnTrailUpdated")]
    public void ObserveStewardMovement()
    {
        // One flight can pass several milestones, so this is a loop. With goals of 10, 20 and 30
        // and the steward on 21, mission 0 gives -11, mission 1 gives -1, and mission 2 stops it
        // with 9. The last mission stays even when its goal is reached.
        while (StepsLeft < 1 && currentUpdatedMilestoneIndex < TrailConfig.Missions.Count - 1)
            ShowMission(currentUpdatedMilestoneIndex + 1);
        // The loop may not run at all, and then the number of steps still has to be renewed.
        ShowStepsLeft();
    }

    protected override void Layout()
    {
        panelContent.Children.Add(uiRewardHolderGiftbox, uiRewardHolderRewards, textNextRewardInSteps);
        Object.Children.Add(panelContent);
    }

    private void ShowMission(int mission)
    {
        // The index has to be set first, because the text at the end is worked out from it.
        currentUpdatedMilestoneIndex = mission;
        var rewards = TrailConfig.GetRewardData(mission, 0);
        uiRewardHolderGiftbox.SetShowRewardAsGiftbox(mission, isShown: true);
        uiRewardHolderGiftbox.SetRewards(rewards);
        uiRewardHolderRewards.SetRewards(rewards);
        // The fixed size is set again for small rewards, since the mission shown before may have
        // left the cells at an automatic size.
        if (rewards.ContainedRewards.Count > MostItemsAtFullSize) uiRewardHolderRewards.SetRewardGridCellSizesAutomatically();
        else (uiRewardHolderRewards.CellSize, uiRewardHolderRewards.CellSpacing) = (new Vector2(70), new Vector2(10, 0));
        ShowStepsLeft();
    }

    /// <summary>
    /// Without steps left the text names the grand prize. After a movement this can only happen on
    /// the last mission, because the loop has moved past the others.
    /// </summary>
    private void ShowStepsLeft() => textNextRewardInSteps.Value =
        StepsLeft > 0 ? LocalizationManager.TrailNextRewardInX($"{StepsLeft}") : LocalizationManager.TrailGameGrandPrize();
}
