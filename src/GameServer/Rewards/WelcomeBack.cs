using Bistro.GameServer.Players;
using Bistro.Wire;

namespace Bistro.GameServer.Rewards;

public sealed class AbsenceRecord
{
    /// <summary>The day on which the player last spun. Null in saves from before this was added.</summary>
    public int? LastDay { get; set; }

    /// <summary>Whether the player has got the present for his return and hasn't spun since.</summary>
    public bool IsWelcomed { get; set; }

    /// <summary>The ids of waiting rewards that the game learns of later, while the player spins.</summary>
    public List<string> Later { get; set; } = [];

    /// <summary>How many more spins the player makes before the game is told of the next waiting reward.</summary>
    public int SpinsLeft { get; set; }
}

/// <summary>
/// Players who start the game want to spin, so some rewards come only while they play. These are a tournament's result and, after some days
/// without playing, everything that opens a chest, a game or a booster. After such an absence, there is also a present.
/// </summary>
public static class WelcomeBack
{
    private const int ShortestAbsence = 3, SpinsBetween = 5;

    /// <summary>The triggers of bought rewards that the player gets at once, even on his return after a pause.</summary>
    private static readonly Trigger[] Deliveries =
    [
        Trigger.IAP, Trigger.CoinShopIAP, Trigger.PiggyBank, Trigger.LadderStep, Trigger.LadderMilestone, Trigger.PurchasedDailySpin,
        Trigger.PurchasedClaim, Trigger.PartyGame, Trigger.Merchant,
    ];

    /// <summary>
    /// The triggers of other rewards that the player has paid for. If they contain something to open, such as a chest, he gets them later,
    /// but before unpaid ones.
    /// </summary>
    private static readonly Trigger[] Remainders =
    [
        Trigger.PremiumCalendar, Trigger.PurchasedPassMilestone, Trigger.PurchasedMission, Trigger.AchievementColumnReward,
        Trigger.GoldenPassRemainder, Trigger.ProgressPackRemainder, Trigger.MultipackRemainder, Trigger.PurchaseRemainder,
    ];

    public static void Register(Rulebook rules)
    {
        // At this moment, all rewards of the start have been granted, and the first reply isn't written yet.
        rules.OnQuietMoment += Greet;
        rules.OnSpin += (turn, _, _) => Spin(turn);
    }

    /// <summary>How many days ago the player last spun: 0 after his first spin of the day. Before it, 1 if he comes every day.</summary>
    public static int DaysAway(Turn turn) => turn.Today - (LastDayOf(turn.Player) ?? turn.Today);

    internal static int? LastDayOf(PlayerRecord player) => player.Absence.LastDay ?? player.RewardCalendar.LastDay;

    public static bool IsDue(Turn turn) => turn.World.Scenario.HasWholeCalendar && DaysAway(turn) >= ShortestAbsence;

    /// <summary>Shows the result of an old tournament at the next spin. Called when the player wins points in a new tournament.</summary>
    public static void HurryResult(Turn turn)
    {
        var record = turn.Player.Absence;
        if (turn.Player.Rewards.Pending.Find(bundle => IsResult(bundle) && record.Later.Contains(bundle.Id!)) is not { } result) return;
        record.Later.Remove(result.Id!);
        record.Later.Insert(0, result.Id!);
        record.SpinsLeft = 1;
    }

    /// <summary>Whether there is a waiting reward with this trigger that the game isn't told of yet.</summary>
    public static bool Withholds(Turn turn, Trigger trigger) => turn.Player.Rewards.Pending.Exists(bundle =>
        bundle.RewardTrigger == (int)trigger && turn.Player.Absence.Later.Contains(bundle.Id!));

    private static void Greet(Turn turn)
    {
        if (turn.Player.Profile.IsPlaying || !turn.World.Scenario.HasWholeCalendar) return;
        var (record, isBack) = (turn.Player.Absence, IsDue(turn));
        if (isBack && !record.IsWelcomed)
            PendingRewards.Grant(turn, Trigger.AntiChurnReward, new("energy", 25), Prizes.Coins(turn, spins: 10));
        record.IsWelcomed = isBack;
        // While rewards are left, the count goes on, so that players who spin little get them, too.
        if (record.Later.Count == 0) record.SpinsLeft = SpinsBetween;
        record.Later = [.. turn.Player.Rewards.Pending.Where(CanWait)
            .OrderByDescending(IsPaid).ThenBy(bundle => bundle.RewardTrigger).Select(bundle => bundle.Id!)];

        // A tournament's result can't wait if the result of the next one would replace it.
        bool CanWait(RewardData bundle) => CanSpin(turn) && (IsResult(bundle)
            ? turn.Player.Tournament.Points == 0
            : record.Later.Contains(bundle.Id!) || (isBack && TakesTime(bundle)));
    }

    private static bool IsResult(RewardData bundle) => bundle.RewardTrigger == (int)Trigger.TournamentEndReward;

    private static bool IsPaid(RewardData bundle) => Remainders.Contains((Trigger)bundle.RewardTrigger!);

    private static bool TakesTime(RewardData bundle) => Triggers.ComeAnyTime(bundle.RewardTrigger)
        && !bundle.ContainedRewards.TrueForAll(Prizes.IsAmount) && !Deliveries.Contains((Trigger)bundle.RewardTrigger!);

    /// <summary>Whether the player has energy for a spin. If not, all rewards come at once, as many of them hold energy.</summary>
    private static bool CanSpin(Turn turn) => turn.Player.Wallet.Energy >= turn.Player.Bets.Last;

    private static void Spin(Turn turn)
    {
        var record = turn.Player.Absence;
        (record.LastDay, record.IsWelcomed) = (turn.Today, false);
        if (!CanSpin(turn)) record.Later.Clear();
        // A raid already opens enough popups.
        if (record.Later.Count == 0 || --record.SpinsLeft > 0 || Raids.Raid.IsRunning(turn)) return;
        record.Later.RemoveAt(0);
        record.SpinsLeft = SpinsBetween;
    }
}
