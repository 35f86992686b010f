using Bistro.GameServer.Opponents;
using Bistro.GameServer.Social;
using Bistro.Wire;

namespace Bistro.GameServer.Raids;

/// <summary>
/// Puts the player among others: by stars in the world, his country and among his friends, or by score in an event's room.
/// </summary>
public static class Rankings
{
    private const int ListLength = 100;

    public static void Offer(Rulebook rules) => rules.Get("leaderboard", 2, ByStars);

    public static List<LeaderboardElementV2> OfRoom(Turn turn, Room room, int ownScore, Action<LeaderboardElementV2, int> writeScore) =>
        Rows(room.Standings(turn).Select(row => (row.Rival, (int)row.Score)), (Rivals.Describe(turn), ownScore), writeScore);

    private static LeaderboardGetResponseV2 ByStars(Turn turn)
    {
        var (people, own, friends) = (new SimulatedPlayers(turn.World), Rivals.Describe(turn), Friendships.FriendsOf(turn));
        int crowns = turn.Player.Wallet.Crown, amongFriends = 1 + friends.Count(friend => friend.Stars > own.Stars);
        return new()
        {
            Global = RowsOf(people.Best(ListLength)),
            Country = RowsOf(people.Best(ListLength, own.Country)),
            Friends = RowsOf(friends),
            Player = new()
            {
                Id = own.Id, FullName = own.Name, Image = own.Image, Country = own.Country, Star = own.Stars, Crown = crowns,
                TotalCrown = crowns, Ranks = new(people.RankOf(own.Stars), people.RankOf(own.Stars, own.Country), amongFriends),
            },
        };

        List<LeaderboardElementV2> RowsOf(List<Rival> others) => Rows(others.Select(other => (other, other.Stars)), (own, own.Stars),
            (row, stars) => (row.Star, row.TotalCrown) = (stars, row.Id == own.Id ? crowns : 0));
    }

    /// <summary>A tie goes to the player.</summary>
    private static List<LeaderboardElementV2> Rows(
        IEnumerable<(Rival Who, int Score)> others, (Rival Who, int Score) own, Action<LeaderboardElementV2, int> writeScore) =>
    [
        .. others.Prepend(own).OrderByDescending(entry => entry.Score).Take(ListLength).Select((entry, place) =>
        {
            var row = new LeaderboardElementV2
            {
                Id = entry.Who.Id, Rank = place + 1, Name = entry.Who.Name, Image = entry.Who.Image, Country = entry.Who.Country,
            };
            writeScore(row, entry.Score);
            return row;
        }),
    ];
}
