using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.MiniGames;
using Bistro.Game.Platform;
using Bistro.Game.Ui;
using Bistro.GameServer.MiniGames;
using Bistro.Tests.GameServer;
using Bistro.Tests.Shop;
using Bistro.Tests.Ui;
using Bistro.Wire;

namespace Bistro.Tests.MiniGames;

public sealed class DailySpinTests : IDisposable
{
    private const int Coins = 0, Energy = 1, Chest = 3, ShellGame = 6;
    private const string SpinButton = "DailySpinButton", Icon = "Button_DailySpin";

    private readonly ShopGame game = new(new() { Level = 3 });

    private DailySpinData Data => game.Asset<DailySpinData>();
    private string Offer => string.Concat(game.Find(SpinButton).Words());
    private string Price => Data.PlayerStoreProduct.PriceText;

    public void Dispose() => game.Dispose();

    [Fact]
    public void TheFreeSpinIsFollowedByTheVideoAndTheGoldWheelAndThenOnlyTheMenuLeadsThere()
    {
        Enter();
        var tracked = game.Hear("DailyWheelAchievementTrack");
        var (coins, energy) = (game.Asset<LongVariable>("PlayerCoin").Value, game.EnergyOnServer);
        Rig(Coins, Data.Items);
        game.Press(SpinButton);
        Collect(Coins);
        Assert.Equal(
            [$"daily_spin coin_reward={Data.Items[Coins]!.Value} coin={coins + Data.Items[Coins]!.Value} energy_reward=0 energy={energy}"],
            game.Reported("daily_spin"));

        Assert.Contains("Watch", Offer);
        Rig(Energy, Data.Items);
        game.Press(SpinButton);
        game.Advance(6);
        game.Press("CloseAd");
        Collect(Energy);

        Assert.Equal(Price, Offer);
        game.PressKey(Key.Space);
        game.Tap(game.Find("CollectSpin").CanvasPosition);
        game.Advance(2);
        Assert.False(game.Shows("StorePay"));
        // From here on, the payment sheet looks as for players, without buttons for testing failures. Whoever taps on where the price was
        // must buy nothing.
        game.Asset<ServerConnection>().Open(game.Settings with { HasPaymentTrouble = false });
        game.Press(SpinButton);
        game.Advance(0.6);
        game.Tap(SpinButton);
        game.Advance(0.8);
        game.ClosePurchaseResult();
        Assert.Empty(game.Orders);
        Rig(4, Data.SuperItems);
        game.Press(SpinButton);
        game.AnswerStore();
        Collect(4);
        Assert.Equal(energy + Data.Items[Energy]!.Value + Data.SuperItems[4]!.Value, game.EnergyOnServer);
        Assert.Equal(3, tracked.Count);

        Leave(byKey: true);
        Assert.Null(game.TryFind(Icon));
        EnterByMenu();
        Assert.Equal(Price, Offer);
    }

    [Fact]
    public void TheWheelCanBeLeftASecondBeforeItOffersTheNextSpin()
    {
        Enter();
        Rig(Coins, Data.Items);
        game.Press(SpinButton);
        game.Advance(7.2);
        game.Tap("CollectSpin");
        game.Advance(3.5);
        Leave();
    }

    [Theory]
    [InlineData(Chest, false)]
    [InlineData(ShellGame, false)]
    [InlineData(ShellGame, true)]
    public void AfterAChestOrAShellGameTheUsedSpinIsNotOfferedAgain(int slice, bool playsGame)
    {
        Enter();
        Rig(slice, Data.Items);
        game.Press(SpinButton);
        game.Until(() => game.Asset<AudioSourceHolder>().List.Any(source => source is { IsPlaying: true, Clip.Name: "WheelWin" }));
        Collect(slice);
        Assert.Null(game.TryFind("RemainingTime"));
        if (slice == Chest) game.OpenChests();
        else if (!playsGame) game.Press("CloseCard");
        else
        {
            game.PlayShellGame();
            Assert.Null(game.TryFind("DailyWheel"));
            Assert.False(Data.IsAvailable);
            game.Tap(Icon);
        }
        game.Advance(5);
        Assert.Contains("Watch", Offer);
        Leave();
    }

