using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Slot;
using Bistro.GameServer;
using Bistro.GameServer.LiveOps;
using Bistro.GameServer.Players;
using Bistro.GameServer.Rewards;
using Bistro.GameServer.Slot;
using Bistro.Wire;

namespace Bistro.Tests.Slot;

/// <summary>Plays the wild game (a bonus of the slot machine), from the three dishes that start it to the next spin.</summary>
public sealed class WildGameTests : IDisposable
{
    private readonly ClientGame game = new(new() { Level = 3 });
    private WildResultDto won = null!;

    public void Dispose() => game.Dispose();

    [Fact]
    public void FiveTapsCountDishesAndCoinsAndWhatIsShownIsWhatWasPaid()
    {
        Enter(bet: 3, wanted: wild => wild.FoodBonusLevel == 2);
        var heard = game.Hear("WildPhaseEnd", "ProgressionEndWildOutcome", "SpinPhaseEnd");
        Assert.Equal("5 FREE SPINS", game.TextOf("FreeSpins"));
        var table = game.Find("WildRow0").Parent!.Children.OfType<WildRowPrize>().ToArray();
        Assert.Equal((3 * won.FoodBonusCoin).ToPrice(), table[2].Prize.Value);

        for (int spin = 1; spin <= WildRules.Spins; spin++)
        {
            game.Tap("WildSpinButton");
            game.Advance(0.3);
            game.Tap("WildSpinButton");
            game.Advance(3);
            Assert.Equal($"{5 - spin}/5", game.TextOf("FreeSpins"));
            Assert.Equal($"{won.Reels.Take(spin).Sum(reels => reels.Count(symbol => symbol == Symbol.Food))}", game.TextOf("WildDishes"));
            Assert.Equal((3 * won.ReelCoins.Take(spin).Sum()).ToPrice(), game.TextOf("WildCoins"));
        }
        Assert.Equal([false, false, true, false, false], table.Select(row => row.IsCurrent));
        game.Until(() => game.Shows("WildWin"));
        game.Advance(2.1);
        Assert.Equal("Mega", ((Skeleton)game.Find("WildWin")).Animation);
        Assert.Equal((won.MultipliedTotalCoin.ToPrice(), game.TextOf("WildCoins")), (game.TextOf("FinalPrize"), game.TextOf("FinalPrize")));

        game.Advance(5);
        Assert.Equal(["WildPhaseEnd", "ProgressionEndWildOutcome"], heard);
        Assert.Equal((null, false), (game.TryFind("WildCoins"), game.IsLocked));
        Assert.Equal(game.Server.Act(turn => turn.Player.Wallet.Coin), game.Asset<LongVariable>("PlayerCoin").Value);
        Assert.Equal((1, 1), (game.Reported("wild_started").Count, game.Reported("wild_end").Count));
    }

    [Theory]
    [InlineData(1.2, 0, "Big"), InlineData(5.8, 4, "Epic"), InlineData(6.1, 1, "Big")]
    public void HoldingPlaysAllFiveAndContinueLeadsBackOnceToAutomaticSpins(double tappedAfter, int row, string win)
    {
        Enter(bet: 1, wanted: wild => wild.FoodBonusLevel == row, hasCraze: true, holds: true);
        var heard = game.Hear("WildPhaseEnd", "TriggerReturnFromWildTransition", "SpinStartEvent");
        game.Hold("WildSpinButton", 0.9);
        game.Until(() => game.Shows("WildWin"));
        Assert.Equal(win, ((Skeleton)game.Find("WildWin")).Animation);
        game.Advance(tappedAfter);
        game.Tap("WildContinue");
        game.Tap("WildContinue");
        Assert.True(won.MultipliedTotalCoin > won.MultipliedWildReward);
        Assert.Equal(won.MultipliedTotalCoin.ToPrice(), game.TextOf("FinalPrize"));
        game.Advance(3);
        Assert.Equal(["WildPhaseEnd", "TriggerReturnFromWildTransition", "SpinStartEvent"], heard);
    }

    /// <summary>
    /// The button "Continue" at the end of the wild game presses itself after a while. Somebody who taps it a
    /// moment too late must not start a spin by that.
    /// </summary>
    [Fact]
    public void WhoTapsContinueTooLateStartsNoSpin()
    {
        Enter(bet: 1, wanted: _ => true);
        game.Hold("WildSpinButton", 0.9);
        game.Until(() => game.Shows("WildContinue"));
        var place = game.Find("WildContinue").CanvasPosition;
        game.Until(() => game.TryFind("WildContinue") == null);
        for (int tap = 0; tap < 20; tap++)
        {
            game.Tap(place);
            game.Advance(0.2);
        }
        Assert.Single(game.Server.Requests, "spin");
    }

    [Fact]
    public void WithoutItsBackdropTheGameIsPlayedAllTheSame()
    {
        game.Server.IsLost = static address => address.StartsWith("bundles/WildGame");
        Enter(bet: 1, wanted: _ => true);
        game.Hold("WildSpinButton", 0.9);
        game.Until(() => game.Shows("WildWin"));
        game.Advance(7);
        Assert.False(game.IsLocked);
    }

    [Fact]
    public void EveryRowIsReachedAndPaidByTheDishesOnTheReels()
    {
        var turn = new Turn(new PlayerRecord(), 0, new Random(1));
        var rows = new HashSet<int>();
        for (int i = 0; i < 1000; i++)
        {
            var (reply, before) = (new SpinPlayResponseV6(), turn.Player.Wallet.Coin);
            WildGame.Play(turn, 2, reply);
            int row = WildRules.RowOf(reply.Wild!.Reels.Sum(reels => reels.Count(symbol => symbol == Symbol.Food)));
            rows.Add(row);
            Assert.Equal(2 * (reply.Wild.ReelCoins.Sum() + WildGame.ShowPayTable(turn)[row].RewardCoin),
                turn.Player.Wallet.Coin - before);
        }
        Assert.Equal([0, 1, 2, 3, 4], rows.Order());
    }

    private void Enter(int bet, Func<WildResultDto, bool> wanted, bool hasCraze = false, bool holds = false)
    {
        game.StartInMainScene();
        game.Asset<IntVariable>("BetMultiplier").Value = bet;
        if (hasCraze) game.Server.Act(turn => Prizes.Credit(turn, default, Boosters.Prize(BoosterKind.CoinCraze)));
        string reply = game.Server.Act(turn => WireJson.Write(Draw(turn, bet, wanted)));
        game.Server.Script = path => path == "spin" ? new ApiReply(200, reply) : null;
        if (holds) game.Hold("SpinButton", 0.9);
        else game.Tap("SpinButton");
        game.Until(() => game.Shows("Start"));
        game.Advance(0.6);
        game.PressKey(Key.Space);
        game.Until(() => game.Shows("WildSpinButton"));
        game.Advance(2);
    }

    private SpinPlayResponseV6 Draw(Turn turn, int bet, Func<WildResultDto, bool> wanted)
    {
        var reply = new SpinPlayResponseV6 { IsSuccess = true, Code = SpinOutcome.Wild, Reels = [7, 7, 7] };
        do WildGame.Play(turn, bet, reply);
        while (!wanted(won = reply.Wild!));
        reply.State = States.Of(turn);
        return reply;
    }
}
