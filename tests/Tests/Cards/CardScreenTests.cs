using Bistro.Engine;
using Bistro.Game.Cards;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Shop;
using Bistro.GameServer;
using Bistro.GameServer.Cards;
using Bistro.GameServer.Rewards;
using Bistro.Tests.Ui;
using Bistro.Wire;

namespace Bistro.Tests.Cards;

public sealed class CardScreenTests
{
    [Fact]
    public void TheIconLeadsToDecksAndCardsAndNewMarksGoWhenTheirDeckWasSeen()
    {
        using var game = new CardGame(level: 6);
        game.Give([.. CardGame.AllButLast(1), 101, 201, 209, 209]);
        game.Asset<CardNews>().Note([new() { Name = "1_2", IsNew = true }, new() { Name = "2_1", IsNew = true }], null);

        game.OpenCollection();
        Assert.Superset(new HashSet<string> { "0/9", "10/81", "8/9", "Unlocks at level 9", "Unlocks at level 81" }, game.Words.ToHashSet());
        Assert.True(game.InTop("Album_1").CanvasPosition.Y < game.InTop("Deck_001").CanvasPosition.Y);
        // An album that ended before it was open to him isn't shown.
        Assert.DoesNotContain("Ended", game.Words);
        game.Choose("Album_1", "Deck_004");
        Assert.IsType<PanelHandlerCardCollection>(game.Top);

        game.Choose("Deck_001", "Card9");
        Assert.IsType<PanelHandlerCardDeck>(game.Top);
        game.Choose("Card2");
        Assert.False(game.InTop("CardAction").IsActive);
        game.Choose("CloseButton", "CloseButton");
        Assert.Equal((false, true), (HasNewMark("Deck_001"), HasNewMark("Deck_002")));

        game.Choose("Deck_002", "Card9", "CardAction");
        Assert.Contains("Gold cards can't be sent.", game.Words);
        game.Choose("CloseButton", "CloseButton", "Chests");
        Assert.IsType<PanelHandlerShop>(game.Top);
        game.Choose("CloseButton");
        Assert.IsType<PanelHandlerCardCollection>(game.Top);
        game.Choose("CloseButton");
        Assert.False(game.IsLocked);

        bool HasNewMark(string deck) => game.InTop(deck).Find("NewMark")!.IsActive;
    }

    [Fact]
    public void ALongWordForNewIsNotCutOffByTheShelf()
    {
        using var game = new CardGame(level: 12);
        game.Asset<LocalizationManager>().SelectLocale("fr");
        game.Advance(8);
        game.Asset<CardNews>().Note([new() { Name = "3_1", IsNew = true }], null);
        game.OpenCollection();
        var (mark, shelf) = (game.InTop("Deck_003").Find("NewMark")!, game.InTop("Collection"));
        Assert.Contains("Nouveau", mark.Words());
        Assert.True(mark.ToCanvas(mark.Size with { Y = 0 }).X < shelf.ToCanvas(shelf.Size).X);
    }

    [Fact]
    public void AJokerIsCelebratedCountsDownOnTheIconAndCompletesADeck()
    {
        using var game = new CardGame();
        game.Give(CardGame.AllButLast(1));
        Claim(game, new("joker", 1));
        Assert.IsType<PanelHandlerCardCollectionJokerWon>(game.Top);
        // The player can go on as soon as the joker has gone.
        game.Until(() => game.Top == null);
        Assert.StartsWith("JOKER 23:59:", string.Join(' ', game.Find("Button_CardCollection").Words()));

        game.OpenCollection();
        Assert.False(((Button)game.InTop("TakeCard")).IsInteractable);
        Assert.True(game.Shows("CompletesTheSet"));
        game.Choose("Pick_2_1", "Pick_1_9");
        Assert.Equal("1_9", Assert.Single(game.Top!.Object.GetAll<CardView>(), card => card.IsSelected).Card.Name);
        game.Choose("TakeCard");
        game.Advance(4);
        game.CollectPrizeOf("001");

        Assert.Contains("1/9", game.Words);
        game.Choose("CloseButton");
        Assert.False(game.IsLocked);
        Assert.DoesNotContain("JOKER", game.Find("Button_CardCollection").Words());
    }

