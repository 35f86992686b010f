using System.Globalization;
using Bistro.GameServer.Calendar;
using Bistro.GameServer.Opponents;
using Bistro.GameServer.Rewards;
using Bistro.GameServer.Slot;
using Bistro.Wire;
using static Bistro.Wire.PlayerContestStatus;

namespace Bistro.GameServer.Raids;

/// <summary>The player's state in a contest. The game has two contests, but never at the same time, so one record is enough.</summary>
public sealed class ContestRecord
{
    public PlayerContestStatus Status { get; set; } = Waiting;
    public int Mission { get; set; }

    /// <summary>The factor by which the usual goal of the current match is multiplied.</summary>
    public double GoalTimes { get; set; } = 1;
    public long Points { get; set; }
    public long StartedAt { get; set; }
    public long DecidedAt { get; set; }

    /// <summary>Whether the player has spun in the current match. The match begins with his first spin.</summary>
    public bool HasSpun { get; set; }

    /// <summary>The highest bet of the player's spins in the current match. It sets the goal.</summary>
    public int HighestBet { get; set; }
    public string? OpponentId { get; set; }

    /// <summary>How many coins the rival has, apart from those that the clock gives him since StartedAt.</summary>
    public long OpponentCoins { get; set; }
    public float OpponentMinutes { get; set; }
}

/// <summary>
/// The rules of the two contests. Each has five matches against a rival and the clock, with rising goals. The coin race counts all coins,
/// the arena of power those of raids. The clock leads the rival to the goal, too, but in the coin race he can also get there by spins.
/// </summary>
public static class Contests
{
    /// <summary>
    /// One of the two contests. "AmpleEnergy" says how much energy is enough, even with bad luck, for each spin that a goal is worth.
    /// </summary>
    private sealed record Kind(
        int GameType, EventKind Event, Trigger Trigger, GamePointsDto Weights, double AmpleEnergy, int[] GoalsInSpins);

    private static readonly Kind[] Kinds =
    [
        new(1, EventKind.CoinRace, Trigger.ContestReward, new(Heist: 0, Sabotage: 0, Coin: 1), AmpleEnergy: 3, [12, 18, 35, 60, 120]),
        new(2, EventKind.ArenaOfPower, Trigger.ContestReward2, new(Heist: 1, Sabotage: 1, Coin: 0), AmpleEnergy: 9, [6, 12, 28, 50, 90]),
    ];

    /// <summary>How long a rival needs to reach the goal by the clock, as a multiple of the match's time.</summary>
    private const float FastestRival = 0.75f, SlowestRival = 1.15f;

    /// <summary>In how many steps the clock leads a rival to the goal. Points that grew all the time wouldn't look won.</summary>
    private const int ClockSteps = 50;

    private static readonly int[] Minutes = [10, 15, 20, 25, 30], EnergyPrizes = [15, 30, 60, 100, 250];

    /// <summary>The lowest goal of a match, as a number of rockets that hit. It is above 1, so one rocket never wins a match.</summary>
    private const double MoreThanOneRocket = 1.25;

    public static void Register(Rulebook rules)
    {
        foreach (var kind in Kinds) rules.Event(kind.Event, ended: (turn, _) => End(turn, kind));
        rules.Get("pvp", 1, turn => new GetAllContestResponse([.. Kinds.Select(kind => Describe(turn, kind))]));
        rules.Get("pvp/{gameType}", 1, (turn, type) => KindOf(type) is { } kind ? Describe(turn, kind) : new GetContestResponse());
        rules.Post("pvp/{gameType}/start-mission", 1, (Turn turn, string type) => Start(turn, KindOf(type)));
        rules.OnInit += (turn, init) => init.Config.ContestGames = Running(turn) is { } kind ? [Describe(turn, kind)] : null;
        rules.OnState += (turn, state) => state.ContestLeadEndsAt = LeadEndsAt(turn);
        rules.OnTimePassed += Decide;
        rules.OnCount += Count;
        rules.OnSpin += (turn, _, reply) =>
        {
            if (Running(turn) is not { } kind || !turn.Player.Contest.HasSpun) return;
            Decide(turn);
            (reply.ContestGoal, reply.IsContestLost) = (GoalOf(turn, kind), turn.Player.Contest.Status == FinishedLoser);
        };
    }

