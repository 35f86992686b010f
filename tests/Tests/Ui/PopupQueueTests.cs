using Bistro.Engine;
using Bistro.Game.Analytics;
using Bistro.Game.Framework;
using Bistro.Game.Ui;
using Bistro.GameServer;
using Bistro.GameServer.Players;
using Bistro.GameServer.Ui;

namespace Bistro.Tests.Ui;

public sealed class PopupQueueTests : IDisposable
{
    private const string RewardsShown = "PendingRewardCollectionQueueCompleted";
    private const string BatchDone = "RewardBatchEnded";

    private readonly TestGame game = new();
    private readonly PopupPriorityQueueManager queue;
    private readonly IDToInstantiatorDictionary popups;
    private readonly List<string> ended;

    public PopupQueueTests()
    {
        game.Show(new PopupLayer());
        popups = game.Asset<IDToInstantiatorDictionary>();
        foreach (string id in new[] { "a", "b", "declines", "givesUp" }) popups.Add<Greeting>(id, id);
        queue = game.Put(new PopupPriorityQueueManager());
        ended = game.Hear("PopupPriorityQueueManagerEnded");
    }

    private Greeting Popup => popups.Get<Greeting>();

    public void Dispose() => game.Dispose();

    [Fact]
    public void TheRunGoesOnPastWhatIsUnknownDeclinesOrGivesUp()
    {
        Line("Login", "unknown", "declines", "a", "givesUp", "b", "b");
        game.Raise(RewardsShown);
        Assert.Equal("a b b", PlayThrough());
    }

    [Fact]
    public void OnlyANewLevelStartsTheLevelUpRun()
    {
        Line("LevelUp", "a");
        game.Raise(RewardsShown);
        game.Raise(RewardsShown);
        Assert.Equal("", PlayThrough());
        game.Asset<IntVariable>("PlayerLevel").ApplyChange(1);
        game.Raise(RewardsShown);
        Assert.Equal("level_up", game.Asset<AnalyticsManager>().CheckActiveQueue());
        Assert.Equal("a", PlayThrough());
    }

    /// <summary>
    /// One popup is already open when a queue of popups begins. If it is the first of the queue, it counts as shown. Otherwise the queue
    /// waits until it is closed, and shows it once more when its turn comes.
    /// </summary>
    [Theory]
    [InlineData("a", "a b")]
    [InlineData("b", "b a b")]
    public void APopupThatIsOpenAlreadyIsWaitedFor(string open, string shown)
    {
        Line("Login", "a", "b");
        game.Asset<PopupOpener>().Open(game.Asset<StringVariable>(open));
        game.Raise(RewardsShown);
        Assert.Equal(shown, PlayThrough());
    }

    [Fact]
    public void ARunThatIsAskedForInTheMiddleOfAnotherIsLeftOut()
    {
        Line("OutOfEnergy", "a");
        Line("Login", "b");
        game.Raise("ResponseShopConfigOutOfEnergy");
        game.Raise(RewardsShown);
        Assert.Equal("a", PlayThrough());
    }

    [Theory]
    [InlineData("PurchaseFailed", "b")]
    [InlineData("PurchaseSucceeded " + BatchDone, "")]
    public void APurchaseHoldsTheRunUntilItEndsAndSparesFurtherOffers(string events, string rest)
    {
        Line("Login", "a", "b");
        game.Asset<StringVariableListVariable>("SkippablePopupsIDsList").Value.Add(game.Asset<StringVariable>("b"));
        game.Raise(RewardsShown);
        game.Advance(1);
        game.Raise("PurchaseStarted");
        Popup.HidePanel();
        game.Advance(2);
        Assert.False(Popup.IsVisible);

        foreach (string name in events.Split(' ')) game.Raise(name);
        Assert.Equal(rest, PlayThrough());
    }

    [Fact]
    public void ADailyLimitHoldsForTwentyFourHoursUnlessTheFirstLoginHadAClockThatWasAhead()
    {
        Line("Login", "a");
        game.Asset<PopupQueueVariable>("QueueVariableExtraOptions").Value[game.Asset<StringVariable>("a")] = new()
        {
            Id = "a", DailyLimit = 1,
        };
        foreach (var (hours, expected) in new[] { (1, "a"), (23, ""), (1, "a"), (-500, "a"), (1, "") })
        {
            game.Calendar.Advance(TimeSpan.FromHours(hours));
            queue.CreateLoginPopupQueue();
            Assert.Equal(expected, PlayThrough());
        }

        // A popup's daily limit ends after 24 hours, also for somebody who doesn't log in anew.
        Line("LevelUp", "a");
        game.Calendar.Advance(TimeSpan.FromHours(24));
        queue.CreateLevelUpQueue();
        Assert.Equal("a", PlayThrough());
    }

