using Bistro.Game.Framework;
using Bistro.Game.LiveOps;
using Bistro.Game.Ui;
using Bistro.GameServer;
using Bistro.GameServer.Calendar;
using Bistro.GameServer.Cards;
using Bistro.GameServer.MiniGames;
using Bistro.Tests.GameServer;
using Bistro.Tests.Shop;
using Bistro.Wire;
using static Bistro.Wire.AchievementGameTypes;
using ActionType = Bistro.Wire.EnumVariablesAchievements.Enums;


namespace Bistro.Tests.LiveOps;

public sealed class AchievementRulesTests
{
    private static readonly EventKind[] AllGames =
    [
        EventKind.DailyAchievements, EventKind.WeeklyAchievements, EventKind.GoldenPass, EventKind.MerchantMadness, EventKind.ProgressPack,
        EventKind.InviteMadness, EventKind.ProgressMultipack, EventKind.TokensForTokens,
    ];

    [Theory]
    [InlineData(Weekly, 0, true)]
    [InlineData(Weekly, 1, false)] // An unfinished mission.
    [InlineData(Weekly, 5, false)] // A later day's mission.
    [InlineData(Daily, 2, false)] // A mission behind an unfinished one.
    [InlineData(GoldenPass, 0, true)]
    [InlineData(GoldenPass, 1, false)]
    [InlineData(ProgressPack, 0, false)] // A mission of an unpaid pack.
    [InlineData(Multipack, 0, false)]
    public void OnlyAnOpenFinishedMissionIsPaidAndOnlyOnce(int gameType, int place, bool isGranted)
    {
        using var player = NewPlayer();
        long id = GameOf(player, gameType).Achievements![place].Id;
        Assert.Equal(isGranted, Claim(player, "achievements", new ClaimedAchievement(id)));
        Assert.False(Claim(player, "achievements", new ClaimedAchievement(id)));
        Assert.Equal(isGranted ? 1 : 0, player.State.PendingRewards!.Count);
    }

    [Fact]
    public void OffersAndPassPrizesAreRefusedWhenSoldOutTooDearUnreachedOrUnpaid()
    {
        using var player = NewPlayer();
        player.Act(turn => turn.Player.Wallet.MerchantToken = 85);
        var offers = GameOf(player, Merchant).MerchantOffers!;
        Assert.Equal([false, true, false],
            new[] { 5, 3, 3 }.Select(place =>
                Claim(player, "achievements/merchant", new RequestMerchantMadnessOfferClaim(offers[place].Id))).ToArray());

        player.Act(turn => Bistro.GameServer.LiveOps.Achievements.Find(turn, GoldenPass)!.Progress.PassMilestoneIndex = 1);
        var steps = GameOf(player, GoldenPass).PassMilestones!;
        ClaimedPassMilestone[] claims =
            [new(steps[1].Id, 1), new(steps[0].Id, 2), new(steps[0].Id, 3), new(steps[0].Id, 1), new(steps[0].Id, 1)];
        Assert.Equal([false, false, false, true, false],
            claims.Select(claim => Claim(player, "achievements/claim-pass-milestone", claim)).ToArray());
    }

    [Theory]
    [InlineData(0, 240, 620, 5)]
    [InlineData(4, 100, 200, 3)]
    [InlineData(6, 40, 80, 1)]
    public void WhoComesLateInTheWeekIsPromisedOnlyWhatItsLastDaysCanBring(int day, int daily, int weekly, int logins)
    {
        using var player = new ServerPlayer(new() { Level = 1, HasWholeCalendar = true });
        player.Clock.Now += TimeSpan.FromDays(7 + day);
        player.Act(turn => turn.Player.Restaurant.Level = OpensAt.SpecialMissions);
        player.Act(EventCalendar.Settle);
        Assert.Equal((daily, weekly), (GameOf(player, Daily).Milestones![^1].PointGoal, GameOf(player, Weekly).Milestones![^1].PointGoal));
        Assert.Equal(logins,
            GameOf(player, Weekly).Achievements!.Single(mission => mission.Type == (int)ActionType.Login_X_Days).VarX);
    }

