using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Slot;
using Bistro.Game.Ui;
using Bistro.GameServer;
using Bistro.GameServer.Calendar;
using Bistro.GameServer.Slot;
using Bistro.Tests.LiveOps;
using Bistro.Tests.Shop;
using Bistro.Tests.Ui;
using Bistro.Wire;

namespace Bistro.Tests.Slot;

/// <summary>Plays the coin slot (a mini-game) from its icon.</summary>
public sealed class CoinSlotTests : IDisposable
{
    private const long Bet = 35_000, Purse = 100 * Bet;
    private const string Scene = "CoinSlotGame", Icon = "Button_ID_Icon_CoinSlot", SpinButton = "CoinSlotSpinButton";
    private const string SpinPath = "coin-slot/spin";
    private static readonly int[] Loss = [1, 2, 3], Bonus = [6, 6, 6];

    private readonly LiveOpsGame game = new(new Scenario { Level = 6, Events = [EventKind.CoinSlot] });

    private CoinSlotConfig Config => game.Asset<CoinSlotConfig>();
    private int SpinsAsked => game.Server.Requests.Count(path => path == SpinPath);
    private bool IsAuto => game.IsOn("IsCoinSlotAutoSpinEnabled");

    public void Dispose() => game.Dispose();

    [Fact]
    public void ASpinTakesItsBetAtOnceAndPaysWhenTheReelsStand()
    {
        var mainSlot = game.Hear("RequestSpin", "ColumnSpinEnd", "SpinStartEvent");
        Enter();
        game.Tap("BetPlus", 0.6);
        NextSpinsShow([4, 1, 4]);

        game.Tap(SpinButton, seconds: 0.8);
        AssertTopBar(Purse - 2 * Bet);
        game.Advance(5);

        AssertTopBar(Purse + 14 * Bet);
        Assert.Equal([4, 1, 4], ReelsShown());
        Assert.Contains("10%", game.WordsOn(Scene));
        Assert.Contains("bet_multiplier=70000", Assert.Single(game.Reported("mini_game_step")));
        Assert.Empty(mainSlot);
        Assert.Equal(0, TestGame.BytesOfFrames(game.Host, 5));
        game.PressKey(Key.Back);
        AssertBackAtTheSlot();
        Assert.Single(game.Reported("mini_game_end"));

        game.Tap(Icon, seconds: 4);
        game.Tap("CoinSlotStart", seconds: 3);
        Assert.Null(game.Top);

        game.Open("ID_Popup_Shop");
        game.Advance(1);
        Back();
        Back();
        AssertBackAtTheSlot();
    }

    [Fact]
    public void AGoalReachedOnTheWheelBringsGiftMapAndBoxInTurnAndThenItSpinsOn()
    {
        Enter(mission: 3);
        NextSpinsShow(Bonus, slice: 4);
        var heard = game.Hear("WheelGameWheelSpinningAnimationCompleted", "NewMilestoneRewardGiftBoxAnimationCompleted");
        Hold();
        game.Advance(3);
        AssertTopBar(Purse - Bet);
        NextSpinsShow(Loss);
        CollectUntil(() => game.Top is PanelHandlerCoinSlotGameSaga);
        game.Advance(2);

        Assert.Equal(4, game.Find(Scene).GetAll<WheelGameBase>().Single().SliceUnderPointer);
        Assert.Equal((1, 1), (heard.Count, SpinsAsked));
        game.Tap("SagaGift3", 0.6);
        Assert.Null(game.TryFind("MissionReward"));
        game.Tap("SagaGift4", 0.6);
        Assert.Contains("10", game.WordsOn("MissionReward"));
        Back();
        Back();
        game.Advance(2.2);
        Assert.NotNull(game.TryFind("NewBet"));
        Assert.Equal(["Win 700K coins"], game.WordsOn("MissionInfo"));
        Assert.Equal((2, 2, true), (heard.Count, SpinsAsked, IsAuto));
    }

    /// <summary>
    /// "Back" must end automatic spins and lead out. Otherwise the player would be caught in the game until his coins are gone.
    /// </summary>
    [Fact]
    public void TheWayBackLeadsOutOfAutomaticSpins()
    {
        Enter();
        NextSpinsShow(Loss);
        Hold();
        game.Advance(1);
        game.Tap("Back");
        AssertBackAtTheSlot();
        Assert.Equal((1, false), (SpinsAsked, IsAuto));
    }

    [Theory, InlineData("Coins"), InlineData("PayTableButton"), InlineData("SagaButton")]
    public void WhatIsTappedDuringAutomaticSpinsOpensAfterThePresentOne(string button)
    {
        Enter();
        NextSpinsShow(Loss);
        Hold();
        game.Advance(1);
        game.Tap(button, seconds: 6);
        Assert.Equal((1, false), (SpinsAsked, IsAuto));
        Assert.NotNull(game.Top);
    }

