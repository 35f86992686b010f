using Bistro.Engine;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;

namespace Bistro.Game.Shop;

public sealed partial class PanelHandlerChestSelection
{
    private readonly PopupFrame frame = new() { Name = "ChestSelection", Size = new(560, 720), Position = new(0, -20) };
    private readonly Picture header = new() { Position = new(0, -160), Size = new(520, 360) };
    private readonly Skeleton chest = new("Chest") { Position = new(0, -150), Size = new(290), Animation = "Loop" };
    private readonly Row firstCardStars = Stars(), secondCardStars = Stars();
    private readonly Text textChestAmount = new()
    {
        Name = "ChestAmount", Position = new(0, -4), Size = new(150, 84), FontSize = 60, Style = PanelColor.Night.TextStyle,
    };
    private readonly Text textCardAmount = new()
    {
        Name = "CardAmount", FontSize = 52, FitsText = true, Style = ButtonColor.Blue.TextStyle,
    };
    private readonly Text textCardAmountBoosted = new()
    {
        Name = "BoostedCardAmount", FontSize = 64, FitsText = true, Style = Title.Golden,
    };
    private readonly Panel normalTextRedLine = ShopParts.StrikeLine();
    private readonly Picture cardsBoomIcon = new() { Source = RewardPictures.Of("cards_boom"), Size = new(84) };
    private readonly PriceTag price = new() { FontSize = 44, Position = new(0, -7), Size = new(380, 70) };
    private readonly PushButton buyButton = new()
    {
        Name = "BuyChest", Costs = true, Anchor = Place.Bottom, Position = new(0, 82), Size = new(420, 112),
    };

    protected override SceneObject CreatePanel()
    {
        frame.Closed = HidePanel;
        textCardAmount.Children.Add(normalTextRedLine);
        frame.Content.Children.Add(
            header, ExampleCard(-1, firstCardStars), ExampleCard(1, secondCardStars), chest,
            new Row
            {
                Position = new(0, 96), Size = new(500, 110), Spacing = 16,
                Children =
                {
                    new Picture { Source = RewardPictures.Of("card"), Size = new(100) }, textCardAmount, textCardAmountBoosted,
                    cardsBoomIcon,
                },
            },
            new Row
            {
                Position = new(0, 240), Size = new(500, 110), Spacing = 18,
                Children =
                {
                    new PushButton
                    {
                        Name = "Fewer", Text = "–", Color = ButtonColor.Blue, Size = new(104), FontSize = 64, Clicked = DecreaseChestAmount,
                    },
                    new Panel { Color = PanelColor.Night, Size = new(180, 100), EdgeDepth = 6, Children = { textChestAmount } },
                    new PushButton
                    {
                        Name = "More", Text = "+", Color = ButtonColor.Blue, Size = new(104), FontSize = 64, Clicked = IncrementChestAmount,
                    },
                },
            });
        buyButton.Clicked = BuyChest;
        buyButton.Children.Add(price);
        frame.Children.Add(buyButton);
        return frame;
    }

    private static Picture ExampleCard(int side, Row stars) => new()
    {
        Source = "shop/ExampleCard", Position = new(side * 178, -190), Size = new(124, 168), Rotation = side * 12, Children = { stars },
    };

    private static Row Stars()
    {
        var row = new Row { Anchor = Place.Top, Position = new(0, 4), Size = new(140, 36), Spacing = -9 };
        for (int i = 0; i < 5; i++) row.Children.Add(new Picture { Source = "cards/CardStar", Size = new(36) });
        return row;
    }
}
