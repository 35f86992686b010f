using Bistro.GameServer;
using Bistro.GameServer.Calendar;
using Bistro.GameServer.Rewards;
using Bistro.GameServer.Shop;
using Bistro.Tests.GameServer;
using Bistro.Wire;

namespace Bistro.Tests.Shop;

public class PurchaseRuleTests
{
    [Fact]
    public void FriendsOnOneServerHaveTheSameToSpend()
    {
        using var friend = new ServerPlayer(new() { Level = 4 }, isShared: true);
        Assert.True(friend.Buy(9.99, "ShopCoin3").IsSuccess);
        Assert.NotNull(Order(59.99));
        Assert.Null(Order(49.99));
        Assert.NotNull(Order(19.99));
        Assert.Equal(10.03m, friend.Get<StoreReply>("store/orders", Store.Version).MoneyLeft);
        friend.Clock.Now += TimeSpan.FromDays(31);
        friend.LogInAgain();
        Assert.True(friend.Buy(9.99, "ShopCoin3").IsSuccess);

        string? Order(double price) =>
            friend.Post<StoreReply>("store/order", Store.Version, new StoreOrderRequest(StoreTiers.IdOf(price))).NewOrderId;
    }

    [Fact]
    public void ATokenDeliversOnce_AndOnlyTheFirstPurchaseHasItsBonus()
    {
        using var player = new ServerPlayer(new() { Level = 1 });
        var (small, large) = (player.Order(1.99), player.Order(4.99));

        var first = player.Validate(small, "ShopEnergy1");
        var again = player.Validate(small, "ShopEnergy1");
        var second = player.Validate(large, "ShopEnergy2");

        Assert.All([first, again, second], reply => Assert.Equal(PurchaseStatus.Validated, reply.Status));
        Assert.Equal([95 + 47, 270], second.State!.PendingRewards!.Select(bundle => bundle.Value!.Single().Value));
        Assert.Equal(2, second.PlayerPurchaseCounts!.TotalPurchases);
    }

    [Fact]
    public void WhatIsNotPaidForIsRefused_AndWhatCannotBeDeliveredIsRefunded()
    {
        using var player = new ServerPlayer(new() { Level = 4 });
        var owner = player.Login;
        var paid = player.Order(1.99);
        player.Login = player.LogIn("login/guest", 2, new GuestLoginRequest { DeviceId = "thief" });
        Assert.Equal(PurchaseStatus.Unknown, player.Validate(paid, "ShopEnergy1").Status);
        player.Login = owner;

        Assert.Equal(PurchaseStatus.Unknown, player.Validate(new("ORDER", "made up"), "ShopEnergy1").Status);
        Assert.Equal(PurchaseStatus.FirstPending, player.Validate(player.Order(9.99, paysLater: true), "ShopEnergy3").Status);
        Assert.Equal(PurchaseStatus.Refused, player.Validate(paid, "ShopEnergy6").Status);
        Assert.Equal(PurchaseStatus.Refused, player.Validate(paid, "ShopEnergy1").Status);
        Assert.Empty(player.State.PendingRewards!);

        Assert.Equal(PurchaseStatus.Validated, player.Buy(3.99, "ShopSlider1").Status);
        Assert.Equal(PurchaseStatus.Refused, player.Buy(3.99, "ShopSlider1").Status);
        Assert.Equal(
            [StoreOrderState.Refunded, StoreOrderState.Waiting, StoreOrderState.Finished, StoreOrderState.Refunded],
            player.Act(turn => Store.OrdersOf(turn).ConvertAll(order => order.State)));
    }

    [Fact]
    public void ALateValidationGetsWhatWasOnOfferWhenItWasOrdered()
    {
        using var player = new ServerPlayer(new() { Level = 3, Events = [EventKind.Coupon] });
        var shown = Product(player, "ShopEnergy2");
        player.Buy(1.99, "ShopCoin1");
        Assert.Null(Product(player, "ShopEnergy2").CouponContent);

        player.Clock.Now += TimeSpan.FromDays(11);
        long promised = Product(player, "ShopEnergy2").CouponContent![0].Value;
        var order = player.Order(4.99);
        player.Clock.Now += TimeSpan.FromDays(3);

        Assert.True(promised > shown.Content![0].Value);
        Assert.Equal(promised, player.Validate(order, "ShopEnergy2").Product!.Rewards![0].Value);
    }

