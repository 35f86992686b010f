using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.MiniGames;
using Bistro.Game.Platform;
using Bistro.Game.Ui;
using Bistro.GameServer;
using Bistro.GameServer.Calendar;
using Bistro.GameServer.MiniGames;
using Bistro.Tests.Shop;
using Bistro.Tests.Ui;
using Bistro.Wire;

namespace Bistro.Tests.MiniGames;

public sealed class GridGameTests
{
    private const int PartyEnergy8 = 0, PartyEnergy15 = 3, PartyEnergy60 = 8, PartyChest = 2, PartyShellGame = 5;

    /// <summary>
    /// How much energy comes with the first turn bought in the party or the reward hunt. The shop sells as much for the same price.
    /// </summary>
    private const int PaidEnergy = 45;
    private const int HuntEnergy10 = 6, HuntEnergy60 = 0, HuntCoins = 7, HuntEagleGame = 2;
    private const double PartyClaimSeconds = 7.5, HuntClaimSeconds = 4.5, ArcadePlaySeconds = 11;

    [Fact]
    public void ThePartyGreetsAtLogin_AndIsClaimedForFree_ForAVideo_AndForMoney()
    {
        using var game = Start(EventKind.PartyGrid);
        int energy = game.EnergyOnServer;

        Rig(game, PartyEnergy8);
        game.Press("Buy");
        game.Press("CloseButton");
        game.Advance(PartyClaimSeconds);
        Assert.Equal((energy + 8, 1), (game.EnergyOnServer, Ticks(game)));

        Rig(game, PartyEnergy15);
        Watch(game);
        game.Advance(PartyClaimSeconds);

        game.Tap("Buy");
        game.AnswerStore("StoreCancel");
        game.ClosePurchaseResult();
        Rig(game, PartyEnergy60);
        game.Tap("Buy");
        game.AnswerStore();
        game.Advance(PartyClaimSeconds);
        Assert.Equal((energy + 83 + PaidEnergy, 3), (game.EnergyOnServer, Ticks(game)));
        Assert.Contains("1.99", ((PushButton)game.Find("Buy")).Text);
        Assert.Collection(game.Reported("tamberly_party_step"),
            free => Assert.Contains("type=0 result_index=0", free), video => Assert.Contains("type=1", video),
            bought => Assert.Matches("gameType=barbecueParty .* type=2 result_index=8 price=.*0.99", bought));

        // When the wait is over, the next turn is free again.
        game.Server.Act(turn => turn.Player.Party.NextClaimAt = turn.Now + 2500);
        game.Raise("RequestConfigPartyGame");
        game.Advance(5);
        Assert.Equal("Free", ((PushButton)game.Find("Buy")).Text);
        game.Press("CloseButton");
        Assert.False(game.IsLocked);
    }

    [Fact]
    public void TheIconTellsAtOnceThatTheNextTurnIsFree()
    {
        using var game = Start(EventKind.PartyGrid);
        game.Server.Act(turn => turn.Player.Party.NextClaimAt = turn.Now + 5000);
        Refresh(game);
        game.Press("CloseButton");
        var icon = game.Asset<FloatingIcons>().GetFloatingIconWithName(MiniGameIds.PartyGame)!.Object;
        Assert.DoesNotContain("1", icon.Words());
        game.Advance(6);
        Assert.Contains("1", icon.Words());
    }

    [Fact]
    public void ThePartyStepsAsideForAGameAndAChest_AndIsCompletedAfterTheLast()
    {
        using var game = Start(EventKind.PartyGrid);
        Leave(game, PartyShellGame, PartyChest);

        Rig(game, PartyShellGame);
        game.Tap("Buy");
        game.Advance(4.5);
        Assert.Null(game.TryFind("Party"));
        game.PlayShellGame();
        game.Advance(1.5);

        Rig(game, PartyChest);
        Watch(game);
        game.Advance(5.5);
        Assert.Null(game.Top);
        game.OpenChests();
        game.Advance(3);
        game.Press("LeaveCompletedGame");

        Assert.Null(game.Top);
        Assert.False(game.IsLocked);
        Assert.False(game.Asset<PartyGameConfig>().IsAvailable);
    }

