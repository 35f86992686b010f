using Bistro.Engine;
using Bistro.Game.Raids;
using Bistro.Game.Ui;
using Bistro.GameServer;
using Bistro.GameServer.Calendar;
using Bistro.GameServer.Raids;
using Bistro.GameServer.Rewards;
using Bistro.GameServer.World;
using Bistro.Tests.GameServer;
using Bistro.Tests.LiveOps;
using Bistro.Tests.Ui;
using Bistro.Wire;

namespace Bistro.Tests.Raids;

public sealed class ContestTests
{
    [Fact]
    public void AWonRaceIsPaidOnceAndTheRematchIsForTheNextGoal()
    {
        using var game = Playing(EventKind.CoinRace);
        var contest = game.Asset<ContestConfig>("CoinRaceConfig");
        int energy = game.Energy;
        game.Server.Act(turn => Prizes.AddCoins(turn, contest.CurrentPointGoalContest() + 1));
        game.Raise("RequestPlayerState");
        game.Advance(1);
        game.Open("ID_Popup_CoinRace");
        game.Advance(3);

        Assert.StartsWith("Goal: ", game.TextOf("Goal"));

        var banners = game.Hear("InGameNotificationQueued");
        game.Tap("Confirm");
        game.CollectFor(18);

        Assert.Single(banners);
        Assert.Equal((energy + 15, PlayerContestStatus.Playing, 1), (game.Energy, contest.Status, contest.MissionIndex));
        game.Tap("Confirm");
        game.Advance(1);
        Assert.False(game.IsLocked);
    }

    [Fact]
    public void CoinsThatWereBoughtOrCameForARestaurantAreNotWonAlsoWhenTheyComeInAChestOrWithAPrize()
    {
        using var game = Playing(EventKind.CoinRace);
        game.Server.Act(turn =>
        {
            PendingRewards.Grant(turn, Trigger.IAP,
                new RewardDataObject("coin", 1_000_000_000), new RewardDataObject("chest", ChestTypes.Magical));
            PendingRewards.Grant(turn, Trigger.LevelUpReward, new RewardDataObject("coin", 1_000_000_000));
            PendingRewards.Grant(turn, Trigger.DailySpin, new RewardDataObject("coin", 1000));
        });
        game.Raise("RequestPlayerState");
        game.Advance(0.5);
        game.Asset<Game.Rewards.PendingRewardsController>().CheckAllTypesOfPendingRewards();
        game.CollectFor(20);
        Assert.Contains(game.Server.Requests, path => path.EndsWith("/open"));
        Assert.Empty(game.Server.Act(turn => turn.Player.Rewards.Pending));
        Assert.Equal((1000, 1000), (game.Asset<ContestConfig>("CoinRaceConfig").Points, game.Server.Act(turn => turn.Player.Contest.Points)));
    }

    [Fact]
    public void ADuelWaitsForTheFirstSpinAndWhoStopsThenLosesAndTheResultOpensByItself()
    {
        using var game = Playing(EventKind.ArenaOfPower, hasSpun: false);
        var contest = game.Asset<ContestConfig>("ArenaOfPowerConfig");
        game.Advance(3600);
        Assert.Equal(PlayerContestStatus.Playing, contest.Status);
        game.Open("ID_Popup_ArenaOfPower");
        game.Advance(1);
        Assert.Equal((true, true, false), (game.Shows("OnlyRaids"), game.Shows("NextSpin"), game.Shows("TimeLeft")));
        game.Tap("Confirm", seconds: 1);
        game.Server.Act(turn => turn.Count(PlayerAction.SpendEnergy));
        game.Raise("RequestContestConfigAll");
        game.Advance(1);

        game.SkipTo(Math.Min(contest.CountdownDataMissionEnd.EndTime, contest.CountdownDataOpponentWinsMissionEnd.EndTime),
            secondsBefore: 2);
        game.Advance(10);

        Assert.IsType<PanelHandlerContest>(game.Top);
        Assert.Equal(PlayerContestStatus.FinishedLoser, contest.Status);
        Assert.True(game.Find("StunnedStars").CanvasPosition.X < 320);
        game.Tap("Rest");
        game.Advance(12);
        Assert.Equal((false, PlayerContestStatus.FinishedLoser), (game.IsLocked, contest.Status));

        game.Open("ID_Popup_ArenaOfPower");
        game.Advance(1);
        Assert.Null(game.TryFind("Rest"));
        Assert.Equal(["Power Duel"], game.WordsOn("ContestTitle"));
    }

