using Bistro.Engine;
using Bistro.Game.Cards;
using Bistro.Game.Framework;
using Bistro.Game.Rewards;
using Bistro.GameServer;
using Bistro.GameServer.Rewards;
using Bistro.Wire;

namespace Bistro.Tests.Rewards;

public sealed class ChestStageTests : IDisposable
{
    private readonly RewardGame game = new(new() { Level = 5 });

    private bool IsOpening => game.IsOn("IsChestOpeningActive");
    private int Opened => game.Server.Requests.Count(path => path.EndsWith("/open"));
    private string QueueCounter => game.TextOf("ChestQueueCounter");

    private List<CardCollectibleController> Cards =>
        [.. game.Find(nameof(ChestStage)).GetAll<CardCollectibleController>().Where(card => card.IsLive)];

    private int FaceUp => Cards.Count(card => card.UIPanelCollectibleCard.IsLive);

    public void Dispose() => game.Dispose();

    [Fact]
    public void ACollectedGiftOpensPackThenPinataThenChestsHoweverWildlyThePlayerTaps()
    {
        game.Grant(Trigger.RedeemCode, Chest(ChestTypes.Common), Chest(21), Chest(ChestTypes.Pinata), Chest(ChestTypes.Deluxe));
        var heard = game.Hear("ChestOpeningPhaseStart", "ChestOpeningPhaseEnded");
        game.Controller.CheckPendingRewardsRedeemCode();
        game.Claim();

        TapThrough();

        Assert.Equal(["21", "5", "1", "2"], game.Reported("chest_collected").Select(line => line.Split(' ')[2]["chest_type=".Length..]));
        Assert.Equal(["ChestOpeningPhaseStart", "ChestOpeningPhaseEnded"], heard);
        Assert.Equal(4, Opened);
        AssertAllIsPaidAndFree();
    }

    [Fact]
    public void TheQueueCountsChestsWhoseContentsHaveNotCome()
    {
        Start(ChestTypes.Ruby, ChestTypes.Lucky, ChestTypes.Magical);
        game.Advance(0.2);
        Assert.Equal("3/3", QueueCounter);
        game.Advance(0.5);
        Assert.Equal("2/3", QueueCounter);
        for (int taps = 0; taps < 40 && QueueCounter != "0/3"; taps++)
        {
            TapStage();
            game.Advance(0.5);
        }
        game.Advance(0.6);
        Assert.True(IsOpening && !game.Shows("ChestQueueCounter"));
    }

    [Fact]
    public void TheSpaceBarBreaksAPinata()
    {
        Start(ChestTypes.Pinata);
        game.Advance(3);
        Assert.True(game.Shows("ButtonChest"));
        game.PressKey(Key.Space);
        game.Advance(1.5);
        Assert.False(game.Shows("ButtonChest"));
    }

    [Fact]
    public void OneTapSkipsAndTheNextClearsButNotAtOnce()
    {
        var stars = game.Hear("PlayStarParticleAnimation", "SpeedUpStarParticleAnimation");
        Start(ChestTypes.Deluxe);
        Answer(Card("1_1", isNew: true), Card("1_2"), Card("2_9"), Card("2_1"));
        game.Advance(3.7);
        Assert.InRange(FaceUp, 0, 1);

        TapStage();
        game.Advance(0.7);
        TapStage();
        game.Advance(0.6);
        Assert.Equal(4, FaceUp);
        Assert.Equal(YUp.World(0.75f, 0.5f), Cards[3].Object.Position);
        Assert.Single(stars, name => name == "PlayStarParticleAnimation");

        TapStage();
        game.Advance(0.6);
        Assert.All(Cards, card => Assert.True(card.Object.Position.X < -GameHost.CanvasSize.X));
    }

    [Fact]
    public void CardsThatATapHasDealtAtOnceLeaveByThemselves()
    {
        Start(ChestTypes.Deluxe);
        Answer(Card("1_1"), Card("1_2"), Card("2_9"), Card("2_1"));
        game.Advance(3.7);
        TapStage();
        game.Advance(3.5);
        Assert.Equal(YUp.World(0.75f, 0.5f), Cards[3].Object.Position);
        game.Advance(0.8);
        Assert.All(Cards, card => Assert.True(card.Object.Position.X < -GameHost.CanvasSize.X));
    }

    [Fact]
    public void TheWordsAskForATapOnlyWhenAllCardsLieOpen()
    {
        Start(ChestTypes.Deluxe);
        Answer(Card("1_1"), Card("1_2"), Card("2_9"), Card("2_1"));
        game.Advance(2.5);
        Assert.Equal("Hold to speed up", game.TextOf("TapToContinue"));
        game.Advance(1.2);
        Assert.Equal("", game.TextOf("TapToContinue"));
        game.Advance(2);
        Assert.Equal("Tap to continue", game.TextOf("TapToContinue"));
        TapStage();
        game.Advance(0.1);
        Assert.Equal("", game.TextOf("TapToContinue"));
    }

