using Bistro.GameServer;
using Bistro.GameServer.Players;
using Bistro.GameServer.Raids;
using Bistro.GameServer.Rewards;
using Bistro.GameServer.Slot;
using Bistro.GameServer.Ui;
using Bistro.GameServer.World;
using Bistro.Tests.GameServer;
using Bistro.Tests.WholeGame;
using Bistro.Wire;

namespace Bistro.Tests.Ui;

/// <summary>
/// Tests which popups the server chooses to greet a player or to come later. GreetingTests checks how the game shows them.
/// </summary>
public sealed class GreetingRuleTests
{
    private const string Album = "generic_info_popup";

    [Fact]
    public void ALostFirstReplyIsNotRepeatedButWrittenAnewWithTheSameGreeting()
    {
        using var player = NewPlayer(level: 12);
        var lost = Start(player, "a");
        Assert.Contains("reward_calendar", lost.Config.RemoteConfig!.QueueLogin!);
        Assert.Equal(lost.Config.RemoteConfig.QueueLogin, Start(player, "a").Config.RemoteConfig!.QueueLogin);

        player.Clock.Now += TimeSpan.FromHours(13);
        var arrived = Start(player, "a");
        Assert.Contains("reward_calendar", arrived.Config.RemoteConfig!.QueueLogin!);
        Assert.Equal(lost.Player.Calendar!.EndTime + Millis.Day, arrived.Player.Calendar!.EndTime);
        Assert.Null(Start(player, "b").Config.RemoteConfig!.QueueLogin);
    }

    /// <summary>
    /// Some popups greet the player once a day. The server must decide this, because days begin at midnight, and
    /// the game itself would wait for 24 hours.
    /// </summary>
    [Fact]
    public void WhatGreetsOnceADayDoesSoAlsoWhenTheNextDayBeginsEarlier()
    {
        var player = new PlayerRecord();
        foreach (var (hour, greeting) in new[] { (44, "daily"), (47, ""), (66, "daily") })
        {
            var config = new RemoteConfig();
            PopupQueues.Fill(config, [new("daily", Moments.Login)], new Turn(player, hour * Millis.Hour, new Random(1)));
            PopupQueues.EndGreeting(player.Queues);
            Assert.Equal((greeting, 999), (string.Concat(config.QueueLogin!), config.QueueExtraOptions![0].DailyLimit));
        }
    }

    [Fact]
    public void WhoHasChosenToPlayAsAGuestIsNotAskedAgainInHisFirstWeek()
    {
        using var player = NewPlayer(level: 6);
        List<int> days = [];
        for (int day = 0; day < 12; day++)
        {
            player.LogInAgain();
            if (Start(player).Config.RemoteConfig!.QueueLogin!.Contains("connect_with_facebook")) days.Add(day);
            Spin(player);
            player.Act(turn => turn.Player.Rewards = new());
            player.Clock.Now += TimeSpan.FromDays(1);
        }
        Assert.InRange(Assert.Single(days), 7, 11);
    }

    [Fact]
    public void NoOfferGreets_AndEachDayHasOneAtMost_ForWhenTheEnergyIsGoneOrThePlayerLeavesTheShop()
    {
        using var player = NewPlayer(level: 40);
        var offers = PopupQueues.Table.Where(popup => popup.IsOffer).Select(popup => popup.Id).ToHashSet();
        HashSet<string> seen = [];
        int daysWithOffer = 0;
        for (int day = 0; day < 14; day++)
        {
            HashSet<string> ofDay = [];
            foreach (int hoursLater in (int[])[5, 19])
            {
                player.LogInAgain();
                var remote = Start(player).Config.RemoteConfig!;
                Assert.Empty(remote.QueueLogin!.Intersect(offers));
                ofDay.UnionWith(WithoutEnergy(player, presses: 12).Intersect(offers).Concat(remote.QueueShopReturn!));
                Spin(player);
                player.Clock.Now += TimeSpan.FromHours(hoursLater);
            }
            seen.Add(Assert.Single(ofDay));
            if (ofDay.Overlaps(offers)) daysWithOffer++;
            player.Act(turn => turn.Player.Rewards = new());
            player.Act(GreetingTests.LiveADay);
        }
        Assert.InRange(daysWithOffer, 7, 13);
        Assert.InRange(seen.Count, 7, 14);
    }

    /// <summary>
    /// The result of a tournament is shown after some spins. It must come without them if they may never happen: because the player's
    /// energy is gone, because he spins only three times at each start, or because the next tournament has begun for him.
    /// </summary>
    [Theory, InlineData(0, 0, 0), InlineData(50, 3, 0), InlineData(50, 0, 5)]
    public void ATournamentsResultDoesNotWaitForSpinsThatMayNotCome(int energy, int spins, int newPoints)
    {
        using var player = new ServerPlayer(new() { Level = 12, HasWholeCalendar = true });
        player.Act(turn => Tournaments.AddPoints(turn, 10));
        player.Clock.Now += TimeSpan.FromDays(3);
        player.Act(turn => (turn.Player.Wallet.Energy, turn.Player.Energy.NextRefill) = (energy, turn.Now + Energy.RefillEvery));
        for (int start = 0; start < 2; start++)
        {
            player.LogInAgain();
            Start(player);
            for (int spin = 0; spin < spins; spin++) player.Act(turn => turn.Rules.OnSpin!(turn, 1, new()));
            player.Act(turn => Tournaments.AddPoints(turn, newPoints));
        }
        Assert.Contains(player.State.PendingRewards!, bundle => bundle.RewardTrigger == (int)Trigger.TournamentEndReward);
    }