    /// <summary>
    /// Plays the golden pass for 28 days and claims all of its missions, but stays away on the tenth day. The missions of that day must
    /// wait for the next one. The pass must have new missions each day, and its last prize must be reached in the last days.
    /// </summary>
    [Fact]
    public void ThePassHasMissionsForEachOfItsDaysAndItsEndIsReachedInTheLastOnes()
    {
        using var player = new ServerPlayer(new() { Level = 5, Events = [EventKind.GoldenPass] });
        int endReachedOn = 0;
        HashSet<long> claimed = [];
        for (int day = 1; day <= 28; day++, player.Clock.Now += TimeSpan.FromDays(1))
        {
            if (day == 10) continue;
            int claims = 0;
            while (ClaimOne()) claims++;
            Assert.Equal((day, day == 11 ? 6 : 3), (day, claims));
            int milestone = player.Act(turn => Bistro.GameServer.LiveOps.Achievements.Find(turn, GoldenPass)!.Progress.PassMilestoneIndex);
            if (milestone == 30 && endReachedOn == 0) endReachedOn = day;
        }
        Assert.InRange(endReachedOn, 24, 27);

        bool ClaimOne() => GameOf(player, GoldenPass).Achievements!.Exists(mission =>
        {
            if (claimed.Contains(mission.Id)) return false;
            player.Act(turn => turn.Count((PlayerAction)mission.Type, mission.VarX));
            return Claim(player, "achievements", new ClaimedAchievement(mission.Id)) && claimed.Add(mission.Id);
        });
    }

    [Theory, InlineData(1, 0, 30), InlineData(28, 0, 5), InlineData(28, 24, 29)]
    public void ThePassIsSoldWithWhatIsReachedAndWhatTheDaysThatAreLeftCanBring(int day, int reached, int inReach)
    {
        using var player = new ServerPlayer(new() { Level = 5, Events = [EventKind.GoldenPass] });
        player.Clock.Now += TimeSpan.FromDays(day - 1);
        player.Act(turn =>
        {
            turn.CatchUp();
            Bistro.GameServer.LiveOps.Achievements.Find(turn, GoldenPass)!.Progress.PassMilestoneIndex = reached;
        });
        Assert.Equal(inReach, player.Get<AchievementGameFullConfig>($"achievements/{GoldenPass}", 1).Player!.PassMilestonesInReach);
    }

    [Fact]
    public void TheLinksOfTwoDaysBringAllThatTheEventOfInvitationsAsksFor()
    {
        using var player = new ServerPlayer(new() { Level = 5, HasFriends = true, Events = [EventKind.InviteMadness] });
        for (int link = 1; link <= 5; link++)
        {
            player.Send("POST", "invite-link", 1);
            if (link is 3 or 5) player.Clock.Now += TimeSpan.FromDays(1) / 2;
        }
        Assert.All(GameOf(player, InviteMadness).Achievements!,
            mission => Assert.True(Claim(player, "achievements", new ClaimedAchievement(mission.Id))));
    }

    [Fact]
    public void AFriendWhoCameWhileThePlayerWasAwayCountsAlsoWhenTheEventOfInvitationsIsOverByThen()
    {
        using var player = new ServerPlayer(new() { Level = 5, HasFriends = true, Events = [EventKind.InviteMadness] });
        player.Clock.Now += TimeSpan.FromHours(35);
        player.Send("POST", "invite-link", 1);
        player.Clock.Now += TimeSpan.FromHours(9);
        Assert.Equal(10, player.State.PendingRewards!.Single().Value[0].Value);
    }

