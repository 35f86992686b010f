using Bistro.GameServer;
using Bistro.GameServer.Calendar;
using Bistro.GameServer.Raids;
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

        game.Until(() => game.TryFind("Ranking") != null && game.Top!.Object.Alpha == 1);
        game.Advance(1);
        Assert.NotNull(game.TryFind("Ranking"));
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
        game.Tap("Info");
        Assert.Contains("A bet of x5 counts 5 times.", game.Find("PointsInfo").Words());
    }

    [Fact]
    public void ItsIconTellsWhenOthersOvertakeThePlayer()
    {
        using var game = new LiveOpsGame(new Scenario { Level = 10, Events = [EventKind.Tournament] });
        game.Server.Act(turn => turn.Player.Tournament.Points = 300);
        Assert.True(RankAfter(hours: 0) < RankAfter(hours: 6));

        int RankAfter(int hours)
        {
            game.Calendar.Advance(TimeSpan.FromHours(hours));
            game.Raise("RequestPlayerState");
            game.Advance(1);
            return int.Parse(game.Find("Button_tournament").Words().Last());
        }
    }

    [Fact]
    public void TheEndShowsTheFinalRankingAndPaysTheRankOnce()
    {
        using var game = new LiveOpsGame(new Scenario { Level = 10, Events = [EventKind.Tournament] });
        game.Open("ID_Popup_Tournament");
        game.Advance(1);
        Assert.Null(game.TryFind("Ranking"));
        game.Server.Act(turn => turn.Player.Tournament.Points = 5000);
        var counted = game.Hear("TournamentEndActionAchievementTrack");
        game.SkipTo(game.Server.Act(turn => turn.EndOfDay), secondsBefore: 2);
        game.Advance(10);

        Assert.Contains("5000", game.Find("OwnRow").Words().Select(word => word.Replace(",", "")));
        Assert.Single(counted);
        game.Tap("Continue");
        game.Advance(4);
        Assert.Equal(["1"], game.Find("Rank").Words());
        Assert.NotNull(game.TryFind("Confetti"));
        int energy = game.Server.Act(turn => turn.Player.Wallet.Energy);
        game.Tap("CollectPrize");
        game.Advance(3);

        // The chest of the prize holds some energy too.
        Assert.InRange(game.Server.Act(turn => turn.Player.Wallet.Energy) - energy, 250, 369);
    }

    [Fact]
    public void AfterDaysAwayTheOneHePlayedInIsShownInItsOwnLookInPlaceOfTheInvitation()
    {
        using var player = new GameServer.ServerPlayer(new() { Level = 12, HasWholeCalendar = true });
        Assert.True(player.Act(Tournaments.GreetsAtLogin));
        player.Act(turn => Tournaments.AddPoints(turn, 5000));
        player.Clock.Now += TimeSpan.FromDays(3);

        Assert.Single(player.Act(turn => turn.Player.Rewards.Pending), bundle => bundle.RewardTrigger == 0);
        Assert.False(player.Act(Tournaments.GreetsAtLogin));
        var old = player.Get<OldTournamentResultResponse>("tournament/old", 2);
        Assert.Equal((1, 5000), (old.Tournament!.Type, old.Tournament.Leaderboard![old.Player!.Rank - 1].Points));

        player.Clock.Now -= TimeSpan.FromDays(3);
        Assert.True(player.Get<PlayerTournamentConfigExternal>("tournament/get", 2) is { Config.Type: 2, Player.Points: 0 });
        Assert.Single(player.Act(turn => turn.Player.Rewards.Pending), bundle => bundle.RewardTrigger == 0);
    }

    [Fact]
    public void AutomaticSpinsGoOnThroughTheEndWhichIsShownOnceAfterThem()
    {
        using var game = new RaidGame(turn =>
        {
            turn.Player.Restaurant.Level = 10;
            turn.CatchUp();
            Tournaments.AddPoints(turn, 5);
        }, EventKind.Tournament);
        game.Calendar.Advance(TimeSpan.FromMilliseconds(game.Server.Act(turn => turn.EndOfDay - turn.Now) - 6000));
        game.SpinAutomatically();
        game.Advance(12);
        int spins = game.Server.Requests.Count(path => path == "spin");
        game.Advance(5);
        Assert.True(game.Server.Requests.Count(path => path == "spin") > spins);

        game.Tap("SpinButton");
        game.Until(() => game.TryFind("CollectPrize") != null);
        game.Advance(4);
        game.Tap("CollectPrize");
        game.Advance(8);

        Assert.Null(game.TryFind("CollectPrize"));
        Assert.Empty(game.Server.Act(turn => turn.Player.Rewards.Pending));
    }

    [Fact]
    public void WhoWonNothingByHisRankReadsItAfterTheNextLoginWithoutTheRankingOfTheOthers()
    {
        using var game = new LiveOpsGame(new Scenario { Level = 10, Events = [EventKind.Tournament] }, turn =>
        {
            turn.Player.Tournament.Points = 1;
            turn.Player.Events = [turn.Running(EventKind.Tournament)! with { EndsAt = turn.Now }];
        });
        game.Advance(4);
        Assert.Null(game.TryFind("Continue"));
        Assert.Null(game.TryFind("Toast"));
        Assert.Equal(["50"], game.WordsOn("Rank"));
        Assert.Null(game.TryFind("Confetti"));
        game.Tap("CollectPrize");
        game.Advance(5);

        Assert.Empty(game.Server.Act(turn => turn.Player.Rewards.Pending));
        Assert.False(game.IsLocked);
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