    [Fact]
    public void OfOrdersThatWaitTogetherOnlyTheFirstHasTheCouponAndTheFirstOrdersBonus()
    {
        using var player = new ServerPlayer(new() { Level = 5, Events = [EventKind.Coupon] });
        (string Id, double Price)[] sold = [("OutOfEnergy", 1.99), ("OutOfEnergyPack", 4.99), ("ShopEnergy3", 9.99)];
        var promised = sold.Select(Energy).ToList();
        var orders = sold.Select(pack => player.Order(pack.Price)).ToList();
        var delivered = sold.Zip(orders, (pack, order) => player.Validate(order, pack.Id).Product!.Rewards!.Single().Value).ToList();

        Assert.Equal([promised[0], Energy(sold[1]), Energy(sold[2])], delivered);
        Assert.True(delivered[1] < promised[1] && delivered[2] < promised[2]);

        long Energy((string Id, double Price) pack) => Product(player, pack.Id).Goods().Single().Value;
    }

    [Fact]
    public void TheFirstAndEveryThirdPurchaseBringALuckySpin_WhichOnlyItsOwnProductTurns()
    {
        using var player = new ServerPlayer(new() { Level = 1 });
        var replies = Enumerable.Range(0, 6).Select(_ => player.Buy(1.99, "ShopEnergy1")).ToList();
        Assert.Equal([true, false, true, false, false, true], replies.Select(reply => reply.LuckySpin != null));
        Assert.All(replies, reply => Assert.Null(reply.LuckySpinResult));

        var spin = player.Buy(1.99, Product(player, "LuckySpin").Id);

        Assert.Equal(replies[^1].LuckySpin!.WheelValues[spin.LuckySpinResult!.RewardIndex], spin.LuckySpinResult.Multiplier);
        Assert.Equal(95 * spin.LuckySpinResult.Multiplier, spin.Product!.Rewards!.Single().Value);
        Assert.DoesNotContain(spin.IapProducts!, product => product.PlacementId == "LuckySpin");
    }

    [Theory]
    [InlineData(new[] { 1, 0 }, "coin shield")]
    [InlineData(new[] { 2, 0 }, null)]
    [InlineData(new[] { -1, 0 }, null)]
    [InlineData(new[] { 0 }, null)]
    [InlineData(new[] { 0, 1 }, null)]
    public void APersonalisedOfferGivesOneNewThingFromEachCell(int[] choices, string? delivered)
    {
        var offer = new Product("Mine", "Mine", 0.99)
        {
            Choices = [[new("energy", 1), new("coin", 2)], [new("shield", 1), new("skin", 1)]],
        };
        using var player = new ServerPlayer(rules: new([.. Features.All, rules => rules.Sell("test", _ => [offer])]));

        var reply = player.Validate(player.Order(0.99), "Mine", new([.. choices]));

        Assert.Equal(delivered, reply.Product == null ? null : string.Join(' ', reply.Product.Rewards!.Select(item => item.Name)));
    }

    [Theory]
    [InlineData("CommonChest/buy", 1)]
    [InlineData("CommonChest/buy/10", 10)]
    [InlineData("CommonChest/buy/11", 0)]
    [InlineData("CommonChest/buy/0", 0)]
    [InlineData("CommonChest/buy/-1", 0)]
    [InlineData("MagicalChest/buy/10", 0)]
    [InlineData("OnyxChest/buy", 0)]
    public void ChestsAreSoldByOneToTen_WithinTheWallet(string path, int chests)
    {
        using var player = new ServerPlayer(new() { Level = 4 });
        long price = player.Get<InitV5Dto>("init", 5).Config.CoinShop!.Products![0].Price;
        player.Act(turn => turn.Player.Wallet.Coin = 12 * price);

        var state = player.Get<CoinShopBuyResponseDto>($"coin-shop/{path}", 1).State!;

        Assert.Equal((12 - chests) * price, state.Wallet!.Coin);
        Assert.Equal(chests, state.PendingRewards!.Sum(bundle => bundle.Value!.Count));
    }

