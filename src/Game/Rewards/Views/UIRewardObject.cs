using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.Rewards;

/// <summary>One cell of a reward grid. A tap explains the reward, unless the grid has other plans for it.</summary>
public sealed class UIRewardObject : RewardObject
{
    /// <summary>As a share of the cell's.</summary>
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

    /// <summary>Stands on a plate, as in the pop-outs.</summary>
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

    /// <summary>Holds from the next reward on. With an action, a tap runs that instead of the explanation.</summary>
    public void SetClickabilityParameters(bool isVisible, bool isClickable, Action? action = null) =>
        (showsInfoButton, this.isClickable, overriddenClickAction) = (isVisible, isClickable, action);

    public void ToggleInfoButtonVisibilityAndApplyChanges(bool isVisible, bool isClickable)
    {
        (showsInfoButton, this.isClickable) = (isVisible, isClickable);
        infoButton.IsActive = isVisible && isClickable && CanBeExplained;
        // A reward that has nothing to say leaves the tap to what lies below it.
        Button.IsTouchable = isClickable && (CanBeExplained || overriddenClickAction != null);
    }

    public void DisableTick() => Tick.IsActive = false;

    public void SetCustomText(string text) => RewardText.Value = text;

    /// <summary>Counts the value up from 0.</summary>
    public void ScrambleRewardText(float seconds) =>
        RewardText.Count(0, Reward.Value, seconds, value => RewardText.Value = value.ToKMB()).Ease(Ease.OutQuad);

    public void FadeToReward(float alpha, float seconds, float delay) => Figure.FadeTo(alpha, seconds).Delay(delay);

    public void SetGiftBoxSkin(int skinNumber) => Figure.Show(RewardLook.GiftBox(skinNumber));

    /// <summary>A gift box stands open from here on. Whatever it is, it can't be tapped any more.</summary>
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
