/*
 * Lays out both looks of the album popup in one tree, an open book and a closed one. CreatePanel
 * only assembles the parts and hands the arrows and close buttons their actions.
 * InstantiateAlbumItems later fills the parts and activates one of the two books.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.Cards;

public sealed partial class PanelHandlerCardCollectionSeasonal
{
    /// <summary>
    /// ShowRecipes moves the one list between these two places, the first for a running season and
    /// the second for an expired one.
    /// </summary>
    private static readonly Vector2 ListOnPage = new(12, 186), ListBelowCover = new(0, 300);

    private readonly Picture wallpaper = Cookbook.Wallpaper();
    private readonly Title cookbookTitle = new() { Position = new(0, -440), Size = new(490, 84), FontSize = 52, Arch = 12 };

    private readonly Text endsText = new()
    {
        Name = "Ends", Position = new(0, -372), Size = new(480, 40), FontSize = 28, Style = CardScreenParts.Ink,
    };

    private readonly UIProgressBarController progress = new() { Object = { Position = new(-6, -236), Size = new(400, 54) } };
    private readonly Scroll panelContentCardDecks = new() { Size = new(560, 640), Scale = new(0.94f) };
    private readonly SceneObject cookbookPanelInactive = new() { Name = "ClosedBook" };
    private readonly Title closedTitle = new() { Position = new(-30, -540), Size = new(500, 84), FontSize = 52 };
    private readonly Picture closedCover = new() { Position = new(0, -260), Size = new(440), IsGray = true };
    /// <summary>
    /// Made in CreatePanel, because a field initializer can't refer to this object's methods.
    /// ShowPanel uses it, so CreatePanel must have run by then.
    /// </summary>
    private Cookbook cookbookPanelActive = null!;

    protected override bool FadeAnimation => true;
    protected override float ScaleUpStartScaleSize => 0.9f;

    protected override SceneObject CreatePanel()
    {
        var column = (Column)panelContentCardDecks.Content;
        (column.Spacing, column.Padding) = (22, new Vector2(0, 14));
        cookbookPanelActive = new Cookbook(OnButtonClickedPreviousAlbum, OnButtonClickedNextAlbum, HidePanel) { Name = "OpenBook" };
        cookbookPanelActive.Page.Children.Add(cookbookTitle, endsText, progress, new Text
        {
            Value = LocalizationManager.CardsGrandPrize(), Position = new(0, -300), Size = new(440, 36), FontSize = 26, MaxLines = 1,
            Style = TextStyle.Plain(PaletteColors.GoldEdge, isBold: true),
        });
        cookbookPanelInactive.Children.Add(closedCover, closedTitle, new CrossButton { Position = new(274, -528), Clicked = HidePanel });
        // The list is a sibling of the two books, not a child of either, so switching one book off
        // leaves it visible.
        return new Group
        {
            RelativeSize = Vector2.One, Children = { wallpaper, cookbookPanelActive, cookbookPanelInactive, panelContentCardDecks },
        };
    }
}
