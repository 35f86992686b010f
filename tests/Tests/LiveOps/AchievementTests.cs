using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.LiveOps;
using Bistro.Game.Localization;
using Bistro.Game.Shop;
using Bistro.Game.Ui;
using Bistro.GameServer;
using Bistro.GameServer.Calendar;
using Bistro.GameServer.LiveOps;
using Bistro.GameServer.Rewards;
using Bistro.Tests.Shop;
using Bistro.Tests.Ui;
using Bistro.Wire;
using static Bistro.Wire.AchievementGameTypes;
using ActionType = Bistro.Wire.EnumVariablesAchievements.Enums;

namespace Bistro.Tests.LiveOps;

/// <summary>Plays each set of missions from its icon until its prizes have been paid.</summary>
public sealed class AchievementTests
{
    [Fact]
    public void DailyMissionsOpenInTurnAndPayWhenThePopupCloses()
    {
        using var game = new LiveOpsGame(EventKind.DailyAchievements);
        Do(game, (PlayerAction.SpendEnergy, 100), (PlayerAction.Sabotage, 1));
        Open(game, "DailyAchievement");
        Assert.Equal([AchievementRowState.Collectible, AchievementRowState.Normal, AchievementRowState.Locked],
            Rows(game).Select(row => row.CurrentState));
        Close(game);

        Do(game, (PlayerAction.Sabotage, 5), (PlayerAction.Heist, 5));
        Open(game, "DailyAchievement");
        int energy = game.Energy;
        foreach (var row in Rows(game)) Claim(game, row);
        Assert.Equal((3, 1), (game.Reported("daily_achievement_completed").Count, game.Reported("daily_milestone_completed").Count));
        Assert.Equal(energy, game.Energy);
        Close(game);
        game.CollectFor(12);
        Assert.Equal(energy + 15 + 25 + 40, game.Energy);
        Assert.False(game.IsLocked);

        // Only missions of later days are left, so the icon has no badge yet.
        Assert.False(HasBadge(game, "DailyAchievement"));
        game.SkipTo(game.Server.Act(turn => turn.EndOfDay), secondsBefore: 3);
        game.CollectFor(9);
        Assert.True(HasBadge(game, "DailyAchievement"));
    }

    [Fact]
    public void AMissionThatIsDoneBeforeItsTurnSaysSo()
    {
        using var game = new LiveOpsGame(EventKind.DailyAchievements);
        Do(game, (PlayerAction.Sabotage, 6));
        Open(game, "DailyAchievement");
        Assert.Equal([AchievementRowState.Normal, AchievementRowState.Locked, AchievementRowState.Normal],
            Rows(game).Select(row => row.CurrentState));
        Assert.Contains("Done! Collect it after mission 1", Rows(game)[1].Object.Words());
    }

    [Fact]
    public void ThePopupClosesAtMidnightAndTheNextDayStartsFromNothing()
    {
        using var game = new LiveOpsGame(EventKind.DailyAchievements);
        Do(game, (PlayerAction.SpendEnergy, 100));
        Open(game, "DailyAchievement");
        game.SkipTo(game.Server.Act(turn => turn.EndOfDay), secondsBefore: 3);
        game.CollectFor(9);
        var daily = Config(game, Daily);
        Assert.Null(game.Top);
        Assert.Equal((true, 2, 0L), (daily.IsAvailable, daily.CurrentDay, daily.GetXAmount(ActionType.Spend_X_Energy)));
    }

