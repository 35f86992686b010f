using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.LiveOps;
using Bistro.Game.Rewards;
using Bistro.Game.Shop;
using Bistro.Game.Ui;
using Bistro.GameServer;
using Bistro.GameServer.Calendar;
using Bistro.GameServer.Rewards;
using Bistro.Tests.Ui;
using Bistro.Wire;

namespace Bistro.Tests.Shop;

public class ShopTests
{
    [Fact]
    public void TheFirstRowBringsItsBonus_ThenTheLuckySpinMultipliesIt()
    {
        using var game = ShopGame.InShop();
        int before = game.EnergyOnServer;
        Assert.Equal("100", game.TextOf("ShopEnergy1", "Amount"));
        Assert.True(game.Find("ShopEnergy1").Find("FirstPurchase")!.IsLive);
        Assert.Null(game.TryFind("ShopDiamond1"));

        game.TapPrice("ShopEnergy1");
        game.TapPrice("ShopEnergy1");
        game.Advance(0.4);
        game.AnswerStore();
        Assert.Equal("Thank you!", game.Result);
        game.ClosePurchaseResult();
        game.ClaimRewards();
        Assert.Equal(before + 150, game.EnergyOnServer);

        game.Advance(1);
        Assert.Null(game.TryFind("Shop"));
        game.Tap("Buy");
        game.AnswerStore();
        Assert.Null(game.TryFind("PurchaseResult"));
        game.PressKey(Key.Back);
        game.Advance(7.5);
        var spin = game.Asset<LuckySpinConfig>();
        Assert.Equal(30 * spin.RewardIndex, game.Find("WheelDisc").Rotation % 360, 0.01);
        game.Until(() => ((Particles)game.Find("PrizeFountain")).Count > 0);
        Assert.Equal($"{100 * spin.Multiplier}", game.TextOf("LuckyPrize"));
        game.PressKey(Key.Back);
        game.ClaimRewards();

        Assert.Equal(before + 150 + 100 * spin.Multiplier, game.EnergyOnServer);
        Assert.Equal([StoreOrderState.Finished, StoreOrderState.Finished], game.Orders);
        Assert.Equal([false, true], game.Reported("purchase").Select(line => line.Contains("is_lucky_spin=1")));
        Assert.False(game.IsLocked);
        game.OpenShop();
        Assert.False(game.Find("ShopEnergy1").Find("FirstPurchase")!.IsLive);
    }

    [Fact]
    public void TheOpenShopCountsWhatComesFromOthersAtOnceAndARewardWhenItLands()
    {
        using var game = ShopGame.InShop();
        TeamHelps();
        game.Advance(0.6);
        Assert.Equal($"{game.EnergyOnServer}", Shown());

        game.TapPrice("PackFree");
        game.Until(() => game.Shows("Claim"));
        game.Advance(1.3);
        string before = Shown();
        game.Tap("Claim", seconds: 0.3);
        TeamHelps();
        game.Advance(0.3);
        Assert.Equal((true, before), (game.IsOn("AreRewardsFlying"), Shown()));
        game.Advance(2);
        Assert.Equal($"{game.EnergyOnServer}", Shown());

        string Shown() => ((Counter)game.Find("ShopEnergy")).Text;

        void TeamHelps()
        {
            game.Server.Act(turn => turn.Player.Wallet.Energy += 30);
            game.Raise("RequestPlayerState");
        }
    }

    [Fact]
    public void NoKeyAsksForMoney()
    {
        using var game = ShopGame.InShop();
        var stops = new HashSet<SceneObject>();
        for (game.PressKey(Key.Tab); game.Host.Input.Chosen is { } stop && stops.Add(stop); game.PressKey(Key.Tab))
        {
            if (!stop.IsBelow(game.Find("SliderPages"))) continue;
            game.PressKey(Key.Space);
            game.Advance(1);
            Assert.False(game.Shows("StorePay"), $"{stop}");
        }
        Assert.True(stops.Count > 3);
    }

    [Fact]
    public void TheSecondClickOfADoubleClickPaysNothing()
    {
        using var game = ShopGame.InShop();
        game.TapPrice("ShopEnergy1");
        game.Until(() => game.Shows("StorePay"));
        for (int clicks = 0; clicks < 5; clicks++) game.Tap("StorePay", 0.04);
        game.Advance(1);
        Assert.True(game.Shows("StorePay"));
        game.AnswerStore();
        Assert.Equal("Thank you!", game.Result);
    }