    private static Kind? KindOf(string type) => Array.Find(Kinds, kind => kind.GameType.ToString(CultureInfo.InvariantCulture) == type);

    private static Kind? Running(Turn turn) => Array.Find(Kinds, kind => turn.Running(kind.Event) != null);

    private static bool IsOnLastMission(ContestRecord record) => record.Mission == Minutes.Length - 1;

    private static MissionDto MissionOf(Turn turn, Kind kind, int index)
    {
        List<RewardDataObject> prize = [new("energy", EnergyPrizes[index])];
        if (index == Minutes.Length - 1) prize.Add(new("chest", ChestTypes.Magical));
        return new(index + 1, Minutes[index], CoinsFor(turn, kind, kind.GoalsInSpins[index] * turn.Player.Contest.GoalTimes), prize);
    }

    private static long GoalOf(Turn turn, Kind kind) => MissionOf(turn, kind, turn.Player.Contest.Mission).PointGoal;

    /// <summary>Returns how many coins this number of spins wins on the level on which the player joined the contest.</summary>
    private static long CoinsFor(Turn turn, Kind kind, double spins) => Prizes.Coins(turn.Running(kind.Event)!.Level, spins).Value;

    /// <summary>
    /// Returns the factor for the usual goal of a match. It grows with the bet, because a single prize of a high bet would reach the goal,
    /// but only as far as the player's energy lasts.
    /// </summary>
    private static double GoalTimesFor(Turn turn, Kind kind, int mission, int bet, int energy)
    {
        double byBet = Math.Min(bet, energy / (kind.AmpleEnergy * kind.GoalsInSpins[mission]));
        double byRocket = MoreThanOneRocket * Sabotages.CoinsForHit(turn, bet) / CoinsFor(turn, kind, kind.GoalsInSpins[mission]);
        return Math.Max(1, Math.Max(byBet, byRocket));
    }

    /// <summary>Returns the goal that the current match gets if the player begins it with this bet.</summary>
    private static long GoalWith(Turn turn, Kind kind, int bet)
    {
        int mission = turn.Player.Contest.Mission;
        return CoinsFor(turn, kind, kind.GoalsInSpins[mission] * GoalTimesFor(turn, kind, mission, bet, turn.Player.Wallet.Energy));
    }

    private static GetAllContestResponseStart Start(Turn turn, Kind? kind)
    {
        var record = turn.Player.Contest;
        if (kind == null || kind != Running(turn) || record.Status == Playing || record.Status == FinishedWinner && IsOnLastMission(record))
            return new(false, null);

        // The game offers a prize only with the result of its match, so an older one is paid now.
        PendingRewards.PayUncollected(turn, kind.Trigger);
        int mission = record.Mission + (record.Status == FinishedWinner ? 1 : 0);
        turn.Player.Contest = new()
        {
            Status = Playing, Mission = mission,
            GoalTimes = GoalTimesFor(turn, kind, mission, turn.Player.Bets.Last, turn.Player.Wallet.Energy),
            StartedAt = turn.Now, OpponentId = Rivals.DrawNear(turn).Id,
            OpponentMinutes = Minutes[mission] * float.Lerp(FastestRival, SlowestRival, turn.Chance.NextSingle()),
        };
        return new(true, Describe(turn, kind));
    }