    [Fact]
    public void ASpinCountsOnBothSidesAndAFinishedMissionIsAnnounced()
    {
        using var game = new LiveOpsGame(EventKind.DailyAchievements);
        var daily = Config(game, Daily);
        long goal = daily.OfDay(1)[0].VarX;
        Do(game, (PlayerAction.SpendEnergy, goal - 1), (PlayerAction.Sabotage, 6), (PlayerAction.Heist, 5));
        game.Raise("RequestAchievementConfigs");
        game.Advance(1);
        var heard = game.Hear("PlayerAchievementCompleted");
        game.Tap("SpinButton");
        game.Advance(1);
        Assert.Equal((goal, goal),
            (daily.GetXAmount(ActionType.Spend_X_Energy), game.Server.Act(turn => Achievements.Find(turn, Daily)!.Progress.EnergySpent)));
        // Two more missions open, both completed already.
        Assert.Equal((1, 3), (heard.Count, daily.CollectibleAmount.Value));

        // The player opens the popup before the reels stop, so no banner is needed.
        var banners = game.Asset<InGameNotification>().NotificationQueue;
        Assert.Single(banners);
        game.Open("ID_Achievement_DailyAchievement");
        game.Advance(1);
        Assert.Empty(banners);
        Assert.Null(game.TryFind("Banner"));
    }

    [Fact]
    public void AWeeklyMissionIsPaidOnceAndNotBeforeItsDay()
    {
        using var game = new LiveOpsGame(EventKind.WeeklyAchievements);
        Do(game, (PlayerAction.Heist, 10));
        Open(game, "WeeklyAchievement");
        var first = Rows(game)[0];
        long id = first.Id;
        game.Tap(first);
        Claim(game, first);
        Assert.Equal((id, 20), (Rows(game)[^1].Id, Config(game, Weekly).CurrentPoint));

        game.Tap("Day2");
        game.Advance(1);
        Assert.Equal(AchievementRowState.Collectible, Rows(game)[0].CurrentState);
        Claim(game, Rows(game)[0]);
        Assert.Single(game.Server.Act(turn => turn.Player.Rewards.Pending));
        Assert.Null(game.TryFind("ContentBlocker"));
    }

    [Fact]
    public void AClaimIsPaidAndReportedThoughThePopupIsClosedBeforeTheReply()
    {
        using var game = new LiveOpsGame(EventKind.WeeklyAchievements);
        Do(game, (PlayerAction.SpendEnergy, 120));
        Open(game, "WeeklyAchievement");
        int energy = game.Energy;
        game.Server.Api.Faults.Always = new Fault { DelaySeconds = 2, Path = "achievements" };
        game.Tap(Rows(game)[0]);
        game.Advance(0.5);
        game.Server.Api.Faults.Always = null;
        game.Top!.HidePanel();
        game.CollectFor(8);
        Assert.Single(game.Reported("weekly_achievement_completed"));
        Assert.Equal((energy + 10, false), (game.Energy, game.IsLocked));
    }

    /// <summary>
    /// The player claims two missions quickly. The reply to the second claim comes while the prize of the first one
    /// is on the screen, and must not get lost.
    /// </summary>
    [Fact]
    public void OfTwoQuickClaimsBothPrizesAreOfferedThoughThePopupIsClosedBeforeTheSecondReply()
    {
        using var game = new LiveOpsGame(EventKind.WeeklyAchievements);
        Do(game, (PlayerAction.SpendEnergy, 120), (PlayerAction.Heist, 5));
        Open(game, "WeeklyAchievement");
        Claim(game, Rows(game)[0]);
        game.Server.Api.Faults.Always = new Fault { DelaySeconds = 0.4, Path = "achievements" };
        game.Tap(Rows(game)[0]);
        game.Top!.HidePanel();
        game.CollectFor(12);
        Assert.Equal(2, game.Reported("weekly_achievement_completed").Count);
        Assert.Empty(game.Server.Act(turn => turn.Player.Rewards.Pending));
        Assert.False(game.IsLocked);
    }

    [Fact]
    public void PrizesThatWereClaimedBeforeTheGameWasKilledComeAtTheNextStart()
    {
        using var game = new LiveOpsGame(EventKind.ProgressMultipack);
        int energy = game.Energy;
        game.Server.Act(turn =>
        {
            PendingRewards.Grant(turn, Trigger.Achievement, new RewardDataObject("energy", 10));
            PendingRewards.Grant(turn, Trigger.AchievementColumnReward, new RewardDataObject("energy", 200));
        });
        game.Restart();
        game.CollectFor(12);
        Assert.Equal(energy + 210, game.Energy);
    }

