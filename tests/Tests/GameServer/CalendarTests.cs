using Bistro.GameServer;
using Bistro.GameServer.Calendar;
using Bistro.GameServer.Rewards;
using Bistro.GameServer.World;
using static Bistro.GameServer.Calendar.EventKind;
using OpensAt = Bistro.Wire.OpensAt;

namespace Bistro.Tests.GameServer;

public class CalendarTests
{
    private const string Digits = "0123456789";

    private readonly List<string> heard = [];

    /// <summary>
    /// Creates a player on a server that has nothing but the calendar of events, and notes when each event begins and ends.
    /// </summary>
    private ServerPlayer Player(Scenario scenario, string? folder = null) => new(scenario, folder, rules: new([Listen]));

    private void Listen(Rulebook rules)
    {
        foreach (var kind in Enum.GetValues<EventKind>())
            rules.Event(kind, (_, run) => heard.Add($"+{run.Kind}{run.Round}"), (_, run) => heard.Add($"-{run.Kind}{run.Round}"));
    }

    [Fact]
    public void EventsThatShareAPlaceTakeTurns_AndAllAreMetWithinThreeWeeks()
    {
        EventKind[][] places =
        [
            [TimedOffers, Ladder, TeamOffer, PremiumCalendar], [PearlGame, TokenWheel, TreasureGame, Trail, Arcade],
            [Tournament, CoinRace, PartyGrid, ArenaOfPower, CoinSlot, RewardHunt],
            [MerchantMadness, TokensForTokens, ProgressPack, VillageMaster, WeeklyAchievements, ProgressMultipack, InviteMadness],
        ];
        using var player = Player(Scenario.Real with { Level = OpensAt.PiggyBank });

        // In 190 days, each of these groups comes round at least ten times.
        for (int day = 0; day < 190; day++, player.Clock.Now += TimeSpan.FromDays(1))
        {
            var running = player.Act(turn => turn.Player.Events);
            Assert.All(places, place => Assert.True(running.Count(run => place.Contains(run.Kind)) <= 1, $"Day {day}"));
            Assert.Single(running, run => places[1].Contains(run.Kind));
            if (day != 20) continue;
            Assert.All(Enum.GetValues<EventKind>(), kind => Assert.Contains(heard, begun => begun.TrimEnd([.. Digits]) == $"+{kind}"));
        }
        Assert.Distinct(heard);
    }

    /// <summary>
    /// Players who come only at weekends, or only every second, third or fifth day, must still meet every kind of event. Only those of
    /// every third day may miss some offers.
    /// </summary>
    [Fact]
    public void WhoPlaysOnlyOnWeekendsOrEverySecondThirdOrFifthDayMeetsAllEventsButSomeOffers()
    {
        using var player = Player(Scenario.Real with { Level = 15 });
        var days = new List<EventKind[]>();
        for (; days.Count < 140; player.Clock.Now += TimeSpan.FromDays(1))
            days.Add(player.Act(turn => turn.Player.Events.Select(run => run.Kind).ToArray()));
        foreach (var (period, played) in new[] { (7, 2), (2, 1), (3, 1), (5, 1) })
        {
            for (int first = 0; first < period; first++)
            {
                var met = days.Where((_, day) => (day + first) % period < played).SelectMany(kinds => kinds);
                EventKind[] offers = period == 3 ? [TimedOffers, Ladder, TeamOffer, PremiumCalendar] : [];
                Assert.Empty(Enum.GetValues<EventKind>().Except(met).Except(offers));
            }
        }
    }

    [Fact]
    public void AnEventEndsOnceWithItsRefundWhateverTheClockDoes()
    {
        using var player = Player(new() { Events = [TreasureGame] });
        player.Act(turn => Prizes.Credit(turn, default, GameTokens.OfRunningGame(turn, energy: 20)));
        Assert.Equal(10 + 10, player.State.Wallet!.EgyptKey);

        foreach (int days in new[] { 2, -2, 2, -1, 1 })
        {
            player.Clock.Now += TimeSpan.FromDays(days);
            var state = player.State;
            var refund = Assert.Single(state.PendingRewards!);
            Assert.Equal(0, state.Wallet!.EgyptKey);
            Assert.Equal((52, "energy", 40), (refund.RewardTrigger, refund.Value[0].Name, refund.Value[0].Value));
        }
        Assert.Equal("energy", player.Act(turn => GameTokens.OfRunningGame(turn, 20)).Name);
        Assert.Equal(["+TreasureGame0", "-TreasureGame0"], heard);

        player.Clock.Now += TimeSpan.FromDays(361);
        Assert.Single(player.Act(turn => turn.Player.Events));
        Assert.Equal(["+TreasureGame33"], heard[2..]);
    }

