using Bistro.GameServer.Opponents;
using Bistro.GameServer.Players;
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
        var (people, own, friends, real) = (new SimulatedPlayers(turn.World), Rivals.Describe(turn), Friendships.FriendsOf(turn), Others(turn));
        int amongFriends = 1 + CountAhead(friends), realAhead = CountAhead(real);
        return new()
        {
            Global = RowsOf([.. people.Best(ListLength), .. real]),
            Country = RowsOf([.. people.Best(ListLength, own.Country), .. real]),
            Friends = RowsOf(friends),
            Player = new()
            {
                Id = own.Id, FullName = own.Name, Image = own.Image, Country = own.Country, Star = own.Stars, Crown = own.Crowns,
                TotalCrown = own.Crowns,
                Ranks = new(people.RankOf(own.Stars) + realAhead, people.RankOf(own.Stars, own.Country) + realAhead, amongFriends),
            },
        };

        int CountAhead(List<Rival> others) => others.Count(other => other.Stars > own.Stars);

        List<LeaderboardElementV2> RowsOf(List<Rival> others)
        {
            var crowns = others.Prepend(own).ToDictionary(other => other.Id, other => other.Crowns);
            return Rows(others.Select(other => (other, other.Stars)), (own, own.Stars),
                (row, stars) => (row.Star, row.TotalCrown) = (stars, crowns[row.Id!]));
        }
    }

    /// <summary>The other real players of this server, who all live in one country.</summary>
    private static List<Rival> Others(Turn turn) =>
        turn.Shared.All<PlayerRecord>().FindAll(player => player.Id != turn.Player.Id).ConvertAll(player => Rivals.Describe(new(player, turn.World)));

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