    [Fact]
    public void WhatIsRefusedOrBrokenOffGivesTheButtonsBackAndANewDayBringsTheFreeSpin()
    {
        Enter();
        game.Server.Act(turn => turn.Player.DailySpin.LastFreeDay = turn.Today);
        game.Press(SpinButton);
        Assert.Contains("Watch", Offer);

        var faults = game.Asset<ServiceFaults>().Switched;
        faults.Add(ServiceFault.AdShow);
        game.Press(SpinButton);
        game.Advance(3);
        Assert.True(((Button)game.Find("CloseWheel")).IsInteractable);
        faults.Clear();

        game.Server.Act(
            turn => (turn.Player.Ads.Day, turn.Player.Ads.WatchedThatDay) = (turn.Today, new() { [AdPlacements.DailySpin] = 1 }));
        game.Press(SpinButton);
        game.Advance(6);
        game.Press("CloseAd");
        game.Advance(4);
        Assert.Equal(Price, Offer);

        game.Press(SpinButton);
        game.AnswerStore("StoreCancel");
        if (game.TryFind("PurchaseResult") != null) game.ClosePurchaseResult();
        Assert.Empty(game.Server.Act(turn => turn.Player.Rewards.Pending));

        game.Server.Act(turn => turn.Player.DailySpin.LastFreeDay = turn.Today - 1);
        Data.CountdownData.SetEndTime(game.Asset<LongVariable>("ServerTime").Value + 1500);
        game.Advance(7);
        Assert.Equal("Spin", Offer);
        Leave();
    }

    [Fact]
    public void WithoutAPriceTheGoldWheelSellsNothingAndCanBeLeft()
    {
        game.StartInMainScene();
        game.Server.Act(turn => turn.Player.Ads.WatchedThatDay[AdPlacements.DailySpin] = 1);
        Data.PlayerStoreProduct.Choose(null);
        EnterByMenu();
        Rig(Coins, Data.Items);
        game.Press(SpinButton);
        Collect(Coins);
        game.Press(SpinButton);
        Assert.True(game.Find("BonusPlatform").IsLive);
        Assert.Empty(game.Orders);
        Leave();
    }