    [Theory]
    [InlineData(EventKind.PartyGrid, "Buy")]
    [InlineData(EventKind.RewardHunt, "Plate3")]
    public void AClaimThatWasPaidBeforeTheGameWasKilledIsThereAtTheNextStart(EventKind kind, string claim)
    {
        using var game = Start(kind);
        game.Server.Act(turn => (turn.Player.Party.IsPaid, turn.Player.Party.NextClaimAt) = (true, turn.Now + PartyGame.Wait));
        game.Restart();
        Rig(game, PartyEnergy8);

        game.Tap(claim);
        game.Advance(PartyClaimSeconds);

        Assert.Equal(1, Ticks(game));
        Assert.Empty(game.Orders);
    }

    [Theory]
    [InlineData(EventKind.PartyGrid)]
    [InlineData(EventKind.RewardHunt)]
    public void APaidClaimThatWasNotUsedIsOfferedWhenTheEventEnds(EventKind kind)
    {
        using var game = Start(kind);
        game.Press("CloseButton");
        Rig(game, kind == EventKind.PartyGrid ? PartyEnergy8 : HuntEnergy10);
        game.Server.Act(turn => turn.Player.Party.IsPaid = true);
        game.Calendar.Advance(TimeSpan.FromMilliseconds(game.Server.Act(turn => turn.Running(kind)!.EndsAt - turn.Now - 5000)));
        game.Raise("RequestPlayerState");
        int energy = game.EnergyOnServer;
        game.Until(() => game.Shows("Claim"));
        game.ClaimRewards();
        Assert.True(game.EnergyOnServer >= energy + 8);
        Assert.Empty(game.Server.Act(turn => turn.Player.Rewards.Pending));
    }

    [Fact]
    public void NobodyIsPraisedForAPartyThatHasOnlyRunOutOfTime()
    {
        using var game = Start(EventKind.PartyGrid);
        game.Calendar.Advance(TimeSpan.FromDays(2));
        Refresh(game);
        game.Advance(1);
        Assert.Contains("Time's Up!", game.Popup<PanelHandlerMiniGameCompleted>().Object.Words());
        game.Press("LeaveCompletedGame");
        game.Advance(1);
        Assert.Equal((null, false), (game.Top, game.IsLocked));
    }

    [Fact]
    public void APurchaseThatIsValidatedLateIsClaimedOnce_AndOpensAPlate()
    {
        using var game = Start(EventKind.RewardHunt);
        game.Server.Act(turn => turn.Player.Party.NextClaimAt = turn.Now + PartyGame.Wait);
        Refresh(game);
        Rig(game, HuntEnergy60);
        int energy = game.EnergyOnServer;
        game.Server.Api.Faults.Always = new() { Path = "shop/purchase", Status = 503, DelaySeconds = 20 };
        game.Tap("Buy");
        game.AnswerStore();

        game.Server.Api.Faults.Always = null;
        game.Restart();
        game.Until(() => game.Shows("PurchaseResult"));
        game.ClosePurchaseResult();
        game.ClaimRewards();
        TapIcon(game, MiniGameIds.RewardHunt);

        Assert.Equal(energy + 60 + PaidEnergy, game.EnergyOnServer);
        Assert.Equal([HuntEnergy60], OpenPlates(game));
    }

    [Fact]
    public void TheHuntIsUnlockedInThreeWays_AndItsPlatesStayOpen()
    {
        using var game = Start(EventKind.RewardHunt);
        int energy = game.EnergyOnServer;

        OpenPlate(game, 4, HuntEnergy10);
        OpenPlate(game, 1, HuntEnergy60);
        Assert.Equal([4], OpenPlates(game));

        // A turn that was earned by a video must still be there when the popup opens again.
        var video = game.Find("WatchAd");
        var placeOfVideo = video.ToCanvas(video.Size / 2);
        Watch(game);
        game.Press("CloseButton");
        TapIcon(game, MiniGameIds.RewardHunt);
        OpenPlate(game, 4, HuntEnergy60);
        OpenPlate(game, 1, HuntEnergy60);

        // The video's button has gone, and a tap in its place must buy nothing.
        game.Tap(placeOfVideo);
        game.Advance(0.6);
        Assert.IsType<PanelHandlerRewardHunt>(game.Top);
        game.Tap("Buy");
        game.AnswerStore();
        OpenPlate(game, 5, HuntCoins);
        Assert.Equal(energy + 70 + PaidEnergy, game.EnergyOnServer);
        Assert.Equal(3, game.Reported("tamberly_party_step").Count(step => step.Contains("gameType=rirodoDodi")));

        game.Restart();
        TapIcon(game, MiniGameIds.RewardHunt);
        Assert.Equal([4, 1, 5], OpenPlates(game));
        Assert.Equal(3, Ticks(game));
    }