    private static void Count(Turn turn, PlayerAction action, long amount)
    {
        var record = turn.Player.Contest;
        if (record.Status != Playing || Running(turn) is not { } kind) return;
        if (action == PlayerAction.SpendEnergy) FollowSpin(turn, kind, bet: (int)amount);
        // What the player wins before his first spin, such as gifts, doesn't count.
        if (!record.HasSpun) return;
        record.Points += amount * action switch
        {
            PlayerAction.WinCoins => kind.Weights.Coin,
            PlayerAction.WinCoinsInHeist => kind.Weights.Heist,
            PlayerAction.WinCoinsInSabotage => kind.Weights.Sabotage,
            _ => 0,
        };
        if (record.Points > GoalOf(turn, kind)) Decide(turn, kind, FinishedWinner, turn.Now);
    }

    /// <summary>
    /// Reacts to a spin of the player. His first one begins the match, and one with a higher bet may raise the goal. At all others, the
    /// rival of a coin race may spin, too.
    /// </summary>
    private static void FollowSpin(Turn turn, Kind kind, int bet)
    {
        var record = turn.Player.Contest;
        if (bet > record.HighestBet) BeginWith(turn, kind, bet);
        else if (kind.Event == EventKind.CoinRace && turn.Chance.NextDouble() < RivalsPace(kind, record))
            record.OpponentCoins += DrawRivalsWin(turn, bet);
    }

    /// <summary>
    /// Starts the match's time and sets the goal by the bet: at the player's first spin, and again whenever a higher bet raises the goal.
    /// The rival keeps the points that he has, but the higher goal brings him no others.
    /// </summary>
    private static void BeginWith(Turn turn, Kind kind, int bet)
    {
        var record = turn.Player.Contest;
        record.HighestBet = bet;
        double times = GoalTimesFor(turn, kind, record.Mission, bet, turn.Player.Wallet.Energy + bet);
        if (record.HasSpun && times <= record.GoalTimes) return;
        record.OpponentCoins = OpponentPoints(turn, kind, turn.Now);
        (record.GoalTimes, record.StartedAt, record.HasSpun) = (times, turn.Now, true);
    }

    /// <summary>
    /// Returns how likely the rival of a coin race is to spin when the player does. Luck decides short matches, so there he spins less
    /// often. That way the player wins about six matches in seven, whatever his bet is.
    /// </summary>
    private static double RivalsPace(Kind kind, ContestRecord record)
    {
        double spinsToGoal = kind.GoalsInSpins[record.Mission] * record.GoalTimes / record.HighestBet;
        return 0.8 - 1 / Math.Sqrt(spinsToGoal);
    }

    private static long DrawRivalsWin(Turn turn, int bet)
    {
        var row = SpinTable.Draw(turn.Chance);
        return row.Outcome switch
        {
            SpinOutcome.Coin => Spins.CoinsOf(turn, row, bet),
            SpinOutcome.Heist => Heists.DrawLoot(turn.Level, turn.Chance) * bet,
            SpinOutcome.Sabotage or SpinOutcome.MegaSabotage => Sabotages.CoinsForHit(turn, bet) * row.Pays,
            _ => 0,
        };
    }

    /// <summary>
    /// Ends the match if the opponent has reached the goal, with his spins or by the clock, or if the time is up. When it is up, the points
    /// decide.
    /// </summary>
    private static void Decide(Turn turn)
    {
        var record = turn.Player.Contest;
        if (record.Status != Playing || !record.HasSpun || Running(turn) is not { } kind) return;
        long opponentsEnd = record.StartedAt + (long)(record.OpponentMinutes * (double)Millis.Minute);
        long timesEnd = Math.Min(record.StartedAt + Minutes[record.Mission] * Millis.Minute, turn.Running(kind.Event)!.EndsAt);
        long end = Math.Min(opponentsEnd, timesEnd);
        if (turn.Now < end)
        {
            // The coins of a raid belong to the spin that began it, so the match isn't lost before the raid's end.
            bool isRaidOver = turn.Player.Raids is { Heist: null, Sabotage: null };
            if (isRaidOver && record.OpponentCoins >= GoalOf(turn, kind)) Decide(turn, kind, FinishedLoser, turn.Now);
            return;
        }
        long lead = record.Points - OpponentPoints(turn, kind, end);
        bool isInTime = opponentsEnd > timesEnd;
        // The game repeats the last match only after a loss, so a draw counts as one there.
        Decide(turn, kind, !isInTime || lead < 0 ? FinishedLoser : lead > 0 ? FinishedWinner : IsOnLastMission(record)
            ? FinishedLoser : Draw, end);
    }

