using Bistro.Game.Raids;
using Bistro.GameServer;
using Bistro.GameServer.Calendar;
using Bistro.Tests.LiveOps;
using Bistro.Tests.Ui;
using Bistro.Tests.World;
using Bistro.Wire;

namespace Bistro.Tests.Raids;

public sealed class ArenaTests
{
    [Fact]
    public void TheLastRestaurantLeadsToTheArenaWhichIsBuiltForCrownsAndPaidAtTheSeasonsEnd()
    {
        using var game = new RestaurantGame(60, EventKind.ArenaSeason);
        game.BuildLastStar();
        TapWhenThere(game, "NextLevel");
        TapWhenThere(game, "EnterArena");
        game.Advance(4);
        game.Tap("ArenaContinue");
        PickACard(game);

        game.Server.Act(turn => turn.Player.Arena.Structures = new() { Building = 52, Farm = 52, Statue = 52, Vehicle = 52 });
        game.Raise("RequestPlayerState");
        game.Advance(1);
        game.TurnToRestaurant();
        TapWhenThere(game, "NextLevel");
        PickACard(game);

        game.Raise("RequestMetaUpgrade");
        game.Advance(3);
        game.Open("ID_Popup_LeaderboardArena");
        game.Advance(1);
        Assert.Equal(1, game.Asset<Leaderboards>(nameof(Leaderboards)).Own.Crown);
        game.Tap("CloseButton");

        game.Calendar.Advance(TimeSpan.FromDays(15));
        game.Raise("RequestPlayerState");
        game.Await(() => game.TryFind("CollectPrize") != null);
        game.Advance(3);
        Assert.Equal(["100"], game.Find("Rank").Words());
        game.Tap("CollectPrize");
        game.Advance(5);
        Assert.Empty(game.Server.Act(turn => turn.Player.Rewards.Pending));
        Assert.Equal(60, game.Asset<Game.Framework.IntVariable>("PlayerLevel").Value);
        Assert.False(game.IsLocked);
    }

    [Fact]
    public void TheLeaderboardShowsThePlayersRankInTheWorldAndInHisCountry()
    {
        using var game = new LiveOpsGame(new Scenario { Level = 12, HasFriends = true });
        game.Open("ID_Popup_Leaderboard");
        game.Advance(1);
        var lists = game.Asset<Leaderboards>(nameof(Leaderboards));
        Assert.Contains($"{lists.PlayerLeaderboardRankGlobal.Value}", game.WordsOn("OwnRow"));

        game.Tap("TabCountry");
        Assert.InRange(lists.Own.Rank, 2, lists.PlayerLeaderboardRankGlobal.Value - 1);

        game.Tap("TabFriends");
        game.Advance(0.1);
        Assert.Contains(lists.Own.FullName, lists.FriendsLeaderboardDatabase.LeaderboardList.Select(row => row.FullName));
        Assert.Contains(lists.FriendsLeaderboardDatabase.LeaderboardList[0].FullName, game.WordsOn("PlayerList"));
    }

    private static void TapWhenThere(RestaurantGame game, string name)
    {
        game.Await(() => game.TryFind(name) != null);
        game.Advance(3);
        game.Tap(name);
    }

    private static void PickACard(RestaurantGame game)
    {
        game.Await(() => game.TryFind("ArenaCard1") != null);
        game.Advance(3);
        game.Tap(game.Find("ArenaCard1").CanvasPosition);
        game.Await(() => game.TryFind("ArenaSelection") == null && !game.IsLocked);
        game.Advance(2);
        Assert.Equal(game.Server.Act(turn => turn.Player.Arena.Level), game.Asset<Game.Framework.IntVariable>("PlayerLevel").Value);
        Assert.Equal([0, 0, 0, 0], game.Stages);
    }
}
