using Bistro.GameServer.Rewards;
using static Bistro.GameServer.Calendar.EventKind;

namespace Bistro.GameServer.Calendar;

/// <summary>What runs when, and from which level. Rows that stand together share a place on the slot screen, and so take turns.</summary>
public static class EventCalendar
{
    /// <summary>Runs for "Days" days, first on the world's day "First", and again "Every" days after each start.</summary>
    private sealed record Row(EventKind Kind, int FromLevel, int Days, int Every, int First = 0);

    private static readonly Row[] Rows =
    [
        new(LiveEvent, FromLevel: 4, Days: 2, Every: 2),

        new(CoinRace, FromLevel: 7, Days: 2, Every: 4),
        new(ArenaOfPower, FromLevel: 7, Days: 2, Every: 4, First: 2),

        new(DailyAchievements, FromLevel: 3, Days: 7, Every: 7),

        new(WeeklyAchievements, FromLevel: 4, Days: 7, Every: 7),

        new(GoldenPass, FromLevel: 5, Days: 28, Every: 28),

        new(MerchantMadness, FromLevel: 5, Days: 2, Every: 10),
        new(ProgressPack, FromLevel: 5, Days: 2, Every: 10, First: 2),
        new(TokensForTokens, FromLevel: 5, Days: 2, Every: 10, First: 4),
        new(ProgressMultipack, FromLevel: 5, Days: 2, Every: 10, First: 6),
        new(InviteMadness, FromLevel: 5, Days: 2, Every: 10, First: 8),

        new(PearlGame, FromLevel: 5, Days: 2, Every: 6),
        new(TreasureGame, FromLevel: 5, Days: 2, Every: 6, First: 2),
        new(Arcade, FromLevel: 5, Days: 2, Every: 6, First: 4),

        new(CoinSlot, FromLevel: 6, Days: 2, Every: 6),
        new(TokenWheel, FromLevel: 6, Days: 2, Every: 6, First: 2),
        new(Trail, FromLevel: 11, Days: 2, Every: 6, First: 4),

        new(PartyGrid, FromLevel: 4, Days: 2, Every: 4),
        new(RewardHunt, FromLevel: 4, Days: 2, Every: 4, First: 2),

        new(TimedOffers, FromLevel: 3, Days: 1, Every: 1),

        new(Coupon, FromLevel: 3, Days: 2, Every: 7, First: 4),

        new(PremiumCalendar, FromLevel: 5, Days: 7, Every: 7),

        new(VillageMaster, FromLevel: 4, Days: 1, Every: 7, First: 1),
        new(LiveEventBlast, FromLevel: 4, Days: 1, Every: 7, First: 3),
        new(PiggyBankBlast, FromLevel: 4, Days: 1, Every: 7, First: 5),

        new(Tournament, FromLevel: 10, Days: 1, Every: 1),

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

    private static bool MayJoin(Turn turn, Row row) =>
        turn.Level >= row.FromLevel && turn.Rules.Events.ContainsKey(row.Kind) && turn.Running(row.Kind) == null;

    private static ScheduledEvent? RunOf(Turn turn, Row row)
    {
        var world = turn.World;
        if (FirstDay(row, world.Scenario) is not { } first || turn.Today < first) return null;
        var (round, day) = Math.DivRem(turn.Today - first, row.Every);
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
