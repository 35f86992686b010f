using Bistro.Engine;

namespace Bistro.Tests.Engine;

/// <summary>Tests objects and components that change the tree of the scene while the engine is walking through it.</summary>
public sealed class LifecycleTests : IDisposable
{
    private readonly TestGame game = new();
    private readonly List<string> calls = [];

    public void Dispose() => game.Dispose();

    [Fact]
    public void WhatSwitchesItselfOffWhileItWakesIsNeverEnabled()
    {
        game.Put(new Actor(calls, "component") { Wakes = actor => actor.Enabled = false });
        game.Put(new Actor(calls, "object") { Wakes = actor => actor.Object.IsActive = false });
        game.Advance(0.1);
        Assert.Equal(["component awake", "object awake"], calls);
    }

    [Fact]
    public void NobodyIsOverlookedWhileSiblingsChangeTheirOrderOrVanish()
    {
        game.Show(new SceneObject
        {
            Children =
            {
                new Actor(calls, "front") { Enables = actor => actor.Object.BringToFront() },
                new Actor(calls, "gone") { Enables = actor => actor.Object.Destroy() },
                new Actor(calls, "last"),
            },
        });
        Assert.Equal(["front awake", "front on", "gone awake", "gone on", "gone off", "gone destroyed", "last awake", "last on"], calls);
    }

    [Fact]
    public void AnObjectIsDestroyedOnceWhoeverAsksForItMeanwhile()
    {
        var parent = new SceneObject();
        var (second, third) = (new Actor(calls, "second"), new Actor(calls, "third"));
        var first = new Actor(calls, "first")
        {
            Disables = actor =>
            {
                foreach (var target in new[] { second.Object, third.Object, parent, actor.Object }) target.Destroy();
            },
        };
        parent.Children.Add(first, second, third);
        game.Show(parent);
        calls.Clear();

        parent.Destroy();
        Assert.Equal(["first off", "second off", "second destroyed", "third off", "third destroyed", "first destroyed"], calls);
    }

    [Fact]
    public void WhatALayoutPutsElsewhereLivesToo()
    {
        var toast = new Actor(calls, "toast");
        game.Put(new Actor(calls, "screen") { LaysOut = _ => game.Host.Scenes.Persistent.Children.Add(toast) });
        Assert.True(toast.IsLive);
    }

    [Fact]
    public void StartComesBeforeTheFirstLateUpdate()
    {
        var late = new Actor(calls, "late");
        game.Put(new Actor(calls, "maker")).Invoke(() => game.Put(late), 0.01f);
        calls.Clear();
        game.Advance(0.05);
        Assert.Equal(["late awake", "late on", "late start", "late frame"], calls.Where(call => call.StartsWith("late")).Take(4));
    }

    /// <summary>
    /// A large scene that is loaded below a screen is built and started over several frames. In a single frame, it
    /// would make the screen above it stand still.
    /// </summary>
    [Fact]
    public void ALargeSceneThatComesBelowAScreenTakesSeveralFrames()
    {
        game.Host.WorksInBackground = true;
        game.Host.Scenes.Define("Below", () => new() { Children = { Slow("left"), Slow("right") } });
        game.Put(new Actor(calls, "cover"));
        game.Host.Frame(0);
        calls.Clear();

        var load = game.Host.Scenes.Load("Below", SceneMode.Below);
        while (!calls.Contains("right frame")) game.Host.Frame(0);
        Assert.True(load.IsDone);
        Assert.Equal(
            [
                "left laid out", "cover frame", "right laid out", "cover frame",
                "left awake", "left on", "right awake", "right on", "cover frame",
                "left start", "right start", "cover frame", "left frame", "right frame",
            ],
            calls);
    }

    [Fact]
    public void ASceneThatIsClosedWhileItComesInNeverWakes()
    {
        game.Host.WorksInBackground = true;
        game.Host.Scenes.Define("Below", () => new() { Children = { Slow("left"), Slow("right") } });
        var load = game.Host.Scenes.Load("Below", SceneMode.Below);
        game.Host.Frame(0);
        game.Host.Scenes.Unload("Below");
        for (int frame = 0; frame < 3; frame++) game.Host.Frame(0);
        Assert.Equal(["left laid out", "right laid out"], calls);
        Assert.False(load.IsDone);
    }

    /// <summary>
    /// Work that is spread over several frames fails in a later one. This must be reported too, because whatever covers a scene that is
    /// loading would otherwise wait for ever.
    /// </summary>
    [Fact]
    public void WhatFailsInALaterFrameIsToldToo()
    {
        game.Host.WorksInBackground = true;
        game.Host.RunInSteps(
            [
                () => Thread.Sleep(2 * BackgroundWork.LongestSteps),
                () => throw new NotSupportedException(),
                () => calls.Add("next step"),
            ],
            failed: () => calls.Add("failed"));
        Assert.Empty(calls);
        game.Host.Frame(0);
        Assert.Equal(["failed"], calls);
        Assert.IsType<NotSupportedException>(Assert.Single(game.TakeFailures()));
    }

    private Actor Slow(string name) => new(calls, name)
    {
        LaysOut = _ =>
        {
            Thread.Sleep(2 * BackgroundWork.LongestSteps);
            calls.Add($"{name} laid out");
        },
    };

    [Fact]
    public void AnObjectHasOneParentAndADestroyedOneTakesNoChildren()
    {
        var (child, first, second) = (new SceneObject(), new SceneObject(), new SceneObject());
        first.Children.Add(child);
        Assert.Throws<InvalidOperationException>(() => second.Children.Add(child));
        Assert.Empty(second.Children);

        second.Destroy();
        Assert.Throws<ObjectDisposedException>(() => second.Children.Add(new SceneObject()));
    }

    private sealed class Actor(List<string> calls, string name) : Component
    {
        public Action<Actor>? LaysOut { get; init; }
        public Action<Actor>? Wakes { get; init; }
        public Action<Actor>? Enables { get; init; }
        public Action<Actor>? Disables { get; init; }

        protected override void Layout() => LaysOut?.Invoke(this);
        protected override void Awake() => Tell("awake", Wakes);
        protected override void OnEnable() => Tell("on", Enables);
        protected override void Start() => Tell("start");
        protected override void LateUpdate() => Tell("frame");
        protected override void OnDisable() => Tell("off", Disables);
        protected override void OnDestroy() => Tell("destroyed");

        private void Tell(string what, Action<Actor>? reaction = null)
        {
            calls.Add($"{name} {what}");
            reaction?.Invoke(this);
        }
    }
}
