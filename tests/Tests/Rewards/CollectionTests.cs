using Bistro.Engine;
using Bistro.Game;
using Bistro.Game.Framework;
using Bistro.Game.LiveOps;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.GameServer;
using Bistro.Wire;

namespace Bistro.Tests.Rewards;

/// <summary>Plays the way of rewards in the whole game, from the popup that shows them to the counters at the top of the screen.</summary>
public class CollectionTests
{
    /// <summary>
    /// A large prize is shown larger than others, but nothing that was bought. Coins count as large if they pay for a star of a restaurant.
    /// On the first levels any handful of coins does, so there they never count as large.
    /// </summary>
    [Theory]
    [InlineData(12, Trigger.Achievement, "energy", 100, true)]
    [InlineData(12, Trigger.Achievement, "energy", 30, false)]
    [InlineData(12, Trigger.EventReward, "coin", 2_000_000, true)]
    [InlineData(3, Trigger.EventReward, "coin", 100_000, false)]
    [InlineData(12, Trigger.IAP, "energy", 400, false)]
    [InlineData(12, Trigger.GoldenPassRemainder, "energy", 400, false)]
    public void ALargePrizeIsShownLarger_ButNoneThatWasBought(int level, Trigger trigger, string name, int value, bool isLarger)
    {
        using var game = new RewardGame(new() { Level = level });
        game.Grant(trigger, new RewardDataObject(name, value));
        game.Controller.CheckAllTypesOfPendingRewards();
        game.Until(() => game.Shows("Claim"));
        game.Advance(1);
        Assert.Equal(isLarger, ((UIRewardBackground)game.Find("Rewards")).RewardObjectParent.Children[0].Scale.X > 1.1f);
    }

    /// <summary>
    /// What was won and what was bought are collected in the same popup. It must celebrate a large prize, but not a large purchase.
    /// </summary>
    [Theory, InlineData(100, 5, true), InlineData(5, 100, false)]
    public void APrizeIsCelebratedBesideAPurchase_AndNoPurchaseBesideAPrize(int won, int bought, bool isCelebrated)
    {
        using var game = new RewardGame(new() { Level = 12 });
        game.Grant(Trigger.PassMilestoneReward, new RewardDataObject("energy", won));
        game.Grant(Trigger.PurchasedPassMilestone, new RewardDataObject("energy", bought));
        Restart(game);
        Assert.Equal([$"energy {won + bought}"], game.Shown);
        Assert.Equal(isCelebrated, game.Shows("PrizeFountain"));
    }

    private const string Collect = "pending-rewards/collect-many";

    [Fact]
    public void ANewPlayerFindsAWelcomeGiftWithAChestAndAPinata()
    {
        using var game = new RewardGame(new() { HasWelcomeGift = true });
        long before = game.Coins;

        Assert.Equal("Welcome Gift", game.TextOf("Banner"));
        Assert.Equal(["chest 5", "chest 1"], game.Shown.Where(item => item.StartsWith("chest")));
        game.PressKey(Key.Space);
        game.Advance(2.2);
        for (int taps = 0; taps < 40 && !game.Machine.IsIdle; taps++)
        {
            game.Tap(GameHost.CanvasSize / 2);
            game.Advance(0.6);
        }
        game.Advance(1.5);

        Assert.True(game.Machine.IsIdle);
        Assert.Empty(game.Machine.PendingChestRewards.ChestRewardsList);
        Assert.True(game.Coins > before);
        Assert.Equal(game.Coins.ToPrice(), ((Counter)game.Find("Coins")).Text);
    }

    [Fact]
    public void AfterLoginEachKindComesInTurn_AndAStartInBetweenOffersTheRest()
    {
        using var game = new RewardGame();
        long before = game.Coins;
        game.Grant(Trigger.IAP, new("coin", 100), new("diamond", 1), new("coin", 50));
        game.Grant(Trigger.TournamentEndReward, new RewardDataObject("coin", 7));
        game.Grant(Trigger.HeistReward, new RewardDataObject("coin", 1000));

        Restart(game);
        Assert.Equal(["coin 1000"], game.Shown);
        game.Claim();
        Assert.Equal(["coin 150", "diamond 1"], game.Shown);

        Restart(game);
        var completed = game.Hear("PendingRewardCollectionQueueCompleted");
        Assert.Equal("Thank you!", game.TextOf("Banner"));
        game.Claim();
        Assert.Single(completed);
        Assert.Equal(before + 1150, game.Coins);
        Assert.True(game.Machine.PendingRewardsHasTournamentEndRewards());
        Assert.StartsWith("reward_collected reward_trigger=IAP coin_reward=150 diamond_reward=1 ", game.Reported("reward_collected")[^1]);
    }

