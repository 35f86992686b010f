using Bistro.Engine;
using Bistro.Game.Cards;
using Bistro.Game.Framework;
using Bistro.Game.LiveOps;
using Bistro.Game.MiniGames;
using Bistro.Game.Platform;
using Bistro.Game.Shop;
using Bistro.Game.Social;
using Bistro.Game.Ui;
using Bistro.GameServer;
using Bistro.GameServer.Calendar;
using Bistro.GameServer.Cards;
using Bistro.GameServer.Shop;
using Bistro.Tests.GameServer;
using Bistro.Tests.Ui;
using Bistro.Wire;

namespace Bistro.Tests.Shop;

public sealed class OfferTests
{
    /// <summary>Lets a test begin so many days after a Friday. The weekday decides which offers there are.</summary>
    internal static Scenario OnDay(int day) => new() { Level = 5, Days = day, Events = [EventKind.TimedOffers, EventKind.Ladder] };

    internal static ShopGame Start(Scenario scenario)
    {
        var game = new ShopGame(scenario);
        game.StartInMainScene();
        CloseAll(game);
        return game;
    }

    internal static void Open(ShopGame game, string popup)
    {
        game.Asset<PopupOpener>().Open(game.Asset<StringVariable>(popup));
        game.Advance(1.2);
    }

    internal static PanelHandler? Top(ShopGame game) => game.Top;

    internal static void CloseAll(ShopGame game)
    {
        game.Advance(1.2);
        for (int closed = 0; Top(game) is { } popup && closed < 10; closed++)
        {
            popup.HidePanel();
            game.Advance(1.8);
        }
    }

    [Fact]
    public void TheStarterPacksDaysBeginOnTheLevelThatShowsIt()
    {
        using var player = new ServerPlayer(Scenario.Real with { Level = OpensAt.Offers - 1 });
        player.Clock.Now += TimeSpan.FromDays(9);
        player.Act(Bistro.GameServer.World.Restaurants.LevelUp);
        for (int day = 0; day < 4; day++, player.Clock.Now += TimeSpan.FromDays(1))
            Assert.Equal(day < 3, player.Act(TimedOffers.HasStarterPack));
    }

    [Theory]
    [InlineData(0, false, true)]
    [InlineData(0, true, false)]
    [InlineData(50_000_000, false, false)]
    public void OnlyWhoCannotBuildAndLeavesTheShopWithNothingIsOfferedCoins(long coins, bool takesGift, bool isOffered)
    {
        using var game = Start(new() { Level = 4, HasOffers = true });
        game.OpenShop();
        if (takesGift)
        {
            game.TapPrice("PackFree");
            game.ClaimRewards();
        }
        game.Server.Act(turn => turn.Player.Wallet.Coin = coins);
        game.Raise("RequestPlayerState");
        game.Advance(1);
        game.CloseShop();
        game.Advance(2);
        Assert.Equal(isOffered, game.Top is PanelHandlerOfferGenericMini);
    }

    [Fact]
    public void TheSmallestPackThatCoversTheShortfallIsOffered_AndDelivered()
    {
        using var game = Start(new() { Level = 4 });
        var (packs, missing) = (game.Asset<Shortfalls>().Coin.Packs, game.Asset<LongVariable>("RequiredCoinForUpgrade"));
        long second = packs[1].Rewards.GetCoinReward(), before = game.Server.Act(turn => turn.Player.Wallet.Coin);
        foreach (var (required, pack) in new[] { (1, 0), (second + 1, 2), (long.MaxValue, 3), (second, 1) })
        {
            CloseAll(game);
            missing.Value = required;
            Open(game, "ID_Popup_OutOfCoin");
            Assert.Equal(packs[pack].PriceText, ((PushButton)game.Find("Buy")).Text);
        }
        game.Tap("Buy");
        game.AnswerStore();
        game.ClosePurchaseResult();
        game.ClaimRewards();

        Assert.Equal(before + second, game.Server.Act(turn => turn.Player.Wallet.Coin));
        Assert.False(game.IsLocked);
    }

