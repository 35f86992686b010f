using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Raids;
using Bistro.Game.Slot;
using Bistro.Game.Tutorial;
using Bistro.Wire;

namespace Bistro.Tests.Slot;

/// <summary>Plays from the tap on the spin button to the next spin, on good and on bad connections.</summary>
public class SpinTests
{
    [Fact]
    public void ATapSpinsAtOnceAndStopsOnTheServersSymbols()
    {
        using var game = new SlotGame { Answer = Coins(700, 0, 1, 0) };
        int[] before = game.Shown;
        var outcome = game.Hear("SpinResultCoin.ResultEvent");

        game.Tap("SpinButton");
        Assert.NotEqual(before[0], game.Shown[0]);
        Assert.InRange(game.FinishSpin(), 1, 2.5);

        Assert.Equal([0, 1, 0], game.Shown);
        Assert.Equal((700, 1), (game.Asset<LongVariable>("SpinCoinAmount").Value, outcome.Count));
        game.Advance(0.6);
        Assert.False(game.IsLocked);
    }

    [Theory]
    [InlineData(5, 5, 1)]
    [InlineData(4, 5, 0)]
    public void ASpinCostsTheBet(int energy, int bet, int spins)
    {
        using var game = new SlotGame(energy, bet);
        var outOfEnergy = game.Hear("OutOfEnergy");
        game.Tap("SpinButton");
        Assert.Equal((spins, 1 - spins, spins == 1), (game.SpinsAsked, outOfEnergy.Count, game.IsSpinning));
    }

    [Fact]
    public void WithoutAnAnswerTheSpinIsLostAndTheNextOneWorks()
    {
        using var game = new SlotGame { Delay = 14, Answer = Coins(900, 1, 1, 1) };
        game.Answer.State = new StateDto { Wallet = new WalletDto { Coin = 4321, Energy = 40 } };
        game.Tap("SpinButton");
        Assert.InRange(game.FinishSpin(), 10, 13);
        Assert.Equal([2, 2, 3], game.Shown);
        Assert.Equal("noReward", game.Outcome!.ResultCode);
        Assert.False(game.IsLocked);

        // The answer to the first spin comes late, while the second waits for its own. All that counts of it is what the player owns.
        (game.Delay, game.Answer) = (3, Coins(200, 0, 4, 0));
        game.Tap("SpinButton");
        game.Advance(2.5);
        Assert.Equal(4321, game.Asset<LongVariable>("PlayerCoin").Value);
        game.FinishSpin();
        Assert.Equal([0, 4, 0], game.Shown);
        Assert.Equal("coin", game.Outcome!.ResultCode);
    }

    [Fact]
    public void WhatTheLastSpinBroughtMayArriveDuringTheNextWithoutFreeingIt()
    {
        using var game = new SlotGame();
        game.Tap("SpinButton");
        game.Advance(0.5);
        game.Asset<TournamentConfig>().HasProgression = true;
        game.FinishSpin();
        game.Advance(0.1);
        game.Tap("SpinButton");
        game.Raise("LiveEventStateMachineLiveOpsProgressionCompleted");
        Assert.Equal((true, true), (game.IsSpinning, game.IsLocked));
    }

    [Fact]
    public void ABetThatIsTooHighStaysAndThePlayerIsTold()
    {
        using var game = new SlotGame(energy: 2, bet: 3);
        var outOfEnergy = game.Hear("OutOfEnergy");
        game.Asset<IntListVariable>("BetMultiplierAvailableList").SetValue([1, 2, 3]);
        game.Tap("SpinButton");
        game.Advance(0.5);
        Assert.Equal((3, true), (game.Asset<IntVariable>("BetMultiplier").Value, outOfEnergy.Count > 0));
    }

    [Theory]
    [InlineData(SpinOutcome.Coin)]
    [InlineData(SpinOutcome.Coin, 0, 0)]
    [InlineData(SpinOutcome.Coin, 0, 0, 99)]
    [InlineData((SpinOutcome)99, 0, 0, 0)]
    public void AnAnswerThatMakesNoSenseIsALostSpin(SpinOutcome code, params int[] reels)
    {
        using var game = new SlotGame { Delay = 0.5, Answer = new SpinPlayResponseV6 { IsSuccess = true, Code = code, Reels = reels } };
        game.Tap("SpinButton");
        Assert.Throws<AggregateException>(() => game.Advance(1));
        Assert.InRange(game.FinishSpin(), 8, 12);
        Assert.Equal(("noReward", false), (game.Outcome!.ResultCode, game.IsLocked));
    }

