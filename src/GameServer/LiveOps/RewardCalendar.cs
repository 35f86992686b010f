using Bistro.GameServer.MiniGames;
using Bistro.GameServer.Rewards;
using Bistro.Wire;

namespace Bistro.GameServer.LiveOps;

/// <summary>The player's reward calendar, as it was after his last claim.</summary>
public sealed class RewardCalendarRecord
{
    public int? LastDay { get; set; }
    public int Streak { get; set; }
    public int Progress { get; set; }

    /// <summary>The gifts that the game shows. The player gets exactly these, even if a new level or day has come since.</summary>
    public List<CalendarRewardsV4Dto>? Offered { get; set; }

    /// <summary>The day whose gift the game's calendar shows, as a day of the world. Null before the first time.</summary>
    public int? ShownDay { get; set; }
}

/// <summary>The rules of the reward calendar, with a gift for every day. After a missed day, the seven gifts begin anew.</summary>
public static class RewardCalendar
{
    private const int StreakDays = 7, ProgressDays = 30;

    public static void Register(Rulebook rules)
    {
        rules.Get("calendar", 2, turn =>
        {
            var (streak, progress, canClaim) = Show(turn);
            return new GetCalendarResponseV4Dto(
                streak, progress, canClaim, turn.Now, turn.EndOfDay, turn.Player.RewardCalendar.Offered);
        });
        rules.Get("calendar/claim", 4, Claim);
        rules.OnInit += (turn, init) =>
        {
            var (streak, progress, canClaim) = Show(turn);
            init.Config.Calendar = new(turn.Player.RewardCalendar.Offered);
            init.Player.Calendar = new(streak, progress, canClaim, turn.EndOfDay, turn.EndOfDay);
        };
    }

    /// <summary>Whether the reward calendar opens by itself after the login, because the player can claim a gift.</summary>
    public static bool GreetsAtLogin(Turn turn) => turn.World.Scenario.HasWholeCalendar && CanClaim(turn);

    private static bool CanClaim(Turn turn) => turn.Player.RewardCalendar.LastDay != turn.Today;

    private static (int Streak, int Progress, bool CanClaim) Show(Turn turn)
    {
        var record = turn.Player.RewardCalendar;
        (record.ShownDay, record.Offered) = (turn.Today, Days(turn));
        return StandingOn(turn.Today, record);
    }

    private static (int Streak, int Progress, bool CanClaim) StandingOn(int day, RewardCalendarRecord record) => record.LastDay == day
        ? (record.Streak, record.Progress, false)
        : (record.LastDay == day - 1 ? record.Streak % StreakDays : 0, record.Progress % ProgressDays, true);

    private static List<CalendarRewardsV4Dto> Days(Turn turn) =>
    [
        // A new player gets this list on level 1, and sees it when he comes out of the tutorial.
        new(1, [Prizes.Coins(Math.Max(turn.Level, OpensAt.RewardCalendar), spins: 5)]),
        new(2, [new("energy", 10)]),
        new(3, [ShellGame.Prize(turn)]),
        new(4, [new("chest", ChestTypes.CardPackOfTheSeason(turn))]),
        new(5, [new("energy", 20)]),
        new(6, [Boosters.Prize(BoosterKind.CoinCraze)]),
        new(7, [new("energy", 40), new("chest", ChestTypes.Deluxe), EagleGame.Prize(turn)]),

        new(8, [new("energy", 30), Prizes.Coins(turn, spins: 20)]),
        new(15, [new("energy", 60), new("chest", ChestTypes.Deluxe), Boosters.Prize(BoosterKind.VillageMania)]),
        new(22, [new("energy", 100), Prizes.Coins(turn, spins: 60), Boosters.Prize(BoosterKind.UltraAttack, grade: 1)]),
        new(30, [new("energy", 200), new("chest", ChestTypes.Magical), Prizes.Coins(turn, spins: 120)]),
    ];

    /// <summary>Gives the player the gift of the day that the game shows. Shortly after midnight, it may be the day before.</summary>
    private static ClaimV4ResponseDto Claim(Turn turn)
    {
        var record = turn.Player.RewardCalendar;
        int day = record.ShownDay > (record.LastDay ?? -1) ? record.ShownDay.Value : turn.Today;
        var (streak, progress, canClaim) = StandingOn(day, record);
        if (turn.Level < OpensAt.RewardCalendar || !canClaim) return new() { CurrentProgress = progress, State = States.Of(turn) };
        var days = record.Offered ?? Days(turn);
        (record.LastDay, record.Streak, record.Progress) = (day, streak + 1, progress + 1);
        var (gift, milestone) = (days[record.Streak - 1], days.Skip(StreakDays).FirstOrDefault(date => date.Day == record.Progress));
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
