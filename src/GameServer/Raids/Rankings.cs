using Bistro.GameServer.Opponents;
using Bistro.GameServer.Players;
using Bistro.GameServer.Social;
using Bistro.Wire;

namespace Bistro.GameServer.Raids;

/// <summary>
/// The player's rank among others: by stars in the world, in his country and among his friends, or by points in an event. In a tie, the
/// player is ahead.
/// </summary>
public static class Rankings
{
    private const int ListLength = 100;

    public static void Register(Rulebook rules) => rules.Get("leaderboard", 2, ByStars);

    public static List<LeaderboardElementV2> OfRoom(Turn turn, Room room, int ownScore, Action<LeaderboardElementV2, int> writeScore) =>
    [
        .. room.Standings(turn).Select(row => (row.Rival, Score: (int)row.Score)).Prepend((Rival: Rivals.Describe(turn), Score: ownScore))
            .OrderByDescending(entry => entry.Score).Take(ListLength).Select((entry, place) =>
            {
                var row = Row(entry.Rival, place + 1);
                writeScore(row, entry.Score);
                return row;
            }),
    ];

    private static LeaderboardGetResponseV2 ByStars(Turn turn)
    {
        var (people, own, friends) = (new SimulatedPlayers(turn.World), Rivals.Describe(turn), Friendships.FriendsOf(turn));
        List<PlayerSketch> real = [.. Rivals.RealOthers(turn).OrderByDescending(other => other.Looks.Stars)];
        var latest = real.Select((other, ahead) => (Who: other.Looks, Ahead: ahead, other.LastDay))
            .OrderByDescending(other => other.LastDay).Take(ListLength).OrderBy(other => other.Ahead).ToList();
        int amongFriends = 1 + CountAhead(friends), realAhead = CountAhead(real.Select(other => other.Looks));
        var (global, country) = (BestAndReal(), BestAndReal(own.Country));
        return new()
        {
            Global = global,
            Country = country,
            Friends = Best(friends, most: friends.Count + 1),
            Player = new()
            {
                Id = own.Id, FullName = own.Name, Image = own.Image, Country = own.Country, Star = own.Stars, Crown = own.Crowns,
                TotalCrown = own.Crowns,
                Ranks = new(RankIn(global), RankIn(country, own.Country), amongFriends),
            },
        };

        // A list leaves out some players with equal names. If the player is in it, he must have the rank that it shows.
        int RankIn(List<LeaderboardElementV2> list, string? country = null) =>
            list.Find(row => row.Id == own.Id)?.Rank ?? people.RankOf(own.Stars, country) + realAhead;

        int CountAhead(IEnumerable<Rival> others) => others.Count(other => other.Stars > own.Stars);

        List<LeaderboardElementV2> Best(IEnumerable<Rival> others, int most = ListLength) =>
            [.. others.Prepend(own).OrderByDescending(who => who.Stars).Take(most).Select((who, place) => StarRow(who, place + 1))];

        // Real players who have played lately follow below the best with their true ranks, so that friends find each other.
        List<LeaderboardElementV2> BestAndReal(string? country = null)
        {
            var simulated = people.Best(ListLength, country, friends.Select(friend => friend.Id));
            var best = Best([.. real.Take(ListLength).Select(other => other.Looks), .. simulated]);
            var below = latest.Select(other =>
                StarRow(other.Who, people.RankOf(other.Who.Stars, country) + other.Ahead + (own.Stars >= other.Who.Stars ? 1 : 0)));
            return [.. best, .. below.Where(row => best.TrueForAll(listed => listed.Id != row.Id))];
        }
    }

    private static LeaderboardElementV2 StarRow(Rival who, int rank)
    {
        var row = Row(who, rank);
        (row.Star, row.TotalCrown) = (who.Stars, who.Crowns);
        return row;
    }

    private static LeaderboardElementV2 Row(Rival who, int rank) =>
        new() { Id = who.Id, Rank = rank, Name = who.Name, Image = who.Image, Country = who.Country };
}