    /// <summary>
    /// The result of a tournament becomes due during a raid, or the raid itself begins the next tournament. It must not come right after
    /// the raid, but with the next spin.
    /// </summary>
    [Theory, InlineData(3, 1), InlineData(1, 5)]
    public void ATournamentsResultComesNotAfterARaidButWithTheNextSpin(int daysAway, int spinOfRaid)
    {
        using var player = new ServerPlayer(new() { Level = 12, HasWholeCalendar = true });
        player.Act(turn => Tournaments.AddPoints(turn, 10));
        player.Clock.Now += TimeSpan.FromDays(daysAway);
        player.LogInAgain();
        Start(player);
        for (int spin = 1; spin < spinOfRaid; spin++) player.Act(turn => turn.Rules.OnSpin!(turn, 1, new()));
        player.Act(turn =>
        {
            Heists.Begin(turn, 1);
            turn.Rules.OnSpin!(turn, 1, new());
            Tournaments.AddPoints(turn, Tournaments.OnHeist);
            Raid.EndBrokenOff(turn);
        });
        Assert.False(HasResult());
        player.Act(turn => turn.Rules.OnSpin!(turn, 1, new()));
        Assert.True(HasResult());

        bool HasResult() => player.State.PendingRewards!.Exists(bundle => bundle.RewardTrigger == (int)Trigger.TournamentEndReward);
    }

    [Fact]
    public void WhoDoesNotSpinAfterThatRaidSeesHisBetterResultWhenHeComesBack()
    {
        using var player = new ServerPlayer(new() { Level = 12, HasWholeCalendar = true });
        foreach (var (points, days) in new[] { (10_000, 3), (6, 1) })
        {
            player.Act(turn => Tournaments.AddPoints(turn, points));
            player.Clock.Now += TimeSpan.FromDays(days);
            player.LogInAgain();
            Start(player);
        }
        Assert.Equal(1, player.Get<OldTournamentResultResponse>("tournament/old", 2).Player!.Rank);
        var result = player.Act(turn => turn.Player.Rewards.Pending.Single(bundle => bundle.RewardTrigger == (int)Trigger.TournamentEndReward));
        Assert.Equal(["energy", "chest", "coin"], result.ContainedRewards.Select(prize => prize.Name));
    }

    [Fact]
    public void AnAlbumIsIntroducedUntilThePlayerHasGoneThroughItsGreeting()
    {
        using var player = NewPlayer(Restaurants.LevelCount + 1);
        Assert.True(IsIntroduced());
        player.Clock.Now += TimeSpan.FromHours(1);
        Assert.True(IsIntroduced());
        Spin(player);
        player.Clock.Now += TimeSpan.FromDays(1);
        Assert.False(IsIntroduced());

        bool IsIntroduced()
        {
            player.LogInAgain();
            return Start(player).Config.RemoteConfig!.QueueLogin!.Contains(Album);
        }
    }

    /// <summary>
    /// An arena player who logs in once a week always finds its season over. The popup of the card album doesn't greet him then, so it must
    /// come when his energy is gone.
    /// </summary>
    [Fact]
    public void WhoComesOnceAWeekMeetsTheAlbumWhenHisEnergyIsGone()
    {
        using var player = NewPlayer(Restaurants.LevelCount + 1);
        player.Clock.Now += TimeSpan.FromDays(7);
        player.LogInAgain();
        var remote = Start(player).Config.RemoteConfig!;
        Assert.Equal((false, true), (remote.QueueLogin!.Contains(Album), WithoutEnergy(player, presses: 4).Contains(Album)));
    }

