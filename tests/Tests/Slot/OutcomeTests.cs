using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.LiveOps;
using Bistro.Game.Ui;
using Bistro.Game.World;
using Bistro.Wire;

namespace Bistro.Tests.Slot;

/// <summary>
/// What a spin wins must be added to the numbers at the top of the screen when it arrives there: not
/// before, not twice, and never too little.
/// </summary>
public sealed class OutcomeTests : IDisposable
{
    private readonly SlotGame game = new(energy: 30);
    private readonly WalletDto wallet = new() { Coin = 1000, Energy = 30, Shield = 1 };

    public OutcomeTests()
    {
        game.Asset<PlayerEnergyConfig>().MaxEnergy = 50;
        game.Asset<PlayerShieldConfig>().MaxShield = 3;
        game.Asset<LongVariable>("PlayerCoin").Value = wallet.Coin;
        game.Asset<IntVariable>("PlayerShield").Value = wallet.Shield;
        game.Raise("ResponsePlayerState");
        game.Advance(1);
    }

    private (string Coins, string Shields, string Energy) Shown =>
        (((Counter)game.Find("Coins")).Text, ((Counter)game.Find("Shields")).Text, ((ProgressBar)game.Find("EnergyBar")).Text);

    private SurfaceColor KeyColor => game.SpinButton.Find("Key")!.Children.OfType<Panel>().First().Color;

    public void Dispose() => game.Dispose();

    [Fact]
    public void CoinsCountWhenTheyLandAlsoWhenTheNextSpinHasWonAlready()
    {
        Win(SpinOutcome.Coin, [0, 4, 5], ("coin", 500));
        Spin();
        Assert.Equal("1,000", Shown.Coins);
        for (int frame = 0; frame < 30; frame++)
        {
            game.Advance(1 / 60.0);
            Assert.Equal(ButtonColor.Green, KeyColor);
        }
        Win(SpinOutcome.Coin, [0, 0, 0], ("coin", 9000), ("event", 3));
        game.Tap("SpinButton");
        Assert.True(game.IsSpinning);
        game.Advance(0.9);
        Assert.Equal(9000, game.Asset<LongVariable>("SpinCoinAmount").Value);
        Assert.Equal((10_500, "1,500"), (game.Asset<LongVariable>("PlayerCoin").Value, Shown.Coins));
        game.FinishSpin();
        game.Advance(2);
        Assert.Equal("10,500", Shown.Coins);
    }

    [Fact]
    public void TheBadgeOfTheRestaurantDoesNotTellTheWinBeforeItsCoinsLand()
    {
        game.Asset<IntVariable>("PlayerLevel").Value = 2;
        game.Asset<PlayerMetaData>().SetLevelAtIndex(0, "0");
        game.Asset<KitchenConfig>().SetPrices(new() { Prices = new() { Building = { ["0"] = wallet.Coin + 500 } } });
        game.Raise("ResponsePlayerState");
        Win(SpinOutcome.Coin, [0, 4, 5], ("coin", 500));
        Spin();
        // The badge counts what the player can build. A mission may have it counted anew while the coins still fly, which don't count yet.
        game.Raise("UpdateFloatingIconNotifications");
        Assert.False(game.Find("Menu").Find("Badge")!.IsActive);
        game.Advance(1);
        Assert.Equal("1", ((Badge)game.Find("Menu").Find("Badge")!).Text);
    }

    [Fact]
    public void EnergyFliesIntoItsBarBeforeTheNextSpin()
    {
        var flown = game.Hear("AnimationEndEnergyParticle");
        Win(SpinOutcome.Energy, [3, 3, 3], ("energy", 10));
        Spin();
        Assert.Equal("29 / 50", Shown.Energy);
        game.Tap("SpinButton");
        Assert.False(game.IsSpinning);
        game.Advance(2.8);
        Assert.True(game.IsLocked);
        game.Advance(0.3);
        Assert.Equal(("38 / 50", 1, true), (Shown.Energy, flown.Count, game.IsSpinning));
    }