    /// <summary>
    /// The icon shows the player's rank in a running match, as "1" or "2". It must change also while he rests, because his rival gains
    /// points with time.
    /// </summary>
    [Fact]
    public void TheIconTellsWhoLeadsAsLongAsTheMatchRuns()
    {
        using var game = Playing(EventKind.CoinRace, hasSpun: false);
        long goal = game.Asset<ContestConfig>("CoinRaceConfig").CurrentPointGoalContest();
        Assert.Null(Rank());
        Assert.Equal("1", RankAfter(turn => turn.Count(PlayerAction.SpendEnergy)));
        game.Advance(20);
        Assert.Equal("2", Rank());
        Assert.Equal("1", RankAfter(turn => Prizes.AddCoins(turn, goal / 2)));
        Assert.Equal("2", RankAfter(turn => turn.Player.Contest.OpponentCoins = goal - 1));
        Assert.Null(RankAfter(turn => Prizes.AddCoins(turn, goal)));

        string? Rank() => (game.TryFind("Rank") as Text)?.Value;

        string? RankAfter(Action<Turn> change)
        {
            game.Server.Act(change);
            game.Raise("RequestPlayerState");
            game.Advance(1.1);
            return Rank();
        }
    }

    [Fact]
    public void TheBannerShowsThePrizeAndAPileRisesFromWhereItWasLastSeen()
    {
        using var game = new LiveOpsGame(new Scenario { Level = 7, Events = [EventKind.CoinRace] });
        for (int waited = 0; waited < 40 && game.TryFind("Banner") == null; waited++) game.Advance(0.5);
        Assert.Contains("15", game.WordsOn("ContestPrize"));

        long goal = game.Asset<ContestConfig>("CoinRaceConfig").CurrentPointGoalContest();
        var (first, second) = (Look(goal / 2), Look(goal));

        Assert.Equal(180, first.From - first.To, 1f);
        Assert.Equal(first.To, second.From, 1f);

        (float From, float To) Look(long points)
        {
            game.Server.Act(turn => turn.Player.Contest.Points = points);
            game.Raise("RequestContestConfigAll");
            game.Advance(0.2);
            game.Asset<Game.Ui.PopupOpener>("PopupOpener").Open(game.Asset<Game.Framework.StringVariable>("ID_Popup_CoinRace"));
            for (int frames = 0; frames < 60 && game.TryFind("PlayerPile") == null; frames++) game.Advance(1 / 60.0);
            float from = game.Find("PlayerPile").Position.Y;
            game.Advance(1.5);
            float to = game.Find("PlayerPile").Position.Y;
            game.Tap("Confirm");
            game.Advance(1);
            return (from, to);
        }
    }

    [Fact]
    public void TheBannerNamesTheGoalOfABetThatIsChosenWhileItShows()
    {
        using var game = new LiveOpsGame(new Scenario { Level = 7, Events = [EventKind.CoinRace] });
        for (int waited = 0; waited < 40 && game.TryFind("Banner") == null; waited++) game.Advance(0.5);
        string usual = Assert.Single(game.WordsOn("ContestGoal"));

        game.Asset<Game.Framework.IntVariable>("BetMultiplier").Value = 3;
        game.Raise("BetMultiplierClicked");

        string goal = Assert.Single(game.WordsOn("ContestGoal"));
        Assert.NotEqual(usual, goal);
        Assert.Contains(game.Asset<ContestConfig>("CoinRaceConfig").GetMissionText(), goal);
    }