    [Theory, InlineData(985), InlineData(1040), InlineData(1060), InlineData(1120)]
    public void WhoTapsOnWhereAPriceWasPaysNothing(float height)
    {
        using var game = ShopGame.InShop();
        game.Asset<ServerConnection>().Open(game.Settings with { HasPaymentTrouble = false });
        var list = (Scroll)game.Find("ShopSections");
        var price = game.Find("ShopEnergy4").Find("Buy")!;
        list.ScrollTo(list.Offset + price.CanvasPosition.Y - height, 0);
        game.Advance(0.05);
        var place = price.CanvasPosition;
        Assert.Equal(height, place.Y, tolerance: 1f);
        game.Tap(price);
        game.Until(() => game.Shows("StorePay"));
        game.Advance(0.5);
        game.Tap(place);
        game.Advance(1);
        Assert.Empty(game.Orders);
    }

    /// <summary>
    /// The player leaves the shop while the lucky spin is waiting to be offered. If it can still be bought, it takes the place of the usual
    /// popups. If not, it must be forgotten and the usual popups must come.
    /// </summary>
    [Theory, InlineData(false), InlineData(true)]
    public void ALuckySpinThatCannotBeBoughtIsForgotten(bool isOnSale)
    {
        using var game = ShopGame.InShop();
        var spin = game.Asset<LuckySpinConfig>();
        (spin.IsAvailable, spin.PlayerProduct) = (true, game.Asset<PlayerProduct>("ShopEnergy1"));
        spin.PlayerProduct.IsAvailable = isOnSale;
        game.Asset<StringVariableListVariable>("StringVariableListReturnFromShopQueue").SetValue([]);
        var queues = game.Hear("PopupPriorityQueueManagerEnded");
        game.CloseShop();
        Assert.Equal(isOnSale ? 0 : 1, queues.Count);
        game.Advance(1);
        game.PressKey(Key.Back);
        game.Advance(0.5);
        Assert.Equal((isOnSale, isOnSale), (spin.IsAvailable, game.Popup<PanelHandlerLuckySpin>().IsVisible));
        if (isOnSale) game.Tap("CloseButton");
        game.Advance(0.5);
        Assert.False(spin.IsAvailable);
    }

    [Fact]
    public void TheSliderSellsItsPacks_AndGivesAwayAVideoPackAndAFreeOne()
    {
        using var game = ShopGame.InShop();
        Assert.Equal(["white", "empty", "empty", "red", "red"], Dots());
        game.Drag(new(500, 300), new(200, 300));
        game.Advance(0.6);
        Assert.Equal(["empty", "white", "empty", "red", "red"], Dots());

        game.TapPrice("ShopSlider1");
        game.AnswerStore();
        game.ClosePurchaseResult();
        game.ClaimRewards();
        Assert.Null(game.TryFind("ShopSlider1"));

        int before = game.EnergyOnServer;
        var isAnyAnimationPlaying = game.Asset<BoolVariable>("IsAnyAnimationPlaying");
        isAnyAnimationPlaying.Value = true;
        game.TapPrice("PackVideo");
        game.Advance(1);
        Assert.Null(game.TryFind("ShopBlocker"));
        isAnyAnimationPlaying.Value = false;
        game.TapPrice("PackVideo");
        game.Advance(6);
        game.Press("CloseAd");
        game.ClaimRewards();
        game.TapPrice("PackFree");
        game.ClaimRewards();

        Assert.Equal(before + 10 + 5, game.EnergyOnServer);
        Assert.Equal(["white", "empty", "red", "empty"], Dots());
        Assert.NotNull(game.TryFind("NextFreePack"));
        Assert.Null(game.TryFind("ShopBlocker"));
        game.CloseShop();
        Assert.False(game.IsLocked);

        game.Server.Script = path => path == "daily-free-offer/claim"
            ? new(200, """{"isSuccess":false,"dailyFreeOffer":{"rewards":[{"name":"coin","value":1}]}}""") : null;
        game.Raise("OnButtonClickedFreePack");
        game.Advance(1);
        Assert.Equal(5, game.Asset<FreePackConfig>().Rewards.GetEnergyReward());

        IEnumerable<string> Dots() => game.Find("SliderDots").Children.Where(dot => dot.IsActive).Select(dot => ((Picture)dot.Children[0]).ShownLayers);
    }

