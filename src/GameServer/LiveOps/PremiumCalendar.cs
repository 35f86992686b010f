using Bistro.GameServer.Calendar;
using Bistro.GameServer.MiniGames;
using Bistro.GameServer.Rewards;
using Bistro.GameServer.Shop;
using Bistro.Wire;

namespace Bistro.GameServer.LiveOps;

/// <summary>A premium calendar that the player has bought.</summary>
public sealed class BoughtCalendar
{
    public required ScheduledEvent Run { get; set; }
    public int Claimed { get; set; }
    public long NextDayAt { get; set; }
    public long EndsAt { get; set; }
}

/// <summary>The rules of the premium calendar, which is sold in two kinds. A buyer can claim a gift on each of seven days.</summary>
public static class PremiumCalendar
{
    private const int DayCount = 7, DaysToClaim = 10;

    /// <summary>
    /// Returns the gifts of the seven days. The functions "energy" and "coins" make a reward from a share of what the shop gives for the
    /// calendar's price. All shares together are 1.5.
    /// </summary>
    private delegate List<RewardDataObject>[] Gifts(int level, Func<double, RewardDataObject> energy, Func<double, RewardDataObject> coins);

    private sealed record Kind(int GameType, double Price, Gifts Days);

    private static readonly Kind[] Kinds =
    [
        new(1, 4.99, (level, energy, coins) =>
        [
            [energy(0.25), coins(0.05)], [energy(0.1), coins(0.05)],
            [energy(0.1), Boosters.Prize(BoosterKind.BetBlast)], [energy(0.1), coins(0.05)],
            [energy(0.15), coins(0.05), EagleGame.Prize(level)], [energy(0.15), coins(0.05)],
            [energy(0.35), Chest(ChestTypes.Deluxe), coins(0.1)],
        ]),
        new(2, 9.99, (level, energy, coins) =>
        [
            [energy(0.25), Chest(ChestTypes.Deluxe)], [energy(0.1), coins(0.1)],
            [energy(0.1), Boosters.Prize(BoosterKind.CardsBoom, grade: 1)], [energy(0.1), Chest(ChestTypes.Magical)],
            [energy(0.15), coins(0.1), ShellGame.Prize(level, tiersHigher: 1)],
            [energy(0.15), Boosters.Prize(BoosterKind.CoinCraze, grade: 1)],
            [energy(0.35), Chest(ChestTypes.Magical), coins(0.15)],
        ]),
    ];

    public static void Register(Rulebook rules)
    {
        rules.Event(EventKind.PremiumCalendar);
        rules.Get("pcal", 1, turn => new PremiumCalendars(DescribeAll(turn)));
        rules.Get("pcal/{gameType}", 1, (turn, gameType) => Describe(turn, TypeOf(gameType)));
        rules.Post<string>("pcal/{gameType}/claim", 1, (turn, gameType, _) => Claim(turn, TypeOf(gameType)));
        rules.OnInit += (turn, init) => init.Player.PCalendarGames = DescribeAll(turn);
        rules.OnCatchUp += PayUnclaimed;
        rules.Sell("premium_calendar", Products, Deliver);
    }

    private static RewardDataObject Chest(int type) => new("chest", type);

    private static int TypeOf(string text) => int.TryParse(text, out int type) ? type : 0;

    private static int TypeOf(ScheduledEvent run) => run.InTurn(Kinds).GameType;

    private static BoughtCalendar? InUse(Turn turn, int gameType) => turn.Player.PremiumCalendars
        .Find(bought => TypeOf(bought.Run) == gameType && bought.Claimed < DayCount && bought.EndsAt > turn.Now);

    private static bool CanBeBought(Turn turn, ScheduledEvent run) =>
        InUse(turn, TypeOf(run)) == null && !turn.Player.PremiumCalendars.Exists(bought => bought.Run.Id == run.Id);