    [Fact]
    public void WhoComesBackGetsWhatHeHasPaidForFirst_AndNoNewsOfACardThatStillWaits()
    {
        using var player = NewPlayer(level: 30);
        Start(player);
        Spin(player);
        player.Clock.Now += TimeSpan.FromDays(10);
        player.LogInAgain();
        player.Act(turn =>
        {
            turn.Player.Wallet.Energy = 100;
            turn.Player.Team.News = [new(NewsItemType.TeamCardHelp, "cook_5", 0, "1_2", turn.Now, null)];
            PendingRewards.Grant(turn, Trigger.TeamCardHelp, new RewardDataObject("card", CardId.Parse("1_2").RewardValue));
            PendingRewards.Grant(turn, Trigger.PremiumCalendar, new RewardDataObject("chest", ChestTypes.Common));
        });
        Start(player);
        var came = new List<Trigger>();
        for (int spin = 0; spin < 90 && !came.Contains(Trigger.TeamCardHelp); spin++)
        {
            Assert.Empty(player.Get<GetPlayerTeamConfigResponse>("team", 1).News!);
            Spin(player);
            came.AddRange(player.State.PendingRewards!.Select(bundle => (Trigger)bundle.RewardTrigger)
                .Where(trigger => trigger is Trigger.TeamCardHelp or Trigger.PremiumCalendar).Except(came));
        }
        Assert.Equal([Trigger.PremiumCalendar, Trigger.TeamCardHelp], came);
        Assert.Single(player.Get<GetPlayerTeamConfigResponse>("team", 1).News!);
    }

    /// <summary>
    /// Others have attacked the player while he was away. One of the popups that greet him must tell him, since he would otherwise only see
    /// that coins and stars are missing.
    /// </summary>
    [Theory, InlineData(1), InlineData(16)]
    public void HoweverLongHeWasAway_TheGreetingTellsThePlayerWhatHeHasLost(int daysAway)
    {
        using var player = NewPlayer(level: 18);
        Start(player);
        Spin(player);
        player.Clock.Now += TimeSpan.FromDays(daysAway);
        player.LogInAgain();
        player.Act(turn => turn.Rules.OnRaided!(turn, new(turn.Now, "cook_5", IsHeist: true)));
        Assert.Contains("newsfeed", Start(player).Config.RemoteConfig!.QueueLogin!);
    }

    [Theory, InlineData(false, 1), InlineData(true, 0)]
    public void AFriendsRequestWaitsInTheMenuWhileThereIsBadNews(bool isRobbed, int timesADay)
    {
        using var player = NewPlayer(level: 3);
        Start(player);
        Spin(player);
        player.Clock.Now += TimeSpan.FromDays(1);
        player.LogInAgain();
        player.Act(turn => turn.Player.RivalRaids.SettledUntil = turn.Now);
        player.Act(turn => turn.Player.Friends.All.Add(new() { Id = "cook_6", Status = FriendshipStatus.Pending }));
        if (isRobbed) player.Act(turn => turn.Rules.OnRaided!(turn, new(turn.Now, "cook_5", IsHeist: true)));
        var friends = Start(player).Config.RemoteConfig!.QueueExtraOptions!.Single(popup => popup.Id == "friends");
        Assert.Equal(timesADay, friends.DailyLimit);
    }

    /// <summary>
    /// An arena player logs in every other day, or once a week, for a whole year. Each kind of popup and event that he meets in the first
    /// half must come in the second half, too. Offers take turns, so all of them count as one kind.
    /// </summary>
    [Theory, InlineData(2), InlineData(7)]
    public void WhatHappensInTheFirstHalfOfAYearHappensInTheSecondToo(int daysBetween)
    {
        using var player = NewPlayer(Restaurants.LevelCount + 1);
        HashSet<string>[] halves = [[], []];
        HashSet<int> albums = [];
        for (int day = 0; day < 364; day += daysBetween, player.Clock.Now += TimeSpan.FromDays(daysBetween))
        {
            player.LogInAgain();
            var init = Start(player);
            var remote = init.Config.RemoteConfig!;
            List<string> popups = [.. remote.QueueLogin!, .. WithoutEnergy(player, presses: 4)];
            if (popups.Contains(Album)) albums.Add(init.Config.Cards!.Albums![0].Id);
            halves[day / 182].UnionWith(popups.Select(popup => popup.Split('_')[0]));
            halves[day / 182].UnionWith(player.Act(turn => turn.Player.Events.ConvertAll(run => $"{run.Kind}")));
            player.Act(turn => turn.Player.Rewards = new());
            player.Act(turn => turn.Player.Raids.News.Clear());
            player.Act(GreetingTests.LiveADay);
        }
        Assert.Equal(Enumerable.Range(1, 13), albums.Order());
        Assert.Empty(halves[0].Except(halves[1]));
    }

    private static ServerPlayer NewPlayer(int level) =>
        new(Scenario.Real with { Level = level, IsOnArena = level > Restaurants.LevelCount, HasWelcomeGift = false });

    private static List<string> WithoutEnergy(ServerPlayer player, int presses) => [.. Enumerable.Range(0, presses).SelectMany(_ =>
    {
        player.Clock.Now += TimeSpan.FromMinutes(1);
        return player.Get<IapConfigV7Dto>("shop/items?isFromOutOfEnergy", 7).QueueOutOfEnergy!;
    })];

    private static void Spin(ServerPlayer player) => player.Post<SpinPlayResponseV6>("spin", 6, new RequestSpinData { Bet = 1 });

    private static InitV5Dto Start(ServerPlayer player, string? requestId = null) =>
        WireJson.Read<InitV5Dto>(player.Send("GET", "init", 5, requestId: requestId).Body);
}
