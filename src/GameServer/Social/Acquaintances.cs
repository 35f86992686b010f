using Bistro.GameServer.Opponents;
using Bistro.GameServer.Tutorial;
using Bistro.Wire;

namespace Bistro.GameServer.Social;

/// <summary>The rules for simulated players as friends: they answer requests, send their own, and are suggested to the player.</summary>
public static class Acquaintances
{
    private const int Suggestions = 5, MostWaitingRequests = 5, LevelsAway = 12, MostDraws = 50;
    private const double SilentShare = 0.12, RequestsADay = 0.85, KnowEachOtherShare = 0.2;

    /// <summary>How many levels ahead of the player his first friends are: one is close, the others are further along the map.</summary>
    private static readonly int[] FirstFriends = [1, 5, 12];

    public static void Register(Rulebook rules)
    {
        rules.Post("friend-suggestions/{id}/hide", 1, Hide);
        rules.OnInit += (turn, init) => init.Player.FriendSuggestions = Describe(turn);
        rules.OnCatchUp += AnswerRequests;
        rules.OnCatchUp += MeetPeople;
    }

    /// <summary>Returns when this simulated player will accept the player's friend request, or null if he never does.</summary>
    internal static long? TimeOfAnswer(Turn turn, int index)
    {
        var dice = turn.World.DiceFor($"answer to {turn.Player.Id}", index);
        return dice.NextDouble() < SilentShare ? null : turn.Now + dice.NextInt64(20 * Millis.Second, 6 * Millis.Minute);
    }

    /// <summary>
    /// Draws a simulated player near a level whom the player doesn't know yet, or returns null if none is found. It avoids the player's own
    /// face, which would look like himself on the map, and the first names of people he knows. If possible, the face also differs from
    /// those of his friends, and above all from those of the other suggestions.
    /// </summary>
    internal static string? DrawStranger(Turn turn, int level, int levelsAway, Random dice)
    {
        var (record, people) = (turn.Player.Friends, new SimulatedPlayers(turn.World));
        var (first, end) = people.Around(level, levelsAway);
        PlayerInternal[] suggested = [.. record.Suggested.Select(Identify)], known = [.. record.All.Select(entry => Identify(entry.Id))];
        (string? Id, int Likeness) best = (null, int.MaxValue);
        for (int draw = 0; draw < MostDraws && best.Likeness > 0; draw++)
        {
            string id = SimulatedPlayers.IdOf(dice.Next(first, end));
            if (Friendships.Find(turn, id) != null || record.Suggested.Contains(id) || record.Hidden.Contains(id)) continue;
            if (LikenessOf(Identify(id)) is var likeness && likeness < best.Likeness) best = (id, likeness);
        }
        return best.Id;

        PlayerInternal Identify(string id) => Rivals.Identify(turn.World, id);

        int LikenessOf(PlayerInternal stranger)
        {
            bool isNamesake = suggested.Concat(known).Any(other => FirstName(other) == FirstName(stranger));
            if (isNamesake || stranger.Image == turn.Player.Profile.Image) return 3;
            return suggested.Any(HasHisFace) ? 2 : known.Any(HasHisFace) ? 1 : 0;

            bool HasHisFace(PlayerInternal other) => other.Image == stranger.Image;
        }

        // Of "Ben R." and "Ben37", this is "Ben".
        static string FirstName(PlayerInternal player) => string.Concat(player.Name!.TakeWhile(char.IsLetter));
    }

    /// <summary>Lists the suggested friends. Real players come first, as one may be the friend whom the player looks for.</summary>
    internal static List<FriendSuggestionDtoExternal> Describe(Turn turn) =>
    [
        .. RealStrangers(turn).Take(Suggestions).Concat(turn.Player.Friends.Suggested).Select(id => Rivals.Find(turn, id)!)
            .Select(other => new FriendSuggestionDtoExternal
            {
                PlayerId = other.Id,
                CommonFriendCount = Friendships.IdsOfFriends(turn).Count(friend => KnowEachOther(turn, friend, other.Id)),
                Player = new(other.Image, other.Name),
            })
            .OrderBy(suggestion => SimulatedPlayers.Include(suggestion.PlayerId))
            .ThenByDescending(suggestion => suggestion.CommonFriendCount),
    ];

    /// <summary>Lists the real players whom the player doesn't know. Those who played last come first, as some never come back.</summary>
    private static IEnumerable<string> RealStrangers(Turn turn) => Rivals.RealOthers(turn)
        .Where(other => Friendships.Find(turn, other.Id) == null && !turn.Player.Friends.Hidden.Contains(other.Id))
        .OrderByDescending(other => other.LastDay).Select(other => other.Id);

    /// <summary>Whether two players know each other. A real one may be missing, if a damaged save was restored from an old copy.</summary>
    private static bool KnowEachOther(Turn turn, string friend, string other) =>
        SimulatedPlayers.IndexOf(friend) is { } one && SimulatedPlayers.IndexOf(other) is { } two
            ? turn.World.DiceFor("know each other", Math.Min(one, two), Math.Max(one, two)).NextDouble() < KnowEachOtherShare
            : turn.Shared.Sketch(friend) is { } real ? real.Friends.Contains(other) : turn.Shared.Sketch(other)?.Friends.Contains(friend) == true;

    private static HideFriendSuggestionResponse Hide(Turn turn, string id)
    {
        // The game may still show the suggestions of an earlier day, so the id needn't be among today's.
        if (Rivals.Find(turn, id) == null) return new();
        turn.Player.Friends.Suggested.Remove(id);
        turn.Player.Friends.Hidden.Add(id);
        return new() { IsSuccess = true };
    }

    /// <summary>Makes friends with the simulated players who accept the player's request by now. If his list is full, they wait.</summary>
    private static void AnswerRequests(Turn turn)
    {
        foreach (var request in turn.Player.Friends.All.FindAll(entry => entry.AcceptsAt <= turn.Now))
            Friendships.Befriend(turn, request.Id);
    }

    private static void MeetPeople(Turn turn)
    {
        var record = turn.Player.Friends;
        // During the tutorial of the first start, the player hasn't chosen his face yet.
        if (!turn.World.Scenario.HasFriends || record.LastMeetingDay == turn.Today || Tutorials.IsOpen(turn)) return;
        bool isNew = record.LastMeetingDay == null;
        record.LastMeetingDay = turn.Today;
        Friendships.RefuseWithoutRoom(turn);
        var dice = turn.World.DiceFor($"people for {turn.Player.Id}", turn.Today);
        if (isNew) MakeFirstFriends(turn, dice);
        if (isNew || dice.NextDouble() < RequestsADay) SendRequest(turn, dice);

        record.Suggested.Clear();
        for (int i = 0; i < Suggestions; i++)
            if (DrawStranger(turn, turn.Level, LevelsAway, dice) is { } id) record.Suggested.Add(id);
    }

    private static void MakeFirstFriends(Turn turn, Random dice)
    {
        foreach (int levelsAhead in FirstFriends)
            if (DrawStranger(turn, turn.Level + levelsAhead, levelsAway: 1, dice) is { } id) Friendships.Befriend(turn, id);
    }

    private static void SendRequest(Turn turn, Random dice)
    {
        if (!Friendships.HasRoom(turn)) return;
        if (turn.Player.Friends.All.Count(entry => entry.Status == FriendshipStatus.Pending) >= MostWaitingRequests) return;
        if (DrawStranger(turn, turn.Level, LevelsAway, dice) is { } id)
            Friendships.Set(turn, id, FriendshipStatus.Pending, theirs: FriendshipStatus.Requested);
    }
}
