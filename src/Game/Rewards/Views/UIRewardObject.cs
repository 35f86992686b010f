using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.Rewards;

/// <summary>A reward in a grid. A tap explains it, unless the grid has set another action.</summary>
public sealed class UIRewardObject : RewardObject
{
    /// <summary>The width of the plate behind a reward, as a share of the cell's width.</summary>
    public const float PlateWidth = 1.32f;

    private readonly Picture infoButton = new() { Name = "Info", Source = "Info", RelativeSize = new(0.32f), Anchor = new(0.88f, 0.14f) };
    private readonly Panel background = new()
    {
        Color = PanelColor.Plum, RelativeSize = new(PlateWidth, 1.16f), Anchor = new(0.5f, 0.55f), EdgeDepth = 5, Radius = 16,
        HasShadow = false, HasHighlight = false,
    };

    private bool showsInfoButton = true, isClickable = true;
    private Action? overriddenClickAction;

    public UIRewardObject() : base(new Button())
    {
        Children.Add(background, infoButton);
        Children.Move(background, 0);
    }

    public bool ShouldEnableHalo { get; set; } = true;

    /// <summary>Whether the reward has a plate behind it, as in the panels that explain rewards.</summary>
    public bool IsContentPanelReward { get; set; }

    private bool CanBeExplained =>
        RewardName is "chest" or "skin" || RewardRules.IsBooster(RewardName) || RewardRules.IsMiniGame(RewardName);

    public override void SetReward(RewardLook look, RewardDataObject reward, string haloSkinName = "White")
    {
        base.SetReward(look, reward, haloSkinName);
        ToggleInfoButtonVisibilityAndApplyChanges(showsInfoButton, isClickable);
        ToggleHalo(ShouldEnableHalo);
        background.IsActive = IsContentPanelReward;
        DisableTick();
    }

    /// <summary>Sets what happens at a tap. The action replaces the explanation. Applies to the rewards that are set afterwards.</summary>
    public void SetClickabilityParameters(bool isVisible, bool isClickable, Action? action = null) =>
        (showsInfoButton, this.isClickable, overriddenClickAction) = (isVisible, isClickable, action);

    public void ToggleInfoButtonVisibilityAndApplyChanges(bool isVisible, bool isClickable)
    {
        (showsInfoButton, this.isClickable) = (isVisible, isClickable);
        infoButton.IsActive = isVisible && isClickable && CanBeExplained;
        // A tap on a reward without explanation goes to whatever is below it.
        Button.IsTouchable = isClickable && (CanBeExplained || overriddenClickAction != null);
    }

    public void DisableTick() => Tick.IsActive = false;

    public void SetCustomText(string text) => RewardText.Value = text;

    /// <summary>Counts the reward's amount up from 0.</summary>
    public void ScrambleRewardText(float seconds) =>
        RewardText.Count(0, Reward.Value, seconds, value => RewardText.Value = value.ToKMB()).Ease(Ease.OutQuad);

    public void FadeToReward(float alpha, float seconds, float delay) => Figure.FadeTo(alpha, seconds).Delay(delay);

    public void SetGiftBoxSkin(int skinNumber) => Figure.Show(RewardLook.GiftBox(skinNumber));

    /// <summary>Opens a gift box, which then stays open. Other rewards only stop reacting to taps.</summary>
    public void OpenChest()
    {
        ToggleInfoButtonVisibilityAndApplyChanges(false, false);
        if (RewardName == "GiftBox") Figure.Play("Open_Loop");
    }

    public void ChestClicked()
    {
        if (!isClickable) return;
        if (overriddenClickAction != null) overriddenClickAction();
        else ContentPanel?.OnRewardClicked(RewardName, Reward.Value, this);
    }

    protected override void OnTap() => ChestClicked();
}