    /// <summary>
    /// A banner waits to tell the player of the match against his first rival, because he isn't at the slot machine. If he wins that match
    /// before it can show, it must give way to the banner about the next rival, if there is one.
    /// </summary>
    [Theory, InlineData(0), InlineData(4)]
    public void ABannerThatStillWaitsWhenItsMatchIsWonGivesWayToTheNextRivals(int mission)
    {
        using var game = new LiveOpsGame(new Scenario { Level = 7, Events = [EventKind.CoinRace] });
        game.TurnToRestaurant();
        game.Advance(18);
        var waiting = game.Asset<InGameNotification>().NotificationQueue;
        Assert.Single(waiting);

        game.Server.Act(turn =>
        {
            turn.Player.Contest.Mission = mission;
            turn.Count(PlayerAction.SpendEnergy);
            Prizes.AddCoins(turn, 1_000_000_000);
        });
        game.Raise("RequestPlayerState");
        game.Advance(1);
        game.Open("ID_Popup_CoinRace");
        game.Advance(3);
        // All prizes must stand in the middle, even if there are two. On both sides lie piles of coins, among which one would get lost.
        Assert.All(game.Find("MatchPrize").GetAll<Game.Rewards.UIRewardObject>(), prize => Assert.Equal(320, prize.CanvasPosition.X, 1f));
        game.Tap("Confirm");
        game.CollectFor(18);

        string?[] next = mission == 0 ? [game.Asset<ContestConfig>("CoinRaceConfig").Opponent!.Name] : [];
        Assert.Equal(next, waiting.Select(static banner => banner.PlayerName));
    }

    [Fact]
    public void ADrawOffersARematchWhoseRefusalEndsTheSearch()
    {
        using var game = Playing(EventKind.CoinRace);
        game.Server.Act(turn => turn.Player.Contest.Status = PlayerContestStatus.Draw);
        game.Open("ID_Popup_CoinRace");
        game.Advance(1);
        Assert.Equal(["A draw!"], game.WordsOn("ContestTitle"));

        game.Server.Requests.Clear();
        game.Server.Script = path => path.EndsWith("start-mission") ? new ApiReply(200, """{"isSuccess":false}""") : null;
        game.Tap("Confirm");
        game.Tap("Confirm");
        game.Advance(1);
        Assert.NotNull(game.TryFind("Search"));
        game.Advance(11);

        Assert.Null(game.TryFind("Search"));
        Assert.Single(game.Server.Requests, path => path.EndsWith("start-mission"));
    }

    [Fact]
    public void WhoStillWaitsForAnOpponentGoesOnSearchingAfterARefusal()
    {
        using var game = Playing(EventKind.ArenaOfPower);
        game.Server.Act(turn => turn.Player.Contest.Status = PlayerContestStatus.Waiting);
        int starts = 0;
        game.Server.Script = path => path.EndsWith("start-mission") && starts++ == 0 ? new ApiReply(200, """{"isSuccess":false}""") : null;
        game.Open("ID_Popup_ArenaOfPower");
        game.Until(() => starts > 1 && game.TryFind("Search") == null);
        Assert.True(game.Popup<PanelHandlerContest>().IsVisible);
        Assert.Null(game.TryFind("Goal"));
    }