    [Fact]
    public void TheButtonIsGreyWhileAShowHoldsUpTheNextSpin()
    {
        Enter();
        var key = (Panel)game.Find(SpinButton).Find("Key")!.Children[0];
        Assert.Equal(ButtonColor.Green, key.Color);
        NextSpinsShow(Bonus, slice: 4);
        game.Tap(SpinButton);
        game.Until(() => game.Locks.IsAnyAnimationPlaying.Value);
        game.Advance(0.8);
        Assert.Equal(ButtonColor.Grey, key.Color);
        game.Until(() => !game.IsLocked);
        game.Advance(0.1);
        Assert.Equal(ButtonColor.Green, key.Color);
    }

    [Fact]
    public void TheLastGoalBringsTheGrandPrizeAndTheWayOut()
    {
        Enter(mission: 9);
        var heard = game.Hear("CoinSlotMissionAchievementTrack", "CoinSlotCompletionAchievementTrack");
        int energy = game.Energy;
        NextSpinsShow([4, 4, 4]);
        Hold();
        CollectUntil(() => game.TryFind("LeaveCompletedGame") != null);

        // The tenth mission's gift is in the last of the five boxes, as on the map.
        Assert.Equal(5, game.Amount("CurrentGiftBoxSkinId"));
        game.Advance(3);
        game.Tap("LeaveCompletedGame");

        AssertBackAtTheSlot();
        Assert.Equal((1, 2), (SpinsAsked, heard.Count));
        Assert.True(game.Energy >= energy + 50);
        Assert.Null(game.TryFind(Icon));
    }

    [Fact]
    public void WhenTheEventEndsDuringTheWheelItsWinIsPaidAndTheSceneClosesOnce()
    {
        Enter();
        var closes = game.Hear("OnButtonClickedCloseCoinSlotGame");
        game.SkipTo(Config.EndsAt, secondsBefore: 3);
        long before = game.Coins;
        NextSpinsShow(Bonus, slice: 0);
        Hold();
        game.Advance(12);

        AssertBackAtTheSlot();
        AssertTopBar(before + 24 * Bet);
        Assert.Equal((1, 1), (closes.Count, SpinsAsked));
        Assert.Null(game.TryFind(Icon));
    }

    [Theory]
    [InlineData("""{"isSuccess":false}"""), InlineData("""{"isSuccess":true,"code":3,"reels":[0,0,0]}"""), InlineData("[]")]
    public void ARefusedOrSenselessSpinLosesAndGivesTheBetBack(string reply)
    {
        Enter();
        game.Server.Script = path => path == SpinPath ? new ApiReply(200, reply) : null;
        game.Tap(SpinButton, seconds: 3);

        Assert.Equal([1, 0, 2], ReelsShown());
        AssertTopBar(Purse);
        Assert.False(game.IsLocked);
    }

    [Fact]
    public void AReplyThatComesTooLateStopsNoLaterSpinButItsGiftIsNotLost()
    {
        Enter(mission: 1);
        NextSpinsShow([3, 3, 3], delay: 13);
        game.Tap(SpinButton, seconds: 12.5);
        Assert.Equal([4, 5, 5], ReelsShown());

        NextSpinsShow(Loss, delay: 4);
        game.Tap(SpinButton, seconds: 3.5);
        Assert.True(game.IsOn("IsCoinSlotSpinning"));
        CollectUntil(() => game.Top is PanelHandlerCoinSlotGameSaga);

        Assert.Equal(Loss, ReelsShown());
        AssertTopBar(Purse + 23 * Bet);
    }

    [Fact]
    public void TooFewCoinsKeepTheBetLowAndEndAutomaticSpinsWithTheOffer()
    {
        Enter(coins: 2 * Bet);
        game.Tap("BetPlus", 0.6);
        game.Tap("BetPlus", 0.6);
        Assert.Equal(["70,000"], game.WordsOn("BetAmount"));
        game.Tap("BetMinus", 0.6);
        NextSpinsShow(Loss);
        Hold();
        game.Advance(6);

        Assert.Equal((2, 0, false), (SpinsAsked, game.Coins, IsAuto));
        Assert.Equal(20 * Bet, game.Asset<LongVariable>("RequiredCoinForCoinSlot").Value);
        Assert.NotNull(game.TryFind("Buy"));
        Back();
        game.Tap("BetPlus", 0.6);
        var toasts = game.Asset<NotificationControllerLocator>().ObjectHeld!;
        Assert.Contains("Not enough coins!", toasts.Object.Words());
        game.Tap(SpinButton, seconds: 1);
        game.Tap("Buy");
        game.AnswerStore();
        game.ClosePurchaseResult();
        CollectUntil(() => game.Coins >= 20 * Bet && !game.IsLocked);
        game.Tap(SpinButton, seconds: 4);
        Assert.Equal((3, false), (SpinsAsked, game.IsLocked));
    }

