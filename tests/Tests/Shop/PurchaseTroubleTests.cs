using System.Diagnostics;
using Bistro.Game.Connection;
using Bistro.Game.Shop;
using Bistro.GameServer;
using Bistro.GameServer.Shop;
using Bistro.Tests.Ui;
using Bistro.Wire;

namespace Bistro.Tests.Shop;

/// <summary>
/// The player must get what he has paid for, and get it exactly once, whatever happens between his payment and the delivery.
/// </summary>
public class PurchaseTroubleTests
{
    private const string Paid = "The order is paid";

    /// <summary>
    /// Pays for something and waits for the goods. A test of this class runs this as a program of its own, and kills it then.
    /// </summary>
    internal static void PayAndWait(string dataFolder)
    {
        var game = new ShopGame(dataFolder: dataFolder);
        game.StartInMainScene();
        game.OpenShop();
        game.Server.Api.Faults.Always = new() { Path = "shop/purchase", Status = 503, DelaySeconds = 20 };
        game.TapPrice("ShopEnergy1");
        game.AnswerStore();
        Console.WriteLine(Paid);
        Console.ReadLine();
    }

    [Fact]
    public async Task AProgramThatIsKilledAfterPayingDeliversAtItsNextStart()
    {
        string folder = Directory.CreateTempSubdirectory("bistro-test-").FullName;
        string dotnet = Environment.GetEnvironmentVariable("DOTNET_HOST_PATH") ?? "dotnet";
        var start = new ProcessStartInfo(dotnet, [typeof(Program).Assembly.Location, nameof(PayAndWait), folder])
        {
            RedirectStandardOutput = true, RedirectStandardInput = true,
        };
        using (var program = Process.Start(start)!)
        {
            Assert.Equal(Paid, await program.StandardOutput.ReadLineAsync());
            program.Kill();
            await program.WaitForExitAsync();
        }

        using var game = new ShopGame(dataFolder: folder);
        Game.BistroGame.Start(game.Host, game.Settings);
        game.EnterAgain();
        AssertDeliveredOnce(game);
    }

    [Fact]
    public void GoodsThatWereGrantedButNotConfirmedAreNotGrantedAgain_AlsoWithDamagedFiles()
    {
        using var game = ShopGame.InShop();
        int before = game.EnergyOnServer;
        game.Server.Api.Faults.Always = new() { Path = "shop/purchase", CutReply = true };
        game.TapPrice("ShopEnergy1");
        game.AnswerStore();
        game.Server.Api.Faults.Always = null;
        Assert.Equal(3, Directory.GetFiles(game.CacheFolder).Length);
        foreach (string file in Directory.GetFiles(game.CacheFolder)) File.WriteAllText(file, "{\"broken");

        game.Restart();
        game.ClaimRewards();
        game.Until(() => game.Shows("PurchaseResult"));
        game.ClosePurchaseResult();
        game.Advance(1);

        Assert.Equal(before + 150, game.EnergyOnServer);
        Assert.Equal([StoreOrderState.Finished], game.Orders);
        Assert.False(game.IsLocked);
    }

    [Fact]
    public void OnAFriendsServerTheStoreSaysWhatIsLeftAndSellsNothingDearer()
    {
        using var game = new ShopGame();
        game.Server.Api = new(new()
        {
            ClientAuthToken = InProcessServer.ClientAuthToken, ContentFolder = Path.Combine(AppContext.BaseDirectory, "content"),
            Clock = game.Calendar, Seed = 1, Scenario = new() { Level = 4 }, IsShared = true,
        });
        game.StartInMainScene();
        game.Asset<ServerConnection>().Open(game.Settings with { HasPaymentTrouble = false });
        game.OpenShop();
        game.Server.Act(turn => Store.OrdersOf(turn).Add(new()
        {
            Tier = StoreTiers.IdOf(99.99), State = StoreOrderState.Finished, OrderedAt = turn.Now,
        }));
        game.TapPrice("ShopEnergy1");
        game.Advance(0.5);
        Assert.Contains(game.Top!.Object.Words(), words => words.EndsWith("You have $0.01 left."));
        Assert.Null(game.TryFind("StorePay"));
        game.Tap("StoreCancel");
        game.Advance(1);
        Assert.Contains("Your payment was declined. You haven't been charged.", game.Top!.Object.Words());
        game.ClosePurchaseResult();

        game.Server.Act(turn => Store.OrdersOf(turn).Clear());
        game.TapPrice("ShopEnergy1");
        game.AnswerStore();
        Assert.Equal([StoreOrderState.Finished], game.Orders);
    }