    [Fact]
    public void APrizeThatWasNotCollectedIsThereAtTheNextStart()
    {
        Enter();
        int energy = game.EnergyOnServer;
        Rig(Energy, Data.Items);
        game.Press(SpinButton);
        game.Restart();
        game.ClaimRewards();
        Assert.Equal(energy + Data.Items[Energy]!.Value, game.EnergyOnServer);
        Assert.False(Data.IsAvailable);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AGoldSpinThatWasPaidBeforeTheGameWasKilledIsWonOnceAtTheNextStart(bool hadReachedServer)
    {
        EnterAfter(free: true, video: true);
        int energy = game.EnergyOnServer;
        Rig(Energy, Data.SuperItems);
        game.Server.Api.Faults.Always = hadReachedServer
            ? new() { Path = "shop/purchase", CutReply = true }
            : new() { Path = "shop/purchase", Status = 503, DelaySeconds = 20 };
        game.Press(SpinButton);
        game.AnswerStore();
        game.Server.Api.Faults.Always = null;
        if (hadReachedServer)
        {
            game.Server.Tamper = (_, body) => body;
            game.Server.Act(turn => turn.Player.Rewards.Pending.Single().ContainedRewards = [Data.SuperItems[Energy]!]);
        }

        game.Restart();
        if (hadReachedServer) game.ClaimRewards();
        game.Until(() => game.Shows("PurchaseResult"));
        game.ClosePurchaseResult();
        if (!hadReachedServer) game.ClaimRewards();
        game.Advance(1);

        Assert.Equal((energy + Data.SuperItems[Energy]!.Value, false), (game.EnergyOnServer, game.IsLocked));
        Assert.Equal([StoreOrderState.Finished], game.Orders);
        Assert.Empty(game.Server.Act(turn => turn.Player.Rewards.Pending));
    }

    [Fact]
    public void AGoldSpinThatTheServerRefusesIsRefundedAndTheWheelCanBeLeft()
    {
        EnterAfter(free: true, video: true);
        game.Server.Act(turn => turn.Player.Restaurant.Level = 2);
        game.Press(SpinButton);
        game.AnswerStore();
        game.ClosePurchaseResult();
        Assert.Equal([StoreOrderState.Refunded], game.Orders);
        Leave();
    }

    [Fact]
    public void TheMenuJumpsFromTheWheelToTheRestaurant()
    {
        Enter();
        game.Open("ID_Popup_HamburgerMenu");
        game.Popup<PanelHandlerHamburgerMenu>().OnButtonClickedMeta();
        game.Advance(3);
        Assert.Equal("GameStateMetaBuilding", game.Asset<StateVariableHolder>("CurrentGameState").GetCurrentStateName());
        Assert.Equal(-640, game.Find("Pages").Position.X);

        EnterByMenu();
        Leave();
        Assert.Equal(0, game.Find("Pages").Position.X);
    }

    [Fact]
    public void TheServerGivesOneFreeSpinADayFromLevelThreeAndOneGoldSpinForAnOrder()
    {
        using var beginner = new ServerPlayer(new() { Level = 2 });
        Assert.False(Spin(beginner).IsSuccess);

        using var player = new ServerPlayer(new() { Level = 3 });
        var wheel = player.Get<GetDailySpinResponse>("daily-spin/get", 5);
        var won = Spin(player).Item!;
        Assert.Equivalent(wheel.Items![won.Index], won);
        Assert.False(Spin(player).IsSuccess);
        player.Clock.Now += TimeSpan.FromDays(1);
        Assert.True(Spin(player).IsSuccess);

        var order = player.Order(DailySpin.GoldSpinPrice);
        var gold = player.Validate(order, DailySpin.GoldSpinId).Metadata!.Item!;
        Assert.Equivalent(wheel.SuperItems![gold.Index], gold);
        Assert.Equivalent(gold, player.Validate(order, DailySpin.GoldSpinId).Product!.Metadata!.Item);
        Assert.Equal([Trigger.DailySpin, Trigger.DailySpin, Trigger.PurchasedDailySpin],
            player.Act(turn => turn.Player.Rewards.Pending.ConvertAll(bundle => (Trigger)bundle.RewardTrigger!)));

        static DailySpinResponse Spin(ServerPlayer player) => player.Get<DailySpinResponse>("daily-spin/spin", 5);
    }

    private void Enter()
    {
        game.StartInMainScene();
        game.Advance(1);
        game.Tap(Icon);
        game.Advance(3);
    }

    /// <summary>
    /// Opens the daily wheel from the menu, after the player has used up today's free spin, the spin for a video, or both.
    /// </summary>
    private void EnterAfter(bool free, bool video)
    {
        game.StartInMainScene();
        if (free) game.Server.Act(turn => turn.Player.DailySpin.LastFreeDay = turn.Today);
        if (video) game.Server.Act(turn => turn.Player.Ads.WatchedThatDay[AdPlacements.DailySpin] = 1);
        EnterByMenu();
    }

    private void EnterByMenu()
    {
        game.Press("Menu");
        game.Tap("MenuDailySpin");
        game.Advance(3);
    }

    private void Leave(bool byKey = false)
    {
        if (byKey) game.PressKey(Key.Back);
        else game.Tap("CloseWheel");
        game.Advance(4);
        Assert.Null(game.TryFind("DailyWheel"));
        Assert.False(game.IsLocked);
    }

    /// <summary>
    /// Makes the wheel stop at this slice, by changing the prize in the server's reply and among the rewards that wait to be collected.
    /// </summary>
    private void Rig(int slice, RewardDataObject?[] wheel) => game.Server.Tamper = (_, body) =>
    {
        var drawn = new System.Text.RegularExpressions.Regex("\"item\":\\{[^}]*\"index\"[^}]*\\}");
        if (!drawn.IsMatch(body)) return body;
        var prize = wheel[slice]!;
        var bundle = game.Server.Act(turn => turn.Player.Rewards.Pending[^1].ContainedRewards);
        game.Server.Act(turn => turn.Player.Rewards.Pending[^1].ContainedRewards = [prize]);
        return drawn.Replace(body,
            "\"item\":" + WireJson.Write(new DailySpinItemDto { Name = prize.Name, Value = prize.Value, Index = slice }))
            .Replace(WireJson.Write(bundle), WireJson.Write(new[] { prize }));
    };

    private void Collect(int slice)
    {
        game.Advance(1);
        game.Advance(6.2);
        Assert.Equal(slice, ((PrizeWheel)game.Find("DailyWheel")).SliceUnderPointer);
        game.PressKey(Key.Space);
        game.Advance(5.2);
    }
}