    /// <summary>
    /// A card comes from an album that the game's catalogue doesn't contain yet, but must be shown with its ingredient. The arena's prize
    /// chest may hold such cards if a season and an album end together.
    /// </summary>
    [Fact]
    public void ACardOfAnAlbumThatTheCatalogueDoesNotKnowYetShowsItsIngredient()
    {
        Start(ChestTypes.Common);
        Answer(Card("32_8", isNew: true));
        game.Advance(3.7);
        Assert.True(Assert.Single(Cards).WorldPanelCollectibleCardIngredient.IsLive);
    }

    [Fact]
    public void AJokerComesFirstAndAlone()
    {
        Start(ChestTypes.Lucky);
        Answer(Card("1_1", isNew: true), new() { Name = "joker", Type = CardType.Joker }, Card("1_1", isNew: true));
        game.Advance(5.5);

        var joker = Assert.Single(Cards, card => card.Object.Scale.X > 0);
        Assert.True(joker.UIPanelCollectibleCard is { IsLive: true, Card.IsJoker: true });
        Assert.Equal(YUp.World(0, 1.5f), joker.Object.Position);
        Assert.True(game.IsOn("PendingRewardsShouldDisplayJokerPopup"));
        Assert.Equal(2, game.Asset<StringIntDictionary>("NewCardNamesForNotificationDictionary").Elements["1_1"]);
        Assert.Contains("""card_count=3 joker=1 card_1={"DeckId":"1","CardId":"1","Type":0,"IsNew":true}""",
            game.Reported("chest_collected")[0]);

        game.Advance(3);
        Assert.Equal(3, FaceUp);
        Assert.Equal(YUp.World(-0.75f, 2.5f), joker.Object.Position);
    }

    [Fact]
    public void AnyNumberOfCardsLiesOnTheScreenAndNoneCoversAnother()
    {
        for (int count = 1; count <= 14; count++)
        {
            var size = CardView.CardSize * CardLayouts.ScaleFor(count) / YUp.Unit;
            var places = CardLayouts.InChest(count)[..Math.Min(count, CardLayouts.MostCards)];
            Assert.All(places, place => Assert.True((Math.Abs(place.X) + size.X / 2) * YUp.Unit < GameHost.CanvasSize.X / 2));
            Assert.All(places, place =>
                Assert.Single(places, other => Math.Abs(other.X - place.X) < size.X && Math.Abs(other.Y - place.Y) < size.Y));
        }
    }

    [Fact]
    public void APinataOnlyShakesUntilTheServerHasAnswered()
    {
        Start(ChestTypes.Pinata);
        game.Server.Script = _ => new ApiReply(200, """{"rewards":[{"name":"energy","value":5}]}""") { DelaySeconds = 4 };
        game.Advance(2.2);
        var pinata = (Skeleton)game.Find("Pinata");

        TapStage();
        game.Advance(0.1);
        Assert.Matches("Damage[12]", pinata.Animation);
        game.Advance(2.5);
        Assert.Equal("Hang", pinata.Animation);

        TapStage();
        game.Advance(2.1);
        Assert.Equal(YUp.World(0, 1.25f), game.Find("ChestReward").Position);
    }

    [Theory]
    [InlineData("pending-chests", "{", true)]
    [InlineData("/open", "{", true)]
    [InlineData("/open", """{"rewards":null}""", true)]
    [InlineData("pending-chests", "[]", false)]
    [InlineData("pending-chests", """[{"id":"../state","type":999}]""", false)]
    public void AReplyThatMakesNoSenseLeavesNoLock(string path, string reply, bool isReported)
    {
        var ended = game.Hear("ChestOpeningPhaseEnded");
        game.Server.Tamper = (asked, body) => asked.EndsWith(path) ? reply : body;
        Start(ChestTypes.Common);
        Assert.Equal(isReported, Record.Exception(() => game.Advance(0.5)) != null);
        game.Advance(7);

        Assert.Single(ended);
        Assert.False(game.IsLocked);
    }

    [Fact]
    public void AutomaticSpinsWaitForTheStageAndGoOnAfterIt()
    {
        game.Server.Script = path => path == "spin" ? new ApiReply(200, """{"isSuccess":true,"reels":[4,5,6],"code":10}""") : null;
        var button = game.Find("SpinButton");
        game.Press(button.CanvasPosition);
        game.Advance(1);
        game.Release(button.CanvasPosition);
        game.Grant(Trigger.DailySpin, Chest(ChestTypes.Pinata));
        game.Controller.CheckPendingRewardsDailySpin();
        game.Advance(3);
        Assert.True(IsOpening);
        int Spins() => game.Server.Requests.Count(path => path == "spin");
        int before = Spins();

        game.Advance(6);
        Assert.Equal(before, Spins());
        TapThrough();
        game.Advance(1);
        Assert.True(Spins() > before);
    }