    [Fact]
    public void WithTheLastCoinsOnTheReelsAnotherPressOpensNoOffer()
    {
        Enter(coins: Bet);
        NextSpinsShow(Loss);
        game.Tap(SpinButton, seconds: 0.5);
        game.Tap(SpinButton, seconds: 0.5);
        Assert.Equal((0, 1), (game.Coins, SpinsAsked));
        Assert.Null(game.TryFind("Buy"));
    }

    [Fact]
    public void AnEventThatBeginsDuringPlayBringsItsIcon()
    {
        game.SkipTo(Config.EndsAt + 15 * Millis.Day, secondsBefore: 8);
        game.Advance(6);
        Assert.Null(game.TryFind(Icon));
        game.Advance(7);
        Assert.NotNull(game.TryFind(Icon));
    }

    [Theory]
    [InlineData(17, true, "ChocolateFactory"), InlineData(34, false, "AncientBank")]
    public void TheNextEventHasItsOwnThemeDoorAndPayTable(int days, bool hasContent, string theme)
    {
        Enter();
        game.Tap("Back", seconds: 4);
        game.Calendar.Advance(TimeSpan.FromDays(days));
        game.Server.HasContent = hasContent;
        game.Raise("RequestConfigCoinSlot");
        game.Advance(3);
        // Closes a popup with news.
        game.Top?.HidePanel();
        game.Advance(1);
        Enter();

        var sources = Below(game.Find(Scene)).OfType<Picture>().Select(picture => picture.Source);
        Assert.Equal([theme], sources.Where(source => source.Count('/') == 2).Select(source => source.Split('/')[1]).Distinct());
        game.Tap("SagaButton", 0.6);
        Assert.IsType<PanelHandlerCoinSlotGameSaga>(game.Top);

        static IEnumerable<SceneObject> Below(SceneObject root) => root.Children.SelectMany(Below).Prepend(root);
    }

    [Fact]
    public void AGiftThatWasNotCollectedComesOnceAtTheNextStart()
    {
        Enter(mission: 1);
        NextSpinsShow([3, 3, 3]);
        game.Tap(SpinButton, 0.6);
        game.Asset<SceneLoader>().LoadSplash();
        game.Advance(1);
        game.Advance(8);
        CollectUntil(() => game.Server.Act(turn => turn.Player.Rewards.Pending.Count == 0));
        game.Advance(4);

        Assert.Equal((2, false), (Config.CurrentMissionIndex, game.IsLocked));
    }

    private void Enter(int mission = 0, long coins = Purse)
    {
        game.Server.Act(turn => { (turn.Player.Wallet.Coin, turn.Player.CoinSlot.Mission) = (coins, mission); });
        game.Tap(Icon, seconds: 1);
        game.Tap("Enter", seconds: 4);
        game.Tap("CoinSlotStart", seconds: 2.5);
        Assert.Contains("x50", game.WordsOn("PayTable"));
        Back();
    }

    private void NextSpinsShow(int[] reels, int slice = 0, int delay = 0) => game.Server.Script = path =>
        path != SpinPath ? null : game.Server.Act(turn => Pay(turn, reels, slice)) with { DelaySeconds = delay };

    private ApiReply Pay(Turn turn, int[] reels, int slice)
    {
        var reply = CoinSlot.Pay(turn, game.Asset<LongVariable>("CoinSlotBetValue").Value, reels, slice);
        reply.State = States.Of(turn);
        return new ApiReply(200, WireJson.Write(reply));
    }

    private int[] ReelsShown() =>
        [.. game.Find(Scene).GetAll<SlotMachineColumn>().Select(reel => reel.SlotMachineItems[1].RowItemIndex)];

    private void Hold()
    {
        game.Hold(SpinButton, 0.9);
        Assert.True(IsAuto);
    }

    private void CollectUntil(Func<bool> isThere)
    {
        for (int seconds = 0; seconds < 60 && !isThere(); seconds++) game.CollectFor(1);
        Assert.True(isThere());
    }

    private void Back()
    {
        game.PressKey(Key.Back);
        game.Advance(0.5);
    }

    private void AssertTopBar(long coins) =>
        Assert.Contains(coins.ToPrice(), game.Asset<TopBarLocator>().ObjectHeld!.Object.Words());

    private void AssertBackAtTheSlot()
    {
        game.Advance(5);
        Assert.Null(game.TryFind(Scene));
        Assert.False(game.IsLocked);
    }
}
