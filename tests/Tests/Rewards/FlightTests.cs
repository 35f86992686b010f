using Bistro.Engine;
using Bistro.Game;
using Bistro.Game.Framework;
using Bistro.Game.Rewards;

namespace Bistro.Tests.Rewards;

public sealed class FlightTests : IDisposable
{
    private const string End = "AnimationEndPendingRewardParticles";

    private readonly TestGame game = new();
    private readonly RewardParticleHandler flights = new();

    public FlightTests()
    {
        BistroGame.Prepare(game.Host);
        game.Show<SceneObject>(flights);
    }

    private SceneObject[] InTheAir => [.. flights.Object.Children[^1].Children.OfType<Picture>().Where(token => token.IsActive)];

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData]
    [InlineData("chest", "no such thing")]
    public void WhenNothingFliesTheEndComesAtOnce(params string[] names)
    {
        var ends = game.Hear(End);
        flights.PlayPendingRewardParticleAnimation([.. names]);

        Assert.Single(ends);
        Assert.False(game.IsLocked);
    }

    [Fact]
    public void TokensEndAtTheirCounter_TheEndComesOnceAfterTheLast_AndTheNextFlightUsesThemAgain()
    {
        var counter = game.Show(new SceneObject { Position = new(-200, -600) });
        game.Asset<GameObjectLocator>("CoinTarget").ObjectHeld = counter;
        var heard = game.Hear(End, "SpecialTriggerCoinParticle");
        List<string> names = ["coin", "trident", "diamond"];

        flights.PlayPendingRewardParticleAnimation(names);
        var tokens = InTheAir;
        game.Advance(1.3);
        Assert.Equal(["SpecialTriggerCoinParticle"], heard);
        Assert.True(game.IsLocked);
        game.Advance(0.4);

        Assert.Equal(["SpecialTriggerCoinParticle", End], heard);
        Assert.Equal(0, (tokens[0].CanvasPosition - counter.CanvasPosition).Length(), 0.1);
        Assert.Empty(InTheAir);
        Assert.False(game.IsLocked);
        flights.PlayPendingRewardParticleAnimation(names);
        Assert.Equal(tokens, InTheAir);
    }

    [Theory]
    [InlineData("PlayStarParticleAnimation", 3, "StarFitPlace", 3)]
    [InlineData("PlayStarParticleAnimation", 0, "AnimationEndStarParticles", 1)]
    [InlineData("PlayLiveEventParticleAnimation", 0, "AnimationEndLiveEventParticle", 1)]
    [InlineData("PlayLiveEventParticleAnimation", 500, "AnimationEndLiveEventParticle", 1)]
    [InlineData("PlayTournamentEventParticleAnimation", 0, "AnimationEndTournamentEventParticle", 2)]
    [InlineData("PlayTeamTournamentEventParticleAnimation", 0, "AnimationEndTeamTournamentEventParticle", 1)]
    [InlineData("PlayChefScreenExpParticleAnimation", 0, "SpecialTriggerChefScreenExpParticle", 1)]
    [InlineData("PlayChefScreenFreeFoodParticleAnimation", 0, "AnimationEndChefScreenFoodParticle", 1)]
    public void EveryFlightSaysWhatItShouldAndLeavesNoLock(string start, int amount, string told, int times)
    {
        game.Asset<IntVariable>("ParticleCountToAnimate").Value = game.Asset<IntVariable>("SpinEventItemAmount").Value = amount;
        var heard = game.Hear(told);

        game.Raise(start);
        game.Advance(2.5);

        Assert.Equal(times, heard.Count);
        Assert.Empty(InTheAir);
        Assert.False(game.IsLocked);
    }
}