    [Theory]
    [InlineData(false, new[] { "2_1" })]
    [InlineData(true, new string[0])]
    public void AJokerThatEndsWhileItsCardIsChosenStillBecomesItUnlessItHasBroughtAnother(bool isCollected, string[] won)
    {
        using var game = new CardGame();
        game.Server.Act(turn => CardCollections.GiveJoker(turn));
        game.OpenCollection();
        var reveals = game.Hear("StartCardOpeningPhase");

        game.Server.Act(turn => turn.Player.Cards.Jokers[0] = turn.Now);
        game.Asset<CountdownData>("CountdownDataJokerCard").RemainingTimeCountdown = 0;
        game.Raise("CountdownTimerTicked");
        Assert.DoesNotContain("Time's Up!", game.Top!.Object.Words());
        game.Raise("RequestPlayerState");
        game.Advance(1);
        if (isCollected) game.Server.Act(turn => PendingRewards.TakeBack(turn, Trigger.UnusedJoker));
        game.Choose("Pick_2_1", "TakeCard");
        game.Advance(4);
        game.Choose("CloseButton");
        game.CollectFor(5);

        Assert.DoesNotContain("pending-rewards/collect-many", game.Server.Requests);
        Assert.Equal(won.Length, reveals.Count);
        Assert.Equal(won, game.Server.Act(turn => turn.Player.Cards.Copies.Keys.ToArray()));
        Assert.False(game.IsLocked);
    }

    [Fact]
    public void TheTeamIsAskedOnlyForCardsThatMayChangeHands()
    {
        using var game = new CardGame(level: 6);
        game.Give([.. CardGame.AllButLast(2), 301, 302]);
        var requests = game.Hear("RequestTeamAskCard", "RequestJokerCardUse");

        game.Raise("OnButtonClickedTeamCardRequestSelection");
        game.Advance(0.8);
        var rows = game.Popup<PanelHandlerCardCollectionJokerSelect>().Rows;
        Assert.Equal([("003", 5), ("001", 9)], rows.Select(row => (row.Deck.NameDeck, row.Offered.Count)));
        game.Choose("Pick_3_4", "TakeCard");

        Assert.Equal(["RequestTeamAskCard"], requests);
        Assert.Equal("3_4", game.Asset<StringVariable>("SelectedCardId").Value);
    }

    [Fact]
    public void ADeckThatACollectedRewardCompletesIsCelebratedUnderItsOwnName()
    {
        using var game = new CardGame(level: 6);
        game.Give(CardGame.AllButLast(2));
        game.Host.Preferences.Set(CardNews.CompletedDeckKey, "005");

        Claim(game, new("card", 209));
        game.Choose("CloseButton");
        game.CollectPrizeOf("002");

        Assert.False(game.IsLocked);
    }

    [Fact]
    public void TheStarShopSellsOneChestForADoubleTapAndMakesWayForIt()
    {
        using var game = new CardGame();
        game.Server.Act(turn => turn.Player.Cards.ExtraStars = 70);
        game.OpenCollection();
        game.Choose("StarShop", "BuyTier2", "BuyTier3");
        var buy = (Button)game.InTop("BuyTier1");
        var corgis = game.Hear("ShowWaitingCircleCorgi");

        buy.Click();
        buy.Click();
        game.Advance(1);
        Assert.False(buy.IsLive);
        game.TapUntil(() => buy.IsLive);
        game.Advance(3);

        Assert.Single(game.Server.Requests, path => path.Contains("star-shop"));
        Assert.Single(corgis);
        Assert.EndsWith($" {game.Server.Act(turn => turn.Player.Cards.ExtraStars)}", ((Text)game.InTop("StarAmount")).Value);
        game.Choose("CloseButton", "CloseButton");
        Assert.False(game.IsLocked);
    }

    [Fact]
    public void ASpareGoesToTheChosenFriendUntilNoSendsAreLeft()
    {
        using var game = new CardGame();
        game.Give(101, 101, 101);
        game.Server.Act(turn =>
        {
            CardGame.MakeFriend(turn);
            turn.Player.CardGifts.SendsOfThatDay = CardGifts.SendsADay - 1;
        });
        game.OpenCollection();

        game.Choose("Deck_001", "Card1", "CardAction", "SendCard");
        Assert.Equal(3, game.CopiesOf("1_1"));
        game.Choose("ChooseFriend", "SendCard");
        Assert.IsType<PanelHandlerConfirmGiftSend>(game.Top);
        Assert.Equal(2, game.CopiesOf("1_1"));
        Assert.Equal(["send_card level=4 trades_left=0"], game.Reported("send_card"));

        game.Choose("Answer", "Deck_001", "Card1", "CardAction");
        Assert.Superset(new HashSet<string> { "+1", "That's all for today. Send more tomorrow!" }, game.Words.ToHashSet());
    }

