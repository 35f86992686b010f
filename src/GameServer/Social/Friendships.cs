using Bistro.GameServer.Opponents;
using Bistro.Wire;

namespace Bistro.GameServer.Social;

/// <summary>The player's side of a friendship or a request. If the other one is a real player, he has the matching entry.</summary>
public sealed class Friendship
{
    public string Id { get; set; } = "";
    public FriendshipStatus Status { get; set; }

    /// <summary>
    /// When a simulated player accepts the player's friend request, in milliseconds of server time. Null if he never does.
    /// </summary>
    public long? AcceptsAt { get; set; }
}

public sealed class FriendRecord
{
    public List<Friendship> All { get; set; } = [];
    public List<string> Suggested { get; set; } = [];

    /// <summary>The ids of players who are never again suggested to this player as friends.</summary>
    public HashSet<string> Hidden { get; set; } = [];

    /// <summary>The ids of the friends whom this player has removed. They only come back if he accepts them.</summary>
    public HashSet<string> Removed { get; set; } = [];

    /// <summary>The last day on which simulated players sent requests and were suggested, or null before the first.</summary>
    public int? LastMeetingDay { get; set; }
}

/// <summary>The friendships between players, and the requests for them.</summary>
public static class Friendships
{
    public static void Register(Rulebook rules)
    {
        rules.Get("friends", 1,
            turn => new GetFriendsResponseDto { Friends = Describe(turn), FriendSuggestions = Acquaintances.Describe(turn) });
        rules.Get("friend/add/{id}", 1, (turn, id) => new AddFriendResponseDto { Status = Ask(turn, id), Friends = Describe(turn) });
        rules.Get("friend/accept/{id}", 1,
            (turn, id) => new AcceptFriendResponseDto { IsSuccess = Accept(turn, id), Friends = Describe(turn) });
        rules.Get("friend/reject/{id}", 1, (turn, id) => End(turn, id, FriendshipStatus.Pending));
        rules.Get("friend/remove/{id}", 1, (turn, id) => End(turn, id, FriendshipStatus.Friends, FriendshipStatus.Requested));
        rules.OnInit += (turn, init) => init.Player.Friends = Describe(turn);
        rules.OnState += (turn, state) => state.FriendRequests = turn.Player.Friends.All.Count(IsRequest);
        rules.OnDelete += turn => turn.Player.Friends.All.ToList().ForEach(entry => End(turn, entry));
        rules.AreFriends = AreFriends;
    }

    public static IEnumerable<string> IdsOfFriends(Turn turn) => IdsOfFriends(turn.Player);

    internal static IEnumerable<string> IdsOfFriends(Players.PlayerRecord player) =>
        player.Friends.All.Where(entry => entry.Status == FriendshipStatus.Friends).Select(entry => entry.Id);

    /// <summary>Lists the player's friends with their current names, faces and levels.</summary>
    public static List<Rival> FriendsOf(Turn turn) => [.. IdsOfFriends(turn).Select(id => Rivals.Find(turn, id)).OfType<Rival>()];

    public static bool HasRequests(Turn turn) => turn.Player.Friends.All.Exists(IsRequest);

    public static bool AreFriends(Turn turn, string id) => Find(turn, id)?.Status == FriendshipStatus.Friends;

    /// <summary>Makes the player and another one friends. Fails if one of them has no room or the other doesn't exist.</summary>
    public static bool Befriend(Turn turn, string id)
    {
        if (!CanBecomeFriends(turn, id)) return false;
        Set(turn, id, FriendshipStatus.Friends, theirs: FriendshipStatus.Friends);
        return true;
    }

    /// <summary>Deletes the requests of simulated players if the player's list is full. Those of real players wait for room.</summary>
    internal static void RefuseWithoutRoom(Turn turn)
    {
        if (!HasRoom(turn))
            turn.Player.Friends.All.RemoveAll(entry =>
                entry.Status == FriendshipStatus.Pending && SimulatedPlayers.Include(entry.Id));
    }

    internal static Friendship? Find(Turn turn, string id) => turn.Player.Friends.All.Find(entry => entry.Id == id);

    internal static Friendship Set(Turn turn, string id, FriendshipStatus status, FriendshipStatus theirs)
    {
        if (RealPlayer(turn, id) is { } other) SetOneSide(other, turn.Player.Id, theirs);
        return SetOneSide(turn, id, status);
    }

    private static Friendship SetOneSide(Turn turn, string id, FriendshipStatus status)
    {
        var record = turn.Player.Friends;
        var entry = Find(turn, id);
        if (entry == null) record.All.Add(entry = new() { Id = id });
        (entry.Status, entry.AcceptsAt) = (status, null);
        record.Suggested.Remove(id);
        if (status == FriendshipStatus.Friends) record.Removed.Remove(id);
        return entry;
    }

    private static bool IsRequest(Friendship entry) => entry.Status == FriendshipStatus.Pending;

    /// <summary>Sends a friend request. False if there is no room, or if they are friends already.</summary>
    internal static bool Ask(Turn turn, string id)
    {
        // If the other one has asked too, both agree.
        if (Find(turn, id) != null) return Accept(turn, id);
        if (!CanBecomeFriends(turn, id)) return false;
        var request = Set(turn, id, FriendshipStatus.Requested, theirs: FriendshipStatus.Pending);
        if (SimulatedPlayers.IndexOf(id) is { } index) request.AcceptsAt = Acquaintances.TimeOfAnswer(turn, index);
        return true;
    }

    private static bool Accept(Turn turn, string id) => Find(turn, id)?.Status == FriendshipStatus.Pending && Befriend(turn, id);

    private static object End(Turn turn, string id, params FriendshipStatus[] from)
    {
        if (Find(turn, id) is not { } entry || !from.Contains(entry.Status)) return new { };
        if (entry.Status == FriendshipStatus.Friends) turn.Player.Friends.Removed.Add(id);
        End(turn, entry);
        return new { };
    }

    private static void End(Turn turn, Friendship entry)
    {
        turn.Player.Friends.All.Remove(entry);
        RealPlayer(turn, entry.Id)?.Player.Friends.All.RemoveAll(theirs => theirs.Id == turn.Player.Id);
    }

    private static bool CanBecomeFriends(Turn turn, string id) => id != turn.Player.Id && HasRoom(turn)
        && (RealPlayer(turn, id) is { } other ? HasRoom(other) : SimulatedPlayers.Include(id));

    internal static bool HasRoom(Turn turn) => IdsOfFriends(turn).Count() < FriendLimits.MostFriends;

    private static Turn? RealPlayer(Turn turn, string id) => SimulatedPlayers.Include(id) ? null : turn.Of(id);

    /// <summary>Lists the player's friends and requests. Real players come first, so that he finds them before an attack.</summary>
    private static List<GetFriendsDto> Describe(Turn turn) =>
    [
        .. turn.Player.Friends.All.OrderBy(entry => SimulatedPlayers.Include(entry.Id))
            .Select(entry => Describe(turn, entry)).OfType<GetFriendsDto>(),
    ];

    private static GetFriendsDto? Describe(Turn turn, Friendship entry) => Rivals.Find(turn, entry.Id) is not { } other ? null : new()
    {
        Id = other.Id,
        Image = other.Image,
        FullName = other.Name,
        Level = other.Level,
        Star = other.Stars,
        Crown = other.Crowns,
        CanDoSabotage = other.CanBeAttacked,
        Status = entry.Status,
    };
}
