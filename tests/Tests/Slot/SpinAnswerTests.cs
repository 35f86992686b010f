using Bistro.Game.Framework;
using Bistro.Game.LiveOps;
using Bistro.Game.Shop;
using Bistro.Game.World;
using Bistro.Wire;

namespace Bistro.Tests.Slot;

/// <summary>Tests that each part of the server's answer to a spin reaches those who show it.</summary>
public sealed class SpinAnswerTests : IDisposable
{
    private readonly SlotGame game = new();

    [Theory]
    [InlineData(SpinOutcome.Heist, "heist")]
    [InlineData(SpinOutcome.HeistAndEvent, "heist")]
    public void AHeistNamesItsTarget(SpinOutcome code, string outcome)
    {
        game.Asset<IntVariable>("MaxMetaCount").Value = 6;
        var structures = new StructuresStringDto { Building = "322", Farm = "0", Vehicle = "121", Statue = "520" };
        Spin(code, answer => answer.Heist = new Heist
        {
            Target = new HeistTargetResponseDto
            {
                Name = "Ada", HeistAmount = 9_000, Safes = [true, false, false],
                Kitchen = new Kitchen { Level = 40, Structures = structures },
            },
        });

        var restaurant = game.Asset<MetaData>("HeistPlayerMeta");
        Assert.Equal((outcome, "Ada", 9_000),
            (game.Outcome!.ResultCode, game.Asset<StringVariable>("HeistVictimName").Value,
                game.Asset<LongVariable>("HeistCoinAmount").Value));
        Assert.Equal((6, "322", "0", "121", "520"), (restaurant.Level, restaurant.LevelMetaAtIndex(0), restaurant.LevelMetaAtIndex(1),
            restaurant.LevelMetaAtIndex(2), restaurant.LevelMetaAtIndex(3)));
        Assert.Equal([true, false, false], game.Asset<BoolArrayVariable>("HeistSafeStatus").Value);
    }

    [Theory]
    [InlineData(SpinOutcome.Sabotage, false, 1, 1, false)]
    [InlineData(SpinOutcome.Sabotage, false, 2, 1, true)]
    [InlineData(SpinOutcome.MegaSabotage, true, 1, 3, false)]
    [InlineData(SpinOutcome.SabotageAndEvent, false, 2, 1, true)]
    public void AnAttackHasOneOrThreeShots(SpinOutcome code, bool isMega, int hits, int shots, bool isUltra)
    {
        var target = new SabotageTargetDto { Id = "p7", Hits = hits };
        Spin(code, answer =>
        {
            if (isMega) answer.MegaSabotage = target;
            else answer.Sabotage = target;
        });
        Assert.Equal(("p7", shots, isUltra), (game.Asset<StringVariable>("SabotagePlayerId").Value,
            game.Asset<IntVariable>("SabotageAvailableNumberOfAttacks").Value,
            game.Asset<BoosterConfig>("BoosterConfigUltraAttack").CurrentStatus));
    }

    [Fact]
    public void TheWildGameAddsItsCoinsUp()
    {
        Spin(SpinOutcome.Wild, answer => answer.Wild = new WildResultDto
        {
            ReelCoins = [100, 0, 50, 0, 25], Reels = [[7, 7, 0], [1, 2, 3], [7, 0, 0], [0, 0, 0], [3, 7, 7]], MultipliedTotalCoin = 700,
            Boosters = [new WildBooster { Trigger = BoostTrigger.CoinCrazeBoost, Before = 500, After = 700 }],
        });
        Assert.Equal([100, 100, 150, 150, 175], game.Asset<LongListVariable>("SpinWildResultCoins").Value);
        Assert.Equal([7, 7, 0, 1, 2], game.Asset<IntArrayVariable>("SpinWildResultReels").Value[..5]);
        Assert.Equal((700, 200),
            (game.Asset<LongVariable>("FinalWildCoinReward").Value, game.Asset<LongVariable>("BoostWildCoinReward").Value));
    }

    [Fact]
    public void ShieldsWithoutRoomComeBackAsEnergy()
    {
        Spin(SpinOutcome.Shield, answer => answer.Rewards = [new("shield", 1), new("energy", 4)]);
        Assert.True(game.IsOn("IsShieldFull"));
        Assert.Equal((1, 4), (game.Asset<IntVariable>("SpinShieldAmount").Value, game.Asset<IntVariable>("SpinEnergyAmount").Value));
    }

    /// <summary>
    /// The server's answer contains the symbol of an event that the game doesn't know yet. The reels must go on turning until the game
    /// learns of the event. If it never does, the spin counts as one that won nothing, and the player can play on.
    /// </summary>
    [Theory]
    [InlineData(true, "event", 1, 3)]
    [InlineData(false, "noReward", 10, 13)]
    public void AnAnswerWaitsForTheLiveEvent(bool isEventKnownLater, string outcome, double shortest, double longest)
    {
        game.Asset<IntVariable>("PlayerLevel").Value = 4;
        var piggyBank = game.Asset<PiggyBankConfig>();
        piggyBank.NewFill = 5;
        game.Answer = new SpinPlayResponseV6
        {
            IsSuccess = true, Code = SpinOutcome.Event, Reels = [8, 8, 8], Event = new PlayerLiveEventProgressDto { CurrentPoint = 30 },
            Rewards = [new("event", 3)],
        };
        game.Tap("SpinButton");
        game.Advance(0.5);
        Assert.True(game.Locks.IsWaitingCircleRequested());
        if (isEventKnownLater)
        {
            game.Asset<LiveEventConfig>().IsAvailable = true;
            game.Raise("ResponseConfigLiveEvent");
        }
        Assert.InRange(game.FinishSpin(), shortest, longest);
        Assert.Equal((outcome, false, 0), (game.Outcome!.ResultCode, game.IsLocked, piggyBank.NewFill));
        if (isEventKnownLater) Assert.Equal([8, 8, 8], game.Shown);
    }

    public void Dispose() => game.Dispose();

    private void Spin(SpinOutcome code, Action<SpinPlayResponseV6> complete)
    {
        game.Answer = new SpinPlayResponseV6 { IsSuccess = true, Code = code, Reels = [0, 0, 0] };
        complete(game.Answer);
        game.Tap("SpinButton");
        game.FinishSpin();
    }
}
