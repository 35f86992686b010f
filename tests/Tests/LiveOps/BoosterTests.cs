using Bistro.Game.Framework;
using Bistro.Game.LiveOps;
using Bistro.Game.World;
using Bistro.GameServer;
using Bistro.GameServer.Calendar;
using Bistro.GameServer.LiveOps;
using Bistro.GameServer.Rewards;
using Bistro.GameServer.World;
using Bistro.Tests.Ui;
using Bistro.Wire;

namespace Bistro.Tests.LiveOps;

public sealed class BoosterTests
{
    [Theory]
    [InlineData(BoosterKind.BetBlast, "Play higher bets for bigger wins!", "GameScreenCore")]
    [InlineData(BoosterKind.CoinCraze, "Win 100% more coins on every spin!", "GameScreenCore")]
    [InlineData(BoosterKind.UltraAttack, "4", "GameScreenCore")]
    [InlineData(BoosterKind.VillageMania, "Build and repair for 35% less!", "GameScreenMeta")]
    public void AWonBoosterHasAnIconAndAPopupThatLeadsOn(BoosterKind kind, string words, string screen)
    {
        using var game = new LiveOpsGame();
        var prize = Win(game, kind);

        game.Tap($"Button_{prize.Name}");
        game.Advance(1);
        Assert.Contains(words, game.Top!.Object.Words());
        game.Tap("GreenButton");
        game.Advance(1.5);

        Assert.Equal((screen, false), (game.Asset<StateVariableHolder>("CurrentGameScreen").Value!.Name, game.IsLocked));
    }

    [Fact]
    public void TheCardsBoomLeadsToTheShopsChests()
    {
        using var game = new LiveOpsGame();
        var heard = game.Hear("OnButtonClickedShop", "ResetShopContentPositionToChests");
        Win(game, BoosterKind.CardsBoom);
        game.Tap("Button_cards_boom");
        game.Advance(1);
        game.Tap("GreenButton");
        game.Advance(1.5);
        Assert.Equal(["OnButtonClickedShop", "ResetShopContentPositionToChests"], heard);
        Assert.IsType<Game.Shop.PanelHandlerShop>(game.Top);
    }

    [Fact]
    public void TheVillageMasterEndsUnderHisPopup()
    {
        using var game = new LiveOpsGame(EventKind.VillageMaster);
        var config = game.Asset<BoosterConfig>("BoosterConfigVillageMaster");
        game.Tap("Button_village_master");
        game.Advance(1);
        Assert.Contains("30", game.Top!.Object.Words());

        game.SkipTo(config.CountdownData.EndTime, secondsBefore: 2);
        game.Advance(6);

        Assert.Equal((false, null, null, false), (config.IsAvailable, game.Top, game.TryFind("Button_village_master"), game.IsLocked));
    }

    /// <summary>
    /// A booster may run out at any moment. While the game asks the server about it, no button may be
    /// blocked, because the player's tap would be lost.
    /// </summary>
    [Fact]
    public void ABoosterThatRunsOutHoldsNoButtonWhileTheServerIsAsked()
    {
        using var game = new LiveOpsGame();
        game.Server.Api.Faults.Always = new() { Path = "boosters", DelaySeconds = 5 };
        game.Raise("BoosterCountdownEnded");
        game.Advance(0.5);
        Assert.Equal(("boosters", false), (game.Server.Requests[^1], game.IsLocked));
    }

    [Theory]
    [InlineData(3)]
    [InlineData(3.5)]
    [InlineData(3.99)]
    public void TheBetsOfTheBetBlastLeaveWithIt(double secondsBefore)
    {
        using var game = new LiveOpsGame(new Scenario { Level = 12 });
        var bets = game.Asset<IntListVariable>("BetMultiplierAvailableList");
        Win(game, BoosterKind.BetBlast);
        game.SkipTo(game.Server.Act(turn => turn.Player.Boosters.Single().EndsAt), secondsBefore);
        int inBlast = bets.Value.Count;
        game.Advance(6);
        Assert.Equal(inBlast - 2, bets.Value.Count);
    }

    [Theory]
    [InlineData(3)]
    [InlineData(3.5)]
    [InlineData(3.99)]
    public void TheGameNeverShowsALowerPriceThanTheServerAsks(double secondsBefore)
    {
        using var game = new LiveOpsGame(new Scenario { Level = 12 });
        var kitchen = game.Asset<KitchenConfig>();
        Win(game, BoosterKind.VillageMania);
        game.SkipTo(game.Server.Act(turn => turn.Player.Boosters.Single().EndsAt), secondsBefore);
        Assert.True(Shown() < kitchen.NormalPriceListForStructureIndex(0)["0"]);
        for (int i = 0; i < 60; i++)
        {
            game.Advance(0.1);
            Assert.InRange(Shown(), Asked(), long.MaxValue);
        }

        long Shown() => kitchen.PriceListForStructureIndex(0)["0"];
        long Asked() => game.Server.Act(turn => Restaurants.PricesOf(turn, Boosters.BuildDiscount(turn)).Building["0"]);
    }

    [Theory]
    [InlineData(8, 2000, true)]
    [InlineData(8, 1999, false)]
    [InlineData(7, 9000, false)]
    public void OnlyAKnownBoosterWithASecondLeftRuns(int type, long endsAt, bool runs)
    {
        using var game = new TestGame();
        var configs = game.Asset<BoosterConfigs>();
        configs.CheckAndParseBoosterConfig(new() { PsEvents = [new() { Type = type, EndsAt = endsAt }] });
        Assert.Equal(runs ? [configs[BoosterKind.CoinCraze]] : [], configs.All.Where(config => config.IsAvailable));
    }

    private static RewardDataObject Win(LiveOpsGame game, BoosterKind kind)
    {
        var prize = Boosters.Prize(kind, grade: 1);
        game.Server.Act(turn => PendingRewards.Grant(turn, Trigger.EventReward, prize));
        game.Raise("RequestPlayerState");
        game.Advance(0.1);
        game.Raise("CheckLiveEventPendingReward");
        game.CollectFor(8);
        return prize;
    }
}