    [Fact]
    public void WhoBeginsADuelWithAHigherBetIsToldItsGoalOnce()
    {
        using var game = Playing(EventKind.ArenaOfPower, hasSpun: false);
        game.Server.Act(turn => (turn.Player.Wallet.Energy, turn.Player.Bets.HighestOffered) = (2000, 20));
        game.Raise("RequestContestConfigAll");
        game.Advance(1);
        var contest = game.Asset<ContestConfig>("ArenaOfPowerConfig");
        string usual = contest.GetMissionText();
        game.Asset<Game.Framework.IntVariable>("BetMultiplier").Value = 20;
        string promised = contest.GetMissionText();
        string[] Told()
        {
            game.Raise("RequestSpin");
            game.Advance(1);
            return [.. game.Asset<NotificationControllerLocator>().ObjectHeld!.Object.Words()];
        }
        string[] told = Told();
        Assert.NotEqual(usual, promised);
        Assert.Equal(promised, contest.GetMissionText());
        Assert.Equal([$"Power Duel\nYour bet sets the goal: {contest.GetMissionText()} coins!"], told);
        game.Advance(3);
        Assert.Empty(Told());
    }

    /// <summary>
    /// The bet of the first spin sets the goal of a match, whatever the player has bet before, and the game learns it with that spin's
    /// answer. A single attack with that bet must not be enough to win.
    /// </summary>
    [Theory, InlineData(EventKind.CoinRace, 60), InlineData(EventKind.ArenaOfPower, 60), InlineData(EventKind.ArenaOfPower, 2000)]
    public void NoSingleRocketWinsADuel(EventKind kind, int energy)
    {
        using var player = new ServerPlayer(new() { Level = 20, Events = [kind] });
        foreach (int bet in (int[])[1, 2, 3, 5, 10, 20])
        {
            player.Act(turn => (turn.Player.Contest, turn.Player.Wallet.Energy, turn.Player.Bets) =
                (new(), energy, new() { Last = 1, HighestOffered = 20 }));
            player.Post<GetAllContestResponseStart>($"pvp/{(kind == EventKind.CoinRace ? 1 : 2)}/start-mission", 1, new { });
            var spin = player.Post<SpinPlayResponseV6>("spin", 6, new RequestSpinData { Bet = bet });
            var match = player.Get<GetAllContestResponse>("pvp", 1).ContestGames!.Single(game => game.Missions != null);
            Assert.Equal(match.Missions![0].PointGoal, spin.ContestGoal);
            player.Act(turn =>
            {
                (turn.Player.Contest.Status, turn.Player.Contest.Points) = (PlayerContestStatus.Playing, 0);
                turn.Player.Raids = new();
                Sabotages.Begin(turn, bet, shots: 1);
                string item = turn.Player.Raids.Sabotage!.Shown.ItemsToHit()[0];
                Sabotages.Shoot(turn, new() { TargetStructure = item });
                Assert.True(turn.Player.Contest.Points > 0);
                Assert.Equal(PlayerContestStatus.Playing, turn.Player.Contest.Status);
            });
        }
    }

    [Theory, InlineData(2000), InlineData(300)]
    public void AHighBetSeldomWinsADuelInTwoSpinsAndTheEnergyLastsToItsEnd(int energy)
    {
        const int Bet = 20, Duels = 40;
        using var player = new ServerPlayer(new() { Level = 20, Events = [EventKind.CoinRace] });
        int[] spins = [.. Enumerable.Range(0, Duels).Select(_ => Win())];
        Assert.InRange(spins.Count(count => count <= 2), 0, Duels / 3);
        Assert.InRange(spins.Count(count => count == int.MaxValue), 0, Duels / 10);

        // Returns how many spins it takes until somebody wins, or int.MaxValue if the energy is gone before.
        int Win()
        {
            player.Act(turn =>
            {
                (turn.Player.Contest, turn.Player.Wallet.Energy) = (new(), energy);
                turn.Player.Bets = new() { Last = Bet, HighestOffered = Bet };
            });
            player.Post<GetAllContestResponseStart>("pvp/1/start-mission", 1, new { });
            for (int count = 1; player.Post<SpinPlayResponseV6>("spin", 6, new RequestSpinData { Bet = Bet }).IsSuccess; count++)
                if (player.Act(turn => turn.Player.Contest.Status) != PlayerContestStatus.Playing) return count;
            return int.MaxValue;
        }
    }

