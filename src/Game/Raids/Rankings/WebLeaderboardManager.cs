/*
 * Turns two game events into GET requests for rankings. Both replies are parsed into the shared
 * Leaderboards object, and the response event passed with each request only signals that there is
 * something to read. A listener therefore takes the rankings from Leaderboards, not from the
 * event.
 */
using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.Raids;

/// <summary>Requests the rankings by stars, and the arena's ranking by crowns.</summary>
public sealed class WebLeaderboardManager : HttpClientBase
{
    private const int ApiVersion = 2;

    public Leaderboards Leaderboards = null!;
    public GameEvent ResponseLeaderboardData = null!, ResponseLeaderboardArena = null!;

    [Hears("RequestLeaderboards")]
    public void RequestLeaderboard() => SendGetRequest("leaderboard", ApiVersion, isSequential: true,
        LockUntilTaken<LeaderboardGetResponseV2>(LockTypes.WebRequest, Leaderboards.Parse, ResponseLeaderboardData));

    [Hears("RequestLeaderboardArena")]
    public void RequestLeaderboardArena() => SendGetRequest("arena/leaderboard", ApiVersion, isSequential: true,
        LockUntilTaken<ArenaLeaderboardV2Response>(LockTypes.WebRequest, Leaderboards.Parse, ResponseLeaderboardArena));
}