    [Fact]
    public void ARefusedClaimCostsNoPlate_AndAGameThatIsNotPlayedStillEndsTheHunt()
    {
        using var game = Start(EventKind.RewardHunt);
        game.Server.Act(turn => turn.Player.Party.NextClaimAt = turn.Now + PartyGame.Wait);
        OpenPlate(game, 2, HuntEnergy10);
        Assert.Empty(OpenPlates(game));
        Assert.Empty(game.Reported("tamberly_party_step"));
        Assert.NotNull(game.TryFind("Buy"));

        game.Server.Act(turn => turn.Player.Party.NextClaimAt = 0);
        Leave(game, HuntEagleGame);
        OpenPlate(game, HuntEagleGame, HuntEagleGame);
        game.Tap("CloseCard");
        game.Advance(4);
        game.Press("LeaveCompletedGame");
        game.Advance(1);

        Assert.Null(game.Top);
        Assert.False(game.IsLocked);
    }

    [Theory]
    [InlineData(EventKind.PartyGrid, "Buy", PartyShellGame)]
    [InlineData(EventKind.RewardHunt, "Plate3", HuntEagleGame)]
    public void AClosedSplashCard_AMissingVideo_AndAFailedPurchaseLeaveTheGameUsable(EventKind kind, string claim, int wonGame)
    {
        using var game = Start(kind);
        Rig(game, wonGame);
        game.Tap(claim);
        game.Advance(5.5);
        game.PressKey(Key.Back);
        game.Advance(3);
        Assert.Equal(1, Ticks(game));

        game.Asset<ServiceFaults>().Switched.Add(ServiceFault.AdShow);
        game.Tap("WatchAd");
        game.Advance(3);
        game.Server.Act(turn => turn.Player.Party.HasVideo = false);
        Refresh(game);

        // The price has risen on the server, but the game still shows the old one. So the server refuses the payment.
        game.Server.Act(turn => turn.Player.Party.PaidClaims++);
        foreach (string answer in new[] { "StoreDecline", "StorePay" })
        {
            game.Tap("Buy");
            game.AnswerStore(answer);
            game.ClosePurchaseResult();
        }
        Assert.Equal([StoreOrderState.Refunded], game.Orders);
        Assert.Equal(1, Ticks(game));

        game.Asset<PartyGameConfigReader>().Current.PlayerProduct.Choose(null);
        game.Raise("ResponseConfigPartyGame");
        Assert.Null(game.TryFind("Buy"));
        game.Press("CloseButton");
        game.Advance(1);
        Assert.Equal((null, false), (game.Top, game.IsLocked));
    }

    [Fact]
    public void ADamagedReplyLeavesThePartyUsable_AndItsPrizeIsNotLost()
    {
        using var game = Start(EventKind.PartyGrid);
        int energy = game.EnergyOnServer;
        Rig(game, PartyEnergy8);
        game.Server.Tamper = (path, body) => path.EndsWith("claim", StringComparison.Ordinal) ? """{"isSuccess":[]}""" : body;

        Assert.Throws<AggregateException>(() => game.Press("Buy"));
        game.Advance(1);
        Assert.Equal(1, Ticks(game));
        game.Press("CloseButton");
        game.Advance(3);

        Assert.Equal((energy + 8, false), (game.EnergyOnServer, game.IsLocked));
    }

    /// <summary>
    /// The party and the arcade are two mini-games that show their prizes in the same popup. The party was closed while it showed a prize,
    /// and left that popup untidy. The arcade must be playable all the same.
    /// </summary>
    [Fact]
    public void TheArcadePlaysAfterAPartyThatWasClosedWhileItsPrizeWasShown()
    {
        using var game = Start(EventKind.PartyGrid, EventKind.Arcade);
        game.Open("ID_MiniGame_TamberlyParty");
        game.Advance(1);
        Rig(game, PartyShellGame);
        game.Tap("Buy");
        game.Advance(5.5);
        game.Raise("ClosePartyGame");
        game.PressKey(Key.Back);
        game.Advance(3);

        TapIcon(game, MiniGameIds.Arcade);
        Play(game, new("energy", 7));
        Assert.Equal(1, game.Server.Act(turn => turn.Player.Arcade.Points));
    }

