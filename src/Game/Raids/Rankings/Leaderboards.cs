using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.Raids;

/// The rankings as they were last received, and the player's own place in each.
public sealed class Leaderboards : Asset
{
    public LeaderboardDatabase GlobalLeaderboardDatabase = null!, CountryLeaderboardDatabase = null!;
    public LeaderboardDatabase FriendsLeaderboardDatabase = null!, ArenaLeaderboardDatabase = null!;
    public LeaderboardTeamDatabase LeaderboardTeamDatabaseGlobal = null!, LeaderboardTeamDatabaseCountry = null!;
    public IntVariable PlayerLeaderboardRankGlobal = null!, PlayerLeaderboardRankCountry = null!, PlayerLeaderboardRankArena = null!;

    public LeaderboardDataObject Own { get; } = new();

    public void Parse(LeaderboardGetResponseV2 reply)
    {
        var player = reply.Player;
        (Own.PlayerId, Own.Country, Own.Star, Own.TotalCrown) = (player.Id, player.Country, player.Star, player.TotalCrown);
        (PlayerLeaderboardRankGlobal.Value, PlayerLeaderboardRankCountry.Value) = (player.Ranks.Global, player.Ranks.Country);
        GlobalLeaderboardDatabase.LeaderboardParser(reply.Global);
        CountryLeaderboardDatabase.LeaderboardParser(reply.Country);
        FriendsLeaderboardDatabase.LeaderboardParser(reply.Friends);
    }

    public void Parse(ArenaLeaderboardV2Response reply)
    {
        (Own.PlayerId, Own.Crown, PlayerLeaderboardRankArena.Value) = (reply.Player.Id ?? "", reply.Player.Crown ?? 0, reply.Player.Rank);
        ArenaLeaderboardDatabase.LeaderboardParser(reply.Leaderboard, isOnArena: true);
    }
}
