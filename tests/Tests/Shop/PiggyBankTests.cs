using Bistro.Game.Shop;
using Bistro.GameServer;
using Bistro.GameServer.Calendar;
using Bistro.GameServer.Slot;
using Bistro.Tests.GameServer;
using Bistro.Tests.Ui;
using Bistro.Wire;
using static Bistro.Tests.Shop.OfferTests;

namespace Bistro.Tests.Shop;

public sealed class PiggyBankTests
{
    [Fact]
    public void ThePiggyFliesIn_IsBroken_AndPaysWhatItHeld()
    {
        using var game = Start(new() { Level = 4, HasOffers = true });
        var (piggy, ends) = (game.Asset<PiggyBankConfig>(), game.Hear("PiggyBankProgressionCompleted"));
        game.Server.Act(Fill);
        int expected = game.Energy + 260;
        (piggy.FillAmount, piggy.NewFill) = (260, 1);
        for (int spin = 1; spin <= 2; spin++)
        {
            game.Raise("SpinPhaseEnd");
            game.Advance(3);
            Assert.Equal(spin, ends.Count);
        }
        game.Press("PiggyButton");
        game.Advance(0.6);
        game.Press("InfoButton");
        game.Press("PiggyInfo");
        Assert.Null(game.TryFind("PiggyInfo"));
        game.Tap("Buy");
        // The catalogue changes during the payment.
        game.Asset<ShopConfigReader>().ResetIAPProducts();
        game.AnswerStore();
        game.Tap("CloseButton");
        Assert.IsType<PanelHandlerOfferPiggyBank>(Top(game));
        game.Advance(2.7);
        game.ClaimRewards();

        Assert.Equal((expected, 0, 660), (game.Energy, piggy.FillAmount, piggy.PiggySize));
        Assert.Contains("price=1.99", game.Reported("purchase").Single());
        Assert.Null(game.TryFind("PiggyButton"));
        Assert.False(game.IsLocked);
    }

    [Fact]
    public void APiggyThatWasPaidBeforeTheGameWasKilledIsBrokenOnce()
    {
        using var game = BeforeAFullPiggy();
        int expected = game.Energy + 260;
        game.Server.Api.Faults.Always = new() { Path = "shop/purchase", Status = 503, DelaySeconds = 20 };
        game.Tap("Buy");
        game.AnswerStore();
        game.Server.Api.Faults.Always = null;
        game.Restart();
        game.Until(() =>
        {
            game.Top?.HidePanel();
            return game.Server.Act(turn => turn.Player.Offers.PiggyBank.TimesBroken) > 0;
        });
        game.Advance(1);
        if (game.TryFind("PurchaseResult") != null) game.ClosePurchaseResult();
        game.ClaimRewards();

        Assert.Equal((expected, 660), (game.Energy, game.Asset<PiggyBankConfig>().PiggySize));
    }

    /// <summary>
    /// The piggy bank must give more energy than the shop sells for the same money, even when it holds only its first coin, and even to
    /// somebody with a coupon and the bonus for a first purchase.
    /// </summary>
    [Theory, InlineData(3), InlineData(30), InlineData(80)]
    public void FromItsFirstCoinThePiggyHoldsMoreThanTheShopGivesForTheMoney(int level)
    {
        using var player = new ServerPlayer(new() { Level = level, Days = 4, HasOffers = true, Events = [EventKind.Coupon] });
        for (int timesBroken = 0; timesBroken < 6; timesBroken++)
        {
            player.Act(turn => turn.Player.Offers.PiggyBank = new() { Fill = 1, Week = turn.Today / 7, TimesBroken = timesBroken });
            var piggy = player.Get<PiggyBankDto>("piggy-bank/get", 1);
            var products = player.Get<IapConfigV7Dto>("shop/items", 7).IapProducts!;
            double price = products.Single(product => product.Id == piggy.ProductId).Price;
            var rows = products.FindAll(row => row.Price <= price && row.PlacementId!.StartsWith("ShopEnergy"));
            Assert.NotEmpty(rows);
            Assert.All(rows, row => Assert.InRange(
                (row.CouponContent![0].Value + row.FirstPurchaseOffer![0].Value) * price / row.Price, 1, piggy.FillAmount - 1));
            Assert.True(piggy.FillAmount < piggy.PiggySize);
        }
    }

