using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Localization;
using Bistro.Game.Ui;

namespace Bistro.Game.World;

public sealed partial class PanelHandlerMapView
{
    /// <summary>How far the middle of the first card stands above the map's lower end, in units.</summary>
    private const float FirstCardHeight = 290;

    public LocalizationManager LocalizationManager = null!;

    private readonly MapCell[] mapCells = [new(), new(), new(), new(), new(), new(), new(), new()];
    private readonly MapPin traveller = new() { Anchor = Place.Bottom };
    private readonly Scroll scrollRect = new() { Name = "MapScroll", RelativeSize = Vector2.One, Content = new SceneObject() };
    private readonly TiledPicture backgroundImage = new() { Source = "map/Sea", RelativeSize = Vector2.One, TileSize = new(640, 650) };
    private readonly SceneObject topBar = new() { Anchor = Place.Top, Position = new(0, 56) };

    protected override Vector2? MoveInStartPosition => new(0, GameHost.CanvasSize.Y);
    protected override float MoveEaseAmplitude => 0;
    protected override float MoveInAnimationDuration => 0.3f;

    protected override SceneObject CreatePanel()
    {
        foreach (var cell in mapCells)
        {
            cell.Object.Anchor = Place.Bottom;
            scrollRect.Content.Children.Add(cell);
        }
        scrollRect.Content.Children.Add(traveller);
        scrollRect.Moved = () =>
        {
            backgroundImage.Offset = new Vector2(0, -scrollRect.Offset);
            LayOutCells(all: false);
        };
        topBar.Children.Add(
            new Panel { Color = PanelColor.Plum, Size = new(700, 150), Position = new(0, -20), Radius = 20, IsTouchable = true },
            new Title { Value = LocalizationManager.MapTitle(), Size = new(430, 70), FontSize = 52, Position = new(0, -6) },
            new CrossButton { Name = "CloseMap", Position = new(268, -6), Clicked = HidePanel });
        return new() { Name = "Map", Size = GameHost.CanvasSize, IsOpaque = true, Children = { backgroundImage, scrollRect, topBar } };
    }
}