    /// <summary>
    /// Lists the popup for each press of the spin button without energy, ten a day for three days. Every other time it is about the next
    /// refill ("-"). In between come first the question about notifications, then what is bound to a date, and then the others by turns.
    /// </summary>
    [Fact]
    public void EachPressWithoutEnergyBringsOnePopup_EveryOtherTimeTheOneAboutTheRefill()
    {
        QueuedPopup[] table =
        [
            .. "abc".Select(id => new QueuedPopup($"{id}", Moments.OutOfEnergy)),
            new("dated", Moments.OutOfEnergy) { IsBoundToDate = true, IsOffered = turn => turn.Today < 3 },
            new("gift", Moments.OutOfEnergy, DailyLimit: 999) { MostGreetingsWithout = 3 },
            new("late", Moments.OutOfEnergy) { FromLevel = 50 }, new("idle", Moments.OutOfEnergy) { IsOffered = _ => false },
        ];
        var player = new PlayerRecord();
        var days = Enumerable.Range(1, 3).Select(day => string.Join(' ', Enumerable.Range(1, 10).Select(hour =>
        {
            var turn = new Turn(player, day * Millis.Day + hour * Millis.Hour, new Random(1));
            return PopupQueues.WithoutEnergy(table, turn) switch
            {
                [] => "question",
                ["out_of_offer"] => "-",
                [var id] => id,
                _ => "several",
            };
        })));
        Assert.Equal(["- question - dated - gift - a - b", "- dated - gift - c - a - gift", "- b - c - gift - a - gift"], days);
    }

    [Fact]
    public void TheGameIsHeldBetweenTwoPopupsHoweverManyBatchesOfRewardsEnd()
    {
        Line("Login", "a", "b");
        game.Raise(RewardsShown);
        game.Advance(1);
        game.Raise("PurchaseStarted");
        Popup.HidePanel();
        game.Advance(1);
        game.Raise(BatchDone);
        game.Raise(BatchDone);
        for (; !Popup.IsVisible; game.Advance(0.01)) Assert.True(game.IsLocked);
        Assert.Equal("b", PlayThrough());
    }

    /// <summary>
    /// Somebody closes one popup after the other by the back key, and may press it once too often. Between two popups, this must not bring
    /// up the question whether he wants to leave the game.
    /// </summary>
    [Fact]
    public void TheBackKeyAsksNothingBetweenTwoPopups()
    {
        Line("Login", "a", "b");
        game.Raise(RewardsShown);
        game.Advance(1);
        Popup.HidePanel();
        while (Popup.PopupTypeID!.Value == "a" || !Popup.IsVisible)
        {
            game.PressKey(Key.Back);
            Assert.False(game.Top is PanelHandlerLeaveApp);
        }
        Assert.Equal("b", PlayThrough());
        game.PressKey(Key.Back);
        Assert.IsType<PanelHandlerLeaveApp>(game.Top);
    }

    private void Line(string moment, params string[] ids) =>
        game.Asset<StringVariableListVariable>($"StringVariableList{moment}Queue").SetValue([.. ids.Select(game.Asset<StringVariable>)]);

    /// <summary>
    /// Closes all popups that come up, and returns their names. Also checks that the queue has ended exactly once and keeps nothing locked.
    /// </summary>
    private string PlayThrough()
    {
        var shown = new List<string>();
        for (game.Advance(1.5); Popup.IsVisible; game.Advance(1.5))
        {
            shown.Add(Popup.PopupTypeID!.Value);
            Popup.HidePanel();
        }
        Assert.Single(ended);
        ended.Clear();
        Assert.False(game.IsLocked);
        return string.Join(' ', shown);
    }

    private sealed class Greeting : PanelHandler
    {
        public override bool CheckQueueAvailability() => PopupTypeID!.Value != "declines";

        public override void ShowPanel()
        {
            if (PopupTypeID!.Value != "givesUp") base.ShowPanel();
        }

        protected override SceneObject CreatePanel() => new Panel { Size = new(300, 300) };
    }
}
