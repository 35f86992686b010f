/*
 * Carries two kinds of ranking: one reply with three lists and the player's rank in each, the
 * other with a single list and the player as one more LeaderboardElementV2.
 */
namespace Bistro.Wire;

public sealed class LeaderboardGetResponseV2
{
    public List<LeaderboardElementV2>? Global { get; set; }
    public List<LeaderboardElementV2>? Country { get; set; }
    public List<LeaderboardElementV2>? Friends { get; set; }
    public LeaderboardPlayerWithRanksV2 Player { get; set; } = new();
}

public sealed class LeaderboardPlayerWithRanksV2
{
    public string Id { get; set; } = "";
    public int Star { get; set; }
    public int? Crown { get; set; }
    public int TotalCrown { get; set; }
    public string FullName { get; set; } = "";
    public string Country { get; set; } = "";
    public string Image { get; set; } = "";
    /// <summary>
    /// Starts as three zeros, so ranks left out of a reply read as 0, not null.
    /// </summary>
    public Ranks Ranks { get; set; } = new(0, 0, 0);
}

public sealed record Ranks(int Global, int Country, int Friends);

public sealed class ArenaLeaderboardV2Response
{
    public List<LeaderboardElementV2>? Leaderboard { get; set; }
    public LeaderboardElementV2 Player { get; set; } = new();
}