    /// <summary>
    /// After one spin, the player stops. His rival still gains points with time: even the slowest rival has 86% of the goal when the race
    /// ends. Whoever has more points then wins.
    /// </summary>
    [Theory]
    [InlineData(0.88, PlayerContestStatus.FinishedWinner)]
    [InlineData(0.85, PlayerContestStatus.FinishedLoser)]
    public void WhoRestsIsOvertakenByTheClock(double share, PlayerContestStatus result)
    {
        using var player = new ServerPlayer(new() { Level = 10, Events = [EventKind.CoinRace] });
        player.Post<GetAllContestResponseStart>("pvp/1/start-mission", 1, new { });
        player.Act(turn =>
        {
            turn.Count(PlayerAction.SpendEnergy);
            turn.Player.Contest.OpponentMinutes = 11.5f;
        });
        long goal = player.Get<GetContestResponse>("pvp/1", 1).Missions![0].PointGoal;
        player.Act(turn => turn.Player.Contest.Points = (long)(goal * share));
        player.Clock.Now += TimeSpan.FromMinutes(10);
        Assert.Equal(result, player.Get<GetContestResponse>("pvp/1", 1).Status);
    }

    [Fact]
    public void ARaceBeginsWithASpinAndItsGoalFollowsOnlyAHigherBet()
    {
        using var player = new ServerPlayer(new() { Level = 20, Events = [EventKind.CoinRace] });
        player.Act(turn => (turn.Player.Wallet.Energy, turn.Player.Bets.HighestOffered) = (2000, 20));
        player.Post<GetAllContestResponseStart>("pvp/1/start-mission", 1, new { });
        player.Act(turn => Prizes.AddCoins(turn, 1_000_000_000));
        Assert.Equal((PlayerContestStatus.Playing, 0), player.Act(turn => (turn.Player.Contest.Status, turn.Player.Contest.Points)));

        long promised = Match().GoalsByBet![1];
        long[] goals = [.. new[] { 1, 1, 10, 1, 10 }.Select(GoalAfter)];
        Assert.Equal(promised, goals[0]);
        Assert.Equal((goals[0], goals[2], goals[2]), (goals[1], goals[3], goals[4]));
        Assert.InRange(goals[2], goals[0] * 9, goals[0] * 11);

        player.Clock.Now += TimeSpan.FromMinutes(5);
        long rivalsCoins = Match().Opponent!.Points;
        Assert.InRange(GoalAfter(20), goals[0] * 18, goals[0] * 22);
        Assert.Equal(rivalsCoins, Match().Opponent!.Points);

        GetContestResponse Match() => player.Get<GetContestResponse>("pvp/1", 1);

        long GoalAfter(int bet)
        {
            player.Act(turn => turn.Count(PlayerAction.SpendEnergy, bet));
            return Match().Missions![0].PointGoal;
        }
    }

    /// <summary>With little energy, a higher bet leaves the goal as it is. The match must not get longer by it, either.</summary>
    [Theory, InlineData(EventKind.CoinRace, 1), InlineData(EventKind.ArenaOfPower, 2)]
    public void AHigherBetBringsMoreTimeOnlyWithAHigherGoal(EventKind kind, int type)
    {
        using var player = new ServerPlayer(new() { Level = 20, Events = [kind] });
        player.Post<GetAllContestResponseStart>($"pvp/{type}/start-mission", 1, new { });
        var begun = SpinWith(bet: 1);
        player.Clock.Now += TimeSpan.FromMinutes(5);
        Assert.Equal(begun, SpinWith(bet: 2));

        (long?, long) SpinWith(int bet)
        {
            player.Act(turn =>
            {
                turn.Player.Wallet.Energy = 30;
                turn.Count(PlayerAction.SpendEnergy, bet);
            });
            var match = player.Get<GetContestResponse>($"pvp/{type}", 1);
            return (match.MissionStartedAt, match.Missions![0].PointGoal);
        }
    }