    [Fact]
    public void AHeldFingerOpensTenChestsAndTheGameThenHasItsUsualPace()
    {
        Start([.. Enumerable.Repeat(ChestTypes.Lucky, 9), ChestTypes.Pinata]);
        Answer(Card("1_1"), Card("1_2"), Card("2_9"));
        game.Press(GameHost.CanvasSize / 2);
        for (int frame = 0; frame < 35 * 60; frame++)
        {
            game.Advance(1 / 60.0);
            Assert.NotEqual("Tap to continue", (game.TryFind("TapToContinue") as Text)?.Value);
        }
        Assert.False(IsOpening);
        Assert.Equal(10, Opened);

        game.Release(GameHost.CanvasSize / 2);
        Assert.Equal(1, game.Host.Time.Scale);
        AssertAllIsPaidAndFree();
    }

    /// <summary>
    /// Automatic spins collect a prize by themselves. Whoever taps it a moment too late hits the spin button below, but must not end them.
    /// The space bar, which also collects it, mustn't either.
    /// </summary>
    [Fact]
    public void AutomaticSpinsCollectAnEventsPrizeAndItsCardsByThemselvesAlthoughATapComesTooLate()
    {
        game.Server.Script = path => path == "spin" ? new ApiReply(200, """{"isSuccess":true,"reels":[4,5,6],"code":10}""") : null;
        var button = game.Find("SpinButton").CanvasPosition;
        game.Press(button);
        game.Advance(1);
        game.Release(button);
        game.Grant(Trigger.EventReward, new RewardDataObject("coin", 500), new RewardDataObject("card", 209), Chest(ChestTypes.Lucky));
        game.Asset<PendingRewardsController>().CheckPendingRewardsLiveEvent();
        game.Until(() => game.Top != null);
        game.Until(() => game.Top == null);
        game.Advance(0.2);
        game.Tap(button);
        game.PressKey(Key.Space);
        game.PressKey(Key.Back);
        Assert.Null(game.Top);
        game.Advance(25);

        int before = game.Server.Requests.Count(path => path == "spin");
        game.Advance(4);
        Assert.Empty(game.Server.Act(turn => turn.Player.Rewards.Pending));
        Assert.True(game.Server.Requests.Count(path => path == "spin") > before);
    }

    /// <summary>During automatic spins a won card closes by itself, but not behind the list of friends that the player has opened from it.</summary>
    [Fact]
    public void WhoSendsAWonCardDuringAutomaticSpinsFindsItAgain()
    {
        game.Server.Script = path => path == "spin" ? new ApiReply(200, """{"isSuccess":true,"reels":[4,5,6],"code":10}""") : null;
        game.Hold("SpinButton", 1);
        game.Grant(Trigger.EventReward, new RewardDataObject("card", 101), new RewardDataObject("card", 101));
        game.Asset<PendingRewardsController>().CheckPendingRewardsLiveEvent();
        game.Until(() => game.Shows("CardAction"));
        game.Advance(1);
        game.Tap("CardAction", seconds: 3);
        Assert.True(game.Shows("CardAction"));
    }

    [Fact]
    public void ACardOutsideAChestIsShownWithoutTaps()
    {
        var won = game.Asset<CardRewards>("PendingCardRewardsToBeCollected");
        won.Set([Card("2_9", isNew: true)]);
        var ended = game.Hear("CardOpeningPhaseEnded");

        game.Raise("StartCardOpeningPhase");
        game.Advance(1.5);
        game.Raise("StartCardOpeningPhase");
        Assert.NotNull(game.TryFind(nameof(UIPanelCollectibleCard)));
        game.Advance(2.7);
        Assert.Empty(ended);
        game.Advance(0.3);

        Assert.Single(ended);
        Assert.Empty(won.CardRewardsList);
    }

    private static RewardDataObject Chest(int type) => new("chest", type);

    private static CollectedCardDto Card(string name, bool isNew = false) => new() { Name = name, Star = 2, IsNew = isNew };

    private void Start(params int[] chestTypes)
    {
        game.Server.Act(turn => Prizes.Credit(turn, Trigger.LevelUpReward, chestTypes.Select(Chest)));
        game.Raise("RequestChestAsPendingReward");
    }

    /// <summary>Makes the next chests contain these cards.</summary>
    private void Answer(params CollectedCardDto[] cards) => game.Server.Tamper = (path, body) =>
    {
        if (!path.EndsWith("/open")) return body;
        var result = WireJson.Read<ChestOpenResultV1Dto>(body);
        result.Cards = [.. cards];
        return WireJson.Write(result);
    };

    private void TapStage() => game.Tap(GameHost.CanvasSize / 2);

    private void TapThrough()
    {
        for (int taps = 0; IsOpening && taps < 400; taps++)
        {
            TapStage();
            game.Advance(0.13);
        }
        Assert.False(IsOpening);
    }

    private void AssertAllIsPaidAndFree()
    {
        game.Advance(2);
        Assert.Empty(game.Server.Act(turn => turn.Player.Chests.Pending));
        Assert.Equal(game.Server.Act(turn => turn.Player.Wallet.Coin), game.Coins);
        Assert.False(game.IsLocked);
    }
}
