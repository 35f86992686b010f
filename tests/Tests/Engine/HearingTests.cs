using Bistro.Engine;

namespace Bistro.Tests.Engine;

public sealed class HearingTests : IDisposable
{
    private readonly TestGame game = new();

    public void Dispose() => game.Dispose();

    [Fact]
    public void AComponentHearsTheEventItIsHandedWhileItIsOn()
    {
        var (left, right) = (game.Put(new Bell(game.Asset<GameEvent>("Left"))), game.Put(new Bell(game.Asset<GameEvent>("Right"))));
        game.Raise("Left");
        left.Enabled = false;
        game.Raise("Left");
        left.Enabled = true;
        game.Raise("Left");
        right.Object.Destroy();
        game.Raise("Right");

        Assert.Equal((2, 0), (left.Rings, right.Rings));
    }

    [Fact]
    public void OnlyALastingAssetOutlivesARestartAndItStillHears()
    {
        var (tally, lasting) = (game.Asset<Tally>(), game.Asset<LastingTally>("Tally"));
        game.Raise("Knock");
        game.Host.Clear();
        game.Raise("Knock");

        Assert.Equal((1, 2), (tally.Knocks, lasting.Knocks));
        Assert.Same(lasting, game.Asset<LastingTally>("Tally"));
        Assert.Same(game.Asset<GameEvent>("Knock"), lasting.Knock);
    }

    private sealed class Bell(GameEvent rope) : Component
    {
        public int Rings { get; private set; }

        protected override void Awake() => Hear(rope, () => Rings++);
    }

    private class Tally : Asset
    {
        public GameEvent Knock = null!;

        public int Knocks { get; private set; }

        [Hears("Knock")]
        public void Count() => Knocks++;
    }

    [Lasting]
    private sealed class LastingTally : Tally;
}