    [Fact]
    public void TheArcadeFillsItsBagAndItsBar_SellsTokens_AndPaysOnClosing()
    {
        using var game = Start(EventKind.Arcade);
        game.Server.Act(turn => (turn.Player.Wallet.ArcadeToken, turn.Player.Arcade.Mission, turn.Player.Arcade.Points) = (1, 1, 3));
        int energy = game.EnergyOnServer;
        TapIcon(game, MiniGameIds.Arcade);
        var bag = game.Asset<RewardDataVariable>("RewardDataArcade").Value.ContainedRewards;

        Play(game, new("arcade_token", 1));
        Assert.Equal(("1", 0), (game.TextOf("Arcade", "ArcadeTokens"), bag.Count));

        Play(game, new("energy", 7));
        Assert.Equal(("0", "Level 3", 2), (game.TextOf("Arcade", "ArcadeTokens"), game.TextOf("Arcade", "ArcadeLevel"), bag.Count));
        game.Press("Bag");
        Assert.NotNull(game.TryFind("BagContent"));
        game.Advance(2);

        game.Press("PlayArcade");
        Assert.IsNotType<PanelHandlerRouletteGame>(game.Top);
        long sold = game.Asset<Game.Shop.Shortfalls>().Arcade.Pack.Rewards.GetEnergyReward();
        game.Tap("Buy");
        game.AnswerStore();
        game.ClosePurchaseResult();
        Assert.True(game.Asset<GameObjectLocator>("ArcadeTokenTarget").ObjectHeld!.IsBelow(game.Find("Arcade")));
        game.ClaimRewards();
        Assert.NotEqual("0", game.TextOf("Arcade", "ArcadeTokens"));
        game.Press("CloseButton");
        game.ClaimRewards();

        Assert.Equal((energy + 7 + 10 + sold, false), (game.EnergyOnServer, game.IsLocked));
        Assert.Equal(2, game.Reported("mini_game_step").Count);
        Assert.Contains("name=vivediDodovu mission_limit=5 mission_end=2", Assert.Single(game.Reported("mini_game_end")));
    }

    [Fact]
    public void WhoHoldsTheArcadesButtonPlaysToHisLastTokenAndIsSoldNone()
    {
        using var game = Start(EventKind.Arcade);
        game.Server.Act(turn => (turn.Player.Wallet.ArcadeToken, turn.Player.Arcade.Mission) = (3, 4));
        TapIcon(game, MiniGameIds.Arcade);
        game.Hold("PlayArcade", 5 * ArcadePlaySeconds);
        game.Advance(1);
        Assert.Equal(0, game.Server.Act(turn => turn.Player.Wallet.ArcadeToken));
        Assert.IsType<PanelHandlerRouletteGame>(game.Top);
    }

    [Fact]
    public void AHeldArcadeButtonAsksOnceForARefusedPlay_AndNeverUnderAPopup()
    {
        using var game = Start(EventKind.Arcade);
        TapIcon(game, MiniGameIds.Arcade);
        var (asked, refusal) = (0, new ArcadeClaimResult { State = game.Server.Act(States.Of) });
        game.Server.Script = path => path == "arcade/claim" && asked++ == 0 ? new(200, WireJson.Write(refusal)) : null;
        game.Hold("PlayArcade", 5);
        Assert.Equal(1, asked);

        var button = game.Find("PlayArcade");
        game.Press(button.ToCanvas(button.Size / 2));
        game.Advance(3);
        OfferTests.Open(game, "ID_Popup_Settings");
        game.Advance(2 * ArcadePlaySeconds);
        Assert.Equal(2, asked);
    }