    [Fact]
    public void PayLaterBlocksItsTier_AndDeliversItsOwnGoodsAfterAMinuteAndASwipe()
    {
        using var game = ShopGame.InShop();
        game.TapPrice("ShopEnergy1");
        game.AnswerStore("StorePayLater");
        Assert.Equal("Almost there!", game.Result);
        game.ClosePurchaseResult();
        Assert.Empty(game.Asset<PlayerProducts>().AllPlayerProducts["ShopEnergy2"].FirstPurchaseRewards.ContainedRewards);
        game.TapPrice("ShopCoin1");
        game.Advance(0.5);
        Assert.Equal("Almost there!", game.Result);
        game.ClosePurchaseResult();
        game.CloseShop();
        game.SwipeAwayAndBack();
        Assert.Equal([StoreOrderState.Waiting], game.Orders);

        game.Calendar.Advance(TimeSpan.FromMinutes(1));
        game.Advance(5.5);

        AssertDeliveredOnceAfterASwipe(game);
        Assert.Contains("is_deferred=1", game.Reported("purchase").Single());
    }

    /// <summary>
    /// The player chooses to pay later for a turn of the lucky spin's wheel. When the money has come, he must see the wheel turn and get
    /// its prize, even if the game was restarted and knows nothing of the purchase any more.
    /// </summary>
    [Theory, InlineData(false), InlineData(true)]
    public void WhoPaysLaterForALuckySpinSeesItTurnWhenTheMoneyHasCome(bool isRestarted)
    {
        using var game = AtLuckySpin();
        int before = game.EnergyOnServer;
        game.Tap("Buy");
        game.AnswerStore("StorePayLater");
        Assert.Equal("Almost there!", game.Result);
        game.ClosePurchaseResult();
        Assert.Null(game.TryFind("LuckyWheel"));

        game.Calendar.Advance(TimeSpan.FromMinutes(1));
        if (isRestarted) game.Restart();
        else
        {
            game.Advance(5.5);
            game.SwipeAwayAndBack();
        }
        game.Until(() => game.Shows("LuckyWheel"));
        Assert.Contains("is_deferred=1", game.Reported("purchase").Last());
        Assert.Contains("x10", game.Find("LuckyWheel").Words());
        game.Advance(8.5);
        var spin = game.Asset<LuckySpinConfig>();
        Assert.Equal(30 * spin.RewardIndex, game.Find("WheelDisc").Rotation % 360, 0.01);
        game.Tap("Buy");
        game.ClaimRewards();

        Assert.Equal(before + 100 * spin.Multiplier, game.EnergyOnServer);
        Assert.Null(game.TryFind("PurchaseResult"));
        Assert.False(game.IsLocked);
    }

    [Fact]
    public void ALuckySpinWhosePrizeWasPaidByTheGreetingDoesNotTurnForNothing()
    {
        using var game = AtLuckySpin();
        game.Server.Api.Faults.Always = new() { Path = "shop/purchase", CutReply = true };
        game.Tap("Buy");
        game.AnswerStore();
        game.Server.Api.Faults.Always = null;

        game.Restart();
        game.ClaimRewards();
        game.Until(() => game.Shows("PurchaseResult") || game.Shows("LuckyWheel"));
        Assert.Equal("Thank you!", game.Result);
        Assert.All(game.Reported("purchase"), static purchase => Assert.Contains("is_deferred=0", purchase));
        game.ClosePurchaseResult();
        Assert.False(game.IsLocked);
    }