    [Theory]
    [InlineData("1_9", true)]
    [InlineData("2_1", false)]
    public void AGiftIsAcceptedOnceAndALockedOneExplainsItself(string card, bool completesDeck)
    {
        using var game = new CardGame();
        game.Give(CardGame.AllButLast(1));
        var sender = new Sender { Id = "friend", Name = "<b>Mia", Image = "a:3" };
        game.Server.Act(turn => turn.Player.CardGifts.Waiting =
            [new() { GiftId = "locked", CardName = "4_1", Sender = sender }, new() { GiftId = "open", CardName = card, Sender = sender }]);
        game.Open("ID_Popup_CardGiftsCollection");

        game.Choose("AcceptGift");
        Assert.Contains("Unlocks at level 9", game.Words);
        var accept = (Button)game.Top!.Object.GetAll<PanelGiftsAcceptCardRow>().Last().Object.Find("AcceptGift")!;
        accept.Click();
        accept.Click();
        game.Advance(1);
        Assert.True(game.InTop("GiftExtras").IsActive);
        game.Choose("CardAction");
        if (completesDeck) game.CollectPrizeOf("001");
        else game.Advance(3);

        Assert.Single(game.Server.Requests, path => path.Contains("gifts/collect"));
        Assert.Equal([$"receive_card level=4 card_id={card} is_new=1 type=0 sender_id=friend"], game.Reported("receive_card"));
        Assert.Equal("locked", Assert.Single(game.Asset<ReceivedGiftDatabase>().ReceivedGiftList).GiftId);
        Assert.Equal((0, false), (game.Amount("CardGiftCount"), game.IsLocked));
    }

    [Fact]
    public void TheOtherGiftsStayWhereTheyWereUntilThePlayerClosesThem()
    {
        using var game = new CardGame();
        game.Server.Act(turn => turn.Player.CardGifts.Waiting =
            [.. Enumerable.Range(1, 9).Select(number => new ReceivedGift { GiftId = $"{number}", CardName = $"1_{number}" })]);
        game.Open("ID_Popup_CardGiftsCollection");
        var list = (Scroll)game.InTop("Gifts");
        list.ScrollTo(200, 0);
        game.Advance(0.1);
        ((Button)game.Top!.Object.GetAll<PanelGiftsAcceptCardRow>().ElementAt(4).Object.Find("AcceptGift")!).Click();
        game.Advance(1);
        game.Choose("CardAction");
        game.Advance(1);

        Assert.IsType<PanelHandlerCardGiftsCollection>(game.Top);
        Assert.Equal((200, 8), (list.Offset, game.Top.Object.GetAll<PanelGiftsAcceptCardRow>().Count(row => row.Object.IsActive)));
        game.Choose("CloseButton");
        Assert.Equal((null, false), (game.Top, game.IsLocked));
    }

    [Fact]
    public void AGiftThatIsGoneFreesTheGame()
    {
        using var game = new CardGame();
        game.Server.Act(turn => turn.Player.CardGifts.Waiting = [new() { GiftId = "gone", CardName = "1_1" }]);
        game.Open("ID_Popup_CardGiftsCollection");

        game.Server.Act(turn => turn.Player.CardGifts.Waiting.Clear());
        game.Choose("AcceptGift");

        Assert.False(game.IsLocked);
    }

    [Fact]
    public void ACookbookWarnsOfItsEndTurnsItsPagesAndClosesWithItsSeason()
    {
        // Four seasons of 28 days are over, and album 1 has come again. This is its last day.
        using var game = WithAlbums(days: 4 * 28 + 27);
        game.Give([.. CardGame.AllButLast(21, size: 8), 2101]);
        var warning = game.Popup<PanelHandlerSeasonEnding>();
        Assert.Equal((true, false), (warning.CheckQueueAvailability(), warning.CheckQueueAvailability()));
        game.Open("ID_Popup_SeasonEnding");
        game.Choose("Answer");
        Assert.IsType<PanelHandlerCardCollectionSeasonal>(game.Top);
        game.Choose("CloseButton");
        Assert.Equal(warning, game.Top);
        game.Choose("CloseButton");
        game.Open("ID_Popup_GenericInfoPopup");
        game.Advance(2);
        Assert.Contains("Baking Days", game.Words);
        game.Top!.HidePanelInstant();

        game.OpenCollection();
        game.Choose("Cover");
        Assert.Contains("7/24", game.Words);
        game.Choose("GiftBox");
        Assert.Contains("1.5K", game.Find("ChestContent").Words());
        game.Choose("NextPage", "Ingredient1", "CardAction");
        Assert.Contains("Season cards can't be sent.", game.Words);
        game.Choose("CloseButton");
        game.Tap(game.InTop("NextPage"));
        game.Choose("NextPage");
        Assert.Equal("022", game.Asset<StringVariable>("SelectedDeckId").Value);
        game.Choose("NextPage", "NextPage");
        Assert.IsType<PanelHandlerCardCollectionSeasonal>(game.Top);

        game.Choose("PreviousPage");
        game.Calendar.Advance(TimeSpan.FromDays(1));
        game.Raise("RequestPlayerState");
        game.Advance(0.2);
        game.Raise("RequestCardCollectionConfig");
        game.Advance(1);
        Assert.True(game.InTop("ClosedBook").IsLive);
    }

