using Bistro.Engine;
using Bistro.Game.DevTools;
using Bistro.Game.Framework;
using Bistro.Game.Slot;
using static Bistro.Game.Slot.CoinBurstAnimationController;

namespace Bistro.Tests.Slot;

/// <summary>
/// Tests the reels, the button and the animations of the main slot machine in a second one, of which the main one must notice nothing.
/// </summary>
public sealed class OtherMachineTests : IDisposable
{
    private readonly SlotGame game = new();

    public void Dispose() => game.Dispose();

    [Fact]
    public void ASecondMachineSpinsByItsOwnButtonAndEvents()
    {
        var heard = game.Hear("ColumnSpinEnd", "OtherColumnSpinEnd", "SpinStartEvent", "SpinPhaseEnd");
        var isSpinning = game.Asset<BoolVariable>("IsOtherSpinning");
        var machine = game.Put(new Machine { IsSlotSpinning = isSpinning, ColumnSpinEnd = game.Asset<GameEvent>("OtherColumnSpinEnd") });
        game.Show(new SceneObject
        {
            Size = GameHost.CanvasSize, IsOpaque = true,
            Children = { new FreeButton { IsSlotSpinning = isSpinning, ButtonActions = machine.Spin } },
        });
        game.PressKey(Key.Space);
        game.Advance(0.2);
        game.PressKey(Key.Space);
        Assert.Equal((true, false), (isSpinning.Value, game.IsSpinning));
        game.Advance(4);
        Assert.Equal([2, 0, 1], machine.ColumnsBase.Select(reel => reel.SlotMachineItems[1].RowItemIndex));
        Assert.Equal(["OtherColumnSpinEnd", "OtherColumnSpinEnd", "OtherColumnSpinEnd"], heard);
        Assert.Equal((1, 0), (machine.Ends, game.SpinsAsked));
    }

    [Fact]
    public void ABigWinIsShownBeforeItsAmountAndHoldsTheMachineALittleLonger()
    {
        var heard = game.Hear("PlayCoinAnimation");
        var burst = game.Put(new CoinBurstAnimationController { CurrentCalculationType = CalculationType.BetAmount });
        burst.IsBigWin.Value = true;
        burst.BurstCoins();
        game.Advance(1.7);
        Assert.Empty(heard);
        game.Advance(0.5);
        Assert.Equal((1, true), (heard.Count, game.IsLocked));
        game.Advance(0.2);
        Assert.Equal((false, false), (burst.IsBigWin.Value, game.IsLocked));
    }

    [Theory]
    [InlineData(false, 5), InlineData(true, 6.5)]
    public void ACollectibleArrivesOnceHoweverOftenItIsSentAtFirst(bool pops, double seconds)
    {
        var heard = game.Hear("SlotOutcomeAnimationCompleted");
        var flight = game.Put(new SlotOutcomeAnimationController { Items = [("Pizza", game.SpinButton)] });
        Action send = pops ? flight.SpinEndWithPop : flight.SpinEnd;
        send();
        game.Advance(0.3);
        send();
        game.Advance(seconds - 0.4);
        Assert.Empty(heard);
        game.Advance(0.2);
        Assert.Single(heard);
    }

    private sealed class Machine : ReelDriver
    {
        public ReelData Coin = null!, Shield = null!, Energy = null!, Heist = null!, Food = null!;

        public int Ends { get; private set; }

        public void Spin()
        {
            StartReels();
            Invoke(() => StopAt(PositionsOnStrip([Energy.ResultIndex, Coin.ResultIndex, Shield.ResultIndex])), 0.5f);
        }

        protected override void Layout()
        {
            LayOutReels(Object, new(124, 236), top: 0);
            SetStrip([Coin, Shield, Energy, Heist, Food]);
            ResetReels();
        }

        protected override void SpinEnd() => Ends++;
    }

    private sealed class FreeButton : AutoSpinButtonController
    {
        protected override bool CanPayBet => true;
    }
}