    [Fact]
    public void AnAnswerThatWasOvertakenChangesNothing()
    {
        using var game = new SlotGame { Delay = 12 };
        game.Answer.State = new StateDto { ServerTime = 1_000_000, Wallet = new WalletDto { Coin = 100, Energy = 9 } };
        game.Tap("SpinButton");
        game.FinishSpin();
        game.Answer.State = new StateDto { ServerTime = 1_011_000, Wallet = new WalletDto { Coin = 500, Energy = 8 } };
        game.Delay = 0;
        game.Tap("SpinButton");
        game.Advance(4);
        Assert.Equal(500, game.Asset<LongVariable>("PlayerCoin").Value);
    }

    [Fact]
    public void ARefusedSpinBringsNothing()
    {
        using var game = new SlotGame { Answer = Coins(900, 1, 1, 1) };
        game.Tap("SpinButton");
        game.FinishSpin();
        game.Advance(2);

        var outcome = game.Hear("SpinResultCoin.ResultEvent");
        game.Answer = new SpinPlayResponseV6 { State = new StateDto { Wallet = new WalletDto { Energy = 3 } } };
        game.Tap("SpinButton");
        game.FinishSpin();
        Assert.Equal((0, "noReward", 3), (outcome.Count, game.Outcome!.ResultCode, game.Energy));
        Assert.Equal(0, game.Asset<LongVariable>("SpinCoinAmount").Value);
    }

    [Fact]
    public void HoldingTheButtonSpinsOnAndOnUntilTheNextTap()
    {
        using var game = new SlotGame();
        game.HoldSpinButton(1);
        Assert.True(game.IsAutoSpinOn);
        game.Advance(8);
        Assert.InRange(game.SpinsAsked, 4, 6);

        game.Tap("SpinButton");
        Assert.False(game.IsAutoSpinOn);
        game.FinishSpin();
        int spins = game.SpinsAsked;
        game.Advance(3);
        Assert.Equal((spins, false, false), (game.SpinsAsked, game.IsSpinning, game.IsLocked));
    }

    [Fact]
    public void APressWhileTheGameWaitsForTheServerSpinsNeitherNowNorLater()
    {
        using var game = new SlotGame();
        game.Tap("SpinButton");
        game.FinishSpin();
        game.Advance(1);

        var locks = game.Locks;
        locks.Lock(game.Screen, LockTypes.WebRequest);
        game.Press(game.SpinButton.CanvasPosition);
        locks.Unlock(game.Screen);
        game.Advance(1);
        Assert.Equal((1, false), (game.SpinsAsked, game.IsAutoSpinOn));
    }

    /// <summary>
    /// The player taps the spin button while the coins of his last spin are still flying. This must start a spin when they have landed,
    /// unless he has done something else meanwhile or something has come between.
    /// </summary>
    [Theory]
    [InlineData("", 2)]
    [InlineData("taps again", 2)]
    [InlineData("taps elsewhere", 1)]
    [InlineData("turns the page by key", 1)]
    [InlineData("has spent his energy", 1)]
    [InlineData("a popup opens", 1)]
    [InlineData("turns to another window", 1)]
    public void ATapDuringAShowSpinsOnceWhenItHasEnded(string meanwhile, int spins)
    {
        using var game = new SlotGame();
        game.Tap("SpinButton");
        game.FinishSpin();
        game.Advance(1);

        game.Locks.Lock(game.Screen, LockTypes.Animation);
        game.Tap("SpinButton", seconds: 1);
        Assert.Equal(1, game.SpinsAsked);
        if (meanwhile == "taps again") game.Tap("SpinButton");
        if (meanwhile == "taps elsewhere") game.Tap(new Vector2(320, 200));
        if (meanwhile == "turns the page by key") game.PressKey(Key.Left);
        if (meanwhile == "has spent his energy") game.Energy = 0;
        if (meanwhile == "a popup opens") game.Locks.Lock(game.Screen, LockTypes.Popup);
        if (meanwhile == "turns to another window") game.Host.SetInBackground(true);
        game.Host.SetInBackground(false);
        game.Advance(0.1);
        game.Locks.Unlock(game.Screen);
        game.Advance(6);
        Assert.Equal((spins, false), (game.SpinsAsked, game.IsAutoSpinOn));
    }

    /// <summary>
    /// The player begins to hold the spin button while an animation keeps it from working. He wants automatic spins, so they must begin
    /// after the animation, however long it takes.
    /// </summary>
    [Theory, InlineData(0.2), InlineData(1.5)]
    public void AButtonHeldSinceAShowSpinsOnAndOn(double secondsOfShow)
    {
        using var game = new SlotGame();
        game.Locks.Lock(game.Screen, LockTypes.Animation);
        game.Press(game.SpinButton.CanvasPosition);
        game.Advance(secondsOfShow);
        Assert.Equal((0, false), (game.SpinsAsked, game.IsAutoSpinOn));
        game.Locks.Unlock(game.Screen);
        game.Advance(0.8);
        game.Release(game.SpinButton.CanvasPosition);
        game.Advance(6);
        Assert.True(game.IsAutoSpinOn);
        Assert.InRange(game.SpinsAsked, 3, 5);
    }

