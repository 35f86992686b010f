using Bistro.Game.Framework;
using Bistro.Game.Shop;
using Bistro.GameServer;
using Bistro.GameServer.Calendar;
using Bistro.GameServer.Shop;
using Bistro.Tests.GameServer;
using Bistro.Wire;
using static Bistro.Tests.Shop.OfferTests;

namespace Bistro.Tests.Shop;

public sealed class LadderTests
{
    /// <summary>
    /// Lets a ladder run, which is a row of offers that are taken one after the other. A ladder of another kind comes every three days.
    /// </summary>
    private static Scenario OfKind(int type) => new() { Level = 5, Days = 3 * (type - 1), Events = [EventKind.Ladder] };

    [Theory]
    [InlineData(1), InlineData(2), InlineData(3), InlineData(4), InlineData(5), InlineData(6)]
    public void ALadderIsClimbedToItsEnd_AndPaysEveryStep(int type)
    {
        using var game = Start(OfKind(type));
        var ladder = game.Asset<LadderConfigHolder>().Ladders[type];
        long promised = game.EnergyOnServer + ladder.Steps.Sum(step => step.Rewards.GetEnergyReward())
            + ladder.Missions.Sum(mission => mission.Milestones[0].Rewards.GetEnergyReward());
        Open(game, $"ID_Popup_Ladder{type}");
        foreach (var (index, step) in ladder.Steps.Index().ToList())
        {
            Take(game, index, step.StepType);
            Assert.Equal(index + 1, ladder.CurrentStep);
        }

        Assert.InRange(game.EnergyOnServer, promised, promised + 25);
        Assert.Null(Top(game));
        Assert.False(game.IsLocked);
    }

    [Fact]
    public void LockedStepsAndSecondTapsDoNothing_AndACancelledPurchaseFreesTheStep()
    {
        using var game = Start(OfKind(3));
        Open(game, "ID_Popup_Ladder3");
        game.Tap(game.Find("Step2").Find("Buy")!);
        game.Tap(game.Find("Step0").Find("Buy")!);
        game.Tap(game.Find("Step0").Find("Buy")!);
        game.Tap("CloseButton");
        game.Advance(7);
        Assert.Equal(1, game.Server.Act(turn => turn.Player.Offers.Ladders[0].CurrentStep));

        game.Tap(game.Find("Step1").Find("Buy")!);
        game.AnswerStore("StoreCancel");
        game.ClosePurchaseResult();
        Assert.True(((LadderStepObject)game.Find("Step1")).IsClickable);
        game.Tap("CloseButton");
        game.Advance(1);
        Assert.False(game.IsLocked);
    }

    [Fact]
    public void AStepThatTheCatalogueDoesNotListIsSoldThroughTheFirstPriceTier()
    {
        using var game = Start(OfKind(6));
        game.Asset<PlayerProducts>().LadderStoreProductsById.Clear();
        Open(game, "ID_Popup_Ladder6");
        Assert.Equal("$0.99", ((Game.Ui.PushButton)game.Find("Step0").Find("Buy")!).Text);
        game.Tap(game.Find("Step0").Find("Buy")!);
        game.AnswerStore();
        Assert.Equal([StoreTiers.IdOf(0.99)], game.Server.Act(turn => Store.OrdersOf(turn).Select(order => order.Tier)));
    }

    [Fact]
    public void TheLadderMakesWayForAMiniGame_AndComesBackIfThatIsDeclined()
    {
        using var game = Start(OfKind(4));
        Open(game, "ID_Popup_Ladder4");
        game.Raise("MiniGameSplashDisplayed");
        Assert.Equal((false, null), (game.IsLocked, Top(game)));

        game.Raise("MinigameQueueCancellation");
        game.Advance(1);
        Assert.IsType<PanelHandlerLadder>(Top(game));
        Assert.True(game.IsLocked);
    }

    [Fact]
    public void AStepThatWasPaidBeforeTheGameWasKilledArrivesOnce()
    {
        using var game = Start(OfKind(6));
        Open(game, "ID_Popup_Ladder6");
        game.Server.Api.Faults.Always = new() { Path = "shop/purchase/ladder", Status = 503, DelaySeconds = 20 };
        game.Tap(game.Find("Step0").Find("Buy")!);
        game.AnswerStore();
        game.Server.Api.Faults.Always = null;
        game.Restart();
        CloseAll(game);

        Assert.Equal(1, game.Server.Act(turn => turn.Player.Offers.Ladders[0].CurrentStep));
        Assert.Equal(1, game.Asset<LadderConfigHolder>().Ladders[6].CurrentStep);
    }

