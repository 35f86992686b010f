/*
 * Plays the premium calendar from its offer to its last gift, partly through the screens of a
 * running game and partly by direct requests to a server. The tests with LiveOpsGame tap, let time
 * pass and look at what the player sees; those with ServerPlayer move the server's clock and
 * compare replies. A purchase has to come before a claim in both, and after it the passing days
 * decide which gift is due. Each test builds its own game or player, so nothing carries over
 * between them.
 */
using Bistro.Game.LiveOps;
using Bistro.GameServer.Calendar;
using Bistro.Tests.GameServer;
using Bistro.Tests.Shop;
using Bistro.Tests.Ui;
using Bistro.Wire;

namespace Bistro.Tests.LiveOps;

public sealed class PremiumCalendarTests
{
    /// <summary>
    /// The first test counts this path in the request log, and the ServerPlayer tests post to it.
    /// </summary>
    private const string Claim = "pcal/1/claim";

    [Fact]
    public void ItIsBoughtClaimedDayByDayAndClosesAfterTheLast()
    {
        using var game = new LiveOpsGame(EventKind.PremiumCalendar);
        int energy = game.Energy;
        game.Tap("Button_premium_calendar_1");
        game.Advance(1.5);
        TapDay(1);
        Assert.Contains("Get the premium calendar to claim this gift!", Toast());

        game.Tap("Buy");
        game.AnswerStore();
        game.ClosePurchaseResult();
        game.Advance(1);
        Assert.Null(game.TryFind("Buy"));
        TapDay(1);
        game.Advance(2);
        TapDay(2);
        Assert.Contains(Toast(), words => words.StartsWith("Patience! Day 2"));
        // Day 1 was tapped before and after the purchase and day 2 too early, yet only one claim
        // was sent: the game turns down the other taps by itself.
        Assert.Single(game.Server.Requests, Claim);

        // Setting six claimed days on the server makes day 7 the next one without playing the days
        // between. The game learns of it when SkipTo makes it ask for the player's state.
        game.Server.Act(turn => turn.Player.PremiumCalendars[0].Claimed = 6);
        game.SkipTo(game.Server.Act(turn => turn.EndOfDay), secondsBefore: 2);
        // Four seconds carry the game past the end of the day, which was two seconds away, so that
        // a new gift is due.
        game.Advance(4);
        int before = game.Energy;
        TapDay(7);
        game.CollectFor(25);

        Assert.Equal((null, null, false), (game.Top, game.TryFind("Button_premium_calendar_1"), game.IsLocked));
        Assert.InRange(game.Energy, before + 170, before + 180);
        // The energy read just before day 7 still equals that at the start, so the gain checked
        // above comes after that moment.
        Assert.Equal(energy, before);

        void TapDay(int day)
        {
            game.Tap($"Day{day}");
            game.Advance(0.5);
        }

        IEnumerable<string> Toast() =>
            game.Asset<Game.Ui.NotificationControllerLocator>("NotificationControllerLocator").ObjectHeld!.Object.Words();
    }

    [Fact]
    public void OneThatIsPaidLaterShowsItsFirstDayOnTheIcon()
    {
        using var game = new LiveOpsGame(EventKind.PremiumCalendar);
        game.Tap("Button_premium_calendar_1");
        game.Advance(1.5);
        game.Tap("Buy");
        game.AnswerStore("StorePayLater");
        game.ClosePurchaseResult();
        game.Tap("CloseButton");
        // The deferred payment gets 70 seconds to come through while the calendar is closed; the
        // result is then closed without opening the calendar again.
        game.Advance(70);
        game.Raise("OnButtonClickedCornerSlot");
        game.Advance(1.5);
        game.ClosePurchaseResult();

        Assert.Equal(1, game.Asset<Game.LiveOps.PremiumCalendarConfig>("PremiumCalendarConfig1").NotificationAmount);
    }