    [Fact]
    public void AFinishedTournamentCountsOnceOnBothSides()
    {
        using var game = new LiveOpsGame(new Scenario { Level = 10, Events = [EventKind.Tournament, EventKind.WeeklyAchievements] });
        game.Server.Act(turn => turn.Player.Tournament.Points = 5000);
        game.SkipTo(game.Server.Act(turn => turn.EndOfDay), secondsBefore: 2);
        game.Advance(10);
        game.Tap("Continue");
        game.Advance(4);
        game.Tap("CollectPrize");
        game.CollectFor(10);
        Assert.Equal([1], Config(game, Weekly).AchievementAmounts[ActionType.TournamentTop_X_Repeat_Y].Amounts);
        AssertCountedAlike(game);
    }

    [Fact]
    public void DiamondsCountWhenTheMerchantGetsThem()
    {
        using var game = ShopGame.InShop(new() { Level = 5, Days = 3, Events = [EventKind.WeeklyAchievements] });
        game.Server.Act(turn => turn.Player.Wallet.Diamond = 7);
        game.TapPrice("PackFree");
        game.ClaimRewards();
        game.Press("AcceptMerchant");
        game.Advance(1);
        Assert.NotEqual(0, Config(game, Weekly).GetXAmount(ActionType.Spend_X_Diamond));
        AssertCountedAlike(game);
    }

    [Fact]
    public void CardsCountWhereverTheyComeFrom()
    {
        using var game = new LiveOpsGame(EventKind.WeeklyAchievements);
        game.Server.Act(turn => PendingRewards.Grant(turn, Trigger.Achievement, [new("card", 101), new("chest", ChestTypes.Common)]));
        game.Raise("RequestGetAllPendingRewards");
        game.Advance(1);
        game.Raise("OnClosedAchievementsPanel");
        for (int i = 0; i < 3; i++)
        {
            game.CollectFor(8);
            game.Top?.HidePanel();
        }
        Assert.InRange(Config(game, Weekly).GetXAmount(ActionType.Collect_X_Cards), 2, 20);
        AssertCountedAlike(game);
    }

    [Fact]
    public void SpinsAndRaidsCountAlikeAlsoWhenTheReelsGaveUpOnTheReply()
    {
        using var player = new WholeGame.PatientPlayer(new() { Level = 12, Events = [EventKind.WeeklyAchievements] });
        player.Settle();
        for (int spin = 0; spin < 60 && Config(player, Weekly).GetXAmount(ActionType.Sabotage_X_Times) < 1; spin++)
        {
            player.Tap("SpinButton");
            player.Settle();
        }
        Assert.True(Config(player, Weekly).GetXAmount(ActionType.Sabotage_X_Times) > 0);

        var late = player.Hear("LateSpinAchievementTrack");
        player.Server.IsConnected = false;
        player.Tap("SpinButton");
        player.Advance(30);
        player.Server.IsConnected = true;
        player.Settle();
        Assert.Single(late);
        AssertCountedAlike(player);
    }

    [Fact]
    public void TheMerchantSellsForTheTokensOfHisMissions()
    {
        using var game = new LiveOpsGame(EventKind.MerchantMadness);
        Do(game, (PlayerAction.SpendEnergy, 60));
        Open(game, "MerchantMadness");
        Claim(game, Rows(game)[0]);
        Assert.Equal(["10"], game.WordsOn("Tokens"));
        game.Tap("RewardsTab");
        var offer = Popup(game).GetAll<MerchantMadnessShopProduct>().First().Object;
        for (int tap = 0; tap < 2; tap++)
        {
            game.Tap(offer.Find("BuyOffer")!);
            game.Advance(2.6);
        }
        Assert.Equal(["0"], game.WordsOn("Tokens"));
        Assert.Contains("2/3", offer.Words());
        Assert.Single(game.Reported("merchant_purchase"));
    }