    [Fact]
    public void EveryShortfallHasSomethingToSell()
    {
        using var game = Start(new() { Level = 4 });
        var popups = game.Asset<IDToInstantiatorDictionary>().Elements.Keys
            .Where(id => id.Name.Contains("OutOf") || id.Name.Contains("OfferMini") || id.Name.EndsWith("GamePack"))
            .Where(id => id.Name != "ID_Popup_OutOfOffer" && !id.Name.Contains("Invite"));
        Assert.All(popups.ToList(), id =>
        {
            Open(game, id.Name);
            Assert.NotEqual("", ((PushButton)game.Find("Buy")).Text);
            // If energy comes beside what the player lacks, both must look alike, such as "+5" with an icon.
            if (game.TryFind("More") is Text { Value: not "" } more)
                Assert.All([more, (Text)game.Find("Amount")], prize => Assert.Matches("^\\+\\d+ <sprite", prize.Value));
            Top(game)!.HidePanelInstant();
        });
    }

    /// <summary>
    /// The player presses the spin button again and again without energy. Each press may bring only one popup. The first one says when
    /// there will be more energy and leads to something free, and later presses bring a question or an offer.
    /// </summary>
    [Theory, InlineData(false, "Go to shop"), InlineData(true, "Daily Spin")]
    public void EachPressWithoutEnergyOpensOnePopup(bool isWheelFree, string way)
    {
        using var game = Start(new() { Level = 4, HasOffers = true });
        (game.Asset<DailySpinData>().IsAvailable, game.Asset<PushService>().IsPermitted) = (isWheelFree, null);
        // A friend has sent him a card that he can't take before a later level, so the popup mustn't lead there.
        game.Asset<ReceivedGiftDatabase>().Set([new() { GiftId = "gift", CardName = "2_9" }]);
        // His energy isn't enough for this bet, but for a lower one.
        (game.Energy, game.Asset<IntVariable>("BetMultiplier").Value) = (2, 3);
        game.Tap("SpinButton", seconds: 1.2);
        Assert.Null(Top(game));
        Assert.Contains("Lower your bet to spin!", game.Asset<NotificationControllerLocator>().ObjectHeld!.Object.Words());

        var shown = new List<Type>();
        for (int press = 0; press < 4; press++)
        {
            game.Energy = 0;
            game.Tap("SpinButton", seconds: 2);
            shown.Add(Top(game)!.GetType());
            Top(game)!.HidePanel();
            game.Advance(1.2);
            Assert.False(game.IsLocked);
        }
        Assert.Equal([typeof(PanelHandlerOutOfOffer), typeof(PermissionSheet), typeof(PanelHandlerOutOfOffer)], shown[..3]);
        Assert.True(shown[3].IsAssignableTo(typeof(PanelHandlerOffer)));

        game.Asset<VideoPackConfig>().IsAvailable = game.Asset<FreePackConfig>().IsClaimable = false;
        game.Tap("SpinButton", seconds: 2);
        var notice = (Notice)game.Find("OutOfOffer");
        Assert.StartsWith("Free energy in ", notice.Info);
        Assert.Equal(way, notice.Button.Text);
        game.Press(notice.Button);
        game.Advance(4);
        Assert.Equal((isWheelFree, !isWheelFree), (game.TryFind("DailySpinButton") != null, Top(game) is PanelHandlerShop));
    }

    [Fact]
    public void WhoLacksEnergyIsLedToAllThatBringsSomeBeforeAFriendsCard()
    {
        using var game = Start(new() { Level = 4 });
        var help = game.Asset<FreeHelp>();
        game.Asset<DailySpinData>().IsAvailable = false;
        game.Asset<ReceivedGiftDatabase>().Set([new() { GiftId = "gift", CardName = "any" }]);
        Assert.Equal("Watch", help.Find()?.Word);
        game.Asset<VideoPackConfig>().IsAvailable = false;

        game.Energy = 0;
        game.Tap("SpinButton", seconds: 2);
        int before = game.EnergyOnServer;
        game.Press(((Notice)game.Find("OutOfOffer")).Button);
        game.ClaimRewards();
        Assert.Equal(before + 5, game.EnergyOnServer);

        var team = game.Asset<TeamConfig>();
        (team.IsInTeam, team.IsAvailableEnergyRequest) = (true, true);
        team.Team.AddAndSortTeamMembers(new() { Id = "himself" });
        Assert.Equal("Gifts", help.Find()?.Word);
        team.Team.AddAndSortTeamMembers(new() { Id = "mate" });
        Assert.Equal("Ask your team", help.Find()?.Word);
        team.IsAvailableEnergyRequest = false;
        Assert.Equal("Gifts", help.Find()?.Word);
    }

