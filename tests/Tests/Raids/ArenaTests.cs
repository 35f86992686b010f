using Bistro.Game.Raids;
using Bistro.GameServer;
using Bistro.GameServer.Calendar;
using Bistro.GameServer.Rewards;
using Bistro.GameServer.World;
using Bistro.Tests.LiveOps;
using Bistro.Tests.Ui;
using Bistro.Tests.World;
using Bistro.Wire;

namespace Bistro.Tests.Raids;

public sealed class ArenaTests
{
    private static readonly Scenario OnArena = new()
    {
        Level = Restaurants.LevelCount + 1, IsOnArena = true, Events = [EventKind.ArenaSeason],
    };

    [Fact]
    public void TheLastRestaurantLeadsToTheArena_AndEachOfItsRestaurantsToTheNext()
    {
        using var game = new RestaurantGame(Restaurants.LevelCount, EventKind.ArenaSeason);
        game.BuildLastStar();
        TapWhenThere(game, "NextLevel");
        TapWhenThere(game, "EnterArena");
        game.Advance(4);
        game.Tap("ArenaContinue");
        PickACard(game, prize: "500");

        game.Server.Act(turn => turn.Player.Arena.Structures = new() { Building = 52, Farm = 52, Statue = 52, Vehicle = 52 });
        game.Raise("RequestPlayerState");
        game.Advance(1);
        game.TurnToRestaurant();
        TapWhenThere(game, "NextLevel");
        game.Server.Act(turn => PendingRewards.Grant(turn, Trigger.VillageMasterReward, new RewardDataObject("energy", 30)));
        PickACard(game, prize: "30");
    }

    [Fact]
    public void TheArenaIsBuiltForCrowns_AndPaidAtTheSeasonsEnd()
    {
        using var game = AfterTheLastRestaurant(isOnArena: true);
        game.Server.Act(turn => turn.Player.Wallet.Coin = 1_000_000_000);
        game.Raise("RequestPlayerState");
        game.TurnToRestaurant();
        game.Tap("Build_farm");
        game.Advance(4);
        var icon = game.Asset<Game.Ui.FloatingIcons>("FloatingIcons").Rows
            .Single(row => row is { Page: Game.Framework.GamePage.Restaurant, Config: Game.Ui.ArenaFloatingIconConfig }).Icon!.Object;
        Assert.Same(icon, game.Asset<Game.Framework.GameObjectLocator>("CrownTargetLocator").ObjectHeld);
        game.Tap(icon.CanvasPosition);
        game.Advance(1);
        Assert.Contains(game.Find("OwnRow").Words().First(word => int.TryParse(word, out _)), icon.Words());
        Assert.Equal(1, game.Asset<Leaderboards>().PlayerLeaderboardData.Crown);
        game.Tap("CloseButton");

        game.Calendar.Advance(TimeSpan.FromDays(15));
        game.Raise("RequestPlayerState");
        game.Until(() => game.TryFind("CollectPrize") != null);
        game.Advance(3);
        Assert.Equal(["99"], game.Find("Rank").Words());
        game.Tap("CollectPrize");
        game.Advance(5);
        Assert.Empty(game.Server.Act(turn => turn.Player.Rewards.Pending));
        Assert.Equal(Restaurants.LevelCount, game.Asset<Game.Framework.IntVariable>("PlayerLevel").Value);
        game.Until(() => game.TryFind("NextLevel") != null);
    }