    /// <summary>
    /// At midnight, other missions take the place of today's. One that was finished but not claimed
    /// must then be paid by itself, and only once.
    /// </summary>
    [Theory, InlineData(EventKind.DailyAchievements), InlineData(EventKind.GoldenPass)]
    public void AMissionOfTheDayThatWasFinishedAndNotClaimedIsPaidAtMidnight(EventKind kind)
    {
        using var player = new ServerPlayer(new() { Level = 5, Events = [kind] });
        player.Act(turn => turn.Count(PlayerAction.SpendEnergy, 1000));
        var first = player.Get<AchievementGameFullConfig>("achievements", 1).Config!.Games!.Single().Achievements![0];
        player.Clock.Now += TimeSpan.FromDays(1);
        for (int request = 0; request < 2; request++)
        {
            var paid = Assert.Single(player.State.PendingRewards!);
            Assert.Equal([(first.Rewards![0].Name, first.Rewards[0].Value)], paid.Value.Select(prize => (prize.Name, prize.Value)));
        }
        Assert.False(Claim(player, "achievements", new ClaimedAchievement(first.Id)));
    }

    [Fact]
    public void WhatWasEarnedAndNotClaimedIsPaidOnceWhenTheGameEnds()
    {
        using var player = NewPlayer();
        player.Act(turn => turn.Player.Achievements.ForEach(game => (game.Progress.IsPaid, game.Progress.PassMilestoneIndex) = (true, 1)));
        var mission = GameOf(player, ProgressPack).Achievements![0];
        var milestone = GameOf(player, GoldenPass).PassMilestones![0];
        player.Clock.Now += TimeSpan.FromDays(140);
        var paid = Paid();
        Assert.All([.. mission.Rewards!, milestone.FreeReward!, milestone.IapReward!],
            prize => Assert.Contains((prize.Name, prize.Value), paid));
        Assert.Equal(paid, Paid());

        List<(string?, long)> Paid() => player.Act(turn =>
        {
            turn.CatchUp();
            return turn.Player.Rewards.Pending.SelectMany(bundle => bundle.ContainedRewards).Select(won => (won.Name, won.Value)).ToList();
        });
    }

    [Theory]
    [InlineData(EventKind.GoldenPass, "GoldenPass", 9.99, Trigger.GoldenPassRemainder)]
    [InlineData(EventKind.ProgressPack, "ProgressPack", 4.99, Trigger.ProgressPackRemainder)]
    [InlineData(EventKind.ProgressMultipack, "ProgressMultipack2", 4.99, Trigger.MultipackRemainder)]
    public void WhatAPurchaseHasBroughtLessThanThePlainRowComesAsEnergyWhenTheGameEnds_Once(
        EventKind kind, string product, double price, Trigger named)
    {
        double row = Bistro.GameServer.Shop.Catalogue.SpinsFor(level: 30, price);
        Assert.Equal(Math.Ceiling(row), Rest(played: 0, milestones: 0));
        Assert.InRange(Rest(played: 5, milestones: 3), 1, row - 1);
        Assert.Equal(0, Rest(played: 10_000, milestones: 30));
        Assert.Equal(Rest(played: 5, milestones: 3), Rest(played: 5, milestones: 3, isPaymentKept: false));

        long Rest(int played, int milestones, bool isPaymentKept = true)
        {
            using var player = new ServerPlayer(new() { Level = 30, Events = [kind] });
            Assert.True(player.Buy(price, product).IsSuccess);
            player.Act(turn =>
            {
                turn.Player.Achievements.Single().Progress.PassMilestoneIndex = milestones;
                // Old saves don't say that the player has paid.
                if (!isPaymentKept) turn.Player.Achievements.Single().Bought.Clear();
                foreach (var action in Enum.GetValues<PlayerAction>()) turn.Count(action, played);
            });
            List<long> rests = [];
            for (int run = 0; run < 2; run++)
            {
                player.Clock.Now += TimeSpan.FromDays(28);
                player.LogInAgain();
                rests.Add(player.State.PendingRewards!
                    .Where(bundle => bundle.RewardTrigger == (int)named)
                    .Sum(bundle => bundle.Value!.Single().Value));
            }
            return Assert.Single(rests.Distinct());
        }
    }