    [Fact]
    public void AutomaticSpinsThatGoOnAfterAShowHoldTheButtonDownThoughHeHasTappedIt()
    {
        using var game = new SlotGame();
        var key = game.SpinButton.Find("Key")!;
        game.Locks.Lock(game.Screen, LockTypes.Animation);
        game.Tap("SpinButton", seconds: 1);
        game.Raise("ResumeAutoSpin");
        game.Advance(1);
        Assert.True(game.IsAutoSpinOn && key.Position.Y > 0);
    }

    [Fact]
    public void AutomaticSpinsEndWithTheConnection()
    {
        using var game = new SlotGame();
        game.HoldSpinButton(1);
        game.Advance(2);
        int energy = game.Energy;
        game.Server.IsConnected = false;
        game.Advance(30);
        Assert.Equal((energy - 1, false), (game.Energy, game.IsAutoSpinOn));
    }

    [Fact]
    public void AButtonHeldWhileTheGameIsMinimisedIsLetGo()
    {
        using var game = new SlotGame();
        game.Press(game.SpinButton.CanvasPosition);
        game.Host.SetInBackground(true);
        game.Host.SetInBackground(false, secondsAway: 3);
        game.Advance(1);
        Assert.False(game.IsAutoSpinOn);
    }

    [Fact]
    public void AutomaticSpinsEndWithTheEnergy()
    {
        using var game = new SlotGame(energy: 2);
        game.HoldSpinButton(0.8);
        Assert.True(game.IsAutoSpinOn);
        game.Energy = 0;
        game.Advance(5);
        Assert.Equal((1, false, false), (game.SpinsAsked, game.IsAutoSpinOn, game.IsLocked));
    }

    [Theory]
    [InlineData(SpinOutcome.Heist, "SceneTransitionReturnFromSide")]
    [InlineData(SpinOutcome.MegaSabotage, "SceneTransitionReturnFromSide")]
    [InlineData(SpinOutcome.WildAndEvent, "ProgressionEndWildOutcome")]
    public void AutomaticSpinsWaitForARaidAndForTheChainAfterIt(SpinOutcome code, string end)
    {
        var target = new HeistTargetResponseDto { Kitchen = new Kitchen(), Safes = [false, false, true] };
        using var game = new SlotGame
        {
            Answer = new SpinPlayResponseV6
            {
                IsSuccess = true, Code = code, Reels = [4, 4, 4], Heist = new Heist { Target = target }, Wild = new WildResultDto(),
                MegaSabotage = new SabotageTargetDto(),
            },
        };
        game.HoldSpinButton(1);
        game.Advance(12);
        game.Raise(end);
        game.Advance(1);
        Assert.Equal(1, game.SpinsAsked);
        game.Raise("LiveEventStateMachineLiveOpsProgressionCompleted");
        game.Advance(1);
        Assert.Equal(2, game.SpinsAsked);
    }

    [Fact]
    public void TheTutorialsSpinsEndAsWrittenAndAreThereOnReturn()
    {
        using var game = new SlotGame();
        var machine = game.Screen.Object.GetAll<SlotMachineController>().Single();
        var spin = game.Asset<TutorialSpinOutcomeData>("FirstSpin");
        spin.SlotOutcomes = [game.Asset<ReelData>("Heist"), game.Asset<ReelData>("Heist"), game.Asset<ReelData>("Energy")];
        (spin.CoinAmount, spin.RemainingSpin) = (300, 12);

        machine.TutorialDesignatedSpin(spin);
        game.FinishSpin();
        Assert.Equal([4, 4, 3], game.Shown);
        Assert.Equal((0, 12, false), (game.SpinsAsked, game.Energy, game.IsLocked));

        machine.ResetSlotValues();
        Assert.Equal([0, 0, 0], game.Shown);
        machine.TutorialSetSavedStepOutcomeValues();
        Assert.Equal([4, 4, 3], game.Shown);
    }

    [Fact]
    public void RunningReelsCostNoMemory()
    {
        using var game = new SlotGame { Delay = 6 };
        game.Tap("SpinButton");
        Assert.Equal(0, TestGame.BytesOfFrames(game.Host, 60));
    }

    private static SpinPlayResponseV6 Coins(long amount, params int[] reels) =>
        new() { IsSuccess = true, Reels = reels, Code = SpinOutcome.Coin, Rewards = [new RewardDataObject("coin", amount)] };
}
