using Bistro.GameServer.Calendar;

namespace Bistro.GameServer.Opponents;

/// <summary>
/// The rivals whom a player meets in one event. They follow from the seed, so they needn't be saved, and stay the same after its end.
/// </summary>
public sealed class Room
{
    private const int LevelsAway = 5;

    /// <summary>
    /// Draws the rivals and their final scores. Half of them get more than usualScore, and one in seventeen more than 2.5 times as much,
    /// but nobody more than highestScore.
    /// </summary>
    public Room(Turn turn, ScheduledEvent run, int rivalCount, long usualScore, long highestScore = long.MaxValue)
    {
        var dice = turn.World.DiceFor($"room {run.Id} {turn.Player.Id}");
        var people = new SimulatedPlayers(turn.World, run.StartsAt);
        var (first, end) = people.Around(run.Level, LevelsAway);
        var (taken, names) = (new HashSet<int>(), new HashSet<string>());
        while (Members.Count < rivalCount && taken.Count < end - first)
        {
            int index = dice.Next(first, end);
            if (!taken.Add(index) || !names.Add(people.NameOf(index))) continue;

            // Each rival comes from another slice of the field, so that no room is much harder than another.
            double place = Math.Clamp((Members.Count + dice.NextDouble()) / rivalCount, 0.005, 0.995);
            long finalScore = Math.Min(highestScore, (long)(usualScore * Math.Pow(place / (1 - place), 0.33)));
            Members.Add(new(index, finalScore, run, WakesAt: dice.NextInt64(Millis.Day), Pace: 0.7 + 0.6 * dice.NextDouble()));
        }
    }

    public List<RoomMember> Members { get; } = [];

    /// <summary>The rank of a player with that score. In a tie, the player is ahead.</summary>
    public int RankOf(long score, long time) => 1 + Members.Count(member => member.ScoreAt(time) > score);

    /// <summary>Returns the rivals with their scores, the best first. The player's row belongs at the index RankOf - 1.</summary>
    public List<(Rival Rival, long Score)> Standings(Turn turn)
    {
        var people = new SimulatedPlayers(turn.World);
        return [.. Members.Select(member => (people[member.Index], Score: member.ScoreAt(turn.Now))).OrderByDescending(row => row.Score)];
    }
}

/// <summary>A rival in an event. He scores only while he is awake. With a Pace below 1 he gets most points early, above 1 late.</summary>
public sealed record RoomMember(int Index, long FinalScore, ScheduledEvent Run, long WakesAt, double Pace)
{
    private const long AwakeADay = 16 * Millis.Hour;

    /// <summary>How many points the rival has at that time. They never decrease, and at the event's end, they are FinalScore.</summary>
    public long ScoreAt(long time)
    {
        if (time >= Run.EndsAt) return FinalScore;
        double awake = AwakeUntil(Math.Max(time, Run.StartsAt)) - AwakeUntil(Run.StartsAt);
        return (long)(FinalScore * Math.Pow(awake / Math.Max(1, AwakeUntil(Run.EndsAt) - AwakeUntil(Run.StartsAt)), Pace));
    }

    private long AwakeUntil(long time)
    {
        var (days, sinceWaking) = Math.DivRem(time - WakesAt + Millis.Day, Millis.Day);
        return days * AwakeADay + Math.Min(sinceWaking, AwakeADay);
    }
}
