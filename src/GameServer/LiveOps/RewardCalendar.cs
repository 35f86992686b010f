using Bistro.GameServer.MiniGames;
using Bistro.GameServer.Rewards;
using Bistro.Wire;
using Trigger = Bistro.Wire.EnumVariablesRewardTriggers.Enums;

namespace Bistro.GameServer.LiveOps;

/// <summary>As they stood after the last claim.</summary>
public sealed class RewardCalendarRecord
{
    public int? LastDay { get; set; }
    public int Streak { get; set; }
    public int Progress { get; set; }

    /// <summary>The gifts that the game shows, and so those that are paid, whatever level and day have come since.</summary>
    public List<CalendarRewardsV4Dto>? Offered { get; set; }
}

/// <summary>A gift for every day. A missed day starts the streak of seven anew, but not the way to the four milestones.</summary>
public static class RewardCalendar
{
    public const int FromLevel = 2;

    private const int StreakDays = 7, ProgressDays = 30;

    public static void Offer(Rulebook rules)
    {
        rules.Get(
            "calendar", 2, turn => new GetCalendarResponseV4Dto(Streak(turn), Progress(turn), CanClaim(turn), turn.Now, turn.EndOfDay));
        rules.Get("calendar/claim", 4, Claim);
        rules.OnInit += (turn, init) =>
        {
            init.Config.Calendar = new(turn.Player.RewardCalendar.Offered = Days(turn));
            init.Player.Calendar = new(Streak(turn), Progress(turn), CanClaim(turn), turn.EndOfDay, turn.EndOfDay);
        };
    }

    /// <summary>Like the events, the calendar doesn't come forward in a scenario that names what runs.</summary>
    public static bool GreetsAtLogin(Turn turn) => turn.World.Scenario.HasWholeCalendar && CanClaim(turn);

    private static bool CanClaim(Turn turn) => turn.Player.RewardCalendar.LastDay != turn.Today;

    private static int Streak(Turn turn)
    {
        var record = turn.Player.RewardCalendar;
        return !CanClaim(turn) ? record.Streak : record.LastDay == turn.Today - 1 ? record.Streak % StreakDays : 0;
    }

    private static int Progress(Turn turn) =>
        CanClaim(turn) ? turn.Player.RewardCalendar.Progress % ProgressDays : turn.Player.RewardCalendar.Progress;

    private static List<CalendarRewardsV4Dto> Days(Turn turn) =>
    [
        new(1, [Prizes.Coins(turn, spins: 5)]),
        new(2, [GameTokens.OfRunningGame(turn, energy: 10)]),
        new(3, [ShellGame.Prize(turn)]),
        new(4, [new("chest", ChestTypes.CardPackOfTheSeason(turn))]),
        new(5, [GameTokens.OfRunningGame(turn, energy: 20, place: 1)]),
        new(6, [Boosters.Prize(BoosterKind.CoinCraze)]),
        new(7, [new("energy", 40), new("chest", ChestTypes.Deluxe), EagleGame.Prize(turn)]),

        new(8, [new("energy", 30), Prizes.Coins(turn, spins: 20)]),
        new(15, [new("energy", 60), new("chest", ChestTypes.Deluxe), Boosters.Prize(BoosterKind.VillageMania)]),
        new(22, [new("energy", 100), Prizes.Coins(turn, spins: 60), Boosters.Prize(BoosterKind.UltraAttack, grade: 1)]),
        new(30, [new("energy", 200), new("chest", ChestTypes.Magical), Prizes.Coins(turn, spins: 120)]),
    ];

    private static ClaimV4ResponseDto Claim(Turn turn)
    {
        if (turn.Level < FromLevel || !CanClaim(turn)) return new() { CurrentProgress = Progress(turn), State = States.Of(turn) };
        var days = turn.Player.RewardCalendar.Offered ?? Days(turn);
        var record = turn.Player.RewardCalendar =
            new() { LastDay = turn.Today, Streak = Streak(turn) + 1, Progress = Progress(turn) + 1, Offered = days };
        var (gift, milestone) = (days[record.Streak - 1], days.Skip(StreakDays).FirstOrDefault(day => day.Day == record.Progress));
        PendingRewards.Grant(turn, Trigger.Calendar, gift.Rewards!);
        if (milestone != null) PendingRewards.Grant(turn, Trigger.Calendar, milestone.Rewards!);
        turn.Rules.OnDailyGift?.Invoke(turn);
        return new()
        {
            IsSuccess = true, CurrentProgress = record.Progress, StreakReward = gift, IsProgressClaimed = milestone != null,
            ProgressReward = milestone, State = States.Of(turn),
        };
    }
}