    [Theory]
    [InlineData(EventKind.ProgressPack, "ProgressPack", 4.99)]
    [InlineData(EventKind.ProgressMultipack, "ProgressMultipack2", 4.99)]
    public void CoinsOfMissionsThatWereBoughtWinNoRace(EventKind kind, string product, double price)
    {
        using var player = new ServerPlayer(new() { Level = 30, Events = [kind] });
        Assert.True(player.Buy(price, product).IsSuccess);
        player.Act(turn =>
        {
            foreach (var action in Enum.GetValues<PlayerAction>()) turn.Count(action, 10_000);
        });
        player.Clock.Now += TimeSpan.FromDays(28);
        player.LogInAgain();
        var withCoins = player.State.PendingRewards!.Where(bundle => bundle.Value!.Any(won => won.Name == "coin")).ToList();
        Assert.NotEmpty(withCoins);
        Assert.All(withCoins, bundle => Assert.False(Triggers.AreCoinsWon(bundle.RewardTrigger)));
    }

    [Theory, InlineData(true), InlineData(false)]
    public void OfThePassesPrizesOnlyTheFreeOnesWinARace(bool isClaimed)
    {
        using var player = new ServerPlayer(new() { Level = 30, Events = [EventKind.GoldenPass] });
        Assert.True(player.Buy(9.99, "GoldenPass").IsSuccess);
        player.Act(turn => turn.Player.Achievements.Single().Progress.PassMilestoneIndex = 2);
        var milestone = GameOf(player, GoldenPass).PassMilestones![1];
        foreach (int kind in isClaimed ? new[] { ClaimedPassMilestone.Free, ClaimedPassMilestone.Paid } : [])
            Assert.True(Claim(player, "achievements/claim-pass-milestone", new ClaimedPassMilestone(milestone.Id, kind)));
        if (!isClaimed) player.Clock.Now += TimeSpan.FromDays(28);
        var coins = player.State.PendingRewards!
            .Where(bundle => bundle.Value!.Any(won => won.Name == "coin"))
            .ToDictionary(bundle => Triggers.AreCoinsWon(bundle.RewardTrigger), bundle => bundle.Value!.Last().Value);
        Assert.Equal((milestone.FreeReward!.Value, milestone.IapReward!.Value), (coins[true], coins[false]));
    }

    [Fact]
    public void EndedGamesLeaveNothingBehindAndTheirIdsNeverComeAgain()
    {
        using var player = NewPlayer();
        var old = Ids();
        player.Clock.Now += TimeSpan.FromDays(19 * 28);
        player.LogInAgain();
        player.Act(turn =>
        {
            turn.CatchUp();
            turn.Count(PlayerAction.SpendEnergy, 1000);
        });
        var games = player.Act(turn => turn.Player.Achievements);
        Assert.Equal(AllGames.Length, games.Count);
        Assert.InRange(WireJson.Write(games).Length, 1, 16_000);
        Assert.Equal(2 * old.Count, old.Union(Ids()).Count());
        Assert.False(Claim(player, "achievements", new ClaimedAchievement(old[0])));

        List<long> Ids() => player.Act(turn =>
        {
            turn.CatchUp();
            return turn.Player.Achievements.SelectMany(game => new Bistro.GameServer.LiveOps.MissionDeals(game).Deal().Achievements!)
                .Select(mission => mission.Id).ToList();
        });
    }

