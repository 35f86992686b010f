using Bistro.Engine;
using Bistro.Game.Rewards;
using Bistro.Wire;

namespace Bistro.Game.Ui;

/// <summary>A reward on a progress bar, with the number of points or days that leads to it.</summary>
public sealed class ProgressBarMilestoneObject : SceneObject
{
    public ProgressBarMilestoneObject()
    {
        Anchor = Place.Left;
        Children.Add(UIRewardBackground, MilestoneTexts, MilestoneChecks);
    }

    public UIRewardBackground UIRewardBackground { get; } = new() { Size = new(76) };
    public Picture MilestoneChecks { get; } = new() { Source = "Check", Position = new(24, 12), Size = new(44), IsActive = false };
    public Text MilestoneTexts { get; } = new()
    {
        Position = new(0, 56), Size = new(90, 32), FontSize = 24, MaxLines = 1, Style = PanelColor.Night.TextStyle,
    };

    public bool ShowAsGiftBox { get; set; }

    public void SetRewards(RewardData rewards)
    {
        UIRewardBackground.ShowAsGiftBox = ShowAsGiftBox;
        UIRewardBackground.SetRewards(rewards);
        UIRewardBackground.SetRewardGridCellSizesAutomatically();
    }

    public void OpenChest() => UIRewardBackground.OpenChest();

    public void ToggleProgressBarRewardsInfoButtonVisibilityAndClickability(bool isVisible, bool isClickable) =>
        UIRewardBackground.ToggleInfoButtonVisibilityAndClickability(isVisible, isClickable);

    /// <summary>Sets whether a light shines behind the reward. This counts only from the next SetRewards on.</summary>
    public void ToggleHaloVisibility(bool isVisible) => UIRewardBackground.ShouldEnableHalo = isVisible;

    public void SetCustomGiftBoxSkin(int skin) => UIRewardBackground.SetGiftBoxSkinIndex(skin);
}
