using Bistro.Game.Framework;
using Bistro.Game.Slot;
using Bistro.Game.Ui;

namespace Bistro.Tests.Slot;

public sealed class InfoBarTests : IDisposable
{
    private readonly SlotGame game = new();

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData(0, "0 / 50", "+5 energy in 01:01:01")]
    [InlineData(31, "31 / 50", "+5 energy in 01:01:01")]
    [InlineData(50, "50 / 50", "Full")]
    [InlineData(55, "50 / 50", "+5 extra energy")]
    public void TheBarTellsWhatThereIsAndWhatComes(int energy, string shown, string refill)
    {
        (game.Asset<PlayerEnergyConfig>().MaxEnergy, game.Energy) = (50, energy);
        game.Asset<PlayerEnergyConfig>().Refill = 5;
        game.Raise("ResponsePlayerState");
        game.Advance(1);
        game.Asset<CountdownData>("CountdownDataPlayerEnergy").RemainingTimeCountdown = 3661;
        game.Raise("CountdownTimerTicked");
        Assert.Equal((shown, refill), (((ProgressBar)game.Find("EnergyBar")).Text, game.TextOf("RefillTime")));
    }

    [Fact]
    public void EveryTapBetsMoreAndBeginsAnewAfterTheHighest()
    {
        var bet = game.Asset<IntVariable>("BetMultiplier");
        game.Asset<IntVariable>("PlayerLevel").Value = 3;
        game.Asset<BoolVariable>("IsBetMultiplierEnabled").Value = true;
        game.Asset<IntListVariable>("BetMultiplierAvailableList").SetValue([1, 2, 3, 5]);
        game.Raise("ResponsePlayerState");
        var bets = new List<int>();
        for (int i = 0; i < 4; i++)
        {
            game.Tap("BetButton");
            bets.Add(bet.Value);
        }
        Assert.Equal([2, 3, 5, 1], bets);

        // A bet that is no longer offered stays until the player changes it, also when he can't pay it.
        bet.Value = 20;
        game.Raise("ResponsePlayerState");
        Assert.Equal(20, bet.Value);
        game.Energy = 4;
        game.Tap("SpinButton");
        Assert.Equal((20, false), (bet.Value, game.IsSpinning));

        bet.Value = 3;
        game.Tap("SpinButton");
        game.Tap("BetButton");
        Assert.Equal((3, true), (bet.Value, game.IsSpinning));
    }

    [Fact]
    public void ATapOnTheBetEndsAutomaticSpins()
    {
        game.Asset<IntVariable>("PlayerLevel").Value = 3;
        game.Asset<BoolVariable>("IsBetMultiplierEnabled").Value = true;
        game.Asset<IntListVariable>("BetMultiplierAvailableList").SetValue([1, 2, 3, 5]);
        game.HoldSpinButton(1.2);
        Assert.True(game.IsAutoSpinOn);
        game.Tap("BetButton", seconds: 6);
        Assert.Equal((1, false, false), (game.Amount("BetMultiplier"), game.IsAutoSpinOn, game.IsSpinning));
        game.Tap("BetButton");
        Assert.Equal(2, game.Amount("BetMultiplier"));
    }

    [Fact]
    public void TheLargerMaximumAndItsEnergyWaitUntilTheyAreShownOff()
    {
        var config = game.Asset<PlayerEnergyConfig>();
        (config.MaxEnergy, config.LevelToUnlock, game.Asset<IntVariable>("PlayerLevel").Value, game.Energy) = (60, 5, 5, 15);
        var bar = (ProgressBar)game.Find("EnergyBar");
        for (int i = 0; i < 2; i++)
        {
            game.Raise("ResponsePlayerState");
            game.Advance(1);
        }
        Assert.Equal(("5 / 50", 15), (bar.Text, game.Energy));

        int ends = 0;
        game.Screen.Object.GetAll<SlotMachineInfoBarController>().Single().PlayExtraSpinAnimation(() => ends++);
        game.Advance(1.7);
        Assert.Equal(("5 / 60", true), (bar.Text, game.IsLocked));
        game.Advance(1.9);
        Assert.Equal(("15 / 60", 15, false, 1), (bar.Text, game.Energy, game.IsLocked, ends));
    }

    [Fact]
    public void EnergyThatLandsDuringASpinDoesNotGiveItsOutcomeAway()
    {
        game.Tap("SpinButton");
        game.Energy = 20;
        game.Raise("AnimationEndEnergyRefund");
        game.Advance(0.6);
        Assert.Equal(("49 / 50", true), (((ProgressBar)game.Find("EnergyBar")).Text, game.IsSpinning));
    }

    [Fact]
    public void EnergyFromAChestCountsWhenTheChestIsOpen()
    {
        var isOpening = game.Asset<BoolVariable>("IsChestOpeningActive");
        (isOpening.Value, game.Energy) = (true, 30);
        game.Raise("ResponsePlayerState");
        game.Advance(0.6);
        Assert.Equal("50 / 50", ((ProgressBar)game.Find("EnergyBar")).Text);
        isOpening.Value = false;
        game.Raise("ChestOpeningPhaseEnded");
        game.Advance(0.6);
        Assert.Equal("30 / 50", ((ProgressBar)game.Find("EnergyBar")).Text);
    }

    [Fact]
    public void BeforeItsLevelTheBetIsLocked()
    {
        game.Asset<IntVariable>("PlayerLevel").Value = 2;
        game.Raise("ResponsePlayerState");
        game.Tap("BetButton");
        Assert.Equal(1, game.Asset<IntVariable>("BetMultiplier").Value);
        Assert.True(game.Find("BetLock").IsLive);
    }
}
