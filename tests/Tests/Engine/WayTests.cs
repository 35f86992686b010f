using System.Numerics;
using Bistro.Engine;

namespace Bistro.Tests.Engine;

public sealed class WayTests : IDisposable
{
    private readonly TestGame game = new();
    private readonly SceneObject thing;

    public WayTests() => thing = game.Show(new SceneObject());

    public void Dispose() => game.Dispose();

    [Fact]
    public void AYoyoSequenceRunsBackAndCallsOnlyOnItsWayOut()
    {
        int calls = 0;
        thing.NewSequence().Append(thing.MoveTo(new(100, 0), 1)).AppendCall(() => calls++).Append(thing.MoveTo(new(100, 100), 1))
            .Loop(3, LoopKind.Yoyo);
        game.Advance(0.5);
        foreach (var expected in (Vector2[])[new(100, 50), new(100, 50), new(50, 0), new(50, 0), new(100, 50), new(100, 100)])
        {
            game.Advance(1);
            AssertNear(expected, thing.Position);
        }
        Assert.Equal(2, calls);
    }

    [Theory]
    [InlineData(false), InlineData(true)]
    public void ASequenceIsCompletedWithOrWithoutItsCalls(bool withCalls)
    {
        bool isCalled = false;
        thing.NewSequence().Append(thing.MoveTo(new(100, 0), 1)).AppendCall(() => isCalled = true).Complete(withCalls);
        Assert.Equal((new Vector2(100, 0), withCalls), (thing.Position, isCalled));
    }

    [Fact]
    public void AShakeEndsWhereItBeganAndATurnTakesTheShortWay()
    {
        (thing.Position, thing.Rotation) = (new(5, 5), 350);
        thing.ShakePosition(new(20), 1);
        thing.TurnTo(10, 1);
        game.Advance(0.1);
        Assert.InRange(Vector2.Distance(thing.Position, new(5, 5)), 15, 21);
        game.Advance(1);
        Assert.Equal((new Vector2(5, 5), 370), (thing.Position, thing.Rotation));
    }

    [Fact]
    public void CurvesGoThroughTheirPointsAndThrowsGoUpwards()
    {
        var smooth = PointPath.Smooth(new(0, 0), new(100, 50), new(200, 0));
        AssertNear(new(100, 50), smooth.PointAt(0.5f));
        AssertNear(new(200, 0), smooth.PointAt(1));

        var goal = game.Show(new SceneObject { Position = YUp.World(2, 0) });
        AssertNear(YUp.OnCanvas(1, 1), PointPath.GenerateParabolicPath(thing, goal, height: 2).PointAt(0.5f));
        AssertNear(YUp.OnCanvas(1, -1), PointPath.GenerateParabolicPath(thing, goal, height: 2, facing: -1).PointAt(0.5f));
    }

    [Theory]
    [InlineData(40, 0, 0.1, "")]
    [InlineData(60, 0, 0.35, "")]
    [InlineData(-60, -60, 0.2, "left up ")]
    [InlineData(60, 60, 0.2, "right down ")]
    public void OnlyQuickAndLongStrokesAreSwipes(float x, float y, double seconds, string expected)
    {
        string told = "";
        game.Put(new SwipeDetector
        {
            OnSwipeLeft = () => told += "left ", OnSwipeRight = () => told += "right ",
            OnSwipeUp = () => told += "up ", OnSwipeDown = () => told += "down ",
        });
        game.Drag(new(300, 300), new(300 + x, 300 + y), seconds);
        Assert.Equal(expected, told);
    }

    [Fact]
    public void AHoldRepeatsUntilItIsLetGo()
    {
        (bool isHeld, int times, int ends) = (true, 0, 0);
        game.Put(new CustomHoldingInteraction
        {
            IsHeld = () => isHeld, Duration = 0.5f, DelayBetweenPerformed = 0.2f, Performed = () => times++, Canceled = () => ends++,
        });
        game.Advance(1);
        isHeld = false;
        game.Advance(1);
        Assert.Equal((3, 1), (times, ends));
    }

    [Fact]
    public void ASceneOrWorkThatFailsSaysSo()
    {
        var told = new List<string>();
        game.Host.Scenes.Define("Broken", () => throw new InvalidOperationException());
        game.Host.Scenes.Load("Broken").Then(() => told.Add("loaded"), () => told.Add("no scene"));
        var owner = game.Put(new SwipeDetector());
        owner.RunBeside(() => "done", told.Add);
        owner.RunBeside<string>(() => throw new InvalidOperationException(), told.Add, () => told.Add("no result"));
        game.Host.Frame(0.01);
        Assert.Equal(["no scene", "done", "no result"], told);
        Assert.Equal(2, game.TakeFailures().Count);
    }

    private static void AssertNear(Vector2 expected, Vector2 actual) => Assert.True(Vector2.Distance(expected, actual) < 0.5f, $"{actual}");
}
