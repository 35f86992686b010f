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
        var sequence = game.Host.Tweens.Add(new Sequence { Target = target });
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

    private sealed class Walker : Component
    {
        public int Steps { get; set; }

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