    [Fact]
    public void TheLastMissionEndsTheArcade_AndThePartyThenShowsOnlyItsOwnCells()
    {
        using var game = Start(EventKind.Arcade, EventKind.PartyGrid);
        game.Press("CloseButton");
        game.Server.Act(turn => (turn.Player.Arcade.Mission, turn.Player.Arcade.Points) = (4, 14));
        int energy = game.EnergyOnServer;
        TapIcon(game, MiniGameIds.Arcade);

        Play(game, new("energy", 7));
        var bag = game.Asset<RewardDataVariable>("RewardDataArcade").Value.ContainedRewards;
        Assert.Equal(7 + 75, bag.Where(won => won.Name == "energy").Sum(won => won.Value));
        Assert.Equal("4", game.TextOf("Arcade", "ArcadeTokens"));
        game.Advance(2);
        game.Press("LeaveCompletedGame");
        game.ClaimRewards();
        game.ClaimRewards();
        Assert.Equal(energy + 7 + 75 + 4 * 5, game.EnergyOnServer);
        Assert.False(game.Asset<ArcadeConfig>().GetAvailability());

        TapIcon(game, MiniGameIds.PartyGame);
        var cells = game.Popup<PanelHandlerRouletteGame>().CellObjects;
        Assert.Equal((16, 9), (cells.Count, cells.Count(cell => cell.IsActive)));
    }

    [Fact]
    public void TheArcadeGivesBackTheTokenOfARefusedPlay_AndClosesWithItsEvent()
    {
        using var game = Start(EventKind.Arcade);
        TapIcon(game, MiniGameIds.Arcade);
        var refusal = new ArcadeClaimResult { State = game.Server.Act(States.Of) };
        game.Server.Script = path => path == "arcade/claim" ? new(200, WireJson.Write(refusal)) : null;
        game.Press("PlayArcade");
        Assert.Equal("5", game.TextOf("Arcade", "ArcadeTokens"));

        game.Calendar.Advance(TimeSpan.FromDays(3));
        game.Raise("RequestPlayerState");
        game.Advance(3);
        Assert.Null(game.TryFind("Arcade"));
    }

    [Fact]
    public void AnArcadeThatBeginsDuringPlayGetsItsIcon()
    {
        using var game = new ShopGame(new() { Level = 4, Events = [EventKind.Arcade] });
        game.StartInMainScene();
        game.Server.Act(turn => turn.Player.Restaurant.Level = 5);
        game.Raise("StartLevelUpPendingRewardsQueue");
        game.Advance(2.5);

        TapIcon(game, MiniGameIds.Arcade);

        Assert.Equal("5", game.TextOf("Arcade", "ArcadeTokens"));
    }

    private static ShopGame Start(params EventKind[] events)
    {
        var game = new ShopGame(new() { Level = 5, Events = [.. events] });
        game.StartInMainScene();
        return game;
    }

    private static int Ticks(ShopGame game) => Count(game.Top!.Object);

    private static int Count(SceneObject parent) =>
        parent.Children.Sum(child => child is { Name: "Tick", IsLive: true } ? 1 : Count(child));

    private static List<int> OpenPlates(ShopGame game) => game.Popup<PanelHandlerRewardHunt>().ShellSaveData.openShells;

    private static void TapIcon(ShopGame game, string id)
    {
        game.Advance(1);
        game.Press(game.Asset<FloatingIcons>().GetFloatingIconWithName(id)!.Object);
        game.Advance(0.5);
    }

    /// <summary>Makes the player's next turn in the party win this cell.</summary>
    private static void Rig(ShopGame game, int cell) => game.Server.Act(turn =>
        turn.Player.Party.Cells = [.. turn.Player.Party.Cells.Select((other, index) => other with { Lot = index == cell ? 0 : 1 })]);

    /// <summary>Marks all cells of the party's board as won, except for these.</summary>
    private static void Leave(ShopGame game, params int[] cells)
    {
        game.Server.Act(turn =>
        {
            foreach (var (index, cell) in turn.Player.Party.Cells.Index()) cell.IsClaimed = !cells.Contains(index);
        });
        Refresh(game);
    }

    private static void Refresh(ShopGame game)
    {
        game.Raise("RequestConfigPartyGame");
        game.Advance(0.8);
    }

    private static void Watch(ShopGame game)
    {
        game.Tap("WatchAd");
        game.Advance(6);
        game.Press("CloseAd");
    }

    private static void OpenPlate(ShopGame game, int plate, int prize)
    {
        Rig(game, prize);
        game.Tap($"Plate{plate}");
        game.Advance(HuntClaimSeconds);
    }

    private static void Play(ShopGame game, RewardDataObject prize)
    {
        game.Server.Act(turn => turn.Player.Arcade.Rows.ForEach(row => Array.Fill(row, prize)));
        game.Press("PlayArcade");
        game.Press("PlayArcade");
        Assert.False(((Button)game.Find("CloseButton")).IsInteractable);
        game.Advance(ArcadePlaySeconds);
    }
}