    [Fact]
    public void TheFreePackComesOnceADay_AndBringsTheMerchantAboutOnceAWeek()
    {
        using var player = new ServerPlayer(new() { Level = 5 });
        for (int day = 0; day < 21; day++)
        {
            Assert.True(Claim().IsSuccess);
            Assert.False(Claim().IsSuccess);
            player.Clock.Now += TimeSpan.FromDays(1);
        }

        Assert.Equal(3, player.State.PendingRewards!.Count(bundle => bundle.Value!.Exists(item => item.Name == "merchant")));

        FreePackClaimResponse Claim() => player.Post<FreePackClaimResponse>("daily-free-offer/claim", 1, new());
    }

    [Fact]
    public void TheMerchantSellsEachOfferOnce_ForDiamondsThatAreThere()
    {
        using var player = new ServerPlayer(new() { Level = 5 });
        player.Act(turn => PendingRewards.Grant(turn, Trigger.EventReward, new RewardDataObject("merchant", 1)));
        var body = new CollectManyPendingRewardsBody { RewardIds = [player.State.PendingRewards![0].Id!] };
        var offers = player.Post<CollectManyByIdsResponseDto>("pending-rewards/collect-many", 3, body).Collect[0].Merchants!;
        player.Act(turn => turn.Player.Wallet.Diamond = (int)offers[1].Price.Value + 1);

        Assert.Equal([true, false, false], new[] { offers[0], offers[0], offers[1] }.Select(offer =>
            player.Post<PurchaseMerchantResponseDto>($"merchant/{offer.Id}/pay", 1, new MerchantPurchaseBody(offer.Id)).IsSuccess));
    }

    [Theory, InlineData(0, 3), InlineData(2, 5), InlineData(17, 20), InlineData(52, 40)]
    public void TheMerchantTakesAllDiamondsThatThePlayerHas(int saved, int price)
    {
        using var player = new ServerPlayer(new() { Level = 5, Days = 3 });
        player.Act(turn => turn.Player.Wallet.Diamond = saved);
        player.Post<FreePackClaimResponse>("daily-free-offer/claim", 1, new());
        var body = new CollectManyPendingRewardsBody { RewardIds = [player.State.PendingRewards![0].Id!] };
        var offer = player.Post<CollectManyByIdsResponseDto>("pending-rewards/collect-many", 3, body).Collect[0].Merchants![0];

        Assert.Equal(price, offer.Price.Value);
        double worth = player.Act(turn => Catalogue.WorthOf(turn.Level, offer.Reward) / Catalogue.SpinsFor(turn.Level, 0.99));
        Assert.InRange(worth, price / 8.0 * 0.85, price / 8.0 * 1.15);
        Assert.True(player.Post<PurchaseMerchantResponseDto>($"merchant/{offer.Id}/pay", 1, new MerchantPurchaseBody(offer.Id)).IsSuccess);
    }

    [Fact]
    public void EveryProductOfTheGameHasATierAndAnIdOfItsOwn()
    {
        using var player = new ServerPlayer(Scenario.Real with { Level = 20 });
        var products = player.Act(turn => Catalogue.Of(turn).ToList());

        Assert.All(products, product => Assert.Contains(product.Price, StoreTiers.Prices));
        Assert.Equal(products.Count, products.DistinctBy(product => product.Id).Count());
    }

    private static IapProductDto Product(ServerPlayer player, string placement) =>
        player.Get<IapConfigV7Dto>("shop/items", 7).IapProducts.Single(product => product.PlacementId == placement);
}
