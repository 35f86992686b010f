/*
 * Opens the tournament popup with made-up data and shows the milestone popup in two looks.
 * TestControllerTournament fills the shared tournament config and the ranking shortly after its
 * start, while MakeUp sets the end time. The milestone panel is a child of the scene and is used
 * again for each showing, with new random rewards.
 */
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Raids;
using Bistro.Game.Rewards;
using Bistro.Wire;

namespace Bistro.Game.DevTools;

public sealed class TournamentScene : FeatureScene
{
    public TournamentConfig TournamentConfig = null!;

    private readonly PanelHandlerTournamentMilestoneCompleted milestone = new();

    public void TestMilestoneTournament() => ShowMilestone(Trigger.TournamentMilestone);

    public void TestMilestoneCoinSlot() => ShowMilestone(Trigger.CoinSlotMission);

    protected override SceneObject[] Compose()
    {
        Canned(new TestControllerTournament());
        Answer("RequestTournamentConfig", "ResponseTournament");
        Object.Children.Add(milestone);
        return
        [
            Controls.Button("Open", Opens("ID_Popup_Tournament")),
            Controls.Button("Milestone", TestMilestoneTournament), Controls.Button("Coin slot's", TestMilestoneCoinSlot),
        ];
    }

    protected override void MakeUp() => TournamentConfig.SetEndTime(MockPlayerData.Tomorrow);

    /// <summary>Shows the popup of a tournament's milestone. In the game, the reward popup around it takes care of closing.</summary>
    private void ShowMilestone(Trigger look)
    {
        // The look is prepared before the rewards are set and the panel is shown. It is separate
        // from the rewards, which are made up with the same trigger for both looks.
        milestone.Prepare(look);
        milestone.SetRewardData(MadeUp.TestGenerateRandomRewards(Game.Random, 1, Trigger.ArcadePrize));
        milestone.ShowPanel();
        milestone.ToggleBackButtonClickability(true);
    }
}

/// <summary>Makes up a tournament with ten missions and twenty players.</summary>
public sealed class TestControllerTournament : Component
{
    public TournamentConfig TournamentConfig = null!;
    public LeaderboardDatabase TournamentLeaderboardDatabase = null!;

    /// <summary>
    /// Filling waits for 0.2, so the config and the ranking still hold their earlier contents right
    /// after the start.
    /// </summary>
    protected override void Start() => Invoke(Fill, 0.2f);

    private void Fill()
    {
        var config = TournamentConfig;
        // The progress bar starts from the points that were there before.
        config.CurrentPoint = 10;
        (config.CurrentPoint, config.CurrentMissionIndex, config.CurrentMilestoneIndex, config.Type) = (0, 0, 0, 0);
        (config.IsCompleted, config.IsAvailable, config.IsInLeaderboard) = (false, true, true);
        // A raid brings 8 points whether it hits or misses, so with goals of 100 a mission takes
        // 13 raids: 12 give only 96.
        config.PointsOnSabotageMiss = config.PointsOnSabotageHit = config.PointsOnHeistRegular = config.PointsOnHeistPerfect = 8;
        // The goal is 100 for all ten missions; it doesn't add up from one to the next.
        MadeUp.FillMissions(config, 10, static _ => 100, Trigger.TournamentMilestone);
        // The old players are removed first, or a second fill would list the ranks twice.
        TournamentLeaderboardDatabase.LeaderboardList.Clear();
        TournamentLeaderboardDatabase.LeaderboardList.AddRange(Enumerable.Range(0, 20).Select(Player));
    }

    private LeaderboardDataObject Player(int i)
    {
        // The scores fall evenly with the rank: i = 0 gives 20,000 and i = 19 gives 1,000. The
        // list is thus already in order of rank.
        int score = 20_000 - 1000 * i;
        return new()
        {
            Rank = i + 1, Points = score, Star = score, TotalCrown = score, Image = $"a:{i % 6}",
            Country = Letters(10), PlayerId = Letters(12), FullName = $"{Letters(6)} {Letters(5)}",
        };
    }

    private string Letters(int count) => Game.Random.GenerateRandomAlphaNumericStr(count);
}
