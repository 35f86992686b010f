/*
 * Builds the scene's objects and stacks them in layers. CreateScene fills a walking board and a
 * fast-scroll board, puts both with the sky, the clouds and the steward's board into a mask, and
 * adds the panels outside it. ScrollTo then moves the three boards as one.
 */
using System.Numerics;
using Bistro.Engine;

namespace Bistro.Game.MiniGames;

public sealed partial class VizivUrizController
{
    private const int FlightBaseCount = 10;

    private readonly SceneObject vizivUrizScrollBaseObject = new() { Name = "TrailBoard" }, vizivUrizFastScrollBaseObject = new();
    /// <summary>
    /// Two bases are enough for the whole trail, because CarryPathFrom and TileOf reuse them in
    /// turn.
    /// </summary>
    private readonly VizivUrizBase[] vizivUrizBases = [new(), new()];
    private readonly VizivUrizBase[] vizivUrizBasesForFastScrolling =
        [.. Enumerable.Range(0, FlightBaseCount).Select(_ => new VizivUrizBase())];
    private readonly VizivUrizBase vizivUrizBaseStart = new();
    private readonly VizivUrizBaseEnding vizivUrizBaseEnding = new();
    private readonly Picture initialRoad = new() { Size = new(220, 110), Position = TrailPath.StepPosition(0) + new Vector2(-84, 50) };
    private readonly VizivUrizStewardController steward = new() { Object = { Name = "TrailSteward" } };
    private readonly TrailClouds clouds = new();
    private readonly TrailBanner doubleMoveAnimationText = new() { Name = "DoubleMoveBanner" };
    private readonly VizivUrizConsole console = new();

    /// <summary>Scrolls with the board, but lies over the clouds.</summary>
    private readonly SceneObject stewardsBoard = new();

    /// <summary>What a long flight shows between the bases that it leaves and those that it comes to.</summary>
    private readonly Picture sky = new()
    {
        Source = "trail/TrailSky", Size = GameHost.CanvasSize, Fit = PictureFit.Stretch, IsActive = false,
    };

    protected override void CreateScene()
    {
        Fill(vizivUrizFastScrollBaseObject, vizivUrizBasesForFastScrolling);
        Fill(vizivUrizScrollBaseObject, [vizivUrizBaseStart, .. vizivUrizBases]);
        vizivUrizScrollBaseObject.Children.Add(initialRoad, vizivUrizBaseEnding);
        DisableFastScrollTiles();
        Object.Children.Add(
            new Mask
            {
                RelativeSize = Vector2.One,
                Children = { sky, vizivUrizFastScrollBaseObject, vizivUrizScrollBaseObject, clouds, stewardsBoard },
            },
            new PanelHandlerVizivUrizGrandPrize(), new VizivUrizGameProgressBarController(), console, doubleMoveAnimationText);
        stewardsBoard.Children.Add(steward);
        // The start base and the fast-scroll bases get no reward holders here, as TileOf looks up
        // tiles in vizivUrizBases alone.
        foreach (var tile in vizivUrizBases.SelectMany(section => section.PathTiles)) tile.PrepareRewardHolders();

        static void Fill(SceneObject board, VizivUrizBase[] bases)
        {
            // All backgrounds go in before the first base, so that a background does not cover the
            // tiles of its neighbour.
            foreach (var section in bases) board.Children.Add(section.Background);
            foreach (var section in bases) board.Children.Add(section);
        }
    }

    /// <summary>
    /// The steward sits on a board of his own above the clouds, so it must get the same position or
    /// he would drift off his tile.
    /// </summary>
    private void ScrollTo(Vector2 position) =>
        vizivUrizScrollBaseObject.Position = vizivUrizFastScrollBaseObject.Position = stewardsBoard.Position = position;
}
