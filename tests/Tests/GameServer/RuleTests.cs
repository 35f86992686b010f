using Bistro.GameServer;
using Bistro.GameServer.Opponents;
using Bistro.GameServer.Players;
using Bistro.GameServer.Raids;
using Bistro.GameServer.Slot;
using Bistro.GameServer.World;
using Bistro.Wire;

namespace Bistro.Tests.GameServer;

public class RuleTests
{
    private const long Hour = 60 * 60 * 1000;
    private readonly PlayerRecord player = new() { Restaurant = { Level = 3 } };
    private readonly Random chance = new(1);

    private Turn At(long now) => new(player, now, chance);

    [Fact]
    public void ManySpinsPayWhatTheTablePromises()
    {
        const int spins = 100_000;
        int[] counts = new int[SpinTable.Rows.Length];
        var (coins, raided, energy) = (0L, 0L, 0L);
        player.Wallet.Energy = spins;
        for (int i = 0; i < spins; i++)
        {
            player.Wallet.Shield = 0;
            var spin = Spins.Play(At(0), new() { Bet = 1 });
            counts[spin.ResultIndex]++;
            coins += spin.Rewards.Where(reward => reward.Name == "coin").Sum(reward => reward.Value);
            raided += PlayRaid(spin);
            energy += spin.Rewards.Where(reward => reward.Name == "energy").Sum(reward => reward.Value);
        }

        double total = SpinTable.Rows.Sum(row => row.Weight);
        for (int i = 0; i < counts.Length; i++)
            Assert.Equal(SpinTable.Rows[i].Weight / total, counts[i] / (double)spins, tolerance: 0.004);
        coins += raided;
        Assert.Equal(1 / 3.0, raided / (double)coins, tolerance: 0.03);
        Assert.Equal(1, coins / (double)spins / Restaurants.CoinsPerSpin(player.Restaurant.Level), tolerance: 0.03);
        double promised = SpinTable.Rows.Where(row => row.Outcome == SpinOutcome.Energy).Sum(row => row.Weight * row.Pays) / total;
        Assert.Equal(promised, energy / (double)spins, tolerance: 0.02);
        Assert.Equal((spins - spins + energy, 20_000 + coins), (player.Wallet.Energy, player.Wallet.Coin));
    }

    /// <summary>Plays the heist or attack that the spin has started, and returns the coins that it brought.</summary>
    private long PlayRaid(SpinPlayResponseV6 spin)
    {
        long won = 0;
        for (int index = 0; spin.Heist != null && index < 2; index++) won = Heists.Open(At(0), new() { PiggyIndex = index })
            .FinalTotalHeistReward;
        while (player.Raids.Sabotage is { } attack)
        {
            string item = Array.Find(RestaurantItems.Names, Rivals.Find(At(0), attack.VictimId)!.Structures.CanBeHit)!;
            won = Sabotages.Shoot(At(0), new() { TargetStructure = item }).FinalTotalSabotageReward;
        }
        player.RivalRaids.Planned.Clear();
        return won;
    }

    [Fact]
    public void TheReelsShowWhatTheSpinWins()
    {
        player.Wallet.Energy = 100_000;
        for (int i = 0; i < 20_000; i++)
        {
            var spin = Spins.Play(At(0), new() { Bet = 1 });
            bool allSame = spin.Reels[0] == spin.Reels[1] && spin.Reels[1] == spin.Reels[2];
            var expected = spin.Reels switch
            {
                [2, 2, 2] => SpinOutcome.Shield,
                [3, 3, 3] => SpinOutcome.Energy,
                [4, 4, 4] => SpinOutcome.Heist,
                [5, 5, 5] => SpinOutcome.Sabotage,
                [6, 6, 6] => SpinOutcome.MegaSabotage,
                [7, 7, 7] => SpinOutcome.Wild,
                _ when spin.Reels.Any(symbol => symbol < 2) => SpinOutcome.Coin,
                _ when !allSame => SpinOutcome.NoReward,
                _ => throw new InvalidOperationException($"Three of {spin.Reels[0]} is an outcome that is not dealt."),
            };
            Assert.Equal(expected, spin.Code);
        }
    }