    [Fact]
    public void ShieldsTakeTheirPlacesAndThoseWithoutOneComeBackAsEnergy()
    {
        game.Asset<IntVariable>("BetMultiplier").Value = 3;
        var fitted = game.Hear("ShieldFitPlace");
        Win(SpinOutcome.Shield, [2, 2, 2], ("shield", 2), ("energy", 1));
        Spin();
        Assert.Equal(("1/3", "27 / 50"), (Shown.Shields, Shown.Energy));
        game.Advance(2.8);
        Assert.Equal(("1/3", "28 / 50", 0, true), (Shown.Shields, Shown.Energy, fitted.Count, game.IsLocked));
        Assert.Equal("+1 ENERGY", game.TextOf("Outcome"));
        // While the button is locked, it is grey.
        Assert.Equal(ButtonColor.Grey, KeyColor);
        // A coin craze makes even a locked button golden.
        var craze = game.Asset<BoosterConfig>("BoosterConfigCoinCraze");
        craze.IsAvailable = true;
        game.Raise("ResponseInitialConfig");
        Assert.Equal(ButtonColor.Gold, KeyColor);
        craze.IsAvailable = false;
        game.Advance(0.55);
        Assert.Equal(("3/3", 3, false), (Shown.Shields, fitted.Count, game.IsLocked));
        Assert.Equal(ButtonColor.Green, KeyColor);
    }

    /// <summary>
    /// The player wins a shield, but a friend has broken two others in the meantime. The number that is shown must include that loss.
    /// </summary>
    [Fact]
    public void AShieldThatIsWonDoesNotHideThoseThatAreLost()
    {
        game.Asset<IntVariable>("PlayerShield").Value = 3;
        game.Raise("ResponsePlayerState");
        Win(SpinOutcome.Shield, [2, 2, 2], ("shield", 1));
        Spin();
        game.Advance(5);
        Assert.Equal("2/3", Shown.Shields);
    }

    [Fact]
    public void TheBoardBearsTheRestaurantsNameUntilThereIsNews()
    {
        game.Asset<IntVariable>("PlayerLevel").Value = 3;
        game.Raise("ResponsePlayerState");
        var name = (Text)game.Find("RestaurantName");
        Assert.Equal(("Sushi Pond", 1), (name.Value, name.Parent!.Alpha));
        Win(SpinOutcome.Coin, [0, 4, 5], ("coin", 500));
        Spin();
        game.Advance(0.5);
        Assert.Equal(("500", 0), (game.TextOf("Outcome"), name.Parent.Alpha));
        game.Advance(7);
        Assert.Equal(1, name.Parent.Alpha);
    }

    [Theory]
    [InlineData(700, 1.8f)]
    [InlineData(607_500_000, 1.27f)]
    public void AJackpotIsWrittenLargeButNotBeyondTheSign(int coins, float scale)
    {
        Win(SpinOutcome.Coin, [1, 1, 1], ("coin", coins));
        Spin();
        game.Advance(0.5);
        Assert.Equal(scale, game.Find("Outcome").Parent!.Scale.X, 0.01f);
    }

    [Fact]
    public void ALostShieldIsGoneAtOnce()
    {
        game.Asset<IntVariable>("PlayerShield").Value = 0;
        game.Raise("ResponsePlayerState");
        Assert.Equal("0/3", Shown.Shields);
    }

    [Fact]
    public void AfterManyAutomaticSpinsTheCountersAreRight()
    {
        game.HoldSpinButton(1);
        for (int i = 0; i < 20; i++)
        {
            if (i % 3 == 0) Win(SpinOutcome.Coin, [1, 1, 1], ("coin", 700));
            else if (i % 3 == 1) Win(SpinOutcome.Energy, [3, 3, 3], ("energy", 2));
            else Win(SpinOutcome.Shield, [2, 2, 2], ("energy", 1));
            int asked = game.SpinsAsked;
            for (int wait = 0; game.SpinsAsked == asked && wait < 100; wait++) game.Advance(0.1);
        }
        game.Tap("SpinButton");
        game.FinishSpin();
        game.Advance(5);
        long coins = game.Asset<LongVariable>("PlayerCoin").Value;
        Assert.Equal(($"{coins:N0}", "1/3", $"{game.Energy} / 50"), Shown);
        Assert.False(game.IsLocked);
    }

    /// <summary>Makes the server answer the next spin with this outcome and these rewards. The spin costs the bet, as always.</summary>
    private void Win(SpinOutcome outcome, int[] reels, params (string Name, int Amount)[] rewards)
    {
        foreach (var (name, amount) in rewards)
        {
            if (name == "coin") wallet.Coin += amount;
            if (name == "energy") wallet.Energy += amount;
            if (name == "shield") wallet.Shield += amount;
        }
        wallet.Energy -= game.Asset<IntVariable>("BetMultiplier").Value;
        game.Answer = new SpinPlayResponseV6
        {
            IsSuccess = true, Code = outcome, Reels = reels, State = new StateDto { Wallet = wallet },
            Rewards = [.. rewards.Select(reward => new RewardDataObject(reward.Name, reward.Amount))],
        };
    }

    private void Spin()
    {
        game.Tap("SpinButton");
        game.FinishSpin();
    }
}
