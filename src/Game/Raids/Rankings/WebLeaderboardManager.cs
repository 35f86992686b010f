using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Wire;

namespace Bistro.Game.Raids;

/// Asks for the rankings by stars, and for the arena's by crowns.
public sealed class WebLeaderboardManager : HttpClientBase
{
    private const int ApiVersion = 2;

    public Leaderboards Leaderboards = null!;
    public GameEvent ResponseLeaderboardData = null!, ResponseLeaderboardArena = null!;

    [Hears("RequestLeaderboards")]
    public void RequestLeaderboard() => SendGetRequest("leaderboard", ApiVersion, isSequential: true,
        ThenRaise<LeaderboardGetResponseV2>(Leaderboards.Parse, ResponseLeaderboardData));

    [Hears("RequestLeaderboardArena")]
    public void RequestLeaderboardArena() => SendGetRequest("arena/leaderboard", ApiVersion, isSequential: true,
        ThenRaise<ArenaLeaderboardV2Response>(Leaderboards.Parse, ResponseLeaderboardArena));
}
