using Bistro.Game.Raids;
using Bistro.GameServer;
using Bistro.GameServer.Calendar;
using Bistro.GameServer.Competitions;
using Bistro.GameServer.Slot;
using Bistro.Tests.LiveOps;
using Bistro.Tests.Ui;
using Bistro.Wire;

namespace Bistro.Tests.Raids;

public sealed class TournamentTests
{
    [Fact]
    public void TheFirstRaidShowsTheRankingWhichClosesByItself()
    {
        using var game = AfterAHeist(pointsBefore: 0);

        game.Until(() => game.TryFind("Ranking") != null);
        game.Until(() => !game.IsLocked);

        Assert.Null(game.TryFind("Ranking"));
    }

    [Fact]
    public void AHeistReachesAGiftWhichIsCollected()
    {
        using var game = AfterAHeist(pointsBefore: 12);
        game.Until(() => game.TryFind("GiftBox") != null);
        game.Advance(5);
        game.Tap("Claim");
        game.Advance(3);
        game.Until(() => !game.IsLocked);

        Assert.Empty(game.Server.Act(turn => turn.Player.Rewards.Pending));
        game.Open("ID_Popup_Tournament");
        game.Advance(1);
        Assert.Contains($"{game.Server.Act(turn => turn.Player.Tournament.Points)}", game.Find("OwnRow").Words());
    }

    [Fact]
    public void TheEndShowsTheFinalRankingAndPaysTheRankOnce()
    {
        using var game = new LiveOpsGame(new Scenario { Level = 10, Events = [EventKind.Tournament] });
        game.Open("ID_Popup_Tournament");
        game.Advance(1);
        Assert.Null(game.TryFind("Ranking"));
        game.Server.Act(turn => turn.Player.Tournament.Points = 5000);
        game.SkipTo(game.Server.Act(turn => turn.EndOfDay), secondsBefore: 2);
        game.Advance(10);

        Assert.Contains("5000", game.Find("OwnRow").Words().Select(word => word.Replace(",", "")));
        game.Tap("Continue");
        game.Advance(4);
        Assert.Equal(["1"], game.Find("Rank").Words());
        int energy = game.Server.Act(turn => turn.Player.Wallet.Energy);
        game.Tap("CollectPrize");
        game.Advance(3);

        // The chest of the prize holds some energy too.
        Assert.InRange(game.Server.Act(turn => turn.Player.Wallet.Energy) - energy, 200, 399);
        var next = game.Asset<TournamentConfig>(nameof(TournamentConfig));
        Assert.Equal((2, 0L), (next.Type, next.CurrentPoint));
    }

    private static RaidGame AfterAHeist(int pointsBefore)
    {
        var game = new RaidGame(turn =>
        {
            turn.Player.Restaurant.Level = 10;
            turn.CatchUp();
            Tournaments.AddPoints(turn, pointsBefore);
        }, EventKind.Tournament);
        game.Land(SpinOutcome.Heist);
        game.Tap("HeistCase0");
        game.Advance(4);
        game.Tap("HeistCase1");
        game.AwaitWin();
        game.GoHome();
        return game;
    }
}