    /// <summary>What the player has done today often completes missions of later days, too, but he can't claim those yet.</summary>
    [Fact]
    public void WhoLacksEnergyIsNotLedToMissionsThatPayItOnlyTomorrow()
    {
        using var game = Start(new() { Level = 7, Events = [EventKind.DailyAchievements] });
        var missions = game.Asset<Table<int, AchievementConfig>>("AchievementConfigs").Elements[AchievementGameTypes.Daily];
        Complete(day: 1, paysEnergy: false);
        Complete(day: 2, paysEnergy: true);
        Assert.Equal("Watch", game.Asset<FreeHelp>().Find()?.Word);
        Complete(day: 1, paysEnergy: true);
        Assert.Equal("Missions", game.Asset<FreeHelp>().Find()?.Word);

        void Complete(int day, bool paysEnergy)
        {
            var mission = missions.OfDay(day).First(one => one.Rewards.GetEnergyReward() > 0 == paysEnergy);
            (mission.IsCompleted, mission.IsLocked) = (true, false);
            missions.SetCollectibleAmount();
        }
    }

    /// <summary>
    /// When the popup closes, the player presses SPIN at once. But if his mouse is on the popup's button, he may press that a moment too
    /// late, which must change nothing below, where he sets his bet.
    /// </summary>
    [Theory, InlineData("SpinButton", 4), InlineData("Answer", 5)]
    public void ThePopupForPlayersWithoutEnergyClosesWhenItsTimeIsUp(string button, int energyLeft)
    {
        using var game = Start(new() { Level = 12 });
        game.Server.Act(turn => (turn.Player.Wallet.Energy, turn.Player.Energy.NextRefill) = (0, turn.Now + 10_000));
        game.Raise("RequestPlayerState");
        game.Advance(1);
        game.Tap("SpinButton", seconds: 5);
        Assert.IsType<PanelHandlerOutOfOffer>(Top(game));
        var place = game.Find(button).CanvasPosition;
        game.Host.Input.PointerMove(game.Host.Input.Viewport.ToWindow(place));
        game.Until(() => Top(game) == null && !game.IsLocked);
        game.Tap(place);
        game.Advance(0.5);
        Assert.Equal((energyLeft, null, 1), (game.Energy, Top(game), game.Amount("BetMultiplier")));
    }

    [Fact]
    public void APersonalisedOfferSellsNothingUntilEveryCellIsFilled_AndThenThePicks()
    {
        using var game = Start(OnDay(5));
        Open(game, "ID_Offer_Personalized");
        foreach (var (cell, option) in new[] { (0, 0), (0, 2), (1, 1), (2, 0) })
        {
            game.Press("Buy");
            Assert.Null(game.TryFind("StorePay"));
            game.Press($"Cell{cell}");
            game.Press($"Option{option}");
            game.Press("Confirm");
        }
        game.Tap("Buy");
        game.AnswerStore();

        var bought = game.Asset<IapResponseData>().Value.Product!.Rewards!;
        Assert.Equal(["diamond", "chef_exp", "skin"], bought.Select(reward => reward.Name));
    }

    [Fact]
    public void ExperienceThatNoChefCanUseIsNotAmongThePicks()
    {
        using var game = Start(OnDay(5));
        game.Server.Act(turn =>
        {
            turn.Player.Chefs.Owned.ForEach(chef => chef.Level = 20);
            foreach (var card in CardCatalogue.Decks[0].Cards) CardCollections.Give(turn, card);
        });
        game.Restart();
        CloseAll(game);
        game.OpenShop();
        Assert.DoesNotContain("For the chefs", game.Top!.Object.Words());
        game.Top.HidePanelInstant();
        game.Advance(1);
        Open(game, "ID_Offer_Personalized");
        foreach (string cell in (string[])["Cell0", "Cell1", "Cell2"])
        {
            game.Press(cell);
            game.Press("Option2");
            game.Press("Confirm");
        }
        game.Tap("Buy");
        game.AnswerStore();

        Assert.Equal(["diamond", "diamond", "energy"], game.Asset<IapResponseData>().Value.Product!.Rewards!.Select(reward => reward.Name));
    }

