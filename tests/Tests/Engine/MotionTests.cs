using System.Numerics;
using Bistro.Engine;

namespace Bistro.Tests.Engine;

public class MotionTests
{
    [Fact]
    public void ASequenceCallsAndMovesAtItsTimesAndCanBeRestarted()
    {
        using var game = new TestGame();
        var target = game.Show(new SceneObject { Size = new Vector2(10) });
        var calls = new List<string>();
        var sequence = target.NewSequence();
        sequence.Call(0, () => calls.Add("start"))
            .Insert(0.5f, target.MoveTo(new Vector2(100, 0), 0.5f))
            .Call(0.75f, () => calls.Add($"half {target.Position.X:0}"))
            .Keep().OnComplete(() => calls.Add("end"));

        game.Advance(0.4);
        Assert.Equal(0, target.Position.X);
        game.Advance(1);
        Assert.Equal(100, target.Position.X);
        sequence.Restart();
        Assert.Equal(0, target.Position.X);
        game.Advance(1.1);

        Assert.Equal(["start", "half 50", "end", "start", "half 50", "end"], calls);
    }

    [Theory]
    [InlineData(LoopKind.Restart, 1, 100)]
    [InlineData(LoopKind.Yoyo, 2, 0)]
    public void LoopsEndWhereTheyShould(LoopKind kind, int loops, float end)
    {
        using var game = new TestGame();
        var target = game.Show(new SceneObject());
        target.MoveTo(new Vector2(100, 0), 0.2f).Loop(loops, kind);
        game.Advance(1);
        Assert.Equal(end, target.Position.X);
        Assert.Equal(0, game.Host.Tweens.Count);
    }

    [Fact]
    public void RoutinesStopWithTheirObjectAndDelayedCallsOutlastASwitchOff()
    {
        using var game = new TestGame();
        var walker = new Walker();
        game.Show(walker.Object);
        walker.StartRoutine(walker.Walk());
        walker.Invoke(() => walker.Steps += 100, 0.5f);
        game.Advance(0.25);
        walker.Object.IsActive = false;
        game.Advance(1);
        Assert.Equal(103, walker.Steps);
    }

    [Fact]
    public void ARoutineWaitsForTheNextFrameAndStopsWithTheObjectThatItSwitchesOff()
    {
        using var game = new TestGame();
        var walker = game.Put(new Walker());
        walker.Updated = () =>
        {
            walker.Updated = null;
            walker.StartRoutine(Step(() => { }));
            walker.StartRoutine(Step(() => walker.Object.IsActive = false));
        };
        game.Advance(0.01);
        Assert.Equal(2, walker.Steps);
        game.Advance(0.1);
        Assert.Equal(2, walker.Steps);

        IEnumerator<Wait> Step(Action first)
        {
            walker.Steps++;
            first();
            yield return Wait.Frame;
            walker.Steps += 10;
        }
    }

    [Fact]
    public void AMotionAtTheEndOfASequenceArrivesExactly()
    {
        using var game = new TestGame();
        var target = game.Show(new SceneObject());
        const long coins = 123_456_789_012_345;
        for (float at = 0; at < 2; at += 0.1f)
        {
            (long shown, bool isCounted) = (0, false);
            target.NewSequence()
                .Insert(at, target.Count(0, coins, 0.7f, value => shown = value).OnComplete(() => isCounted = true));
            game.Advance(at + 0.75);
            Assert.Equal((coins, true), (shown, isCounted));
        }
    }

    [Fact]
    public void AFailingStepDoesntStopTheSequence()
    {
        using var game = new TestGame();
        var target = game.Show(new SceneObject());
        var calls = new List<string>();
        target.NewSequence()
            .Call(0.1f, () => throw new InvalidOperationException("call"))
            .Call(0.1f, () => calls.Add("call"))
            .Insert(0.1f, target.Animate(0.1f, _ => throw new InvalidOperationException("motion")))
            .Call(0.3f, () => calls.Add("last"))
            .OnComplete(() => calls.Add("end"));
        for (int i = 0; i < 30; i++) game.Host.Frame(1 / 60.0);

        Assert.Equal(["call", "motion"], game.TakeFailures().Select(failure => failure.Message));
        Assert.Equal(["call", "last", "end"], calls);
    }

    [Fact]
    public void AMotionEndsWithItsObjectAlsoInsideASequence()
    {
        using var game = new TestGame();
        var (owner, guest) = (game.Show(new SceneObject()), game.Show(new SceneObject()));
        (int steps, bool isCompleted, bool isEnded) = (0, false, false);
        var step = guest.Animate(0.5f, _ => steps++).OnComplete(() => isCompleted = true);
        owner.NewSequence().Insert(0, step).OnComplete(() => isEnded = true);
        game.Advance(0.1);
        guest.Destroy();
        int stepsBefore = steps;
        game.Advance(1);
        Assert.Equal((stepsBefore, false, true), (steps, isCompleted, isEnded));
    }

    [Fact]
    public void ASequenceInASequenceLoopsAndStopsWithIt()
    {
        using var game = new TestGame();
        var target = game.Show(new SceneObject());
        var calls = new List<string>();
        var inner = target.NewSequence().Call(0, () => calls.Add("a")).Call(0.1f, () => calls.Add("b"));
        var outer = target.NewSequence().Insert(0.1f, inner.Loop(2));
        outer.Loop().OnUpdate(() =>
        {
            if (calls.Count >= 5) outer.Kill();
        });
        game.Advance(3);
        Assert.Equal(["a", "b", "a", "b", "a"], calls);
        Assert.Equal(0, game.Host.Tweens.Count);
    }

    private sealed class Walker : Component
    {
        public int Steps { get; set; }
        public Action? Updated { get; set; }

        protected override void Update() => Updated?.Invoke();

        public IEnumerator<Wait> Walk()
        {
            while (true)
            {
                Steps++;
                yield return Wait.Seconds(0.1f);
            }
        }
    }
}
