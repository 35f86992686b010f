using Bistro.GameServer;
using Bistro.GameServer.Calendar;
using Bistro.GameServer.LiveOps;
using Bistro.GameServer.Raids;
using Bistro.GameServer.Rewards;
using Bistro.GameServer.World;
using Bistro.Tests.GameServer;
using Bistro.Wire;

namespace Bistro.Tests.LiveOps;

public sealed class BoosterRuleTests : IDisposable
{
    private readonly ServerPlayer player = new(new() { Level = 5, Events = [EventKind.VillageMaster] });

    public void Dispose() => player.Dispose();

    [Fact]
    public void WinningABoosterAgainAddsItsTime()
    {
        Win(BoosterKind.CoinCraze, grade: 1);
        Win(BoosterKind.CoinCraze);
        var craze = Running(BoosterKind.CoinCraze)!;
        Assert.Equal((30 * Millis.Minute, 100), (craze.EndsAt - player.State.ServerTime, craze.CoinCraze!.Percent));

        player.Clock.Now += TimeSpan.FromMinutes(30);
        Assert.Null(Running(BoosterKind.CoinCraze));
    }

    [Theory]
    [InlineData(Trigger.PremiumCalendar, false, 15)]
    [InlineData(Trigger.PremiumCalendar, true, 10)]
    [InlineData(Trigger.Calendar, false, 10)]
    public void ABoughtBoosterLastsLongerWhileTheGreetingKeepsThePlayerFromSpinning(Trigger trigger, bool hasSpun, int minutes)
    {
        player.Get<InitV5Dto>("init", 5);
        if (hasSpun) player.Post<SpinPlayResponseV6>("spin", 6, new RequestSpinData { Bet = 1 });
        player.Act(turn => Prizes.Credit(turn, trigger, Boosters.Prize(BoosterKind.CoinCraze)));
        Assert.Equal(minutes * Millis.Minute, Running(BoosterKind.CoinCraze)!.EndsAt - player.State.ServerTime);
    }

    [Fact]
    public void TheCoinCrazeIsPaidOnTopOfASpin()
    {
        Win(BoosterKind.CoinCraze);
        var reply = new SpinPlayResponseV6 { Code = SpinOutcome.Coin, Rewards = [new("coin", 1000)] };
        long before = player.State.Wallet!.Coin;
        player.Act(turn => turn.Rules.OnSpin!(turn, 1, reply));
        Assert.Equal((1500, 1000, 500), (reply.Rewards[0].Value, reply.Boosts!.Coin[^1].Before, player.State.Wallet!.Coin - before));
    }

    [Fact]
    public void ARaidThatBeganDuringTheCoinCrazeIsRaisedToItsEnd()
    {
        Win(BoosterKind.CoinCraze);
        player.Act(turn => Heists.Begin(turn, bet: 1));
        player.Clock.Now += TimeSpan.FromMinutes(11);
        var heist = player.Act(turn => Enumerable.Range(0, 2).Select(index => Heists.Open(turn, new() { PiggyIndex = index })).Last());
        Assert.Equal(heist.MultipliedHeistReward * 3 / 2, heist.FinalTotalHeistReward);

        Win(BoosterKind.CoinCraze);
        player.Act(turn => Sabotages.Begin(turn, bet: 1, shots: 1));
        player.Clock.Now += TimeSpan.FromMinutes(11);
        var attack = player.Act(turn => Sabotages.Shoot(turn, new() { TargetStructure = "farm" }));
        Assert.Equal(attack.MultipliedSabotageReward * 3 / 2, attack.FinalTotalSabotageReward);
    }

