using Bistro.GameServer.Players;
using Bistro.Wire;

namespace Bistro.GameServer.Rewards;

public sealed class AbsenceRecord
{
    /// <summary>On which the player last spun. Null in a save that is older than this.</summary>
    public int? LastDay { get; set; }

    /// <summary>He has his present, and hasn't spun since.</summary>
    public bool IsWelcomed { get; set; }

    /// <summary>The ids of rewards that wait without the game knowing of them.</summary>
    public List<string> Later { get; set; } = [];

    /// <summary>Until it is told of the next.</summary>
    public int SpinsLeft { get; set; }
}

/// <summary>
/// Who starts the game wants to spin: a tournament's result comes while he plays. Who was away for some days finds a present, and of
/// what else waits for him, all that opens a chest, a game or a booster comes later too, one after the other.
/// </summary>
public static class WelcomeBack
{
    private const int ShortestAbsence = 3, SpinsBetween = 5;

    /// <summary>What he has paid for comes at once. It only waits because the game was ended in the middle.</summary>
    private static readonly Trigger[] Deliveries =
    [
        Trigger.IAP, Trigger.CoinShopIAP, Trigger.PiggyBank, Trigger.LadderStep, Trigger.LadderMilestone, Trigger.PurchasedDailySpin,
        Trigger.PurchasedClaim, Trigger.PartyGame, Trigger.Merchant,
    ];

    /// <summary>Also paid for, but he has to open what lies in it: of all that waits it comes first.</summary>
    private static readonly Trigger[] Remainders =
    [
        Trigger.PremiumCalendar, Trigger.PurchasedPassMilestone, Trigger.PurchasedMission, Trigger.AchievementColumnReward,
        Trigger.GoldenPassRemainder, Trigger.ProgressPackRemainder, Trigger.MultipackRemainder, Trigger.PurchaseRemainder,
    ];

    public static void Register(Rulebook rules)
    {
        // By then all has come that a start brings, and the first reply isn't written.
        rules.OnQuietMoment += Greet;
        rules.OnSpin += (turn, _, _) => Spin(turn);
    }

    /// <summary>1 for who comes every day.</summary>
    public static int DaysAway(Turn turn) => turn.Today - (LastDayOf(turn.Player) ?? turn.Today);

    internal static int? LastDayOf(PlayerRecord player) => player.Absence.LastDay ?? player.RewardCalendar.LastDay;

    public static bool IsDue(Turn turn) => turn.World.Scenario.HasWholeCalendar && DaysAway(turn) >= ShortestAbsence;

    /// <summary>The next tournament has begun for him. Its own popups come first, and the old result with his next spin.</summary>
    public static void HurryResult(Turn turn)
    {
        var record = turn.Player.Absence;
        if (turn.Player.Rewards.Pending.Find(bundle => IsResult(bundle) && record.Later.Contains(bundle.Id!)) is not { } result) return;
        record.Later.Remove(result.Id!);
        record.Later.Insert(0, result.Id!);
        record.SpinsLeft = 1;
    }

    /// <summary>Whether a reward of that kind waits without the game knowing of it.</summary>
    public static bool Withholds(Turn turn, Trigger trigger) => turn.Player.Rewards.Pending.Exists(bundle =>
        bundle.RewardTrigger == (int)trigger && turn.Player.Absence.Later.Contains(bundle.Id!));

    private static void Greet(Turn turn)
    {
        if (turn.Player.Profile.IsPlaying || !turn.World.Scenario.HasWholeCalendar) return;
        var (record, isBack) = (turn.Player.Absence, IsDue(turn));
        if (isBack && !record.IsWelcomed)
            PendingRewards.Grant(turn, Trigger.AntiChurnReward, new("energy", 25), Prizes.Coins(turn, spins: 10));
        record.IsWelcomed = isBack;
        // Who spins only a little each time gets there too.
        if (record.Later.Count == 0) record.SpinsLeft = SpinsBetween;
        record.Later = [.. turn.Player.Rewards.Pending.Where(CanWait)
            .OrderByDescending(IsPaid).ThenBy(bundle => bundle.RewardTrigger).Select(bundle => bundle.Id!)];

        // A tournament's result doesn't, once that of the next one would replace it.
        bool CanWait(RewardData bundle) => CanSpin(turn) && (IsResult(bundle)
            ? turn.Player.Tournament.Points == 0
            : record.Later.Contains(bundle.Id!) || (isBack && TakesTime(bundle)));
    }

    private static bool IsResult(RewardData bundle) => bundle.RewardTrigger == (int)Trigger.TournamentEndReward;

    private static bool IsPaid(RewardData bundle) => Remainders.Contains((Trigger)bundle.RewardTrigger!);

    private static bool TakesTime(RewardData bundle) => Triggers.ComeAnyTime(bundle.RewardTrigger)
        && !bundle.ContainedRewards.TrueForAll(Prizes.IsAmount) && !Deliveries.Contains((Trigger)bundle.RewardTrigger!);

    /// <summary>If not, nothing waits for his next spins: much of it is energy.</summary>
    private static bool CanSpin(Turn turn) => turn.Player.Wallet.Energy >= turn.Player.Bets.Last;

    private static void Spin(Turn turn)
    {
        var record = turn.Player.Absence;
        (record.LastDay, record.IsWelcomed) = (turn.Today, false);
        if (!CanSpin(turn)) record.Later.Clear();
        // A raid brings enough popups of its own.
        if (record.Later.Count == 0 || --record.SpinsLeft > 0 || Raids.Raid.IsRunning(turn)) return;
        record.Later.RemoveAt(0);
        record.SpinsLeft = SpinsBetween;
    }
}
