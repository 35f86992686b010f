using Bistro.GameServer.Rewards;
using static Bistro.GameServer.Calendar.EventKind;
using OpensAt = Bistro.Wire.OpensAt;

namespace Bistro.GameServer.Calendar;

/// <summary>
/// What runs when, and from which level. Rows that stand together share a place on the slot screen, and so take turns: of a group
/// never more than one runs. Each group begins on a level of its own, so that no level brings two new icons.
/// What runs for a day or two has no period of whole weeks or of a multiple of five days, and one of a single day no even one: who plays
/// on weekends only, every other or every fifth day, shall meet all of it in time. Offers aside, nor has it one of a multiple of three days.
/// </summary>
public static class EventCalendar
{
    /// <summary>
    /// Runs for "Days" days, first on the world's day "First", and again "Every" days after each start. What comes several times in
    /// that period comes every third day of it.
    /// </summary>
    private sealed record Row(EventKind Kind, int FromLevel, int Days, int Every, int First = 0)
    {
        private const int Rhythm = 3;

        public int Times { get; init; } = 1;

        /// <summary>Waits until the player's starter pack, which has the same place, is gone.</summary>
        public bool IsOffer { get; init; }

        /// <summary>Which run began last on that many days after the first, and how many days ago.</summary>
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

        // One game with tokens runs at any time: other events give its tokens as prizes and ask for them in their missions.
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

        // These have no icon of their own.
        new(LiveEventBlast, OpensAt.LiveEvent, Days: 1, Every: 11, First: 1),
        new(PiggyBankBlast, OpensAt.PiggyBank, Days: 1, Every: 11, First: 5),
        new(Coupon, FromLevel: 3, Days: 2, Every: 11, First: 4),
        new(TeamTournament, FromLevel: 4, Days: 3, Every: 3),

        // Open to all, because the season is shown before the arena is reached.
        new(ArenaSeason, FromLevel: 1, Days: 7, Every: 7),
    ];

    /// <summary>
    /// Ends the player's events that are over, oldest first, and lets him join those that run.
    /// One that came and went while he was away never touches him.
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

        // All are joined before the first starts, since it may ask what else runs.
        var begun = Rows.Where(row => MayJoin(turn, row)).Select(row => RunOf(turn, row)).OfType<ScheduledEvent>().ToList();
        joined.AddRange(begun);
        foreach (var run in begun)
        {
            GameTokens.GiveStartGift(turn, run.Kind);
            turn.Rules.Events[run.Kind].Started?.Invoke(turn, run);
        }
    }

    /// <summary>On how many days the event runs, from today to that day.</summary>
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

    /// <summary>An event that a scenario names is moved so that it begins on the scenario's day.</summary>
    private static int? FirstDay(Row row, Scenario scenario)
    {
        if (scenario.HasWholeCalendar) return row.First;
        return scenario.Events.Contains(row.Kind) ? scenario.Days % row.Every : null;
    }
}
