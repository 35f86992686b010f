using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.Cards;

public sealed partial class PanelHandlerCardCollection
{
    private readonly Text cardDeckInfo00 = new() { Name = "DeckTotal" }, cardDeckInfo01 = new() { Name = "CardTotal" };
    private readonly Column albumColumn = new() { FitsChildren = true, Size = new(DeckShelf.Width, 0), Spacing = 10, Padding = new(0, 12) };
    private readonly Scroll scroll = new() { Name = "Collection", RelativeSize = Vector2.One, Size = new(-6, -6), Radius = 20 };

    protected override SceneObject CreatePanel()
    {
        PanelPostOpenEvent += OfferJoker;
        scroll.Content.Children.Add(albumColumn);
        return new PopupFrame
        {
            Title = LocalizationManager.CardsTitle(), Closed = HidePanel, Position = new(0, 92), Size = new(604, 1124),
            Content =
            {
                Children =
                {
                    new PushButton
                    {
                        Name = "CardsInfo", Text = "?", Color = ButtonColor.Blue, Position = new(-248, -506), Size = new(62, 68),
                        Clicked = OnButtonClickedCardCollectionInfo,
                    },
                    Total(cardDeckInfo00, "CardsStep2", -92),
                    Total(cardDeckInfo01, "MenuCards", 136),
                    CardScreenParts.Well(new(0, -16), new(574, 884), scroll),
                    new PushButton
                    {
                        Name = "Chests", Text = LocalizationManager.CardsChests(), Icon = "Rewards_chest", FontSize = 30,
                        Position = new(-164, 486), Size = new(236, 92), Clicked = OnButtonClickedCardCollectionShop,
                    },
                    new PushButton
                    {
                        Name = "StarShop", Text = LocalizationManager.StarShopTitle(), Icon = "cards/CardStar", FontSize = 30,
                        Color = ButtonColor.Blue, Position = new(124, 486), Size = new(316, 92),
                        Clicked = OnButtonClickedCardCollectionTrade,
                    },
                },
            },
        };
    }

    private static Panel Total(Text figure, string picture, float x)
    {
        (figure.Position, figure.Size, figure.FontSize) = (new Vector2(24, -2), new Vector2(118, 44), 32);
        (figure.MaxLines, figure.Style) = (1, PanelColor.Night.TextStyle);
        return new Panel
        {
            Color = PanelColor.Night, Position = new(x, -506), Size = new(190, 56), EdgeDepth = 4, HasShadow = false,
            Children = { new Picture { Source = picture, Anchor = Place.Left, Position = new(16, -2), Size = new(78) }, figure },
        };
    }
}