    [Fact]
    public void ChestsAreCountedOut_AndTheShopStepsAsideWhileTheyOpen()
    {
        using var game = ShopGame.InShop();
        long price = (long)game.Asset<CurrencyStoreProduct>("DeluxeChest").Price;
        game.Server.Act(turn => turn.Player.Wallet.Coin = 2 * price);
        game.Raise("RequestPlayerState");
        game.Asset<BoosterConfig>("BoosterConfigCardsBoom").IsAvailable = true;
        Assert.NotNull(game.Find("CommonChest").Find("WatchAd"));
        game.TapPrice("DeluxeChest");
        game.Advance(0.6);

        game.Press("Fewer");
        Assert.Equal(["10", "x40", "x60"],
            new[] { "ChestAmount", "CardAmount", "BoostedCardAmount" }.Select(name => game.TextOf("ChestSelection", name)));
        game.Tap("More");
        game.Tap("More");
        game.Asset<LongVariable>("PlayerCoin").Value--;
        game.Tap("BuyChest");
        Assert.Equal(1, game.Asset<LongVariable>("RequiredCoinForUpgrade").Value);
        game.Advance(0.6);
        game.CloseOfferOver<PanelHandlerChestSelection>();
        game.Asset<LongVariable>("PlayerCoin").Value++;
        game.Tap("BuyChest");
        game.Advance(2);

        Assert.Null(game.TryFind("Shop"));
        game.OpenChests();
        var cards = game.Server.Act(turn => turn.Player.Cards);
        Assert.Equal(8, cards.Copies.Values.Sum() + cards.Seasons.Values.Sum(album => album.Values.Sum()));
        Assert.Contains($"coin_spent={2 * price}", game.Reported("coin_shop_chest").Single());
        Assert.Null(game.TryFind("ShopBlocker"));
        game.CloseShop();
        Assert.False(game.IsLocked);
    }

    /// <summary>
    /// A new level changes the price of a chest. The server's answer with the new price comes during a spin, when the game can't use it,
    /// and then the player opens the shop. He must pay the price that he sees there.
    /// </summary>
    [Fact]
    public void AChestCostsWhatStandsThere_AlsoWhenANewLevelsReplyCameTooLate()
    {
        using var game = new LiveOps.LiveOpsGame();
        var refreshes = game.Hear("ResponseInitialConfig");
        var nothing = new SpinPlayResponseV6 { IsSuccess = true, Reels = [4, 5, 6], Code = SpinOutcome.NoReward };
        game.Server.Script = path => path == "spin" ? new(200, WireJson.Write(nothing)) : null;
        game.Server.Act(turn => turn.Player.Restaurant.Level = 9);
        game.Server.Api.Faults.Always = new() { DelaySeconds = 1.5 };
        game.Raise("StartLevelUpPendingRewardsQueue");
        game.Advance(0.5);
        game.Tap("SpinButton");
        game.Until(() => !game.IsOn("IsSlotSpinning"));
        game.Open("ID_Popup_Shop");
        game.Advance(3);
        Assert.Empty(refreshes);
        Assert.Equal(game.Server.Act(turn => Prizes.Coins(turn.Player.Shop.ChestPriceLevel, spins: 12).Value),
            (long)game.Asset<CurrencyStoreProducts>().CoinProducts["CommonChest"].Price);
    }

    [Fact]
    public void TheCouponGreetsUntilItIsAccepted_AndLeadsToRowsThatHoldMore()
    {
        using var game = new ShopGame(new() { Level = 3, Events = [EventKind.Coupon] });
        game.StartInMainScene();
        game.Press(game.Find("Coupon").Find("CloseButton")!);
        Assert.Null(game.TryFind("Shop"));
        game.Restart();
        game.Press("AcceptCoupon");
        game.Advance(0.5);

        Assert.EndsWith("on your next purchase</size>", game.TextOf("CouponBanner", "CouponWords"));
        Assert.Equal(("123", "95"), (game.TextOf("ShopEnergy1", "Amount"), game.TextOf("ShopEnergy1", "UsualAmount")));
        Assert.Null(game.TryFind("DeluxeChest"));
        game.CloseShop();
        Assert.False(game.IsLocked);
        game.Restart();
        Assert.Null(game.TryFind("Coupon"));
    }

    [Fact]
    public void TheMerchantComesWithTheFreePack_AndIsPaidOrRefused()
    {
        using var game = ShopGame.InShop(new() { Level = 5, Days = 3 });
        game.Server.Act(turn => turn.Player.Wallet.Diamond = 5);
        game.TapPrice("PackFree");
        game.ClaimRewards();
        Assert.True(game.Asset<RewardFlights>().TargetOf("diamond")!.IsBelow(game.Find("ShopDiamonds")));

        game.Press("AcceptMerchant");
        game.Advance(0.5);
        // A double click pays once, and doesn't accept the next offer.
        var place = game.Host.Input.Viewport.ToWindow(game.Find("AcceptMerchant").CanvasPosition);
        game.Host.Input.PointerDown(place, clicks: 2);
        game.Host.Input.PointerUp(place);
        game.Advance(0.1);
        Assert.Equal(0, game.Asset<LongVariable>("RequiredDiamondForPurchase").Value);
        game.Press("AcceptMerchant");
        Assert.Equal(15, game.Asset<LongVariable>("RequiredDiamondForPurchase").Value);
        game.CloseOfferOver<PanelHandlerMerchant>();

        // After a restart, the merchant is there until he gets an answer.
        game.RestartProgram();
        game.EnterAgain();
        game.ClaimRewards();
        game.Press("RefuseMerchant");
        game.Advance(3);
        Assert.Equal((0, 0), game.Server.Act(turn => (turn.Player.Wallet.Diamond, turn.Player.Rewards.Pending.Count)));
        Assert.False(game.IsLocked);
        game.RestartProgram();
        game.EnterAgain();
        Assert.Null(game.TryFind("RefuseMerchant"));
    }

