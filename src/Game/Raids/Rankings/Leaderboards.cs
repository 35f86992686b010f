/*
 * Turns the server's replies into the shared state that the leaderboard popup reads. One Parse
 * takes the global, country and friends rankings, the other the arena's, and each replaces only
 * its own rows. The team databases are held here, but neither method fills them.
 */
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.Raids;

/// <summary>The rankings as they were last received, with the player's own place in each.</summary>
public sealed class Leaderboards : Asset
{
    public LeaderboardDatabase GlobalLeaderboardDatabase = null!, CountryLeaderboardDatabase = null!;
    public LeaderboardDatabase FriendsLeaderboardDatabase = null!, ArenaLeaderboardDatabase = null!;
    public LeaderboardTeamDatabase LeaderboardTeamDatabaseGlobal = null!, LeaderboardTeamDatabaseCountry = null!;
    public IntVariable PlayerLeaderboardRankGlobal = null!, PlayerLeaderboardRankCountry = null!, PlayerLeaderboardRankArena = null!;
    public IntVariable PlayerLeaderboardRankFriends = null!, PlayerLeaderboardCrown = null!;

    /// <summary>
    /// One object serves all rankings. Parse sets the id and the scores; the popup adds the name,
    /// image and rank each time it shows a ranking.
    /// </summary>
    public LeaderboardDataObject PlayerLeaderboardData { get; } = new();

    public void Parse(LeaderboardGetResponseV2 reply)
    {
        var (player, own) = (reply.Player, PlayerLeaderboardData);
        (own.PlayerId, own.Country, own.Star, own.TotalCrown) = (player.Id, player.Country, player.Star, player.TotalCrown);
        (PlayerLeaderboardRankGlobal.Value, PlayerLeaderboardRankCountry.Value) = (player.Ranks.Global, player.Ranks.Country);
        // A friends' rank of 0 leaves the earlier value in place, while the other two ranks are
        // copied even when they are 0.
        if (player.Ranks.Friends != 0) PlayerLeaderboardRankFriends.Value = player.Ranks.Friends;
        GlobalLeaderboardDatabase.LeaderboardParser(reply.Global);
        CountryLeaderboardDatabase.LeaderboardParser(reply.Country);
        FriendsLeaderboardDatabase.LeaderboardParser(reply.Friends);
    }

    public void Parse(ArenaLeaderboardV2Response reply)
    {
        (PlayerLeaderboardData.PlayerId, PlayerLeaderboardRankArena.Value) = (reply.Player.Id ?? "", reply.Player.Rank);
        // A missing crown count becomes 0 in both places.
        PlayerLeaderboardData.Crown = PlayerLeaderboardCrown.Value = reply.Player.Crown ?? 0;
        ArenaLeaderboardDatabase.LeaderboardParser(reply.Leaderboard, isOnArena: true);
    }
}