    private static void Decide(Turn turn, Kind kind, PlayerContestStatus result, long time)
    {
        var record = turn.Player.Contest;
        (record.Status, record.DecidedAt) = (result, time);
        if (result == FinishedWinner) PendingRewards.Grant(turn, kind.Trigger, MissionOf(turn, kind, record.Mission).Rewards!);
    }

    private static long StartOf(Turn turn) =>
        turn.Player.Contest is { Status: Playing, HasSpun: false } ? turn.Now : turn.Player.Contest.StartedAt;

    /// <summary>
    /// How many points the opponent has at this time: those that he has won with spins, or those by the clock if they are more. Until the
    /// player's first spin, he has none.
    /// </summary>
    private static long OpponentPoints(Turn turn, Kind kind, long time)
    {
        var record = turn.Player.Contest;
        double byClock = record.HasSpun ? (time - record.StartedAt) / Math.Floor(record.OpponentMinutes * (double)Millis.Minute) : 0;
        long goal = GoalOf(turn, kind);
        return Math.Min(goal, Math.Max(record.OpponentCoins, goal / ClockSteps * (long)(ClockSteps * byClock)));
    }

    /// <summary>
    /// Returns when the clock brings the rival ahead of the player. If he is ahead already, that time is over. Null while no match runs.
    /// </summary>
    private static long? LeadEndsAt(Turn turn)
    {
        if (turn.Player.Contest is not { Status: Playing, HasSpun: true } record || Running(turn) is not { } kind) return null;
        if (record.OpponentCoins > record.Points) return record.StartedAt;
        long stepsToLead = record.Points / Math.Max(1, GoalOf(turn, kind) / ClockSteps) + 1;
        return record.StartedAt + (long)Math.Ceiling(stepsToLead * record.OpponentMinutes * (double)Millis.Minute / ClockSteps);
    }

    private static void End(Turn turn, Kind kind)
    {
        turn.Player.Contest = new();
        PendingRewards.PayUncollected(turn, kind.Trigger);
    }

    /// <summary>Returns the contest for the game. It has no missions if it doesn't run now.</summary>
    private static GetContestResponse Describe(Turn turn, Kind kind)
    {
        if (turn.Running(kind.Event) is not { } run) return new() { GameType = kind.GameType };
        var record = turn.Player.Contest;
        bool awaitsSpin = record is { Status: Playing, HasSpun: false };
        var rival = record.OpponentId == null ? null : Rivals.Find(turn, record.OpponentId);
        return new()
        {
            LiveEventId = run.Id, GameType = kind.GameType, EndAt = run.EndsAt, GamePoints = kind.Weights,
            Missions = [.. Enumerable.Range(0, Minutes.Length).Select(index => MissionOf(turn, kind, index))],
            MissionIndex = record.Mission, Status = record.Status, Points = record.Points, MissionStartedAt = StartOf(turn),
            AwaitsSpin = awaitsSpin,
            GoalsByBet = awaitsSpin ? Bets.All.ToDictionary(bet => bet, bet => GoalWith(turn, kind, bet)) : null,
            Opponent = rival == null ? null : new(rival.Id, rival.Name, rival.Image, rival.ChefId, rival.SkinId,
                OpponentPoints(turn, kind, record.Status == Playing ? turn.Now : record.DecidedAt), record.OpponentMinutes),
        };
    }
}