    [Fact]
    public void AClaimedDayKeepsItsTickOnASlowLine()
    {
        using var game = new LiveOpsGame(EventKind.PremiumCalendar);
        game.Tap("Button_premium_calendar_1");
        game.Advance(1.5);
        game.Tap("Buy");
        game.AnswerStore();
        game.ClosePurchaseResult();
        game.Advance(1);
        game.Server.Api.Faults.Always = new() { DelaySeconds = 2 };
        game.Tap("Day1");
        game.Until(IsTicked);
        // 180 frames of 1/60 second make three seconds, longer than the reply's delay of two. The
        // tick is thus checked in each frame before, during and after the reply, where a flicker
        // would show.
        for (int frame = 0; frame < 180; frame++, game.Advance(1 / 60.0)) Assert.True(IsTicked(), $"Frame {frame}");

        bool IsTicked() => ((PremiumCalendarCell)game.Find("Day1")).GetRewards()[0].Tick.IsActive;
    }

    [Fact]
    public void ItsGiftsStayWhatTheyWereWhenItWasBought()
    {
        using var player = new ServerPlayer(
            new() { Level = 5, Events = [EventKind.PremiumCalendar, EventKind.PearlGame, EventKind.Arcade, EventKind.TokenWheel] });
        string offered = Gifts();
        player.Buy(4.99, "PremiumCalendar1");
        player.Clock.Now += TimeSpan.FromDays(3);
        player.Act(turn => turn.Player.Restaurant.Level = 12);
        // Neither three days nor the rise from level 5 to 12 may change the gifts. They are
        // compared as JSON, so a change in any written field counts.
        Assert.Equal(offered, Gifts());

        string Gifts() => WireJson.Write(player.Get<PremiumCalendars>("pcal", 1).PCalendarGames![0].Missions);
    }

    [Fact]
    public void GiftsThatWereNotFetchedInTimeComeAsOnePrize()
    {
        using var player = new ServerPlayer(new() { Level = 30, Events = [EventKind.PremiumCalendar] });
        var gifts = player.Get<PremiumCalendars>("pcal", 1).PCalendarGames![0].Missions!.SelectMany(day => day.Rewards!).ToList();
        player.Buy(4.99, "PremiumCalendar1");
        player.Post<PremiumCalendarClaimDTO>(Claim, 1, "");
        List<GetPendingRewardDto> waiting = [];
        for (int day = 0; day < 12; day++, player.Clock.Now += TimeSpan.FromDays(1))
        {
            waiting = player.State.PendingRewards!;
            // The claimed first day waits as one bundle. The list is read before the clock moves
            // on, so the second bundle is there from day 10, ten days after the purchase.
            Assert.Equal(day < 10 ? 1 : 2, waiting.Count);
        }
        Assert.Equal(Sum(gifts), Sum(waiting.SelectMany(bundle => bundle.Value!)));

        // Adds up the gifts by name and sorts them, so that it doesn't matter how they are split
        // over bundles or in which order they come.
        static IEnumerable<(string?, long)> Sum(IEnumerable<RewardDataObject> gifts) =>
            gifts.GroupBy(gift => gift.Name).Select(same => (same.Key, same.Sum(gift => gift.Value))).Order();
    }

    [Fact]
    public void TheServerRefusesWhatIsNotBoughtOrNotDueAndTheKindsTakeTurns()
    {
        using var player = new ServerPlayer(new() { Level = 5, Events = [EventKind.PremiumCalendar] });
        Assert.False(Claims());
        player.Buy(4.99, "PremiumCalendar1");
        // The tuple is evaluated from left to right: the first claim of the day succeeds and the
        // second is refused.
        Assert.Equal((true, false), (Claims(), Claims()));

        player.Clock.Now += TimeSpan.FromDays(9);
        Assert.Equal(
            [(1, 2), (2, 1)], player.Get<PremiumCalendars>("pcal", 1).PCalendarGames!.Select(kind => (kind.GameType, kind.Status)));
        // Nine days after the purchase a claim still succeeds, although the second kind is already
        // listed; twelve days later it is refused.
        Assert.True(Claims());

        player.Clock.Now += TimeSpan.FromDays(12);
        Assert.False(Claims());

        bool Claims() => player.Post<PremiumCalendarClaimDTO>(Claim, 1, "").IsSuccess;
    }
}
