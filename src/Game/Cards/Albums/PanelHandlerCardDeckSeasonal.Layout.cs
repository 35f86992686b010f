/*
 * Lays out one recipe page: name, dish, ingredient lines, card grid, prize and a page-turn
 * animation on top of the shared Cookbook. CreatePanel makes a fixed number of ingredient lines
 * once, while the cards are left to InstantiateCardDeckItems, which adds them as a deck needs
 * them.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.Cards;

public sealed partial class PanelHandlerCardDeckSeasonal
{
    private readonly Picture wallpaper = Cookbook.Wallpaper();

    private readonly Title textRecipeName = new()
    {
        Name = "RecipeName", Position = new(0, -452), Size = new(490, 84), FontSize = 56, Arch = 12,
    };

    private readonly Picture imageCurrentRecipe = new() { Position = new(-116, -240), Size = new(290) };

    /// <summary>
    /// Four cells of 126 with three gaps of 4 take 516 of the 540 in width. Two rows take 172 + 26
    /// + 172 = 370 of the 400 in height, so a third wouldn't fit.
    /// </summary>
    private readonly Grid panelContentCards = new()
    {
        Position = new(0, 146), Size = new(540, 400), Columns = 4, CellSize = new(126, 172), Spacing = 4, RowSpacing = 26,
    };

    private readonly DeckPrizeLine prize = new() { Position = new(0, 424) };

    /// <summary>
    /// Inactive except during a turn. TurnPage also reads this state to ignore further clicks.
    /// </summary>
    private readonly Skeleton turningPage = new("PageTurn")
    {
        Name = "TurningPage", Position = new(-12, -6), Size = new(600, 1070), IsActive = false,
    };

    private readonly List<Text> textIngredientNames = [];
    private Cookbook book = null!;

    /// <summary>Whether the page grows when it opens. It doesn't, because it lies exactly on the page of the album.</summary>
    protected override bool ScaleAnimation => false;
    protected override bool FadeAnimation => true;

    protected override SceneObject CreatePanel()
    {
        book = new Cookbook(OnButtonClickedPreviousDeck, OnButtonClickedNextDeck, HidePanel);
        for (int i = 0; i < CollectibleCardsDeckConfig.CardsInAlbumDeck; i++)
        {
            // Lines start at y = -372 and follow every 40, so the third is at 2 * 40 - 372 = -292.
            textIngredientNames.Add(new Text
            {
                Position = new(154, i * 40 - 372), Size = new(210, 36), FontSize = 26, MaxLines = 1, Align = Place.Left,
                Style = CardScreenParts.Ink,
            });
            book.Page.Children.Add(textIngredientNames[i]);
        }
        book.Page.Children.Add(textRecipeName, imageCurrentRecipe, panelContentCards, prize, turningPage);
        return new Group { RelativeSize = Vector2.One, Children = { wallpaper, book } };
    }
}