    [Fact]
    public void TheMerchantCallsAgainTheNextDayWhileThePlayerCanBuySomething()
    {
        using var game = new LiveOpsGame(EventKind.MerchantMadness);
        DoEverything(game);
        Open(game, "MerchantMadness");
        foreach (var _ in Rows(game))
            if (Array.Find(Rows(game), row => row.CurrentState == AchievementRowState.Collectible) is { } row) Claim(game, row);
        Close(game);
        Assert.True(Config(game, Merchant).IsClaimedAllAchievements());
        game.SkipTo(game.Server.Act(turn => turn.Now + Millis.Day), secondsBefore: -1);
        game.Raise("CheckCooldowns");
        Assert.True(HasBadge(game, "MerchantMadness"));
    }

    [Fact]
    public void ThePacksPrizesOpenWithItsPurchase()
    {
        using var game = new LiveOpsGame(EventKind.ProgressPack);
        Do(game, (PlayerAction.SpendEnergy, 60));
        Open(game, "ProgressPack");
        Claim(game, Rows(game)[0]);
        Assert.Equal(AchievementRowState.Collectible, Rows(game)[0].CurrentState);
        Assert.Contains("100% more", Popup(game).Words());
        var list = (MissionList)game.Find("Rows");
        list.Offset = list.MaxOffset;
        Buy(game, game.Find("Buy"));
        Assert.Equal(0, list.Offset);
        Claim(game, Rows(game)[0]);
        Assert.Equal(AchievementRowState.Collected, Rows(game)[^1].CurrentState);
        Assert.Null(game.TryFind("Buy"));
    }

    [Fact]
    public void ThePacksMissionIsReportedOnceByTheSpinThatFinishesIt()
    {
        using var game = new LiveOpsGame(EventKind.ProgressPack);
        long goal = Config(game, ProgressPack).Achievements.Values
            .Where(mission => mission.Type == (int)ActionType.Spend_X_Energy).Min(mission => mission.VarX);
        Do(game, (PlayerAction.SpendEnergy, goal - 1));
        game.Raise("RequestAchievementConfigs");
        game.Advance(1);
        Assert.Empty(game.Reported("progress_achievement_completed"));
        game.Tap("SpinButton");
        game.Advance(1);
        Assert.Contains(
            $"achievement_name=Spend_X_Energy achievement_x={goal} ", Assert.Single(game.Reported("progress_achievement_completed")));
        // As long as the player hasn't bought the pack, its finished missions bring no banner.
        Assert.Empty(game.Asset<InGameNotification>().NotificationQueue);
    }

    [Fact]
    public void InviteMadnessIsFree()
    {
        using var game = new LiveOpsGame(EventKind.InviteMadness);
        Do(game, (PlayerAction.InviteFriend, 1));
        Open(game, "InviteMadness");
        Claim(game, Rows(game)[0]);
        Assert.Equal(AchievementRowState.Collected, Rows(game)[^1].CurrentState);
        game.Tap("Info");
        game.Advance(0.5);
        Assert.Contains("Claim your prize here!", Popup(game).Words());
        game.Host.Input.KeyDown(Key.Back);
        game.Advance(0.5);
        Assert.DoesNotContain("Claim your prize here!", Popup(game).Words());
        game.Tap("Invite", seconds: 2);
        Assert.IsType<Game.Social.PanelHandlerInviteFriends>(game.Top);
    }