    [Fact]
    public void AVeteranIsAskedForEveryActionInTimeAndABeginnerOnlyForWhatHeCanDo()
    {
        Scenario veteran = new() { Level = 55, HasWholeCalendar = true, HasLevelGames = true };
        Assert.Equal(Enum.GetValues<ActionType>()[1..^1], AskedIn(days: 300, veteran, team: "club1"));
        Assert.Equal(
            [
                ActionType.Login_X_Days, ActionType.Build_X_Times, ActionType.Spend_X_Energy, ActionType.Sabotage_X_Times,
                ActionType.Heist_X_Times, ActionType.Watch_X_Ads, ActionType.SpinDailyWheel_X_Times,
            ],
            AskedIn(days: 60, new() { Level = 4, Events = [EventKind.WeeklyAchievements] }, team: null)
                .Except([ActionType.Collect_X_Cards, ActionType.Open_X_Chests]));

        static ActionType[] AskedIn(int days, Scenario scenario, string? team)
        {
            using var player = new ServerPlayer(scenario);
            SortedSet<ActionType> asked = [];
            for (int day = 0; day < days; day += 2, player.Clock.Now += TimeSpan.FromDays(2))
            {
                player.Act(turn =>
                {
                    (turn.Player.Team.TeamId, turn.Player.Wallet.Diamond) = (team, 10);
                    EventCalendar.Settle(turn);
                    var deals = turn.Player.Achievements.Select(game => new Bistro.GameServer.LiveOps.MissionDeals(game).Deal());
                    asked.UnionWith(deals.SelectMany(deal => deal.Achievements!).Select(mission => (ActionType)mission.Type));
                });
            }
            return [.. asked];
        }
    }

    /// <summary>
    /// A mission asks for something that the player can't do any more, for instance because he has played the arcade to its end. Another
    /// one must take its place, unless it is finished already.
    /// </summary>
    [Fact]
    public void AMissionThatCannotBeDoneAnyMoreGivesWayToOneThatCan()
    {
        using var player = new ServerPlayer(new() { Level = 60, Events = [EventKind.ProgressPack, EventKind.Arcade] });
        player.Act(turn =>
        {
            turn.Player.Team.TeamId = "club1";
            turn.Player.Achievements.Single().Extras = [PlayerAction.SpendArcadeToken, PlayerAction.AskTeamForCard];
        });
        Assert.Equal([6, 28], Extras());

        player.Act(turn =>
        {
            turn.Count(PlayerAction.SpendArcadeToken, 6);
            (turn.Player.Arcade.Mission, turn.Player.Arcade.Points) = (4, 15);
            foreach (var card in CardCatalogue.Decks.SelectMany(deck => deck.Cards)) CardCollections.Give(turn, card);
        });
        Assert.Equal([6, 3], Extras());

        // Now both ask for what can't be done any more. As one of them is finished and not yet claimed, both stay.
        player.Act(turn => turn.Player.Achievements.Single().Extras = [PlayerAction.SpendArcadeToken, PlayerAction.SpendArcadeToken]);
        Assert.Equal([6, 6], Extras());

        player.Act(turn => (turn.Player.Trail.Step, turn.Player.Achievements.Single().Extras[1]) = (Trail.Length, PlayerAction.SpendTrailItem));
        Assert.Equal([6, 3], Extras());

        int[] Extras() => [.. new[] { 2, 6 }.Select(place => GameOf(player, ProgressPack).Achievements![place].Type)];
    }

    /// <summary>
    /// The player has used up what can be done once a day, such as the daily wheel, before the new missions come. They have to be done
    /// within two days, so they may ask for it only as often as the days after today allow.
    /// </summary>
    [Theory, InlineData(0), InlineData(1)]
    public void AGameOfTwoDaysAsksOnlyForWhatTheyAllowAfterToday(int daysAfterToday)
    {
        using var player = new ServerPlayer(new() { Level = 55, HasWholeCalendar = true });
        Dictionary<ActionType, int> asked = [];
        for (int day = 1; day < 240; day += 2)
        {
            player.Clock.Now = new SteppedClock().Now.AddDays(day);
            player.LogInAgain();
            player.Act(turn => turn.Player.Team.TeamId = "club1");
            foreach (var game in player.Get<AchievementGameFullConfig>("achievements", 1).Config!.Games!)
                if (game.StartedAt + 2 * Millis.Day == game.EndsAt && game.EndOfDay + daysAfterToday * Millis.Day == game.EndsAt)
                    foreach (var mission in game.Achievements!)
                        asked[(ActionType)mission.Type] = Math.Max(asked.GetValueOrDefault((ActionType)mission.Type), mission.VarX);
        }
        Assert.Contains(ActionType.Open_X_Chests, asked);
        Assert.Equal([daysAfterToday, daysAfterToday, daysAfterToday, 3 * daysAfterToday], new[]
        {
            ActionType.SpinDailyWheel_X_Times, ActionType.TeamAskCard_X_Times, ActionType.TeamAskEnergy_X_Times, ActionType.Watch_X_Ads,
        }.Select(type => asked.GetValueOrDefault(type)));
    }