    [Theory]
    [InlineData(0, 2, 2, 0)]
    [InlineData(2, 3, 1, 2)]
    [InlineData(3, 1, 0, 1)]
    public void ShieldsThatDoNotFitPayTheirEnergyBack(int owned, int won, int fitting, int energy)
    {
        (player.Wallet.Shield, player.Wallet.Energy) = (owned, 10);
        var rewards = new RewardData(null, null, Shields.Win(At(0), won));
        Assert.Equal((fitting, energy), (rewards.GetRewardAmount("shield"), rewards.GetEnergyReward()));
        Assert.Equal((owned + fitting, 10 + energy), (player.Wallet.Shield, player.Wallet.Energy));
    }

    [Fact]
    public void EnergyComesBackByTheClock()
    {
        const int spent = 3 * Energy.Refill;
        Assert.True(Energy.Spend(At(0), spent));
        Assert.Equal(Hour, Energy.NextRefill(At(0)));

        Energy.CatchUp(At(Hour - 1));
        Assert.Equal(Energy.Max - spent, player.Wallet.Energy);
        Energy.CatchUp(At(2 * Hour));
        Assert.Equal((Energy.Max - Energy.Refill, 3 * Hour), (player.Wallet.Energy, Energy.NextRefill(At(2 * Hour))));
        Energy.CatchUp(At(100 * Hour));
        Assert.Equal(Energy.Max, player.Wallet.Energy);

        Assert.False(Energy.Spend(At(100 * Hour), Energy.Max + 1));
        Assert.True(Energy.Spend(At(100 * Hour), 1));
        Energy.CatchUp(At(0)); // Somebody has set the clock back.
        Assert.Equal(Hour, Energy.NextRefill(At(0)));

        player.Wallet.Energy = 70;
        Energy.CatchUp(At(200 * Hour));
        Assert.Equal(70, player.Wallet.Energy);
    }

    [Theory]
    [InlineData(3, 50, 3, true)]
    [InlineData(3, 150, 10, true)]
    [InlineData(3, 50, 10, false)]
    [InlineData(3, 50, 4, false)]
    [InlineData(3, 50, 0, false)]
    [InlineData(3, 50, -5, false)]
    [InlineData(3, 2, 3, false)]
    [InlineData(2, 50, 2, false)]
    [InlineData(2, 50, 1, true)]
    public void OnlyAFairBetIsPlayed(int level, int energy, int bet, bool isPlayed)
    {
        (player.Restaurant.Level, player.Wallet.Energy) = (level, energy);
        var spin = Spins.Play(At(0), new() { Bet = bet });
        Assert.Equal(isPlayed, spin.IsSuccess);
        if (!isPlayed) Assert.Equal((energy, 20_000), (spin.State!.Wallet!.Energy, spin.State.Wallet.Coin));
    }

    [Fact]
    public void ABetThatHasLeftTheOfferStaysPlayable()
    {
        player.Wallet.Energy = 150;
        Assert.Equal(10, States.Of(At(0)).BetMultiplier!.AvailableBetMultipliers[^1]);
        player.Wallet.Energy = 60;
        Assert.Equal((true, false, false), (Bets.IsAllowed(At(0), 10), Bets.IsAllowed(At(0), 20), Bets.IsAllowed(At(0), 7)));
    }

    [Fact]
    public void AFedCorgiRaisesTheCoins()
    {
        Assert.Null(Chefs.CoinBoost(At(0), 1000));
        player.Chefs.Owned[0].BoostEndsAt = Hour;
        var boost = Chefs.CoinBoost(At(0), 1000)!;
        Assert.Equal((BoostTrigger.ChefBoost, 1000, 1100), (boost.Trigger, boost.Before, boost.After));
        Assert.Null(Chefs.CoinBoost(At(Hour), 1000));
    }
}
