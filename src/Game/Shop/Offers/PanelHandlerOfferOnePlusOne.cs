using Bistro.Engine;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.Shop;

/// <summary>A popup that sells one pack and gives a second one for free.</summary>
public sealed class PanelHandlerOfferOnePlusOne : PanelHandlerOffer
{
    private readonly UIRewardBackground first = Grid(), second = Grid();
    private readonly Text nameOfSecond = OfferFrame.Label("SecondName", 112, 30);
    private readonly Text textInfo = OfferFrame.Label("Info", -250, 32), textAvailable = OfferFrame.Label("Available", 186, 26);
    private readonly Sticker bestValue = new() { Name = "BestValue", Position = new(-216, -470) };
    private readonly PriceButton buyButton = new() { Position = new(0, 274), Size = new(380, 116) };
    private readonly TimeLeft timer = new() { Anchor = Place.Bottom };
    private OfferFrame frame = null!;

    public override void ShowPanel(float delay) => base.ShowPanel(delay: 0);

    protected override void Fill()
    {
        var design = Design<DesignConfigOnePlusOne>().GetCurrentDesignConfig();
        frame.Show(design.Look, OfferTitle);
        Fill(first, Offer.Rewards);
        Fill(second, Offer.ExtraRewards);
        NameSecond(Offer.ExtraRewards.ContainedRewards);
        buyButton.ShowPrice(Offer);
        (textInfo.Value, bestValue.Words) =
            (LocalizationManager.PopupOnePlusManyPromotionTitle("1"), LocalizationManager.PopupOfferBody("best_value"));
        bestValue.IsActive = design.BestValueCondition;
        textAvailable.Value = AvailableText;
        timer.Countdown = Offer.CountdownData;
    }

    protected override SceneObject CreatePanel() => frame = new("Offer", 750, HidePanel)
    {
        Content =
        {
            Children =
            {
                OfferFrame.Tray(new(-144, -28), new(240, 370), first), OfferFrame.Tray(new(144, -28), new(240, 370), second),
                new Title { Value = "+", Position = new(0, -36), Size = new(130), FontSize = 120 },
                nameOfSecond, textInfo, bestValue, textAvailable, buyButton, timer,
            },
        },
    };

    /// <summary>Shows the name of a mini-game that comes free with the offer. A small picture wouldn't explain it.</summary>
    private void NameSecond(List<RewardDataObject> rewards)
    {
        nameOfSecond.IsActive = rewards is [{ Name: "shell_game" or "eagle_game" }];
        if (!nameOfSecond.IsActive) return;
        second.CellSize = new(210);
        nameOfSecond.Value = LocalizationManager.RewardTitle(rewards[0].Name!);
        (nameOfSecond.Position, nameOfSecond.Size) = (new(144, 112), new(224, 46));
    }

    private static UIRewardBackground Grid() => new() { Size = new(220, 340) };

    private static void Fill(UIRewardBackground grid, RewardData rewards)
    {
        grid.ColumnCount = rewards.ContainedRewards.Count > 2 ? 2 : 1;
        (grid.CellSize, grid.CellSpacing) = (new(grid.ColumnCount > 1 ? 94 : 140), new(grid.ColumnCount > 1 ? 16 : 30));
        OfferFrame.Fill(grid, rewards);
    }
}
