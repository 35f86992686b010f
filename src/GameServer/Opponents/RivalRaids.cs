using Bistro.GameServer.World;

namespace Bistro.GameServer.Opponents;

/// <summary>A coming raid of a rival on the player: either a heist, or an attack on his restaurant.</summary>
public sealed record RivalRaid(long At, string RivalId, bool IsHeist);

public sealed class RivalRaidRecord
{
    /// <summary>The time until which the daily raids on the player have been carried out. 0 before the first OnQuietMoment.</summary>
    public long SettledUntil { get; set; }

    public List<RivalRaid> Planned { get; set; } = [];

    /// <summary>For how many more days of play the player's attackers come one by one. After that, several come together.</summary>
    public int DaysOfPeace { get; set; }

    /// <summary>When an attack last damaged the player's restaurant, or when he came back after a long pause.</summary>
    public long UnharmedSince { get; set; }

    /// <summary>The last day on which the player played. Null until the first call of OnQuietMoment.</summary>
    public int? LastDayPlayed { get; set; }

    /// <summary>Until this time, no other victim of the player's raids strikes back.</summary>
    public long SparedUntil { get; set; }
}

/// <summary>
/// Decides when rivals raid the player. Each day's raids follow from the seed, so it makes no difference how often he plays. What a raid
/// does is up to the handlers of Rulebook.OnRaided.
/// </summary>
public static class RivalRaids
{
    private const int FewestADay = 3, MostADay = 5, LevelsAway = 5;
    private const double HeistShare = 0.35;

    /// <summary>
    /// How far back raids are carried out on a player who was away. Otherwise, two days away would always cost all his shields.
    /// </summary>
    private const long LongestLookBack = Millis.Day;

    /// <summary>How long after one victim's revenge no other victim strikes back. Most players play for less than that.</summary>
    private const long BetweenAnswers = 2 * Millis.Hour;

    /// <summary>
    /// After how many days of play several attackers come together. It is drawn between these limits, so that nobody can foresee it. Single
    /// attackers never harm a player who comes often, as his shields stop them. If his shields stop all of these, too, the next ones come
    /// after DaysToRecover.
    /// </summary>
    private const int ShortestPeace = 4, LongestPeace = 10, ShortestFirstPeace = 7, DaysToRecover = 2;

    /// <summary>After how many days of absence a player's restaurant is safe for a while, like that of a new player.</summary>
    private const int LongPause = 7;

    /// <summary>
    /// How long a player without shields is spared after an attack that did damage. Otherwise, he might meet several at one login.
    /// </summary>
    private const long Rest = 3 * Millis.Day;

    /// <summary>
    /// If the player was attacked at least ShortestAbsence ago, further attackers may follow that attack, with BetweenAllies between them.
    /// </summary>
    private const long ShortestAbsence = Millis.Hour, BetweenAllies = 5 * Millis.Minute;

    /// <summary>How many attackers come together. The most are one more than a player can have shields.</summary>
    private const int FewestTogether = 3, MostTogether = 5;

    public static void Register(Rulebook rules) => rules.OnQuietMoment += Settle;

    /// <summary>Plans a raid on the player, in addition to the daily ones.</summary>
    public static void Plan(Turn turn, RivalRaid raid) => turn.Player.RivalRaids.Planned.Add(raid);

    /// <summary>Plans the revenge of a rival whom the player has raided, unless another rival has just taken revenge.</summary>
    public static void PlanAnswer(Turn turn, RivalRaid raid)
    {
        if (turn.Now < turn.Player.RivalRaids.SparedUntil) return;
        turn.Player.RivalRaids.SparedUntil = raid.At + BetweenAnswers;
        Plan(turn, raid);
    }

    /// <summary>Returns the random numbers that decide what the raid hits and takes. They don't depend on when it is carried out.</summary>
    public static Dice DiceFor(Turn turn, RivalRaid raid) => turn.World.DiceFor($"raid {turn.Player.Id}", raid.At);

    /// <summary>
    /// Decides after how many days of play attackers come together again. Called for each attack that does damage, also for one by a real
    /// player.
    /// </summary>
    public static void BeginPeace(Turn turn) =>
        (turn.Player.RivalRaids.DaysOfPeace, turn.Player.RivalRaids.UnharmedSince) = (DrawPeace(turn, ShortestPeace), turn.Now);

    /// <summary>Draws the number of days on which attackers come one by one. Small numbers are likelier.</summary>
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

        // Without raids, the record stays as it is, so that a mere look at the state saves nothing.
        if (due.Count == 0) return;
        record.SettledUntil = turn.Now;
        if (!turn.Player.Profile.TutorialCompleted || Restaurants.ItemsOf(turn).CountStars() == Restaurants.StarsPerLevel) return;
        if (record.DaysOfPeace <= 0) due = [.. due.Concat(CallAllies(turn, due)).OrderBy(raid => raid.At)];
        foreach (var raid in due)
        {
            bool isSpared = !raid.IsHeist && turn.Now - record.UnharmedSince < Rest && RealRaids.ShieldsAgainstSimulated(turn) == 0;
            if (!isSpared) turn.Rules.OnRaided?.Invoke(turn, raid);
        }
    }

    /// <summary>
    /// Returns further attackers of a player who was away, and gives him some days until the next ones. How many they are doesn't depend
    /// on how many shields he has, but against a player without any, nobody joins.
    /// </summary>
    private static IEnumerable<RivalRaid> CallAllies(Turn turn, List<RivalRaid> due)
    {
        if (RealRaids.ShieldsAgainstSimulated(turn) == 0) return [];
        if (due.Find(raid => !raid.IsHeist && turn.Now - raid.At >= ShortestAbsence) is not { } first) return [];
        turn.Player.RivalRaids.DaysOfPeace = DaysToRecover;
        int together = turn.World.DiceFor($"allies {turn.Player.Id}", first.At).Next(FewestTogether, MostTogether + 1);
        return Enumerable.Range(1, Math.Max(0, together - due.Count(raid => !raid.IsHeist)))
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
                // There is one raid in each part of the day, so that no night brings many.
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