    [Fact]
    public void ThePopupOfAPiggyClosesWhenItsWeekEnds()
    {
        using var game = BeforeAFullPiggy();
        Assert.IsType<PanelHandlerOfferPiggyBank>(Top(game));
        Assert.Matches(@"^\d+:\d\d:\d\d$", Top(game)!.Object.Find("TimeLeft")!.Words().Single());
        game.Server.Act(turn => turn.Player.Offers.PiggyBank.Week--);
        game.Raise("RequestPiggyBankConfig");
        game.Advance(2);
        Assert.Null(game.TryFind("PiggyAmount"));
    }

    [Fact]
    public void AutomaticSpinsWaitForThePiggyAndGoOn()
    {
        using var game = Start(new() { Level = 4, HasOffers = true });
        var ends = game.Hear("PiggyBankProgressionCompleted");
        game.Server.Script = path => path == "spin" ? new(200, WireJson.Write(game.Server.Act(LosingSpin))) : null;
        var button = game.Find("SpinButton").CanvasPosition;
        game.Press(button);
        game.Advance(1.2);
        game.Release(button);
        for (int waits = 0; waits < 200 && ends.Count < 3; waits++) game.Advance(0.1);

        Assert.Equal((3, 203), (ends.Count, game.Asset<PiggyBankConfig>().FillAmount));
        Assert.NotNull(game.TryFind("PiggyButton"));

        static SpinPlayResponseV6 LosingSpin(Turn turn)
        {
            while (true)
            {
                turn.Player.Wallet.Energy = 50;
                if (Spins.Play(turn, new() { Bet = 1 }) is { PiggyBank: not null } spin) return spin;
            }
        }
    }

    [Fact]
    public void WhatLayBesideTheEnergyWhenItWasPaidIsDelivered_AlsoWhenItsDayIsOver()
    {
        using var player = new ServerPlayer(new() { Level = 4, HasOffers = true, Events = [EventKind.PiggyBankBlast] });
        player.Act(Fill);
        var order = player.Order(1.99, paysLater: true);
        player.Clock.Now += TimeSpan.FromDays(1);
        var delivered = player.Validate(order, "PiggyBank0").Product!.Rewards!;
        Assert.Equal(["energy", "coin", "chest"], delivered.Select(reward => reward.Name));
    }

    [Fact]
    public void OnlyLosingSpinsFillIt_UpToItsSize_AndAnEmptyOneIsNotSold()
    {
        using var player = new ServerPlayer(new() { Level = 3, HasOffers = true });
        Assert.False(player.Buy(1.99, "PiggyBank0").IsSuccess);
        var spins = player.Act(turn =>
        {
            turn.Player.Wallet.Energy = 1000;
            return Enumerable.Range(0, 600).Select(_ => Spins.Play(turn, new() { Bet = 1 })).ToList();
        });

        Assert.All(spins, spin => Assert.Equal(spin.Code == SpinOutcome.NoReward, spin.PiggyBank != null));
        Assert.Equal(285, spins.Sum(spin => spin.PiggyBank?.NewFill));
        Assert.Equal(285, player.Get<PiggyBankDto>("piggy-bank/get", 1).FillAmount);
    }

    private static ShopGame BeforeAFullPiggy()
    {
        var game = Start(new() { Level = 4, HasOffers = true });
        game.Server.Act(Fill);
        game.Raise("RequestPiggyBankConfig");
        game.Advance(1);
        Open(game, "ID_Popup_PiggyBank");
        return game;
    }

    private static void Fill(Turn turn) => turn.Player.Offers.PiggyBank = new() { Fill = 60, Week = turn.Today / 7 };
}