    [Fact]
    public void WhatMissionsLeftSharesOnePopup_ThatHasItsNameOnlyWhereAllHaveTheSame()
    {
        using var game = new RewardGame();
        game.Grant(Trigger.MerchantTokenToEnergy, new RewardDataObject("energy", 3));
        game.Grant(Trigger.Achievement, new RewardDataObject("coin", 100));
        Restart(game);
        Assert.Equal("Reward", game.TextOf("Banner"));
        Assert.Equal(["energy 3", "coin 100"], game.Shown);
        game.Claim();
        Assert.Empty(game.Server.Act(turn => turn.Player.Rewards.Pending));

        game.Grant(Trigger.Achievement, new RewardDataObject("coin", 100));
        game.Grant(Trigger.PurchasedMission, new RewardDataObject("coin", 10));
        Restart(game);
        Assert.Equal("Mission Prizes", game.TextOf("Banner"));
    }

    [Fact]
    public void WhoComesBackSeesHisPresentApartFromWhatHeHadEarned()
    {
        using var game = new RewardGame();
        long before = game.Coins;
        game.Grant(Trigger.Achievement, new("coin", 100), new("energy", 3));
        game.Grant(Trigger.AntiChurnReward, new("energy", 25), new("coin", 10));
        game.Grant(Trigger.TridentToEnergy, new RewardDataObject("energy", 4));
        Restart(game);
        Assert.Equal(["energy 25", "coin 10"], game.Shown);
        Assert.Equal(["energy 7", "coin 100"], game.ShownAs("Earned"));
        Assert.Equal("We missed you!", game.TextOf("Banner"));
        string[] lines = ["<size=115%>Still waiting for you:</size>", "Energy for Tridents\u00A0· Mission Prizes"];
        Assert.Equal(lines, game.TextOf("Reasons").Split('\n'));
        game.Claim();
        Assert.Equal(before + 110, game.Coins);
    }

    [Fact]
    public void DuringPlayTheDarkFormShowsItemsAsTheyAre_AndOnlyOneTapCounts()
    {
        using var game = new RewardGame();
        string coinsBefore = ((Counter)game.Find("Coins")).Text;
        game.Grant(Trigger.EventReward, new("coin", 100), new("coin", 50));
        game.Controller.CheckPendingRewardsLiveEvent();
        game.Advance(0.5);

        Assert.Equal(["coin 100", "coin 50"], game.Shown);
        Assert.Null(game.TryFind("Banner"));
        game.Tap("Claim");
        Assert.DoesNotContain(Collect, game.Server.Requests);
        game.Advance(0.6);
        game.Tap("Claim");
        game.Popup.RequestCollectReward();
        game.Advance(0.5);
        Assert.Equal(coinsBefore, ((Counter)game.Find("Coins")).Text);
        game.Advance(2);

        Assert.Single(game.Server.Requests, Collect);
        Assert.Equal(game.Coins.ToPrice(), ((Counter)game.Find("Coins")).Text);
        Assert.False(game.IsLocked);
    }

