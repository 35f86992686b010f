using Bistro.GameServer;
using Bistro.GameServer.Opponents;
using Bistro.GameServer.Players;
using Bistro.GameServer.Raids;
using Bistro.GameServer.Slot;
using Bistro.GameServer.World;
using Bistro.Tests.GameServer;
using Bistro.Tests.Social;
using Bistro.Wire;

namespace Bistro.Tests.Raids;

public sealed class RaidRuleTests : IDisposable
{
    private readonly ServerPlayer player = new(new() { Level = 6 });

    private long Coins => player.Act(turn => turn.Player.Wallet.Coin);

    public void Dispose() => player.Dispose();

    [Fact]
    public void AHeistNeedsItsSpinAndTakesTwoDifferentCases()
    {
        Assert.False(Open(0).IsSuccess);
        long before = Coins, promised = player.Get<InitV5Dto>("init", 5).Player.HeistTarget!.HeistAmount;
        long[] cases = player.Act(turn =>
        {
            Heists.Begin(turn, bet: 2);
            return turn.Player.Raids.Heist!.Cases;
        });
        Assert.Equal((promised, 1), (cases.Sum(), cases.Count(coins => coins == 0)));

        var replies = new[] { Open(3), Open(-1), Open(0, "first"), Open(0, "first"), Open(0), Open(1), Open(2) };
        Assert.Equal([0, 0, 1, 1, 0, 2, 0], replies.Select(reply => reply.HeistAttempt));
        Assert.Equal(before + (cases[0] + cases[1]) * 2, Coins);
    }

    [Fact]
    public void AnAttackNeedsItsSpinAStandingItemAndAShotLeft()
    {
        Assert.True(Shoot("farm") is { IsBlocked: true, FinalTotalSabotageReward: 0 });
        long before = Coins;
        string victim = Attack(shots: 3, shields: 2);
        player.Act(turn =>
        {
            turn.Player.Harms.Add(new() { Id = victim, HealsAt = long.MaxValue, ItemsHit = [.. Enumerable.Repeat("statue", 6)] });
            Sabotages.ShowTarget(turn);
        });

        var replies =
            new[] { Shoot("statue"), Shoot(""), Shoot("farm", "first"), Shoot("farm", "first"), Shoot("farm"), Shoot("farm"),
                Shoot("farm") };
        Assert.Equal([false, false, true, true, true, true, false], replies.Select(reply => reply.FinalTotalSabotageReward > 0));
        Assert.Equal([true, true, true, true, true, false, true], replies.Select(reply => reply.IsBlocked));
        Assert.Equal(before + replies[5].FinalTotalSabotageReward, Coins);
    }

    [Fact]
    public void AFriendWhoHasGoneSinceThePlayerTookAimLeavesThePayOfABlockedShot()
    {
        var friend = new TeamMate(player.Api, "friend");
        player.Act(turn =>
        {
            turn.Of(friend.Id)!.Player.Restaurant.Structures.Farm = 32;
            Sabotages.Begin(turn, bet: 1, shots: 1);
            turn.Player.Raids.Sabotage!.VictimId = friend.Id;
            Sabotages.ShowTarget(turn);
            turn.Shared.Remove<PlayerRecord>(friend.Id);
        });
        Assert.True(Shoot("farm") is { IsBlocked: true, FinalTotalSabotageReward: > 0 });
    }

    [Fact]
    public void AFriendsRocketsBreakTheShieldsThatAreShown_AndTheFirstSpinOfADayLetsHimHitAgain()
    {
        var friend = new TeamMate(player.Api, "friend");
        player.Act(turn => (turn.Player.Wallet.Shield, turn.Player.Restaurant.Structures.Farm) = (2, 52));
        player.Get<InitV5Dto>("init", 5);
        Assert.Equal([1, 0, 0, 0, 0], Enumerable.Range(0, 5).Select(_ => FireAtPlayer()));
        Assert.Equal([NewsItemType.Sabotage, NewsItemType.Sabotage, NewsItemType.SabotageShield, NewsItemType.SabotageShield], News());

        player.Act(turn => Shields.Win(turn, 1));
        foreach (int day in (int[])[0, 1])
        {
            player.Clock.Now += TimeSpan.FromDays(day);
            player.Post<SpinPlayResponseV6>("spin", 6, new RequestSpinData { Bet = 1 });
            player.Act(turn => turn.Player.Wallet.Shield = 1);
            Assert.Equal(1 - day, FireAtPlayer());
        }
        Assert.Equal(5, News().Count());

        int FireAtPlayer()
        {
            friend.Act(turn =>
            {
                Sabotages.Begin(turn, bet: 1, shots: 1);
                turn.Player.Raids.Sabotage!.VictimId = player.Login.Player!.Id!;
                Sabotages.ShowTarget(turn);
                return Sabotages.Shoot(turn, new() { TargetStructure = "farm" });
            });
            return player.Act(turn => turn.Player.Wallet.Shield);
        }

        IEnumerable<NewsItemType> News() => player.Act(turn =>
            turn.Player.Raids.News.FindAll(news => news.RaiderId == friend.Id).ConvertAll(news => news.Type));
    }