    [Fact]
    public void AStepWithAnEmptyAnswerClosesTheLadder_AndAnotherLaddersAnswerDoesNot()
    {
        using var game = Start(OfKind(3));
        Open(game, "ID_Popup_Ladder3");
        game.Server.Script = path => path.EndsWith("/step") ? new(200, "{}") { DelaySeconds = 1 } : null;
        game.Tap(game.Find("Step0").Find("Buy")!);
        foreach (bool isSuccess in (bool[])[false, true])
        {
            (game.Asset<StringVariable>("CurrentLadderId").Value, game.Asset<BoolVariable>("IsLadderStepSuccess").Value) = ("Other", isSuccess);
            game.Raise("ResponseLadderStepFree");
            game.Advance(0.3);
            Assert.Equal((true, false), (Top(game) != null, ((LadderStepObject)game.Find("Step0")).IsClickable));
        }
        game.Advance(1.4);
        Assert.Null(Top(game));
        Assert.False(game.IsLocked);
    }

    [Fact]
    public void TheServerRefusesAStepOfTheWrongKind_AndOfALadderThatIsOver()
    {
        using var player = new ServerPlayer(OfKind(1));
        string id = player.Get<LadderConfigDto>("ladders", 1).Ladders[0].Id;
        bool TakeFree() => player.Get<LadderStepResultDto>($"ladders/{id}/step", 1).IsSuccess;
        bool TakeVideo() => player.Post<LadderAdResponse>("ad/ladder/watch", 1, new PostWatchRequestBody { Data = id }).IsCallbackSuccess;
        bool Pay(AndroidReceiptItems order, int step) => player.Post<PurchaseLadderV7ResponseDto>("shop/purchase/ladder", 7,
            new ShopPurchaseV7RequestBody { ProductId = $"{id}-{step}", PurchaseToken = order.PurchaseToken, LadderId = id }).IsStepSuccess;

        Assert.Equal([false, true, false, true, false], [TakeVideo(), TakeFree(), TakeFree(), TakeVideo(), Pay(player.Order(1.99), 5)]);
        var paidInTime = player.Order(0.99);
        player.Clock.Now += TimeSpan.FromDays(1);
        Assert.Equal([true, false], [Pay(paidInTime, 2), TakeFree()]);
    }

    /// <summary>
    /// The player pays for a step of the ladder, with three free steps behind it, and the ladder ends before he takes these. He must get
    /// them all the same, because they were part of what he has paid for.
    /// </summary>
    [Theory, InlineData(false), InlineData(true)]
    public void TheFreeStepsBehindAPaidOneAreThePlayersAlsoWhenTheLadderEndsBeforeHeTakesThem(bool paysLate)
    {
        using var player = new ServerPlayer(OfKind(6));
        string id = player.Get<LadderConfigDto>("ladders", 1).Ladders[0].Id;
        var order = player.Order(4.99);
        if (paysLate) player.Clock.Now += TimeSpan.FromDays(1);
        player.Post<PurchaseLadderV7ResponseDto>("shop/purchase/ladder", 7,
            new ShopPurchaseV7RequestBody { ProductId = $"{id}-0", PurchaseToken = order.PurchaseToken, LadderId = id });
        player.Clock.Now += TimeSpan.FromDays(1);
        Assert.Equal(4, player.State.PendingRewards!.Count);
    }

    [Fact]
    public void WhoStartsEverySecondDayMeetsEveryKind()
    {
        foreach (int firstDay in (int[])[0, 1])
        {
            using var player = new ServerPlayer(new() { Level = 5, Days = firstDay, Events = [EventKind.Ladder] });
            HashSet<int> met = [];
            for (int day = 0; day < 72; day += 2, player.Clock.Now += TimeSpan.FromDays(2))
                met.UnionWith(player.Get<LadderConfigDto>("ladders", 1).Ladders.Select(ladder => ladder.LadderType));
            Assert.Equal(6, met.Count);
        }
    }

    private static void Take(ShopGame game, int index, LadderStepType type)
    {
        game.Tap(game.Find($"Step{index}").Find(type == LadderStepType.Video ? "WatchAd" : "Buy")!);
        if (type == LadderStepType.Paid)
        {
            game.AnswerStore();
            game.ClosePurchaseResult();
        }
        if (type == LadderStepType.Video)
        {
            game.Advance(6);
            game.Tap("CloseAd");
        }
        for (int waits = 0; waits < 40 && (game.IsLocked || game.TryFind("Start") != null); waits++)
        {
            if (game.TryFind($"Step{index + 1}") is LadderStepObject { IsClickable: true }) break;
            game.Advance(0.5);
            if (game.Asset<Game.Framework.BoolVariable>("IsChestOpeningActive").Value) game.OpenChests();
            if (game.TryFind("Start") != null) game.PlayShellGame();
        }
        game.Advance(0.3);
    }
}