    [Fact]
    public void ASecondSelectionAndAStateInTheMiddleOfABatchLoseNothing()
    {
        using var game = new RewardGame();
        long before = game.Coins;
        game.Grant(Trigger.LadderStep, new RewardDataObject("coin", 1));
        game.Grant(Trigger.IAP, new RewardDataObject("coin", 20));
        game.Controller.ReceivedIAPLadderPurchaseConfirmation();
        game.Controller.ObserveIAPPurchaseConfirmation();

        game.Controller.ObserveOnClosedPurchaseResultInfo();
        game.Advance(0.3);
        game.Grant(Trigger.DailySpin, new RewardDataObject("coin", 300));
        game.Controller.CheckPendingRewardsDailySpin();
        game.Advance(2);
        Assert.Equal(["coin 20"], game.Shown);
        game.Claim();
        game.Advance(2);

        Assert.Equal(before + 321, game.Coins);
        Assert.True(game.Machine.IsIdle);
        Assert.False(game.IsLocked);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ALostOrUnreadableReplyPaysOnceAndTheBatchEnds(bool isUnreadable)
    {
        using var game = new RewardGame();
        long before = game.Coins;
        var done = game.Hear(RewardGame.BatchDone);
        game.Grant(Trigger.EventReward, new("coin", 500), new("merchant_token", 2));
        game.Controller.CheckPendingRewardsLiveEvent();
        game.Server.Tamper = (path, body) => path != Collect ? body : isUnreadable ? "{\"collect\":7}" : throw new HttpRequestException();

        if (isUnreadable) Assert.Throws<AggregateException>(() => game.Claim());
        else game.Claim();
        game.Server.Tamper = (_, body) => body;
        game.Advance(3);

        Assert.Equal(before + 500, game.Coins);
        Assert.Single(done);
        Assert.False(game.IsLocked);
    }

    [Theory]
    [InlineData(Trigger.TournamentMilestone, -1, "GiftBoxes02")]
    [InlineData(Trigger.Calendar, 22, "GiftBoxes03")]
    [InlineData(Trigger.CoinSlotMission, -1, "GiftBoxes01")]
    public void AMilestoneComesInAGiftBox(Trigger trigger, int calendarDay, string skin)
    {
        using var game = new RewardGame();
        long before = game.Coins;
        game.Asset<RewardCalendarConfig>().CurrentProgress = calendarDay;
        game.Grant(trigger, new("coin", 500), new("energy", 5));
        game.Machine.ClearCheckListAndDisplayPendingRewardsForType(trigger);

        game.Advance(3);
        game.Tap("Claim");
        Assert.Equal(skin, ((Skeleton)game.Find("GiftBox")).Skin);
        Assert.DoesNotContain(Collect, game.Server.Requests);
        game.Claim(readyAfter: 1.5);

        Assert.Equal(before + 500, game.Coins);
        Assert.False(game.IsLocked);
    }

    [Fact]
    public void WhatManyPlaysOfTheArcadeHaveWonIsShownAsItsSum()
    {
        using var game = new RewardGame();
        game.Grant(Trigger.ArcadePrize, new RewardDataObject("coin", 200));
        game.Grant(Trigger.ArcadeMilestone, new RewardDataObject("coin", 200));
        game.Controller.CheckPendingRewardsArcade();
        game.Advance(1);
        Assert.Equal(["coin 400"], game.Shown);
    }

    [Fact]
    public void AutomaticSpinsWaitForRewardsAndThenGoOn()
    {
        using var game = new RewardGame();
        game.Grant(Trigger.HeistReward, new RewardDataObject("coin", 5));
        game.Controller.CheckPendingRewardsHeist();
        game.Asset<BoolVariable>("IsAutoSpinEnabled").Value = true;
        game.Raise(RewardGame.BatchDone);
        game.Advance(2);
        Assert.DoesNotContain("spin", game.Server.Requests);

        game.Advance(3.5);
        Assert.Contains("spin", game.Server.Requests);
    }

    [Theory]
    [InlineData(2, 3, true)]
    [InlineData(9, 4, false)]
    public void AnAdThatIsNotConfirmedIsReportedAgain(int refusals, int reports, bool isPaid)
    {
        using var game = new RewardGame();
        var ended = game.Hear("ResponseCollectPendingRewardedAds");
        string path = AdPlacements.AdWatchUrlForPlacementId(AdPlacements.VideoPack);
        game.Server.Script = asked => asked == path && refusals-- > 0 ? new ApiReply(200, "{\"isCallbackSuccess\":false}") : null;
        game.Asset<Game.Platform.EnumVariableHolderAdUnitPlacement>("EnumVariableHolderAdUnitPlacement").SetCurrentVideoPack();

        game.Raise("AcceptedRewardAd");
        game.Advance(4);

        Assert.Equal(reports, game.Server.Requests.Count(asked => asked == path));
        Assert.Single(ended);
        Assert.Equal(isPaid, game.Popup.IsVisible);
        Assert.Equal(isPaid, game.IsLocked);
    }

    private static void Restart(RewardGame game)
    {
        BistroGame.StartAnew(game.Host);
        game.Advance(0.5);
        game.Tap("GuestButton");
        game.Advance(7);
    }
}