    /// <summary>
    /// The rival of a coin race spins when the player does. Here he reaches the goal first, because the player's own spins win nothing. The
    /// game then shows by itself that the match is lost, also after the last of the five matches. The automatic spins wait until the player
    /// has seen it.
    /// </summary>
    [Theory, InlineData(0), InlineData(4)]
    public void TheRivalSpinsTooAndMayReachTheGoalFirst(int mission)
    {
        using var game = new RaidGame(turn => turn.Player.Restaurant.Level = 7, EventKind.CoinRace);
        game.Advance(18);
        game.Server.Act(turn =>
        {
            turn.Player.Contest.Mission = mission;
            for (int spins = 0; spins < 10; spins++) turn.Count(PlayerAction.SpendEnergy);
            Assert.True(turn.Player.Contest.OpponentCoins > 0);
        });
        game.Raise("RequestContestConfigAll");
        game.Advance(1);
        game.Server.Act(turn => turn.Player.Contest.OpponentCoins = 1_000_000_000);
        game.SpinAutomatically();

        game.Until(() => game.Top is PanelHandlerContest);
        Assert.Equal(PlayerContestStatus.FinishedLoser, game.Asset<ContestConfig>("CoinRaceConfig").Status);
        Assert.Single(game.Server.Requests, "spin");

        game.Advance(1);
        game.Tap("Rest");
        game.Until(() => game.Server.Requests.Count(path => path == "spin") > 1);
    }

    /// <summary>
    /// The player has more coins than his rival when he closes the game, and comes back after the end of the contest. By then he has won
    /// the match without playing on, so he gets its prize. A match that begins seven minutes before the contest's end is cut short by it.
    /// </summary>
    [Theory, InlineData(30), InlineData(7)]
    public void AMatchThatWasWonWhileThePlayerWasAwayIsPaidAlsoAfterTheContest(int minutesBeforeTheEnd)
    {
        using var player = new ServerPlayer(new() { Level = 10, Events = [EventKind.CoinRace] });
        player.Clock.Now += TimeSpan.FromHours(36) - TimeSpan.FromMinutes(minutesBeforeTheEnd);
        player.Act(turn =>
        {
            turn.Player.Wallet.Energy = 100;
            turn.Player.Contest = new()
            {
                Status = PlayerContestStatus.Playing, StartedAt = turn.Now, HasSpun = true, OpponentMinutes = 11, Points = 1_000_000_000,
            };
        });
        player.Clock.Now += TimeSpan.FromHours(9);
        Assert.Equal(100 + 15, player.State.Wallet!.Energy);
    }

    [Theory, InlineData(false), InlineData(true)]
    public void AWinWhosePrizeWasLeftWaitingIsPaidOnceAfterTheNextLogin(bool leavesWithBackKey)
    {
        int energy = 0;
        using var game = new LiveOpsGame(new Scenario { Level = 7, Events = [EventKind.CoinRace] }, turn =>
        {
            turn.Player.Contest = new() { Status = PlayerContestStatus.Playing, StartedAt = turn.Now, HasSpun = true, OpponentMinutes = 9 };
            Prizes.AddCoins(turn, 1_000_000_000);
            energy = turn.Player.Wallet.Energy;
        });
        game.CollectFor(10);
        for (int presses = 0; leavesWithBackKey && presses < 2; presses++) game.PressKey(Key.Back);
        if (!leavesWithBackKey) game.Tap("Rest");
        game.CollectFor(10);

        Assert.Equal((energy + 15, false), (game.Energy, game.IsLocked));
        Assert.Empty(game.Server.Act(turn => turn.Player.Rewards.Pending));
    }