    [Fact]
    public void LossesStayInTheNewsUntilTheyAreRead_TheLatestFirst()
    {
        player.Act(turn =>
        {
            (turn.Player.Wallet.Coin, turn.Player.Wallet.Shield, turn.Player.Restaurant.Structures.Farm) = (1_000_000, 40, 22);
            foreach (int hours in (int[])[20, 1, 3])
                turn.Rules.OnRaided!(turn, new(turn.Now - hours * Millis.Hour, "cook_5", IsHeist: true));
            for (int bounced = 0; bounced < 40; bounced++) turn.Rules.OnRaided!(turn, new(turn.Now, "cook_5", IsHeist: false));
        });
        var losses = player.Get<NewsFeedDto>("news-feed", 3).List.FindAll(news => news.Type == NewsItemType.Heist);
        Assert.Equal([1, 3, 20], losses.Select(news => news.ElapsedTime / Millis.Hour));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ARaidThatIsBrokenOffPaysOnceWhatItHadWon(bool isHeist)
    {
        long before = Coins;
        if (isHeist) player.Act(turn => Heists.Begin(turn, bet: 1));
        else Attack(shots: 3, shields: 0);
        long won = isHeist
            ? Open(player.Act(turn => Array.FindIndex(turn.Player.Raids.Heist!.Cases, coins => coins > 0))).FinalTotalHeistReward
            : Shoot("farm").FinalTotalSabotageReward;
        Assert.True(won > 0 && Coins == before);
        for (int start = 0; start < 2; start++) Assert.Equal(before + won, player.Get<InitV5Dto>("init", 5).State.Wallet!.Coin);
        Assert.True(player.Post<SpinPlayResponseV6>("spin", 6, new RequestSpinData { Bet = 1 }).IsSuccess);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ARaidThatWasNeverBegunPaysWhatItUsuallyBringsOnceAndSaysSorry(bool isHeist)
    {
        if (isHeist) player.Act(turn => Heists.Begin(turn, bet: 1));
        else Attack(shots: 3, shields: 0);
        for (int start = 0; start < 2; start++)
        {
            var gift = Assert.Single(player.Get<InitV5Dto>("init", 5).State.PendingRewards!);
            Assert.Equal((Trigger.TechnicalIssue, "coin"),
                ((Trigger)gift.RewardTrigger, gift.Value.Single().Name));
            Assert.InRange(gift.Value[0].Value / player.Act(turn => Restaurants.CoinsPerSpin(turn.Level)), 2, 6);
        }
    }

    [Fact]
    public void OnlyAnEnemyOrTheOfferedOneCanBeChosenAndOnlyBeforeTheFirstShot()
    {
        string enemy = player.Act(turn => RaidGame.Victim(turn, shields: 1));
        player.Act(turn => turn.Rules.OnRaided!(turn, new(turn.Now, enemy, IsHeist: true)));
        Assert.Null(Choose(enemy));
        string offered = Attack(shots: 3, shields: 0);
        Assert.Equal([offered, enemy, offered, enemy], new[] { "cook_7", enemy, offered, enemy }.Select(Choose));
        Shoot("farm");
        Assert.Equal(enemy, Choose(offered));

        string? Choose(string id) => player.Get<RevengeResponse>($"sabotage/{id}", 1).Target?.Id;
    }

    [Fact]
    public void TheRandomRowOffersSomebodyElseThanThePresentVictimAndStaysUntilHeIsChosen()
    {
        string victim = Attack(shots: 1, shields: 0), offered = Random();
        Assert.NotEqual(victim, offered);
        Assert.Equal(offered, Random());
        Assert.Equal(offered, player.Get<RevengeResponse>($"sabotage/{offered}", 1).Target?.Id);
        Assert.NotEqual(offered, Random());

        string Random() => player.Get<RevengeResponseDto>("revenges", 2).Random!.Id!;
    }

    [Fact]
    public void RivalsTakeShieldsStarsAndCoinsAndEachPieceOfNewsComesOnce()
    {
        player.Act(turn =>
        {
            (turn.Player.Wallet.Shield, turn.Player.Wallet.Star, turn.Player.Restaurant.Structures.Farm) = (1, 2, 22);
            for (int raid = 1; raid <= 3; raid++) RivalRaids.Plan(turn, new(turn.Now - raid, "cook_5", IsHeist: raid == 1));
        });
        long before = Coins;
        var state = player.State;
        Assert.Equal([2, 1, 0], state.UnreadNews!.Select(news => news.Type));
        Assert.Equal((0, 1, 21), (state.Wallet!.Shield, state.Wallet.Star, state.Restaurant!.Structures!.Farm));
        Assert.Equal(before - state.Wallet.Coin, state.UnreadNews![2].Data[0]);
        Assert.InRange(state.UnreadNews[2].Data[0], 1, before / 10);
        Assert.Empty(player.State.UnreadNews!);

        Assert.True(player.Get<NewsFeedDto>("news-feed", 3).ShouldOpen);
        player.Send("GET", "news-feed/read", 1);
        Assert.True(player.Get<NewsFeedDto>("news-feed", 3) is { ShouldOpen: false, List.Count: 3 });
    }

    [Fact]
    public void OnlyALossOpensTheNewsByItself()
    {
        foreach (int shields in (int[])[1, 0])
        {
            player.Act(turn =>
            {
                (turn.Player.Wallet.Shield, turn.Player.Restaurant.Structures.Farm) = (shields, 22);
                turn.Rules.OnRaided!(turn, new(turn.Now, "cook_5", IsHeist: false));
            });
            var news = player.Get<NewsFeedDto>("news-feed", 3);
            Assert.Equal((shields == 0, true), (news.ShouldOpen, news.HasUnread));
        }
    }

    [Fact]
    public void AThiefTakesNoMoreThanAHeistPays_AndAdsWinTheDaysTheftsBack()
    {
        const long bought = 10_000_000_000;
        player.Act(turn =>
        {
            turn.Player.Wallet.Coin = bought;
            foreach (int hours in (int[])[30, 2, 1])
                turn.Rules.OnRaided!(turn, new(turn.Now - hours * Millis.Hour, "cook_5", IsHeist: true));
        });
        var thefts = player.Get<NewsFeedDto>("news-feed", 3).List.ConvertAll(news => news.Data![0].GetInt64());
        Assert.Equal(bought - thefts.Sum(), Coins);
        Assert.All(thefts, coins => Assert.InRange(coins / player.Act(turn => Restaurants.CoinsPerSpin(turn.Level)), 3, 9));

        Assert.Equal([true, true, false], Enumerable.Range(0, 3).Select(_ =>
            player.Post<AdWatchResponse>($"ad/{AdPlacements.HeistRecover}/watch", 1, new PostWatchRequestBody()).IsPaid));
        Assert.Equal(thefts[..2], player.State.PendingRewards!.Select(bundle => bundle.Value.Single().Value));
    }

    [Fact]
    public void OneSittingBringsOneAnswerHoweverManyAttacks()
    {
        for (int attacks = 0; attacks < 40; attacks++, player.Clock.Now += TimeSpan.FromMinutes(1))
            Shoot(player.Act(turn =>
            {
                Sabotages.Begin(turn, bet: 1, shots: 1);
                return turn.Player.Raids.Sabotage!.Shown.ItemsToHit()[0];
            }));
        Assert.Single(player.Act(turn => turn.Player.RivalRaids.Planned));
    }

    [Fact]
    public void TenMinutesIntoLevelTwoARivalAttacks()
    {
        using var beginner = new ServerPlayer(new() { Level = 1 });
        beginner.Act(Restaurants.LevelUp);
        beginner.Act(turn => turn.Player.Restaurant.Structures.Farm = 12);
        beginner.Clock.Now += TimeSpan.FromMinutes(10);
        Assert.Contains(beginner.State.UnreadNews!, news => news.Type != (int)NewsItemType.Heist);
    }

    private HeistResultV3Dto Open(int index, string? requestId = null) =>
        player.Post<HeistResultV3Dto>("heist", 5, new HeistRequestDto { PiggyIndex = index }, requestId);

    private SabotageResultDto Shoot(string item, string? requestId = null) =>
        player.Post<SabotageResultDto>("sabotage", 3, new SabotageBody { TargetStructure = item }, requestId);

    private string Attack(int shots, int shields) => player.Act(turn =>
    {
        Sabotages.Begin(turn, bet: 1, shots);
        return turn.Player.Raids.Sabotage!.OfferedId = turn.Player.Raids.Sabotage.VictimId = RaidGame.Victim(turn, shields);
    });
}