    [Fact]
    public void APaymentWhoseAnswerIsLostIsFoundAgain()
    {
        using var game = ShopGame.InShop();
        game.Server.Api.Faults.Next = request => request.Path.EndsWith("/order") ? new() { CutReply = true } : null;
        game.TapPrice("ShopEnergy1");
        game.AnswerStore();
        game.Advance(3.5);
        game.ClosePurchaseResult();
        game.CloseShop();
        game.Advance(5);

        AssertDeliveredOnceAfterASwipe(game);
    }

    [Fact]
    public void NothingStaysStuckAfterCancelDeclineOrRefusal()
    {
        using var game = ShopGame.InShop();
        game.Server.Act(turn => turn.Player.Purchases.Bought["ShopWeek0/ShopSlider1"] = new(1, 0));

        foreach (var (button, title) in new[] { ("StoreCancel", "Changed your mind?"), ("StoreDecline", "Oh no!"), ("StorePay", "Oh no!") })
        {
            game.TapPrice("ShopSlider1");
            game.AnswerStore(button);
            Assert.Equal(title, game.Result);
            game.ClosePurchaseResult();
            Assert.Null(game.TryFind("ShopBlocker"));
        }

        game.CloseShop();
        Assert.False(game.IsLocked);
        Assert.Equal([StoreOrderState.Refunded], game.Orders);
        Assert.Single(game.Reported("purchase_cancelled"));
        Assert.Equal([true, false], game.Reported("purchase_failed").Select(line => line.Contains("reason=payment_declined")));
        Assert.Contains("\"Status\":2", File.ReadAllText(Path.Combine(game.CacheFolder, "PurchasesV2.json")));
    }

    [Fact]
    public void OnlyADeveloperIsOfferedTrouble()
    {
        using var game = ShopGame.InShop();
        game.Asset<ServerConnection>().Open(game.Settings with { HasPaymentTrouble = false });
        game.TapPrice("ShopEnergy1");
        game.Advance(0.4);
        Assert.Equal((null, null), (game.TryFind("StorePayLater"), game.TryFind("StoreDecline")));
        game.AnswerStore();
        Assert.Equal("Thank you!", game.Result);
    }

    /// <summary>
    /// The player cancels a purchase while a turn of the lucky spin's wheel is waiting, which an earlier purchase has brought. The
    /// cancelled purchase must not start the wheel, and the shop must stay usable.
    /// </summary>
    [Fact]
    public void ACancelledPurchaseLeavesTheShopOpenAlthoughALuckySpinWaits()
    {
        using var game = ShopGame.InShop();
        game.Asset<LuckySpinConfig>().IsAvailable = true;
        game.TapPrice("ShopEnergy1");
        game.AnswerStore("StoreCancel");
        game.ClosePurchaseResult();
        Assert.Null(game.TryFind("ShopBlocker"));
    }

    [Fact]
    public void WithTheStoreDownTheGameLoadsAndShowsPrices_ButSellsNothing()
    {
        using var game = new ShopGame();
        game.Server.Api.Faults.Always = new() { Path = "/store/", Status = 503 };
        game.StartInMainScene();
        game.OpenShop();
        Assert.Equal("$4.99", ((Game.Ui.PushButton)game.Find("ShopEnergy2").Find("Buy")!).Text);

        game.TapPrice("ShopEnergy2");
        game.Advance(0.5);

        Assert.StartsWith("The shop is closed", ((Game.Ui.Notice)game.Find("PurchaseResult")).Info);
        game.ClosePurchaseResult();
        Assert.Null(game.TryFind("ShopBlocker"));
    }

