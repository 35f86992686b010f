using System.Numerics;
using Bistro.Engine;

namespace Bistro.Tests.Engine;

public class ComponentTests
{
    [Fact]
    public void CallbacksComeInOrderAndLayoutComesFirst()
    {
        using var game = new TestGame();
        var recorder = new Recorder();
        game.Show(recorder.Object);
        game.Advance(0.03);
        recorder.Object.IsActive = false;
        game.Advance(0.02);
        recorder.Object.IsActive = true;
        recorder.Object.Destroy();

        Assert.Equal("Layout Child.Layout Awake OnEnable Child.Awake Start Update Update OnDisable OnEnable OnDisable OnDestroy",
            string.Join(" ", recorder.Calls));
        Assert.True(recorder.IsDestroyed);
    }

    [Fact]
    public void EventsAreHeardWhileEnabledAndNewestFirst()
    {
        using var game = new TestGame();
        var calls = new List<string>();
        var first = new Hearer { Called = () => calls.Add("first") };
        var second = new Hearer { Called = () => calls.Add("second") };
        game.Show(first.Object);
        game.Show(second.Object);

        game.Raise("Bell");
        first.Enabled = false;
        game.Raise("Bell");
        first.Enabled = true;
        game.Raise("Bell");

        Assert.Equal(["second", "first", "second", "first", "second"], calls);
        Assert.Same(game.Asset<GameEvent>("Bell"), first.Bell);
    }

    [Fact]
    public void ListenersRemovedDuringARaiseAreNotCalled()
    {
        using var game = new TestGame();
        var calls = new List<string>();
        var oldest = new Hearer { Called = () => calls.Add("oldest") };
        var middle = new Hearer { Called = () => calls.Add("middle") };
        var newest = new Hearer { Called = () => { middle.Object.Destroy(); calls.Add("newest"); } };
        foreach (var hearer in new[] { oldest, middle, newest }) game.Show(hearer.Object);

        game.Raise("Bell");

        Assert.Equal(["newest", "oldest"], calls);
    }

    [Fact]
    public void AnExceptionEndsOnlyItsCallback()
    {
        using var game = new TestGame();
        var hearer = new Hearer();
        game.Show(hearer.Object);
        hearer.StartRoutine(Fail());
        hearer.Invoke(() => throw new InvalidOperationException("delayed"), 0.01f);
        hearer.Object.MoveTo(new Vector2(60, 0), 0.1f).OnUpdate(() => throw new InvalidOperationException("tween"));
        hearer.Object.ScaleTo(2, 0.1f);
        for (int i = 0; i < 12; i++) game.Host.Frame(1 / 60.0);

        Assert.Equal(["delayed", "routine", "tween"], game.TakeFailures().Select(failure => failure.Message).Order());
        Assert.Equal(2, hearer.Object.Scale.X);
    }

    [Fact]
    public void AnAssetThatCannotBeLoadedCostsItsComponentNotTheScene()
    {
        using var game = new TestGame();
        var hearer = new Hearer();
        game.Host.Scenes.Persistent.Children.Add(new SceneObject { Children = { new Hopeless(), hearer } });
        Assert.Equal("asset", Assert.Single(game.TakeFailures()).Message);
        Assert.True(hearer.IsLive);
    }

    private static IEnumerator<Wait> Fail()
    {
        yield return Wait.Frame;
        throw new InvalidOperationException("routine");
    }

    private sealed class Hearer : Component
    {
        public GameEvent Bell = null!;
        public Action Called { get; init; } = () => { };

        [Hears("Bell")]
        public void ObserveBell() => Called();
    }

    private sealed class Hopeless : Component
    {
        public BrokenAsset Asset = null!;
    }

    private sealed class BrokenAsset : Asset
    {
        protected override void OnLoaded() => throw new InvalidOperationException("asset");
    }

    private sealed class Recorder : Component
    {
        public List<string> Calls { get; } = [];

        protected override void Layout()
        {
            Calls.Add("Layout");
            Object.Children.Add(new Child { Calls = Calls });
        }

        protected override void Awake() => Calls.Add("Awake");
        protected override void OnEnable() => Calls.Add("OnEnable");
        protected override void Start() => Calls.Add("Start");
        protected override void Update() => Calls.Add("Update");
        protected override void OnDisable() => Calls.Add("OnDisable");
        protected override void OnDestroy() => Calls.Add("OnDestroy");
    }

    private sealed class Child : Component
    {
        public required List<string> Calls { get; init; }
        protected override void Layout() => Calls.Add("Child.Layout");
        protected override void Awake() => Calls.Add("Child.Awake");
    }
}