    /// <summary>
    /// The merchant has sold the first of his two offers, but the player ended the program before it heard of that. After the restart, the
    /// merchant must go on with the second offer.
    /// </summary>
    [Fact]
    public void TheMerchantDoesNotOfferAgainWhatHeHasSold()
    {
        using var game = ShopGame.InShop(new() { Level = 5, Days = 3 });
        game.TapPrice("PackFree");
        game.ClaimRewards();
        game.Server.Act(turn =>
        {
            turn.Player.Shop.MerchantOffers.RemoveAt(0);
            turn.Player.Wallet.Diamond = 7;
        });
        game.RestartProgram();
        game.EnterAgain();
        game.Advance(1);
        game.Press("AcceptMerchant");
        Assert.Equal(15 - 7, game.Asset<LongVariable>("RequiredDiamondForPurchase").Value);
        game.CloseOfferOver<PanelHandlerMerchant>();
        game.Press("RefuseMerchant");
        game.Advance(3);
        Assert.Null(game.TryFind("RefuseMerchant"));
    }

    [Fact]
    public void AMerchantsOfferStaysWhenTheReplyToItsPurchaseCannotBeRead()
    {
        using var game = ShopGame.InShop(new() { Level = 5, Days = 3 });
        game.Server.Act(turn => turn.Player.Wallet.Diamond = 50);
        game.TapPrice("PackFree");
        game.ClaimRewards();
        game.Press("AcceptMerchant");
        game.Advance(2);
        Assert.Equal($"{game.Amount("PlayerDiamond")}", ((Counter)game.Find("ShopDiamonds")).Text);
        game.Server.Tamper = static (path, body) => path.EndsWith("/pay") ? "{" : body;
        Assert.Throws<AggregateException>(() => game.Press("AcceptMerchant"));
        game.Advance(2);
        Assert.True(game.Shows("AcceptMerchant"));
    }

    [Fact]
    public void TheVideoPackHasAnIconOfItsOwn()
    {
        using var game = new ShopGame();
        game.StartInMainScene();
        int before = game.EnergyOnServer;
        var icon =
            game.Asset<FloatingIcons>().GetFloatingIconWithId(game.Asset<StringVariable>("ID_Popup_VideoPack"))!;

        game.Press(icon.Object);
        game.Press("WatchAd");
        game.Advance(6);
        game.Press("CloseAd");
        game.ClaimRewards();

        Assert.Equal(before + 10, game.EnergyOnServer);
        Assert.False(game.IsLocked);
    }

    [Fact]
    public void WhenAWeekEndsTheOpenShopHasTheNextOnesPacks()
    {
        using var game = new LiveOps.LiveOpsGame(new Scenario { Level = 5 });
        game.Tap("CoinBarShop", 1);
        var pack = game.Asset<PlayerProduct>("ShopSlider1");
        long end = pack.CountdownData.EndTime;
        game.SkipTo(end, secondsBefore: 5);
        game.Advance(8);
        Assert.Equal((end + 7 * Millis.Day, true), (pack.CountdownData.EndTime, game.TryFind("ShopSlider1") != null));
    }

    [Theory]
    [InlineData(false, 11, 330)]
    [InlineData(false, 14, 60)]
    [InlineData(true, 3, 270)]
    public void AWheelComesToRestOnItsSlice_FromWhereverItStood(bool countsClockwise, int slice, float angle)
    {
        using var game = new TestGame();
        var wheel = game.Show(new PrizeWheel(12, [ButtonColor.Red, ButtonColor.Gold], countsClockwise) { Size = new(400) });
        wheel.ShowSlice(7);
        game.Advance(0.05);
        Assert.Equal(0, wheel.Blur);

        double seconds = wheel.SpinTo(slice, new(0.2f, 0.2f, 0.2f)).Duration;
        game.Advance(0.3);
        Assert.True(wheel.Blur > 0.8f);
        game.Advance(seconds - 0.2);

        // The first three parts of the turn take 0.2 seconds each. The way on to the slice takes a second per whole turn, and settling half
        // of one.
        Assert.Equal(0.6 + (angle + 10) / 360 + 0.5, seconds, 0.01);
        Assert.Equal(angle, wheel.Disc.Rotation % 360, 0.01);
        Assert.Equal((slice % 12, 0), (wheel.SliceUnderPointer, wheel.Blur));
        Assert.Equal(0, (wheel.Disc.Rotation + wheel.Slices[slice % 12].Rotation) % 360, 0.01);
    }
}