    [Fact]
    public void ABoughtColumnOfTheMultipackEndsInItsGrandPrize()
    {
        using var game = new LiveOpsGame(EventKind.ProgressMultipack);
        DoEverything(game);
        Open(game, "ProgressMultipack");
        Buy(game, game.Find("Column2"));
        Assert.Null(game.TryFind("Column2"));
        var list = (RowList<ProgressMultipackRow>)game.Find("Rows");
        // Finished missions that only lack the payment aren't dimmed.
        Assert.All(list.Rows[0].Object.Find("Cell1")!.Children, part => Assert.Equal(1, part.Alpha));
        game.Tap(list.Rows[0].Object.Find("Cell1")!);
        // The second claim begins during the first.
        foreach (var row in list.Rows.Take(2).ToArray())
        {
            game.Tap(row.Object.Find("Cell2")!);
            game.Advance(0.3);
        }
        game.Advance(3);
        Assert.Equal(2, Config(game, Multipack).Achievements.Values.Count(mission => mission.IsClaimed));
        foreach (var row in list.Rows.Skip(2).ToArray())
        {
            ((Button)row.Object.Find("Cell2")!).Click();
            game.Advance(1.3);
        }
        int energy = game.Energy;
        game.CollectFor(5);
        Assert.Equal(energy + 120, game.Energy);
        Assert.All(Config(game, Multipack).Achievements.Values, mission => Assert.Equal(mission.Column == 2, mission.IsClaimed));
    }

    [Fact]
    public void TheMultipacksRowsComeInOneByOneAlsoWhenItWaitsForNothingButTheReply()
    {
        using var game = new LiveOpsGame(EventKind.ProgressMultipack);
        Open(game, "ProgressMultipack");
        Close(game);
        game.Server.Api.Faults.Always = new Fault { DelaySeconds = 0.5, Path = "achievements" };
        game.Tap(IconOf(game, "ProgressMultipack")!);
        game.Advance(1.2);
        var rows = ((RowList<ProgressMultipackRow>)game.Find("Rows")).Rows;
        Assert.Equal((1, 0), (rows[0].Object.Scale.X, rows[^1].Object.Scale.X));
    }

    [Fact]
    public void TokensForTokensClosesItselfAfterTheLastClaim()
    {
        using var game = new LiveOpsGame(EventKind.TokensForTokens);
        DoEverything(game);
        Open(game, "TokensForTokens");
        for (int claim = 0; claim < 6; claim++) Claim(game, Rows(game)[0]);
        game.CollectFor(6);
        Assert.Null(game.Top);
        Assert.False(IconOf(game, "TokensForTokens")!.Object.IsActive);
    }

    [Fact]
    public void ThePassAdvancesAsTheServersDoesAndItsPaidTrackOpensWithThePurchase()
    {
        using var game = new LiveOpsGame(EventKind.GoldenPass);
        DoEverything(game);
        var circles = game.Hear("ShowWaitingCircle", "ShowWaitingCircleCorgi");
        Open(game, "GoldenPass");
        Assert.Single(circles);
        Assert.NotEqual(Title.Golden, Popup(game).GetAll<FontWrapper>().Single().Texts[0].Style);
        foreach (var card in Popup(game).GetAll<AchievementRowObject>().ToArray())
        {
            // Claims more missions while one is shown.
            game.Tap(card);
            game.Advance(0.5);
        }
        game.Advance(10);
        var (pass, saved) = (Config(game, GoldenPass), game.Server.Act(turn => Achievements.Find(turn, GoldenPass)!.Progress));
        Assert.Equal((1, 20, 1, 20),
            (pass.PassMilestoneIndex, pass.PassMilestonePoints, saved.PassMilestoneIndex, saved.PassMilestonePoints));
        Assert.All(pass.AchievementAmounts, amount => Assert.Equal(saved.Counts[(int)amount.Key], amount.Value.AmountX));
        Assert.Equal(1, pass.CollectibleAmount.Value);

        Assert.Null(game.TryFind("ClaimPaid"));
        game.Tap("Unlock");
        game.Advance(0.5);
        Buy(game, game.Find("Buy"));
        Assert.Equal((1, 2), (game.Asset<PlayerProduct>("GoldenPass").Bought, pass.CollectibleAmount.Value));
        foreach (string button in new[] { "ClaimFree", "ClaimPaid" })
        {
            game.Tap(button);
            game.Advance(0.6);
            Assert.Null(game.TryFind(button));
        }
        Assert.Equal(0, pass.CollectibleAmount.Value);
        int energy = game.Energy;
        var shown = game.Hear("DisplayQueuedPendingRewardsEvent");
        Close(game);
        game.CollectFor(12);
        Assert.Equal(energy + 3 * 5 + 10 + 40, game.Energy);
        // One popup for the missions, one for the pass.
        Assert.Equal(2, shown.Count);
    }