    [Fact]
    public void TheLastCardOfAnAlbumPaysItsRecipeAndThenTheGrandPrize()
    {
        using var game = WithAlbums(days: 1);
        game.Server.Act(turn =>
        {
            var cards = CardCatalogue.RunningAlbum(turn).Decks.SelectMany(deck => deck.Cards);
            CardGame.Give(turn, [.. cards.Select(card => card.Id.RewardValue).Except([2108])]);
            turn.Player.Rewards.Pending.Clear();
            CardCollections.GiveJoker(turn);
        });

        game.OpenCollection();
        var album = game.Popup<PanelHandlerCardCollection>();
        Assert.False(game.Shows("CompletesTheSet"));
        game.Choose("Pick_21_8", "TakeCard");
        game.Advance(4);
        game.CollectPrizeOf("021");
        game.Advance(1.5);
        game.Tap("Claim");
        // The album hides while the chest in the prize is opened.
        game.Advance(4);
        Assert.False(album.IsVisible);
        game.TapUntil(() => album.IsVisible);
        game.Advance(4);
        game.Choose("CloseButton");

        Assert.Empty(game.Server.Act(turn => turn.Player.Rewards.Pending.ToList()));
        Assert.False(game.IsLocked);

        game.Calendar.Advance(TimeSpan.FromDays(28));
        game.Raise("RequestPlayerState");
        game.Advance(0.2);
        game.Raise("RequestCardCollectionConfig");
        game.Advance(1);
        game.OpenCollection();
        Assert.Contains("Completed", game.Words);
        Assert.DoesNotContain("Ended", game.Words);
    }

    [Fact]
    public void AGiftThatHasComeSinceTheLoginIsOfferedWhenTheEnergyIsGone()
    {
        using var game = new CardGame(level: 4);
        game.Server.Act(turn => (turn.Player.Wallet.Energy, turn.Player.Energy.NextRefill) = (0, turn.Now + Millis.Hour));
        game.RestartProgram();
        game.Advance(9);
        game.Server.Act(turn => turn.Player.CardGifts.Waiting = [new() { GiftId = "gift", CardName = "1_2" }]);
        // The first three presses of the spin button bring other popups.
        for (int press = 0; press < 4; press++)
        {
            game.Top?.HidePanel();
            game.Advance(1);
            game.Tap("SpinButton", seconds: 2);
        }
        Assert.NotNull(game.TryFind("AcceptGift"));
    }

    [Fact]
    public void AlbumsStayOpenBetweenTwoSeasonsOfTheArena()
    {
        using var game = new CardGame(level: 6);
        var player = game.Asset<FeatureUnlockController>();
        var album = game.Asset<CollectibleCardsDeckConfig>().Albums.Values.First();

        Assert.False(album.IsOpenTo(player));
        player.CurrentArenaStatus.Value = player.ArenaStatusOnPastArena;
        Assert.True(album.IsOpenTo(player));
    }

    private static CardGame WithAlbums(int days)
    {
        var game = new CardGame(level: 60, days);
        // Whoever has just finished the last restaurant has none whose name could be shown.
        game.ScreenCheck.Expect("RestaurantName");
        game.ScreenCheck.Expect("KitchenName");
        game.Server.Act(turn => turn.Player.Restaurant.Level = OpensAt.Arena);
        game.Asset<IntVariable>("PlayerLevel").Value = OpensAt.Arena;
        return game;
    }

    private static void Claim(CardGame game, RewardDataObject reward)
    {
        game.Server.Act(turn => PendingRewards.Grant(turn, Trigger.RedeemCode, reward));
        game.Raise("RequestPlayerState");
        game.Advance(0.1);
        game.Raise("ResponseRedeemCode");
        game.Advance(1.2);
        game.Tap(new System.Numerics.Vector2(320, 1300));
        game.Advance(1.2);
    }
}