    [Fact]
    public void AStartThatIsLostIsSentAgain()
    {
        using var game = new LiveOpsGame(new Scenario { Level = 7, Events = [EventKind.CoinRace] });
        game.Advance(2);
        game.Server.IsConnected = false;
        game.Advance(14);
        game.Server.IsConnected = true;
        game.Raise("ResendLastWebRequest");
        game.Advance(2);

        Assert.Equal((PlayerContestStatus.Playing, false), (game.Asset<ContestConfig>("CoinRaceConfig").Status, game.IsLocked));
    }

    [Fact]
    public void AutomaticSpinsGoOnThroughTheStartOfAMatch()
    {
        using var game = new RaidGame(turn => turn.Player.Restaurant.Level = 7, EventKind.CoinRace);
        game.SpinAutomatically();
        game.Advance(14);
        int spins = game.Server.Requests.Count(path => path == "spin");
        game.Advance(6);

        Assert.Equal(PlayerContestStatus.Playing, game.Asset<ContestConfig>("CoinRaceConfig").Status);
        Assert.True(game.Server.Requests.Count(path => path == "spin") > spins);
    }

    [Fact]
    public void AutomaticSpinsGoOnAfterTheResultOfAMatch()
    {
        using var game = new RaidGame(turn => turn.Player.Restaurant.Level = 7, EventKind.CoinRace);
        game.Advance(18);
        game.Server.Act(turn => turn.Count(PlayerAction.SpendEnergy));
        game.SpinAutomatically();
        game.Until(() => !game.Asset<ContestConfig>("CoinRaceConfig").AwaitsSpin);
        game.Server.Act(turn => Prizes.AddCoins(turn, 1_000_000_000));
        for (int waited = 0; waited < 40 && game.TryFind("Confirm") == null; waited++) game.Advance(0.5);
        Assert.False(game.IsOn("IsAutoSpinEnabled"));

        for (int waited = 0; waited < 60 && !game.IsOn("IsAutoSpinEnabled"); waited++)
        {
            if (game.TryFind("Confirm") != null) game.Tap("Confirm");
            game.Advance(0.5);
        }
        int spins = game.Server.Requests.Count(path => path == "spin");
        game.Advance(8);
        Assert.True(game.Server.Requests.Count(path => path == "spin") > spins);
    }

    [Fact]
    public void NoMatchStartsDuringAnotherOrAfterTheGrandPrize()
    {
        using var game = Playing(EventKind.CoinRace);
        game.Server.Act(turn => (turn.Player.Contest.Mission, turn.Player.Contest.Points) = (4, 7));
        game.Raise("RequestContestStart");
        game.Advance(1);
        Assert.Equal(7, game.Server.Act(turn => turn.Player.Contest.Points));

        game.Server.Act(turn => Prizes.AddCoins(turn, 1_000_000_000));
        game.Raise("RequestPlayerState");
        game.Advance(1);
        game.Open("ID_Popup_CoinRace");
        game.Advance(3);
        game.Tap("Confirm");
        game.CollectFor(30);
        game.Raise("RequestContestStart");
        game.Open("ID_Popup_CoinRace");

        Assert.IsType<PanelHandlerContestInfo>(game.Top);
        Assert.Equal(PlayerContestStatus.FinishedWinner, game.Server.Act(turn => turn.Player.Contest.Status));
        Assert.Empty(game.Server.Act(turn => turn.Player.Rewards.Pending));
    }

    private static LiveOpsGame Playing(EventKind contest, bool hasSpun = true)
    {
        var game = new LiveOpsGame(new Scenario { Level = 7, Events = [contest] });
        game.Advance(18);
        Assert.Equal(PlayerContestStatus.Playing, game.Server.Act(turn => turn.Player.Contest.Status));
        if (!hasSpun) return game;
        game.Server.Act(turn => turn.Count(PlayerAction.SpendEnergy));
        game.Raise("RequestContestConfigAll");
        game.Advance(1);
        return game;
    }
}
