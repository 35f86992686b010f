using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.Shop;

/// <summary>
/// One page of the shop's slider. A tap anywhere on it presses its button; a tap on the rewards says what its chest holds.
/// </summary>
public sealed class UIPanelShopSliderPack(string title, string hero) : Component
{
    private const float ContentSeconds = 0.3f;

    public ChestConfig ChestConfig = null!;

    private readonly Picture card = new() { Size = new(540, 390) };
    private readonly UIRewardBackground rewards = new() { Position = new(100, -22), Size = new(300, 170), ShouldEnableHalo = false };
    private readonly Text sliderPackCapText = new()
    {
        Name = "Left", Position = new(-146, 140), Size = new(200, 40), FontSize = 24, MaxLines = 1, Style = PanelColor.Night.TextStyle,
    };
    private readonly Text timerText = new()
    {
        Position = new(0, -3), Size = new(220, 50), FontSize = 38, MaxLines = 1, Style = PanelColor.Night.TextStyle,
    };
    private readonly Panel timerObject = new()
    {
        Name = "NextFreePack", Color = PanelColor.Night, Position = new(100, 128), Size = new(260, 76), EdgeDepth = 6,
    };
    private readonly Text sliderEnergyContentText = ContentLine(-28), sliderCoinContentText = ContentLine(22);
    private readonly Panel sliderContentPanel = new()
    {
        Name = "ChestContent", Position = new(-140, 0), Size = new(226, 136), Radius = 24, EdgeDepth = 8, IsActive = false,
    };
    private PanelHandlerTimer timer = null!;
    private Tween? contentMotion;
    private int chestType;

    public PriceButton Button { get; } = new() { Position = new(100, 128), Size = new(260, 92) };

    public void SetPanelData(string background, string trim, RewardData bundle, string cap)
    {
        card.Source = background;
        card.ShownLayers = trim;
        sliderPackCapText.Value = cap;
        chestType = bundle.GetChestType();
        int count = bundle.ContainedRewards.Count;
        rewards.ColumnCount = count == 4 ? 2 : count;
        (rewards.CellSize, rewards.CellSpacing) =
            count switch { <= 2 => (new Vector2(128), new Vector2(16)), 3 => (new(94), new(6)), _ => (new(82), new(40, 2)) };
        rewards.ToggleInfoButtonVisibilityAndClickability(
            isVisible: true, isClickable: true, bundle.ContainsReward("chest") ? SliderChestClicked : null);
        rewards.SetRewards(bundle);
    }

    /// <summary>Shows a countdown in place of the button on this page of the shop's slider. Null shows the button.</summary>
    public void SetTimer(CountdownData? countdown) =>
        (timer.CountdownData, timerObject.IsActive, Button.IsActive) = (countdown, countdown != null, countdown == null);

    public void SliderChestClicked()
    {
        if (contentMotion is { IsEnded: false }) return;
        if (sliderContentPanel.IsActive)
        {
            contentMotion = sliderContentPanel.ScaleTo(0, ContentSeconds).Ease(Ease.InBack).OnComplete(DeactivateSliderInfoContent);
            return;
        }
        foreach (var line in ChestConfig.GetChest(chestType).Content)
        {
            if (line.Name == "energy")
                sliderEnergyContentText.Value = $"<sprite name=\"Energy\"> {line.MinValue.ToKMB()}-{line.MaxValue.ToKMB()}";
            if (line.Name == "coin") sliderCoinContentText.Value = $"<sprite name=\"Coin\"> {line.MaxValue.ToKMB()}";
        }
        (sliderContentPanel.Scale, sliderContentPanel.IsActive) = (Vector2.Zero, true);
        contentMotion = sliderContentPanel.ScaleTo(1, ContentSeconds).Ease(Ease.OutBack);
    }

    public void DeactivateSliderInfoContent()
    {
        contentMotion?.Kill();
        sliderContentPanel.IsActive = false;
    }

    protected override void Layout()
    {
        (Object.Size, timerObject.IsActive) = (new(550, 400), false);
        timerObject.Children.Add(timerText);
        timerObject.Components.Add(timer = new() { TextCountdown = timerText });
        sliderContentPanel.Children.Add(sliderEnergyContentText, sliderCoinContentText);
        Object.Children.Add(
            new Button { Size = new(520, 370), Clicked = Button.Click, Costs = true },
            card,
            new Title { Value = title, Position = new(0, -142), Size = new(460, 64), FontSize = 48 },
            new Picture { Source = hero, Position = new(-148, 4), Size = new(216) },
            rewards, sliderPackCapText, Button, timerObject, sliderContentPanel);
    }

    private static Text ContentLine(float y) => new()
    {
        Position = new(0, y), Size = new(196, 46), FontSize = 32, MaxLines = 1, Style = ShopParts.OnPaper,
    };
}