    [Fact]
    public void WhoHasReadTheIntroductionBeforeTheCurtainOpensStillGetsToTheCards()
    {
        using var isDrawn = new ManualResetEventSlim();
        using var game = new RestaurantGame(Restaurants.LevelCount, EventKind.ArenaSeason);
        game.BuildLastStar();
        TapWhenThere(game, "NextLevel");
        game.Until(() => game.TryFind("EnterArena") != null);
        game.Host.Pictures.LoadsInBackground = true;
        game.Show(new Engine.ChangesTests.Painting(isDrawn.Wait) { Size = new(100) });
        game.Advance(3);
        game.Top!.HidePanelInstant();
        game.Raise("OpenMapViewAfterArenaIntroductionPopupClosedForLevelAdvancement");
        game.Advance(1);

        isDrawn.Set();
        game.Host.Pictures.LoadsInBackground = false;
        PickACard(game, prize: "500");
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TheMapsCardLeadsToThePickWhichEndsAtTheSlotMachineAlsoWhenItIsRefused(bool isRefused)
    {
        using var game = BeforeTheFirstPick();
        var screen = game.Asset<Game.Framework.StateVariableHolder>("CurrentGameScreen");
        Assert.Equal("GameStateMapArenaLevelAdvancement", screen.Value!.Name);

        if (isRefused) game.Server.Act(turn => turn.Player.Restaurant.Structures.Farm = 51);
        game.Tap(game.Find("ArenaCard1").CanvasPosition);
        game.Advance(6);

        Assert.Equal(("GameScreenCore", false), (screen.Value!.Name, game.IsLocked));
        Assert.Equal(!isRefused, game.Server.Act(turn => turn.Player.Restaurant.IsOnArena));
        Assert.Equal(isRefused, game.Asset<Game.Framework.IntVariable>("PlayerLevel").Value == Restaurants.LevelCount);
    }

    [Fact]
    public void ABuildThatComesAfterTheSeasonsEndCostsNothing_AndWhatStoodGoesOnAfterTheNextPick()
    {
        using var game = AfterTheLastRestaurant(isOnArena: true);
        game.Server.Act(turn => (turn.Player.Arena.Structures.Vehicle, turn.Player.Arena.Crowns) = (42, 4));
        game.Raise("RequestPlayerState");
        game.Raise("OnButtonClickedCornerMeta");
        game.Advance(1);
        var (coins, stars) = game.Server.Act(turn => (turn.Player.Wallet.Coin, turn.Player.Wallet.Star));

        game.Calendar.Advance(TimeSpan.FromDays(7));
        game.Tap("Build_farm");
        game.Tap("Build_statue");
        game.Advance(10);
        Assert.Single(game.WordsOn("Rank"));
        game.Tap("CollectPrize");
        game.Advance(5);

        Assert.Equal(game.Server.Act(turn => turn.Player.Wallet.Coin), game.Asset<Game.Framework.LongVariable>("PlayerCoin").Value);
        Assert.Equal((coins, stars, 0), game.Server.Act(turn => (turn.Player.Wallet.Coin, turn.Player.Wallet.Star, turn.Player.Wallet.Crown)));
        Assert.Equal(Restaurants.LevelCount, game.Asset<Game.Framework.IntVariable>("PlayerLevel").Value);

        // The raids of the past week must take nothing from him, as the season is over.
        game.Raise("RequestPlayerState");
        game.Advance(5);
        game.Tap("NextLevel");
        game.Advance(5);
        game.Tap(game.Find("ArenaCard0").CanvasPosition);
        game.Advance(6);
        Assert.Equal((42, 0), game.Server.Act(turn => (turn.Player.Arena.Structures.Vehicle, turn.Player.Arena.Crowns)));
        game.TurnToRestaurant();
        game.Advance(2);
        Assert.Equal(4, game.Asset<Game.World.PlayerMetaData>().StarCount);
    }

    [Fact]
    public void AfterTwoSeasonsAwayTheLoginShowsTheRankOfTheOneHePlayedIn()
    {
        using var game = new ClientGame(OnArena);
        game.Server.Script = path =>
        {
            if (path != "init") return null;
            game.Server.Act(turn => turn.Player.Arena.Crowns = 5000);
            game.Host.Preferences.Set("OldArenaId.Value", $"{game.Server.Act(States.Of).Arena!.ArenaId}");
            game.Calendar.Advance(TimeSpan.FromDays(15));
            return null;
        };
        game.StartInMainScene();
        game.Advance(4);

        Assert.Equal(["1"], game.Find("Rank").Words());
        Assert.Single(game.Server.Act(turn => turn.Player.Rewards.Pending));
    }

    [Fact]
    public void ASeasonHasTwelvePicksAndNoneWhileARestaurantIsUnfinished()
    {
        using var player = new GameServer.ServerPlayer(OnArena with { IsOnArena = false });
        Assert.False(Build("farm"));
        Assert.False(Pick(3));
        for (int picks = 0; picks < 12; picks++)
        {
            var offered = player.State.Arena!.AvailableRestaurants!;
            Assert.InRange(offered.Count, 20, 40);
            Assert.DoesNotContain(player.Act(turn => Restaurants.PlaceOf(turn.Player.Arena.Level)), offered.Select(Restaurants.PlaceOf));
            Assert.True(Pick(offered[0]));
            Assert.False(Pick(offered[^1]));
            player.Act(turn => (turn.Player.Arena.Structures, turn.Player.Wallet.Coin) =
                (new() { Building = 52, Farm = 42, Statue = 52, Vehicle = 52 }, 1_000_000_000));
            Assert.True(Build("farm"));
        }
        Assert.True(player.State.Arena is { CanPick: false, Status: PlayerArenaStatus.Completed, Score: 12 });

        bool Pick(int level) => player.Post<PickArenaResultV4Dto>("arena/pick", 3, new ArenaPickRequest(level)).IsSuccess;
        bool Build(string item) =>
            player.Post<RestaurantBuildV2Response>("arena/build", 3, new RestaurantBuildV2Request { Structure = item }).IsSuccess;
    }

    /// <summary>
    /// A player begins in the middle of the arena's season and builds as many stars as others do in the rest of it. In the end his rank
    /// must be in midfield, because his rivals begin when he does. If he begins in the last hours, he still has time for thirty stars and
    /// may rank higher.
    /// </summary>
    [Theory, InlineData(0, 100, 40, 60), InlineData(4, 43, 40, 60), InlineData(6.9, 30, 5, 40)]
    public void WhoArrivesInTheMiddleOfASeasonMeetsRivalsWhoBeginThen(double day, int crowns, int best, int worst)
    {
        using var player = new GameServer.ServerPlayer(OnArena with { IsOnArena = false });
        player.Clock.Now += TimeSpan.FromDays(day) - player.Clock.Now.TimeOfDay;
        player.LogInAgain();
        player.Post<PickArenaResultV4Dto>("arena/pick", 3, new ArenaPickRequest(player.State.Arena!.AvailableRestaurants![0]));
        player.Act(turn => turn.Player.Arena.Crowns = 1);
        Assert.Equal(1, player.State.Arena!.Rank);

        player.Act(turn => turn.Player.Arena.Crowns = crowns);
        player.Clock.Now += TimeSpan.FromDays(7.1 - day);
        player.LogInAgain();
        Assert.InRange(player.Act(turn => turn.Player.Arena.LastResult!.Rank), best, worst);
    }

    [Fact]
    public void AfterTheSeasonsLastRestaurantThePlayerLearnsWhenTheNextOneBegins()
    {
        using var game = AfterTheLastRestaurant(isOnArena: true);
        game.Server.Act(turn =>
        {
            turn.Player.Arena.Completed = [.. Enumerable.Range(1, 11)];
            turn.Player.Arena.Structures = new() { Building = 52, Farm = 52, Statue = 42, Vehicle = 52 };
            turn.Player.Wallet.Coin = 1_000_000_000;
        });
        game.Raise("RequestPlayerState");
        game.TurnToRestaurant();
        game.Tap("Build_statue");
        game.Until(() => game.TryFind("NextLevel") != null);
        game.Advance(3);
        game.Tap("NextLevel");
        game.Advance(2);

        Assert.IsType<Game.World.PanelHandlerNewLevelsComingSoon>(game.Top);
        Assert.Matches(@"\d", game.WordsOn("TimeLeft").Single());
        Assert.Contains(game.Top!.Object.Words(), words => words.Contains("this season's restaurants"));
        game.Tap("Answer");
        Collect(game, prize: "200");
        game.Advance(2);
        Assert.Equal((null, false, true), (game.Top, game.IsLocked, game.Asset<Game.Framework.FeatureUnlockController>().IsOnArena()));

        game.TurnToRestaurant();
        Assert.Equal("12. Arena", game.WordsOn("KitchenName").Single());
    }

    [Fact]
    public void APickAfterTheSeasonsEndBelongsToTheNewSeason()
    {
        using var game = BeforeTheFirstPick();
        game.Calendar.Advance(TimeSpan.FromDays(7));
        game.Tap(game.Find("ArenaCard1").CanvasPosition);
        game.Advance(6);
        Assert.Equal($"{game.Server.Act(States.Of).Arena!.ArenaId}", game.Host.Preferences.Get("OldArenaId.Value", ""));
    }

    [Fact]
    public void RivalsRaidTheArenasRestaurantsToo_AndARepairBringsTheCrownBack()
    {
        using var player = new GameServer.ServerPlayer(OnArena);
        player.Act(turn =>
        {
            (turn.Player.Arena.Structures, turn.Player.Arena.Crowns) = (new() { Building = 42, Farm = 42, Statue = 42, Vehicle = 42 }, 16);
            turn.Player.Wallet.Coin = 1_000_000_000;
        });
        for (int hours = 0; hours < 6 * 24; hours += 8)
        {
            player.Clock.Now += TimeSpan.FromHours(8);
            Assert.Equal(player.State.Arena!.Score, Stars());
        }
        var news = player.Act(turn => turn.Player.Raids.News);
        Assert.InRange(news.Count, 6, 30);
        Assert.Equal([NewsItemType.Heist, NewsItemType.Sabotage], news.Select(item => item.Type).Distinct().Order());

        string damaged = player.Act(turn => RestaurantItems.Names.First(turn.Player.Arena.Structures.IsDamaged));
        int before = Stars();
        player.Post<RestaurantBuildV2Response>("arena/build", 3, new RestaurantBuildV2Request { Structure = damaged });
        Assert.Equal((before + 1, before + 1), (Stars(), player.State.Arena!.Score));

        int Stars() => player.Act(turn => turn.Player.Arena.Structures.CountStars());
    }

    [Fact]
    public void AVisitorSeesTheRestaurantThatIsBuiltOnTheArena()
    {
        using var player = new GameServer.ServerPlayer(OnArena);
        var visitor = new Social.TeamMate(player.Api, "visitor");
        Assert.Equal(player.Act(turn => turn.Player.Arena.Level),
            visitor.Ask<VisitPlayerResponseDto>($"visit-player/{player.Login.Player!.Id}").Target!.Restaurant.Level);
    }

    [Fact]
    public void ARestaurantWhoseLastStarIsRepairedForAnAdIsBuilt_AndNotTwiceAfterAnAttack()
    {
        using var player = new GameServer.ServerPlayer(OnArena);
        player.Act(turn => turn.Player.Arena.Structures = new() { Building = 52, Farm = 51, Statue = 52, Vehicle = 52 });
        for (int repairs = 0; repairs < 2; repairs++)
        {
            player.Post<SabotageRecoverAdResponse>($"ad/{AdPlacements.SabotageRecover}/watch", 1, new PostWatchRequestBody());
            var arena = player.State.Arena!;
            Assert.Equal([arena.Restaurant!.Level], arena.CompletedRestaurants);
            Assert.True(arena.CanPick && arena.AvailableRestaurants.Count >= 20);
            player.Act(turn => Restaurants.Hit(turn, "farm"));
        }
    }

    [Fact]
    public void TheLeaderboardShowsThePlayersRankInTheWorldAndInHisCountry()
    {
        using var game = new LiveOpsGame(new Scenario { Level = 12, HasFriends = true });
        game.Open("ID_Popup_Leaderboard");
        game.Advance(1);
        var lists = game.Asset<Leaderboards>();
        Assert.Contains($"{lists.PlayerLeaderboardRankGlobal.Value}", game.WordsOn("OwnRow"));

        game.Tap("TabCountry");
        Assert.InRange(lists.PlayerLeaderboardData.Rank, 2, lists.PlayerLeaderboardRankGlobal.Value - 1);

        game.Tap("TabFriends");
        game.Advance(0.1);
        Assert.Contains(lists.PlayerLeaderboardData.FullName, lists.FriendsLeaderboardDatabase.LeaderboardList.Select(row => row.FullName));
        Assert.Contains(lists.FriendsLeaderboardDatabase.LeaderboardList[0].FullName, game.WordsOn("PlayerList"));
    }

    [Fact]
    public void NoPlaceComesAgainSoon_AndRestaurantsAfterAFourthCostEverMore()
    {
        using var player = new GameServer.ServerPlayer(OnArena);
        var seen = Enumerable.Range(Restaurants.LevelCount - 18, 19).Append(player.Act(turn => turn.Player.Arena.Level)).ToList();
        HashSet<int> everOffered = [];
        for (int picks = 0; picks < 60; picks++)
        {
            if (picks % 6 == 0) player.Clock.Now += TimeSpan.FromDays(7);
            player.Act(turn => turn.Player.Arena.Structures = new() { Building = 52, Farm = 52, Statue = 52, Vehicle = 52 });
            var offered = player.State.Arena!.AvailableRestaurants!;
            Assert.Empty(offered.Select(Restaurants.PlaceOf).Intersect(seen.TakeLast(20).Select(Restaurants.PlaceOf)));
            everOffered.UnionWith(offered);
            seen.Add(offered[picks % offered.Count]);
            Assert.True(player.Post<PickArenaResultV4Dto>("arena/pick", 3, new ArenaPickRequest(seen[^1])).IsSuccess);
        }

        Assert.Equal(Enumerable.Range(25, Restaurants.LevelCount - 24), everOffered.Order());

        var prices = Enumerable.Range(0, 6).Select(count => player.Act(turn =>
        {
            turn.Player.Arena.Completed = [.. Enumerable.Range(100, count)];
            return Restaurants.PricesOf(turn).Farm!;
        })).ToList();
        Assert.Single(prices[..4].Select(farm => farm["0"]).Distinct());
        Assert.True(prices[3]["0"] < prices[4]["0"]);
        Assert.Single(prices.Select(farm => farm["521"]).Distinct());
    }

    [Fact]
    public void AVisitToARivalOfTheSeasonShowsWhatHeBuildsForHisCrowns()
    {
        using var player = new GameServer.ServerPlayer(OnArena);
        player.Clock.Now += TimeSpan.FromDays(3);
        var rivals = player.Get<ArenaLeaderboardV2Response>("arena/leaderboard", 2).Leaderboard!
            .FindAll(row => row.Crown > 0 && row.Id != player.Login.Player!.Id);
        Assert.NotEmpty(rivals);
        Assert.All(rivals, row =>
        {
            var shown = player.Get<VisitPlayerResponseDto>($"visit-player/{row.Id}", 1).Target!.Restaurant;
            int stars = (shown.Building + shown.Farm + shown.Statue + shown.Vehicle) / 10;
            Assert.Equal(row.Crown % 20, stars % 20);
        });
    }

    /// <summary>
    /// Starts the game and goes through the map's door to the arena, where the player has to choose his first restaurant.
    /// </summary>
    private static LiveOpsGame BeforeTheFirstPick()
    {
        var game = AfterTheLastRestaurant(isOnArena: false);
        game.Raise("OpenMapView");
        game.Advance(2);
        game.Tap("ArenaDoor", seconds: 2);
        game.Tap("EnterArena", seconds: 4);
        game.Tap("ArenaContinue", seconds: 6);
        return game;
    }

    /// <summary>
    /// Starts the game for a player who has finished the last restaurant, and closes the news that card albums are open to him.
    /// </summary>
    private static LiveOpsGame AfterTheLastRestaurant(bool isOnArena)
    {
        var game = new LiveOpsGame(OnArena with { IsOnArena = isOnArena });
        game.Advance(2);
        game.Top?.HidePanel();
        game.Advance(1);
        return game;
    }

    private static void TapWhenThere(RestaurantGame game, string name)
    {
        game.Until(() => game.TryFind(name) != null);
        game.Advance(3);
        game.Tap(name);
    }

    private static void Collect(ClientGame game, string prize)
    {
        game.Until(() => game.Shows("Claim"));
        game.Advance(1.2);
        Assert.Contains(prize, game.Top!.Object.Words());
        game.Tap("Claim");
        game.Advance(2);
        // The chest wants a tap for each thing that it holds.
        for (int taps = 0; taps < 60 && game.IsLocked; taps++, game.Advance(0.5)) game.Tap(Bistro.Engine.GameHost.CanvasSize / 2);
    }

    private static void PickACard(RestaurantGame game, string? prize = null)
    {
        game.Until(() => game.TryFind("ArenaCard1") != null);
        game.Advance(3);
        game.Tap(game.Find("ArenaCard1").CanvasPosition);
        if (prize != null) Collect(game, prize);
        game.Until(() => game.TryFind("ArenaSelection") == null && !game.IsLocked);
        game.Advance(2);
        Assert.Equal(game.Server.Act(turn => turn.Player.Arena.Level), game.Asset<Game.Framework.IntVariable>("PlayerLevel").Value);
        Assert.Equal([0, 0, 0, 0], game.Stages);
    }
}
