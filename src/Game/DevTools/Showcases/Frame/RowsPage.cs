using Bistro.Engine;
using Bistro.Game.Raids;
using Bistro.Game.Social;
using Bistro.Game.Ui;

namespace Bistro.Game.DevTools;

/// <summary>Shows the rows of players and teams in rankings, with made-up data.</summary>
public sealed class RowsPage : Component
{
    public LeaderboardDatabase ShowcaseLeaderboard = null!;
    public LeaderboardTeamDatabase ShowcaseTeams = null!;

    protected override void Layout()
    {
        ShowcaseLeaderboard.GenerateTestLeaderboard(100);
        ShowcaseLeaderboard.LeaderboardList[1].IsOnArena = true;
        ShowcaseTeams.LeaderboardTeamList.Clear();
        ShowcaseTeams.LeaderboardTeamList.AddRange(Enumerable.Range(0, TeamBadge.Count).Select(badge => new LeaderboardTeamDataObject
        {
            Id = $"team{badge}", Name = $"Soup Squad {badge}", Rank = badge + 1, Star = 48_000 - 500 * badge, Badge = badge,
            Population = 50 - badge / 2, IsInfoButtonEnabled = badge % 3 == 1, IsTeamTournamentElement = badge % 3 == 2,
        }));
        Object.Children.Add(
            List(-310, () => new LeaderboardRowObject(), ShowcaseLeaderboard),
            List(270, () => new LeaderboardTeamRowObject(), ShowcaseTeams));
    }

    private static RecyclableScrollRect List(float y, Func<SceneObject> row, IRecyclableScrollRectDataSource rows) =>
        new() { Position = new(0, y), Size = new(RowLook.Size.X, 560), PrototypeCell = row, DataSource = rows };
}
