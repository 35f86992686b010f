using Bistro.GameServer.World;

namespace Bistro.GameServer.Opponents;

/// <summary>A rival comes for the player: to rob him, or else to attack his restaurant.</summary>
public sealed record RivalRaid(long At, string RivalId, bool IsHeist);

public sealed class RivalRaidRecord
{
    /// <summary>The day's raids up to this time have happened. 0 until the player's first quiet moment.</summary>
    public long SettledUntil { get; set; }

    public List<RivalRaid> Planned { get; set; } = [];

    /// <summary>After so many more days on which he plays, the attackers are enough to get past any shields.</summary>
    public int DaysOfPeace { get; set; }

    /// <summary>When an attack last got past his shields, or he came back after a long pause.</summary>
    public long UnharmedSince { get; set; }

    /// <summary>Null until the player's first quiet moment.</summary>
    public int? LastDayPlayed { get; set; }

    /// <summary>Until then no further victim strikes back.</summary>
    public long SparedUntil { get; set; }
}

/// <summary>
/// When rivals raid the player. Each day's raids follow from the seed, so it makes no difference how often he looks in.
/// What a raid does is up to those who hear Rulebook.OnRaided.
/// </summary>
public static class RivalRaids
{
    private const int FewestADay = 3, MostADay = 5, LevelsAway = 5;
    private const double HeistShare = 0.35;

    /// <summary>A longer absence brings no more raids, or whoever comes every second day would find his shields gone each time.</summary>
    private const long LongestLookBack = Millis.Day;

    /// <summary>Longer than most sittings, so that one brings one answer, however many attacks.</summary>
    private const long BetweenAnswers = 2 * Millis.Hour;

    /// <summary>
    /// Shields last from one sitting to the next, so who comes often would never see his restaurant damaged. In days on which he plays.
    /// Each peace has another length, so that nobody can tell when it ends.
    /// </summary>
    private const int ShortestPeace = 4, LongestPeace = 10, ShortestFirstPeace = 7;

    /// <summary>In days. Who comes back after a longer one begins as a newcomer does, and finds his restaurant as he left it.</summary>
    private const int LongPause = 7;

    /// <summary>
    /// Who comes once a day meets many attacks together. So long after one that got past his shields no other does, however few are left.
    /// </summary>
    private const long Rest = 3 * Millis.Day;

    /// <summary>Who plays meets a raid within minutes. What is older came while he was away.</summary>
    private const long ShortestAbsence = Millis.Hour, BetweenAllies = 5 * Millis.Minute;

    public static void Register(Rulebook rules) => rules.OnQuietMoment += Settle;

    /// <summary>A raid beside the day's own.</summary>
    public static void Plan(Turn turn, RivalRaid raid) => turn.Player.RivalRaids.Planned.Add(raid);

    /// <summary>A victim strikes back, unless another one has just done so.</summary>
    public static void PlanAnswer(Turn turn, RivalRaid raid)
    {
        if (turn.Now < turn.Player.RivalRaids.SparedUntil) return;
        turn.Player.RivalRaids.SparedUntil = raid.At + BetweenAnswers;
        Plan(turn, raid);
    }

    /// <summary>For what the raid hits and takes: the same whenever it is settled.</summary>
    public static Dice DiceFor(Turn turn, RivalRaid raid) => turn.World.DiceFor($"raid {turn.Player.Id}", raid.At);

    /// <summary>An attack has got past his shields.</summary>
    public static void BeginPeace(Turn turn) =>
        (turn.Player.RivalRaids.DaysOfPeace, turn.Player.RivalRaids.UnharmedSince) = (DrawPeace(turn, ShortestPeace), turn.Now);

    /// <summary>More often short than long.</summary>
    private static int DrawPeace(Turn turn, int shortest)
    {
        var dice = turn.World.DiceFor($"peace {turn.Player.Id}", turn.Today);
        return Math.Min(dice.Next(shortest, LongestPeace + 1), dice.Next(shortest, LongestPeace + 1));
    }

    private static void CountDay(Turn turn)
    {
        var record = turn.Player.RivalRaids;
        if (record.LastDayPlayed == turn.Today) return;
        bool isBack = turn.Today - record.LastDayPlayed > LongPause;
        if (isBack) record.UnharmedSince = turn.Now;
        if (isBack || record.LastDayPlayed == null) record.DaysOfPeace = DrawPeace(turn, ShortestFirstPeace);
        else record.DaysOfPeace--;
        record.LastDayPlayed = turn.Today;
    }

    private static void Settle(Turn turn)
    {
        var record = turn.Player.RivalRaids;
        if (record.SettledUntil == 0) record.SettledUntil = turn.Now;
        CountDay(turn);
        long oldest = turn.Now - LongestLookBack;
        var due = Between(turn, Math.Max(record.SettledUntil, oldest), turn.Now)
            .Concat(record.Planned.Where(raid => raid.At > oldest && raid.At <= turn.Now)).OrderBy(raid => raid.At).ToList();
        record.Planned.RemoveAll(raid => raid.At <= turn.Now);

        // Left as it is while nothing happens, so that a mere look at the state saves nothing.
        if (due.Count == 0) return;
        record.SettledUntil = turn.Now;
        if (!turn.Player.Profile.TutorialCompleted || Restaurants.ItemsOf(turn).CountStars() == Restaurants.StarsPerLevel) return;
        if (record.DaysOfPeace <= 0) due = [.. due.Concat(AlliesOf(turn, due)).OrderBy(raid => raid.At)];
        foreach (var raid in due)
        {
            bool isSpared = !raid.IsHeist && turn.Now - record.UnharmedSince < Rest && RealRaids.ShieldsAgainstSimulated(turn) == 0;
            if (!isSpared) turn.Rules.OnRaided?.Invoke(turn, raid);
        }
    }

    /// <summary>Whoever came first in the player's absence brought others, so that they are one more than his shields.</summary>
    private static IEnumerable<RivalRaid> AlliesOf(Turn turn, List<RivalRaid> due)
    {
        if (due.Find(raid => !raid.IsHeist && turn.Now - raid.At >= ShortestAbsence) is not { } first) return [];
        int missing = RealRaids.ShieldsAgainstSimulated(turn) + 1 - due.Count(raid => !raid.IsHeist);
        return Enumerable.Range(1, Math.Max(0, missing))
            .Select(ally => Draw(turn, first.At + ally * BetweenAllies) with { IsHeist = false });
    }

    private static IEnumerable<RivalRaid> Between(Turn turn, long after, long until)
    {
        if (after >= until) yield break;
        var world = turn.World;
        for (int day = world.DayOf(after); day <= world.DayOf(until); day++)
        {
            var times = world.DiceFor($"raid times {turn.Player.Id}", day);
            int count = times.Next(FewestADay, MostADay + 1);
            for (int i = 0; i < count; i++)
            {
                // One in each part of the day, so that no night brings many.
                long at = world.StartOf(day) + (i * Millis.Day + times.NextInt64(Millis.Day)) / count;
                if (at > after && at <= until) yield return Draw(turn, at);
            }
        }
    }

    private static RivalRaid Draw(Turn turn, long at)
    {
        var dice = turn.World.DiceFor($"raider {turn.Player.Id}", at);
        int rival = new SimulatedPlayers(turn.World, at).DrawNear(turn.Level, LevelsAway, dice);
        return new(at, SimulatedPlayers.IdOf(rival), dice.NextDouble() < HeistShare);
    }
}