    private static ScheduledEvent? OnOffer(Turn turn) =>
        turn.Running(EventKind.PremiumCalendar) is { } run && CanBeBought(turn, run) ? run : null;

    private static IEnumerable<Product> Products(Turn turn) => OnOffer(turn) is { } run
        ? [new(NameOf(run), NameOf(run), run.InTurn(Kinds).Price) { OfferId = run.Id, Limit = 1, EndsAt = run.EndsAt }]
        : [];

    private static string NameOf(ScheduledEvent run) => $"PremiumCalendar{TypeOf(run)}";

    /// <summary>Gives the player the calendar. False if the offer has ended or he has it already: the payment is then refunded.</summary>
    private static bool Deliver(Turn turn, Sale sale)
    {
        if (OnOffer(turn) is not { } run || run.Id != sale.Product.OfferId) return false;
        turn.Player.PremiumCalendars.RemoveAll(bought => bought.EndsAt <= turn.Now);
        turn.Player.PremiumCalendars.Add(new() { Run = run, NextDayAt = turn.Now, EndsAt = turn.World.StartOf(turn.Today + DaysToClaim) });
        return true;
    }

    private static PremiumCalendarClaimDTO Claim(Turn turn, int gameType)
    {
        if (InUse(turn, gameType) is not { } bought || turn.Now < bought.NextDayAt) return new(IsSuccess: false, States.Of(turn));
        PendingRewards.Grant(turn, Trigger.PremiumCalendar, DaysOf(bought.Run)[bought.Claimed++]);
        bought.NextDayAt = turn.EndOfDay;
        return new(IsSuccess: true, States.Of(turn));
    }

    /// <summary>Gives the player the gifts that he hasn't claimed in time, as one pending reward.</summary>
    private static void PayUnclaimed(Turn turn)
    {
        foreach (var over in turn.Player.PremiumCalendars.FindAll(bought => bought.Claimed < DayCount && bought.EndsAt <= turn.Now))
        {
            var left = Prizes.Together(DaysOf(over.Run)[over.Claimed..].SelectMany(day => day));
            over.Claimed = DayCount;
            PendingRewards.Grant(turn, Trigger.PremiumCalendar, left);
        }
    }

    /// <summary>Returns the gifts of the seven days. They never change during a run, because they depend only on it.</summary>
    private static List<RewardDataObject>[] DaysOf(ScheduledEvent run)
    {
        var kind = run.InTurn(Kinds);
        return kind.Days(run.Level, share => Catalogue.EnergyFor(run.Level, kind.Price, share),
            share => Catalogue.CoinsFor(run.Level, kind.Price, share));
    }

    private static List<PremiumCalendarConfigDTO> DescribeAll(Turn turn) =>
        [.. Kinds.Select(kind => Describe(turn, kind.GameType)).Where(calendar => calendar.Missions != null)];

    private static PremiumCalendarConfigDTO Describe(Turn turn, int gameType)
    {
        var bought = InUse(turn, gameType);
        if ((bought?.Run ?? OnOffer(turn)) is not { } run || TypeOf(run) != gameType)
        {
            bool isDone = turn.Player.PremiumCalendars.FindLast(past => TypeOf(past.Run) == gameType)?.Claimed == DayCount;
            return new() { GameType = gameType, Status = (int)(isDone ? PremiumCalendarStatus.Completed : PremiumCalendarStatus.TimeIsUp) };
        }
        return new()
        {
            LiveEventId = run.Id, GameType = gameType, EndAt = run.EndsAt,
            Status = (int)(bought == null ? PremiumCalendarStatus.NotPurchased : PremiumCalendarStatus.Purchased),
            MissionIndex = bought?.Claimed ?? 0, GameEndsAt = bought?.EndsAt ?? 0, MissionEndsAt = bought?.NextDayAt ?? 0,
            Missions = [.. DaysOf(run).Select(day => new PremiumCalendarMissionDTO(day))],
        };
    }
}