    [Fact]
    public void TokensAreSpentOnlyWhileTheirGameRuns_AndChestsHoldThemUnlessBought()
    {
        using var player = new ServerPlayer(new() { Level = 11, Events = [Trail] },
            rules: new([Listen, Chests.Register, Bistro.GameServer.Cards.CardCollections.Register]));
        player.Act(turn =>
        {
            turn.Player.Wallet.Trident = 1;
            Assert.False(GameTokens.TrySpend(turn, PearlGame) || GameTokens.TrySpend(turn, Trail, 21)
                || GameTokens.TrySpend(turn, Trail, -1));
            Assert.True(GameTokens.TrySpend(turn, Trail, 20));
            Chests.Give(turn, ChestTypes.Deluxe, default);
            Chests.Give(turn, ChestTypes.Deluxe, Bistro.Wire.Trigger.CoinShopIAP);
        });
        foreach (var chest in player.State.PendingChests!)
            player.Get<Bistro.Wire.ChestOpenResultV1Dto>($"pending-chests/{chest.Id}/open", 1);
        Assert.Equal((1, 2), (player.State.Wallet!.Trident, player.State.Wallet.TrailItem));
    }

    [Fact]
    public void ANewLevelOpensItsEventsAtOnce()
    {
        using var player = Player(Scenario.Real with { Level = 10, Days = 6 });
        Assert.Null(player.Act(turn => turn.Running(Trail)));
        player.Act(turn =>
        {
            Restaurants.LevelUp(turn);
            Assert.Equal((6, 11, turn.EndOfDay + Millis.Day), (turn.Today, turn.Running(Trail)!.Level, turn.Running(Trail)!.EndsAt));
        });
    }

    [Fact]
    public void TimeGoesOnBehindAClockThatWasSetBackAndGainsNothingWhenItIsPutRight()
    {
        const long start = 100 * Millis.Day;
        var clock = WorldClock.StartingAt(start);
        Assert.Equal(start, clock.Advance(start - Millis.Day, 0));
        Assert.Equal(start + Millis.Hour, clock.Advance(start - Millis.Day + Millis.Hour, 0));
        Assert.Equal(start + Millis.Hour, clock.Advance(start + Millis.Hour - Millis.Second, 0));
        Assert.Equal(start + 2 * Millis.Hour, clock.Advance(start + 2 * Millis.Hour, 0));
    }

    [Theory]
    [InlineData(10 * Millis.Minute)]
    [InlineData(36 * Millis.Hour)]
    public void AWorldThatIsAheadGetsNoFurtherAheadHoweverTheClockIsSet(long ahead)
    {
        const long start = 100 * Millis.Day;
        var clock = WorldClock.StartingAt(start);
        clock.Advance(start + ahead, 0);
        clock.Advance(start, 0);
        for (int i = 0; i < 5; i++)
        {
            clock.Advance(start - Millis.Day, 0);
            Assert.Equal(start + ahead, clock.Advance(start, 0));
        }
        Assert.Equal(start + ahead + Millis.Minute, clock.Advance(start + Millis.Minute, 0));
        Assert.Equal(start + ahead + Millis.Hour, clock.Advance(start + ahead + Millis.Hour, 0));
    }

    [Theory]
    [InlineData(30, 12)]
    [InlineData(30, 24)]
    [InlineData(30, 72)]
    [InlineData(30, 24 * 24)]
    [InlineData(1, 20)]
    public void AClockThatWasAheadOnceCostsNobodyHisDays(int daysAhead, int hoursBetweenStarts)
    {
        const long start = 100 * Millis.Day;
        var clock = WorldClock.StartingAt(start);
        clock.Advance(start + daysAhead * Millis.Day, 0);
        for (long passed = 0; passed <= 60 * Millis.Day; passed += hoursBetweenStarts * Millis.Hour)
            Assert.Equal(start + daysAhead * Millis.Day + passed, clock.Advance(start + passed, 0));
    }

    [Fact]
    public void ASavedWorldStaysAheadAndItsPlayerGetsNoSecondHeadStart()
    {
        string folder = Directory.CreateTempSubdirectory().FullName;
        foreach (var scenario in new Scenario[] { new() { Level = 12, Days = 3 }, new() { Level = 30 } })
        {
            using var player = Player(scenario, folder);
            Assert.Equal((3, 12), player.Act(turn => (turn.Today, turn.Level)));
        }
        Directory.Delete(folder, recursive: true);
    }
}
