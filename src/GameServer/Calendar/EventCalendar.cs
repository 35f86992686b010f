using Bistro.GameServer.Rewards;
using static Bistro.GameServer.Calendar.EventKind;
using OpensAt = Bistro.Wire.OpensAt;

namespace Bistro.GameServer.Calendar;

/// <summary>
/// The calendar of all events: when each one runs, and from which level. Rows that stand together form a group, which shares a place on the
/// slot machine's page, so only one of the group runs at a time. Each group begins at a level of its own, so that no level brings two new
/// icons. The periods are chosen so that players who come only on weekends, or only every second, third or fifth day, still meet all
/// events, apart from some offers.
/// </summary>
public static class EventCalendar
{
    /// <summary>
    /// An event that lasts "Days" days. It first starts on the world's day "First", and then every "Every" days. If it runs several times
    /// in this period, the runs start three days apart.
    /// </summary>
    private sealed record Row(EventKind Kind, int FromLevel, int Days, int Every, int First = 0)
    {
        private const int Rhythm = 3;

        public int Times { get; init; } = 1;

        /// <summary>Whether the event is an offer. It begins only after the starter offer, which has the same place on screen.</summary>
        public bool IsOffer { get; init; }

        /// <summary>Returns the number of the event's latest run, counted from 0, and how many days before this day it started.</summary>
        public (int Round, int Day) RunAt(int daysSinceFirst)
        {
            var (period, day) = Math.DivRem(daysSinceFirst, Every);
            int time = Math.Min(day / Rhythm, Times - 1);
            return (period * Times + time, day - time * Rhythm);
        }
    }

    private static readonly Row[] Rows =
    [
        new(DailyAchievements, OpensAt.DailyMissions, Days: 7, Every: 7),

        new(LiveEvent, OpensAt.LiveEvent, Days: 2, Every: 2),

        // One of the games with tokens always runs, because other events give these tokens as rewards and ask for them in missions.
        new(PearlGame, OpensAt.TokenGame, Days: 2, Every: 11),
        new(TokenWheel, OpensAt.TokenGame, Days: 2, Every: 11, First: 2),
        new(TreasureGame, OpensAt.TokenGame, Days: 2, Every: 11, First: 4),
        new(Trail, OpensAt.Trail, Days: 2, Every: 11, First: 6),
        new(Arcade, OpensAt.TokenGame, Days: 3, Every: 11, First: 8),

        new(TimedOffers, OpensAt.Offers, Days: 1, Every: 3) { IsOffer = true },
        new(Ladder, OpensAt.Offers, Days: 1, Every: 3, First: 1) { IsOffer = true },
        new(TeamOffer, OpensAt.Offers, Days: 1, Every: 9, First: 2) { IsOffer = true },
        new(PremiumCalendar, OpensAt.Offers, Days: 1, Every: 9, First: 5) { IsOffer = true },

        new(GoldenPass, OpensAt.GoldenPass, Days: 28, Every: 28),

        new(Tournament, OpensAt.Contests, Days: 1, Every: 17) { Times = 6 },
        new(CoinRace, OpensAt.Contests, Days: 2, Every: 17, First: 1),
        new(PartyGrid, OpensAt.Contests, Days: 2, Every: 17, First: 4),
        new(ArenaOfPower, OpensAt.Contests, Days: 2, Every: 17, First: 7),
        new(CoinSlot, OpensAt.Contests, Days: 2, Every: 17, First: 10),
        new(RewardHunt, OpensAt.Contests, Days: 2, Every: 17, First: 13),

        new(MerchantMadness, OpensAt.SpecialMissions, Days: 2, Every: 19),
        new(TokensForTokens, OpensAt.SpecialMissions, Days: 2, Every: 19, First: 2),
        new(ProgressPack, OpensAt.SpecialMissions, Days: 2, Every: 19, First: 4),
        new(VillageMaster, OpensAt.SpecialMissions, Days: 1, Every: 19, First: 6),
        new(WeeklyAchievements, OpensAt.SpecialMissions, Days: 7, Every: 19, First: 7),
        new(ProgressMultipack, OpensAt.SpecialMissions, Days: 2, Every: 19, First: 14),
        new(InviteMadness, OpensAt.SpecialMissions, Days: 2, Every: 19, First: 16),

        // These events have no icon.
        new(LiveEventBlast, OpensAt.LiveEvent, Days: 1, Every: 11, First: 1),
        new(PiggyBankBlast, OpensAt.PiggyBank, Days: 1, Every: 11, First: 5),
        new(Coupon, FromLevel: 3, Days: 2, Every: 11, First: 4),
        new(TeamTournament, FromLevel: 4, Days: 3, Every: 3),

        // This event is open to everybody, because the season is shown before the player reaches the arena.
        new(ArenaSeason, FromLevel: 1, Days: 7, Every: 7),
    ];

    /// <summary>
    /// Ends the player's events that are over, the oldest first, and lets him join those that run now. Events that began and ended while he
    /// was away don't count.
    /// </summary>
    public static void Settle(Turn turn)
    {
        var joined = turn.Player.Events;
        while (joined.Where(run => run.EndsAt <= turn.Now).MinBy(run => run.EndsAt) is { } over)
        {
            joined.Remove(over);
            turn.Rules.Events.GetValueOrDefault(over.Kind)?.Ended?.Invoke(turn, over);
            GameTokens.Refund(turn, over.Kind);
        }

        // All events are joined before the first one is started, as it may ask which others are running.
        var begun = Rows.Where(row => MayJoin(turn, row)).Select(row => RunOf(turn, row)).OfType<ScheduledEvent>().ToList();
        joined.AddRange(begun);
        foreach (var run in begun)
        {
            GameTokens.GiveStartGift(turn, run.Kind);
            turn.Rules.Events[run.Kind].Started?.Invoke(turn, run);
        }
    }

    /// <summary>Counts the days from today to lastDay on which the event runs.</summary>
    public static int DaysOf(Turn turn, EventKind kind, int lastDay) => Array.Find(Rows, row => row.Kind == kind) is { } row
        && turn.HasOpened(row.FromLevel) && FirstDay(row, turn.World.Scenario) is { } first
            ? Enumerable.Range(turn.Today, lastDay - turn.Today + 1).Count(day => day >= first && row.RunAt(day - first).Day < row.Days)
            : 0;

    private static bool MayJoin(Turn turn, Row row) =>
        turn.Rules.Events.ContainsKey(row.Kind) && turn.Running(row.Kind) == null && turn.HasOpened(row.FromLevel)
        && !(row.IsOffer && turn.World.Scenario.HasWholeCalendar && Shop.TimedOffers.HasStarterPack(turn));

    private static ScheduledEvent? RunOf(Turn turn, Row row)
    {
        var world = turn.World;
        if (FirstDay(row, world.Scenario) is not { } first || turn.Today < first) return null;
        var (round, day) = row.RunAt(turn.Today - first);
        int start = turn.Today - day;
        return day < row.Days ? new(row.Kind, round, world.StartOf(start), world.StartOf(start + row.Days), turn.Level) : null;
    }

    /// <summary>The world's day on which the event first starts; null for never. A scenario's events start on the scenario's day.</summary>
    private static int? FirstDay(Row row, Scenario scenario)
    {
        if (scenario.HasWholeCalendar) return row.First;
        return scenario.Events.Contains(row.Kind) ? scenario.Days % row.Every : null;
    }
}