    [Fact]
    public void ARaidKeepsTheChefWhoWasFedWhenItBegan()
    {
        player.Act(turn =>
        {
            turn.Player.Chefs.Owned.Add(new() { Id = Chefs.Monkey, BoostEndsAt = turn.Now + Millis.Minute });
            turn.Player.Chefs.Owned.Add(new() { Id = Chefs.Eagle, BoostEndsAt = turn.Now + Millis.Minute });
            turn.Player.Chefs.Current = Chefs.Monkey;
            Heists.Begin(turn, bet: 1);
            Sabotages.Begin(turn, bet: 1, shots: 3);
        });
        player.Clock.Now += TimeSpan.FromMinutes(2);
        player.Act(turn => Heists.Open(turn, new() { PiggyIndex = 0 }));
        var heist = player.Act(turn => Heists.Open(turn, new() { PiggyIndex = 1 }));
        player.Act(turn => turn.Player.Chefs.Current = Chefs.Eagle);
        var attacks = player.Act(
            turn => RestaurantItems.Names.Select(item => Sabotages.Shoot(turn, new() { TargetStructure = item })).ToList());
        Assert.True(heist.BonusHeistReward > 0);
        Assert.Contains(attacks, attack => attack.BonusSabotageReward > 0);
    }

    [Theory, InlineData(5), InlineData(300), InlineData(1550), InlineData(50_000)]
    public void TheBetBlastOffersHigherBets(int energy)
    {
        player.Act(turn => turn.Player.Wallet.Energy = energy);
        int usual = player.State.BetMultiplier!.AvailableBetMultipliers[^1];
        Win(BoosterKind.BetBlast);
        Assert.True(player.State.BetMultiplier!.AvailableBetMultipliers[^1] > usual);
    }

    [Fact]
    public void AfterTheBetBlastTheNextStartGoesBackToAUsualBet()
    {
        Win(BoosterKind.BetBlast);
        player.Act(turn => turn.Player.Wallet.Energy = 700);
        player.Post<SpinPlayResponseV6>("spin", 6, new RequestSpinData { Bet = 100 });
        Assert.Equal(100, BetAtStart());
        player.Clock.Now += TimeSpan.FromDays(1);
        Assert.Equal(20, BetAtStart());

        int BetAtStart()
        {
            player.LogInAgain();
            return player.Get<InitV5Dto>("init", 5).State.BetMultiplier!.LastBetMultiplier;
        }
    }

    [Fact]
    public void TheUltraAttackEndsAtItsLimit()
    {
        Win(BoosterKind.UltraAttack);
        var hits = Enumerable.Range(0, 4).Select(_ => player.Act(turn =>
        {
            int count = Boosters.UltraAttackHits(turn);
            Boosters.UseUltraAttack(turn);
            return count;
        }));
        Assert.Equal([2, 2, 2, 1], hits.ToList());
    }

    [Fact]
    public void TheVillageMasterPaysWhatHePromises()
    {
        var promised = Running(BoosterKind.VillageMaster)!.VillageMaster!.Rewards;
        player.Act(Restaurants.LevelUp);
        var paid = player.State.PendingRewards!.Single(bundle => bundle.RewardTrigger == (int)Trigger.VillageMasterReward);
        Assert.Equivalent(promised, paid.Value, strict: true);
    }

    [Theory, InlineData(Restaurants.LevelCount, "restaurant/build", 2), InlineData(Restaurants.LevelCount + 1, "arena/build", 3)]
    public void TheVillageMasterPaysForTheLastRestaurantAndOnTheArenaToo(int level, string path, int version)
    {
        using var veteran = new ServerPlayer(new()
        {
            Level = level, IsOnArena = true, Events = [EventKind.VillageMaster, EventKind.ArenaSeason],
        });
        veteran.Act(turn =>
        {
            turn.Player.Wallet.Coin = long.MaxValue / 2;
            turn.Player.Arena.Structures = turn.Player.Restaurant.Structures =
                new() { Building = 52, Farm = 52, Statue = 52, Vehicle = 42 };
        });
        veteran.Post<RestaurantBuildV2Response>(path, version, new RestaurantBuildV2Request { Structure = "vehicle" });
        Assert.Contains(veteran.State.PendingRewards!, bundle => bundle.RewardTrigger == (int)Trigger.VillageMasterReward);
    }

    private void Win(BoosterKind kind, int grade = 0) =>
        player.Act(turn => Prizes.Credit(turn, Trigger.EventReward, Boosters.Prize(kind, grade)));

    private Booster? Running(BoosterKind kind) =>
        player.Get<BoosterEvents>("boosters", 1).PsEvents!.Find(booster => booster.Type == (int)kind);
}