    [Fact]
    public void EachRouteEndsInItsOwnEventAndCountsOnce_AndARefusalTakesNoPassAway()
    {
        (StoreProductLabel Label, string Event)[] routes =
        [
            (StoreProductLabel.MiniGamePartyGame, "ResponseIAPPurchasePartyGame"),
            (StoreProductLabel.OfferPiggyBank, "ResponseIAPPurchasePiggyBank"),
            (StoreProductLabel.MiniGameDailySpin, "ResponseDailySpinWheelPurchase"),
            (StoreProductLabel.OfferLadder, "ResponseIAPPurchaseLadderStep"),
            (StoreProductLabel.OfferProgressMultipack, "ResponseIAPPurchaseProgressMultipack"),
            (StoreProductLabel.OfferTeam, "ResponseIAPPurchase"),
            (StoreProductLabel.OfferProgressPack, "ResponseIAPPurchaseProgressPack"),
            (StoreProductLabel.SeasonPassGoldenPass, "ResponseIAPPurchaseGoldenPass"),
        ];
        using var game = new ClientGame();
        game.LogIn();
        game.Put(new WebIAPManager());
        var heard = game.Hear([.. routes.Select(route => route.Event)]);
        var offer = game.Asset<PurchaseDetails>().PlayerProduct = game.Asset<PlayerProduct>("Test");
        var dailySpin = game.Asset<Game.MiniGames.DailySpinData>();
        game.Asset<PlayerProducts>().AllPlayerProducts["Test"] = dailySpin.PlayerStoreProduct = offer;
        var ladder = game.Asset<LadderConfigHolder>().Ladders[7] = game.Asset<IAPLadderConfig>("TestLadder");
        ladder.Id = "L";

        Answer("""{"status":1,"ladderId":"L","ladderType":7,"currentStep":3,"product":{"metadata":{"item":{"name":"coin","index":5}}}}""");
        Assert.Equal(routes.Select(route => route.Event), heard);
        heard.Clear();
        Answer("""{"status":2,"ladderId":"other","ladderType":7}""");

        Assert.Equal(routes.Where(route => route.Label != StoreProductLabel.MiniGameDailySpin).Select(route => route.Event), heard);
        Assert.Equal((3, 5, routes.Length), (ladder.CurrentStep, dailySpin.ItemIndexToBeClaimed, offer.Bought));
        Assert.True(game.Asset<Game.LiveOps.AchievementConfig>("GoldenPassConfig").IsPaid);
        Assert.Equal(2, game.Server.Requests.Count(path => path == "shop/purchase/ladder"));

        void Answer(string reply)
        {
            game.Server.Script = _ => new ApiReply(200, reply);
            foreach (var route in routes)
            {
                offer.StoreProductLabel = route.Label;
                game.Raise("RequestIAPPurchase");
                game.Advance(0.1);
            }
        }
    }

    private static void AssertDeliveredOnceAfterASwipe(ShopGame game)
    {
        game.SwipeAwayAndBack();
        AssertDeliveredOnce(game);
    }

    private static void AssertDeliveredOnce(ShopGame game)
    {
        Assert.Equal("Thank you!", game.Result);
        game.ClosePurchaseResult();
        int before = game.EnergyOnServer;
        game.ClaimRewards();
        game.SwipeAwayAndBack();

        Assert.Equal(before + 150, game.EnergyOnServer);
        Assert.Equal([StoreOrderState.Finished], game.Orders);
        Assert.False(game.IsLocked);
        string token = game.Server.Act(turn => Store.OrdersOf(turn)[0].Token);
        Assert.DoesNotContain(game.Journal, entry => entry.ToString().Contains(token));
        Assert.DoesNotContain(Directory.GetFiles(game.CacheFolder), file => File.ReadAllText(file).Contains(token));
    }

    /// <summary>Buys something in the shop, because the lucky spin is offered after a purchase.</summary>
    private static ShopGame AtLuckySpin()
    {
        var game = ShopGame.InShop();
        game.TapPrice("ShopEnergy1");
        game.AnswerStore();
        game.ClosePurchaseResult();
        game.ClaimRewards();
        game.Advance(1);
        return game;
    }
}
