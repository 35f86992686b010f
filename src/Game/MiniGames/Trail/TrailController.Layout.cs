using System.Numerics;
using Bistro.Engine;

namespace Bistro.Game.MiniGames;

public sealed partial class TrailController
{
    private const int FlightBaseCount = 10;

    private readonly SceneObject trailScrollBaseObject = new() { Name = "TrailBoard" }, trailFastScrollBaseObject = new();
    private readonly TrailBase[] trailBases = [new(), new()];
    private readonly TrailBase[] trailBasesForFastScrolling =
        [.. Enumerable.Range(0, FlightBaseCount).Select(_ => new TrailBase())];
    private readonly TrailBase trailBaseStart = new();
    private readonly TrailBaseEnding trailBaseEnding = new();
    private readonly Picture initialRoad = new() { Size = new(220, 110), Position = TrailPath.StepPosition(0) + new Vector2(-84, 50) };
    private readonly TrailStewardController steward = new() { Object = { Name = "TrailSteward" } };
    private readonly TrailClouds clouds = new();
    private readonly TrailBanner doubleMoveAnimationText = new() { Name = "DoubleMoveBanner" };
    private readonly TrailConsole console = new();

    /// <summary>Holds the steward. It moves with the board, but is drawn in front of the clouds.</summary>
    private readonly SceneObject stewardsBoard = new();

    /// <summary>The sky, which is seen in the middle of a long flight, where the board has no sections.</summary>
    private readonly Picture sky = new()
    {
        Source = "trail/TrailSky", Size = GameHost.CanvasSize, Fit = PictureFit.Stretch, IsActive = false,
    };

    protected override void CreateScene()
    {
        Fill(trailFastScrollBaseObject, trailBasesForFastScrolling);
        Fill(trailScrollBaseObject, [trailBaseStart, .. trailBases]);
        trailScrollBaseObject.Children.Add(initialRoad, trailBaseEnding);
        DisableFastScrollTiles();
        Object.Children.Add(
            new Mask
            {
                RelativeSize = Vector2.One,
                Children = { sky, trailFastScrollBaseObject, trailScrollBaseObject, clouds, stewardsBoard },
            },
            new PanelHandlerTrailGrandPrize(), new TrailGameProgressBarController(), console, doubleMoveAnimationText);
        stewardsBoard.Children.Add(steward);
        foreach (var tile in trailBases.SelectMany(section => section.PathTiles)) tile.PrepareRewardHolders();

        static void Fill(SceneObject board, TrailBase[] bases)
        {
            foreach (var section in bases) board.Children.Add(section.Background);
            foreach (var section in bases) board.Children.Add(section);
        }
    }

    private void ScrollTo(Vector2 position) =>
        trailScrollBaseObject.Position = trailFastScrollBaseObject.Position = stewardsBoard.Position = position;
}
