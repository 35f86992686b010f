/*
 * Fills the three leaderboards with random players, so that the leaderboard popup can be tried
 * with made-up data. The scene gives the generator to Canned, and both MakeUp and the "New
 * players" button run its fill. A fill replaces the old players, so it can be repeated at will.
 */
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Raids;

namespace Bistro.Game.DevTools;

public sealed class LeaderboardsScene : FeatureScene
{
    private readonly DevelopmentScene_Test_Leaderboard generator = new();

    protected override SceneObject[] Compose()
    {
        Canned(generator);
        Answer("RequestLeaderboards", "ResponseLeaderboardData");
        Answer("RequestLeaderboards", "ResponseTeamLeaderboards");
        return [Controls.Button("New players", generator.FillLeaderboardsData), Controls.Button("Open", Opens("ID_Popup_Leaderboard"))];
    }

    protected override void MakeUp() => generator.FillLeaderboardsData();
}

/// <summary>Fills the three rankings with the same made-up players.</summary>
public sealed class DevelopmentScene_Test_Leaderboard : Component
{
    public LeaderboardDatabase GlobalLeaderboardDatabase = null!, CountryLeaderboardDatabase = null!, FriendsLeaderboardDatabase = null!;

    public int PlayerCountToGenerate { get; set; } = 200;

    public void FillLeaderboardsData()
    {
        // ToArray runs the random calls just once. Without it, the query would run again for each
        // database, and the three rankings would hold different players.
        var players = Enumerable.Range(0, PlayerCountToGenerate).Select(Player).ToArray();
        foreach (var database in new[] { GlobalLeaderboardDatabase, CountryLeaderboardDatabase, FriendsLeaderboardDatabase })
        {
            database.LeaderboardList.Clear();
            database.LeaderboardList.AddRange(players);
        }
    }

    /// <summary>
    /// Stars and crowns fall by 2 per rank: i = 0 gives rank 1 with 1200 and 500, i = 199 gives
    /// rank 200 with 802 and 102. Points are random and don't follow the rank.
    /// </summary>
    private LeaderboardDataObject Player(int i) => new()
    {
        Rank = i + 1, Star = 1200 - 2 * i, Crown = 500 - 2 * i, Points = Game.Random.Next(1000), Image = $"a:{Game.Random.Next(5)}",
        Country = Game.Random.GenerateRandomAlphaNumericStr(2), PlayerId = Game.Random.GenerateRandomAlphaNumericStr(32),
        FullName = Game.Random.GenerateRandomAlphaNumericStr(Game.Random.Next(4, 10)),
    };
}