    [Fact]
    public void WhoTriesToScrollWhileAClaimIsShownTapsNothing()
    {
        using var game = new LiveOpsGame(EventKind.GoldenPass);
        DoEverything(game);
        Open(game, "GoldenPass");
        game.Tap(Popup(game).GetAll<AchievementRowObject>().First());
        game.Advance(0.5);
        var unlock = game.Find("Unlock").CanvasPosition;
        game.Drag(unlock + new System.Numerics.Vector2(0, 200), unlock);
        game.Advance(5);
        Assert.Null(game.TryFind("Buy"));
    }

    [Fact]
    public void AReplyThatLeavesTheClaimsOutKeepsThem()
    {
        using var game = new LiveOpsGame(EventKind.GoldenPass);
        var pass = Config(game, GoldenPass);
        pass.MarkClaimed(new ClaimedPassMilestone(1, ClaimedPassMilestone.Free));
        game.Asset<AchievementConfigReader>().ParseClaims(new());
        Assert.True(pass.PlayerClaimedPassMilestones[1].IsFreeCollected);
    }

    private static void AssertCountedAlike(ClientGame game)
    {
        var saved = game.Server.Act(turn => Achievements.Find(turn, Weekly)!.Progress);
        Assert.All(Config(game, Weekly).AchievementAmounts, one => Assert.Equal(
            (one.Key, saved.Counts[(int)one.Key], string.Join(' ', saved.RunsOf((int)one.Key) ?? [])),
            (one.Key, one.Value.AmountX, string.Join(' ', one.Value.Amounts))));
    }

    private static AchievementConfig Config(ClientGame game, int type) =>
        game.Asset<Table<int, AchievementConfig>>("AchievementConfigs").Elements[type];

    private static SceneObject Popup(LiveOpsGame game) => Assert.IsAssignableFrom<PanelHandlerAchievements>(game.Top).Object;

    private static AchievementRowObject[] Rows(LiveOpsGame game) => [.. ((MissionList)game.Find("Rows")).Rows];

    private static FloatingIcon? IconOf(LiveOpsGame game, string name) =>
        game.Asset<FloatingIcons>().GetFloatingIconWithId(game.Asset<StringVariable>($"ID_Achievement_{name}"));

    private static bool HasBadge(LiveOpsGame game, string name) => IconOf(game, name)!.Object.Find("Badge") is { IsLive: true };

    private static void Do(LiveOpsGame game, params (PlayerAction Action, long Amount)[] actions) =>
        game.Server.Act(turn => Array.ForEach(actions, done => turn.Count(done.Action, done.Amount)));

    private static void DoEverything(LiveOpsGame game) => Do(game, [.. Enum.GetValues<PlayerAction>().Select(action => (action, 500L))]);

    private static void Open(LiveOpsGame game, string name)
    {
        game.Advance(1);
        game.Tap(IconOf(game, name)!);
        game.Advance(2);
    }

    private static void Claim(LiveOpsGame game, AchievementRowObject row)
    {
        game.Tap(row);
        game.Advance(2.4);
    }

    private static void Buy(LiveOpsGame game, SceneObject button)
    {
        game.Tap(button);
        game.AnswerStore();
        game.ClosePurchaseResult();
        game.Advance(1);
    }

    private static void Close(LiveOpsGame game)
    {
        game.Tap("CloseButton");
        game.Advance(0.5);
    }
}