    [Fact]
    public void ALevelUpIsFollowedByItsOffer()
    {
        using var game = Start(new() { Level = 19, HasOffers = true });
        game.TurnToRestaurant();
        game.BuildLastStar();
        game.Advance(6);
        game.Tap("NextLevel");
        for (int waits = 0; waits < 40 && Top(game) is not PanelHandlerOfferGeneric; waits++)
        {
            if (game.TryFind("Claim") is { } claim) game.Tap(claim);
            else if (game.IsOn("IsChestOpeningActive")) game.OpenChests();
            game.Advance(1);
        }

        Assert.Equal("20", game.TextOf("Offer", "Level"));
    }

    [Fact]
    public void TheOnePlusOneWithAShellGamePaysItsPack_AndStartsTheGame()
    {
        using var game = Start(OnDay(3));
        int before = game.EnergyOnServer;
        Open(game, "ID_Offer_OnePlusGame");
        game.Tap("Buy");
        game.AnswerStore();
        game.ClosePurchaseResult();
        game.ClaimRewards();
        game.PlayShellGame();

        Assert.Equal(before + game.Asset<PlayerProduct>(OfferNames.OnePlusGame).Rewards.GetEnergyReward() + 1, game.EnergyOnServer);
        Assert.Equal((false, null), (game.IsLocked, Top(game)));
    }

    [Theory]
    [InlineData(6, "ID_Offer_PickAll")]
    [InlineData(0, "ID_Offer_OnePlusOne")]
    [InlineData(1, "ID_Offer_Weekend")]
    public void AnOfferClosesWhenItsTimeIsUp(int day, string popup)
    {
        using var game = Start(OnDay(day));
        Open(game, popup);
        Assert.IsAssignableFrom<PanelHandlerOffer>(Top(game));
        var product = game.Asset<PlayerProductsHolder>().Elements[game.Asset<StringVariable>(popup)][0];
        (product.CountdownData.EndTime, product.CountdownData.RemainingTimeCountdown) = (0, 0);
        game.Advance(2);

        Assert.Null(Top(game));
    }

    [Fact]
    public void WhoPlaysThroughMidnightMeetsTheNewDaysOffersAndTheNewWeeksPiggy()
    {
        using var game = new LiveOps.LiveOpsGame(OnDay(0) with { HasOffers = true });
        var piggy = game.Asset<PiggyBankConfig>(nameof(PiggyBankConfig));
        var ladders = game.Asset<LadderConfigHolder>(nameof(LadderConfigHolder)).Ladders;
        long midnight = piggy.CountdownData.EndTime + piggy.GetCountdownBuffer();
        game.SkipTo(midnight, secondsBefore: 8);
        game.Advance(4);
        Assert.False(piggy.IsAvailable || ladders.Values.Any(ladder => ladder.IsAvailable));

        game.Advance(8);
        Assert.True(piggy.IsAvailable);

        game.SkipTo(game.Server.Act(turn => turn.EndOfDay) + Millis.Day, secondsBefore: 8);
        game.Advance(16);
        string offer = game.Server.Act(TimedOffers.OfTheDay)!;
        int type = Assert.Single(ladders, ladder => ladder.Value.IsAvailable).Key;
        Assert.NotNull(game.TryFind($"Button_{OfferNames.PopupOf(offer)}"));
        Assert.NotNull(game.TryFind($"Button_{PlayerLadderDto.PopupOf(type)}"));
    }

    [Fact]
    public void EveryKindComesWithinThreeWeeks_AndOnePickEndsAllOfItsPacks()
    {
        using var player = new ServerPlayer(OnDay(0));
        HashSet<string> seen = [];
        for (int day = 0; day < 21; day += 3, player.Clock.Now += TimeSpan.FromDays(3))
        {
            seen.Add(player.Get<LadderConfigDto>("ladders", 1).Ladders.Single().LadderName);
            if (!seen.Add(player.Act(TimedOffers.OfTheDay)!) || !seen.Contains(OfferNames.PickAll) || seen.Contains("bought")) continue;
            var late = player.Order(11.99);
            Assert.DoesNotContain(player.Buy(4.99, "OfferPickAll2").IapProducts!, product => product.Id.StartsWith(OfferNames.PickAll));
            Assert.False(player.Validate(late, "OfferPickAll4").IsSuccess);
            seen.Add("bought");
        }
        Assert.Equal(6 + 6 + 1, seen.Count);
    }
}
