using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Raids;
using Bistro.Game.Social;
using Bistro.Tests.Ui;
using Bistro.Wire;

namespace Bistro.Tests.Raids;

public sealed class RankingRowTests : IDisposable
{
    private readonly ClientGame game = new();

    public RankingRowTests() => game.StartInMainScene();

    public void Dispose() => game.Dispose();

    [Fact]
    public void ArenaRowsShowThePrizeOfTheirBandAndOneAtATimeOffersAVisit()
    {
        var bands = game.Asset<ArenaConfig>().ArenaEndRewards;
        bands.Clear();
        bands.AddRange(
            [new(1, new("a", 9, [new("energy", 500), new("chest", 3), new("coin", 90_000)])), new(3, new("b", 9, [new("energy", 75)]))]);
        var ranking = game.Asset<LeaderboardDatabase>("Ranking");
        ranking.LeaderboardParser(WireJson.Read<List<LeaderboardElementV2>>($$"""
            [{"id":"","name":"Ada","rank":1,"crown":null},{"id":"b","name":"Ben","rank":3,"crown":7},
             {"id":"{{game.Asset<StringVariable>("PlayerId").Value}}","name":"Me","rank":4}]
            """), isOnArena: true);
        var rows = Show(ranking, () => new LeaderboardRowObject());
        Assert.Equal("Ada", ranking.LeaderboardList[0].PlayerId);
        Assert.Contains(rows[1].Words(), word => word.Contains("75"));
        Assert.Equal(["Me", "4", "0"], rows[2].Words());

        rows.ForEach(game.Tap);
        Assert.Equal([false, true, false], rows.Select(row => row.Words().Contains("Visit")));
    }

    [Fact]
    public void ATeamRowTakesTheFormOfItsList()
    {
        game.Asset<TeamTournamentConfig>().TournamentData.TeamRanks = [new() { MaxRank = 2, Rewards = [new("energy", 75)] }];
        var teams = game.Asset<LeaderboardTeamDatabase>("Teams");
        teams.LeaderboardTeamList.AddRange(
        [
            new() { Id = "a", Name = "Forks", Rank = 1, Star = 900, Population = 12 },
            new() { Id = "b", Name = "Pans", Rank = 5, Star = 800, Population = 50, Badge = 1, IsInfoButtonEnabled = true },
            new() { Id = "c", Name = "Pots", Rank = 2, Points = 700, Badge = 92, IsTeamTournamentElement = true },
            new() { Id = "d", Name = "Lids", Population = 49, IsInfoButtonEnabled = true },
        ]);
        var rows = Show(teams, () => new LeaderboardTeamRowObject());
        Assert.Equal(["1", "Forks", "900", "12/50"], rows[0].Words());
        Assert.Equal(["Pans", "800", "50/50"], rows[1].Words());
        Assert.Contains(rows[2].Words(), word => word.Contains("75"));

        var opened = game.Hear("OpenTeamInfoPopup");
        game.Tap("TeamInfo");
        Assert.Equal((1, "b"), (opened.Count, game.Asset<StringVariable>("SelectedTeamId").Value));

        // Only a team with room for one more has a button to join it.
        var joined = game.Hear("RequestTeamJoinRequest");
        game.Tap("JoinFromRow");
        Assert.Equal((1, "d"), (joined.Count, game.Asset<StringVariable>("SelectedTeamId").Value));
    }

    [Fact]
    public void AFriendChosenForAGiftIsTheOnlyOneTickedAlsoAfterARefill()
    {
        var friends = game.Asset<FriendshipDatabase>();
        friends.ReplaceFriends(
            [.. "ab".Select(id => new GetFriendsDto { Id = $"{id}", FullName = $"{id}", Status = FriendshipStatus.Friends })]);
        friends.FriendsList = friends.GetListForGiftSelection();
        var rows = Show(friends, () => new FriendshipRowObject());
        rows.ForEach(game.Tap);
        ((RecyclableScrollRect)game.Find("Rows")).RefreshCells();
        Assert.Equal("b", game.Asset<StringVariable>("GiftTargetPlayerId").Value);
        Assert.Equal([false, true], rows.Select(row => row.Find("Chosen")?.IsLive ?? false));
    }

    private List<SceneObject> Show(IRecyclableScrollRectDataSource source, Func<SceneObject> cell)
    {
        var list = game.Show(new RecyclableScrollRect { Name = "Rows", Layer = Layers.Popups, Size = new(560, 600), PrototypeCell = cell });
        list.Initialize(source);
        game.Advance(0.3);
        return [.. list.GetCells().Select(row => ((Component)row).Object)];
    }
}