    [Theory]
    [InlineData(ActionType.TournamentTop_X_Repeat_Y, "tournamentRanks", 3, 1, 5, 3)]
    [InlineData(ActionType.EagleGameReachStep_X_Repeat_Y, "EagleGameFinalSteps", 4, 4, 2, 6)]
    public void AMissionWithAYGoalCountsQualifyingRuns(ActionType type, string key, int goal, int earlier, int miss, int hit)
    {
        using var game = new TestGame();
        var weekly =
            Parse(game, Weekly, $",\"{key}\":[{earlier}]", new AchievementDto { Id = 1, Day = 1, Type = (int)type, VarX = goal, VarY = 2 });
        weekly.IncrementAchievementAmountX(type, 100);
        weekly.IncrementAchievementAmountY(type, miss);
        Assert.Equal(((1f, 2f), 0), (weekly.GetAchievementProgress(1), weekly.CollectibleAmount.Value));
        weekly.IncrementAchievementAmountY(type, hit);
        Assert.Equal(1, weekly.CollectibleAmount.Value);
    }

    [Fact]
    public void TheMultipacksColumnsShareOneBanner()
    {
        using var game = new TestGame();
        var mission = new AchievementDto { Id = 1, Day = 1, Type = (int)ActionType.Build_X_Times, VarX = 2 };
        var multipack = Parse(game, Multipack, "", mission, mission with { Id = 2 }, mission with { Id = 3, VarX = 3 });
        multipack.PurchasedMultiOffers = [0];
        multipack.IncrementAchievementAmountX(ActionType.Build_X_Times, 3);
        Assert.Equal([1, 3],
            game.Asset<InGameNotification>().NotificationQueue.Select(banner => banner.AchievementId));
    }

    private static AchievementConfig Parse(TestGame game, int gameType, string counters, params List<AchievementDto> missions)
    {
        var config = game.Asset<Table<int, AchievementConfig>>("AchievementConfigs").Elements[gameType] =
            game.Asset<AchievementConfig>("Game");
        config.HasInGameNotification = true;
        game.Asset<AchievementConfigReader>().CheckAndParseAchievementsConfig(
            new() { PlayerAchievementGames = [WireJson.Read<AchievementGames>($"{{\"gameType\":{gameType}{counters}}}")] },
            new([new() { GameType = gameType, EndsAt = 10_000_000, Achievements = missions }]));
        return config;
    }

    private static ServerPlayer NewPlayer()
    {
        var player = new ServerPlayer(new() { Level = 5, Events = AllGames });
        player.Act(turn =>
        {
            turn.CatchUp();
            turn.Count(PlayerAction.SpendEnergy, 1000);
            turn.Count(PlayerAction.Heist, 100);
        });
        return player;
    }

    private static ConfigAchievementGame GameOf(ServerPlayer player, int gameType) =>
        player.Get<AchievementGameFullConfig>("achievements", 1).Config!.Games!.Single(game => game.GameType == gameType);

    private static bool Claim(ServerPlayer player, string path, object body) =>
        player.Post<ClaimAchievementResponse>(path, 1, body).IsSuccess;
}
