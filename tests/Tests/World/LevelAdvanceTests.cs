using Bistro.Engine;
using Bistro.Game;
using Bistro.Game.Framework;
using Bistro.Game.Slot;
using Bistro.Game.Ui;
using Bistro.Game.World;
using Bistro.GameServer.World;

namespace Bistro.Tests.World;

public class LevelAdvanceTests
{
    [Fact]
    public void TheLastStarLeadsOverCelebrationAndMapToTheNextRestaurantAndItsPrize()
    {
        using var game = new RestaurantGame(level: 7);
        game.BuildLastStar();
        game.Advance(6);
        Assert.Equal([5, 5, 5, 5], game.Stages);
        Assert.Equal(("50", "7. The Salty Sardine"), (game.TextOf("LevelPrize"), game.TextOf("KitchenName")));
        Assert.StartsWith("level_up level=7", game.Reported("level_up").Single());

        game.PressKey(Key.Space);
        game.Until(() => game.TryFind("MapCell8") != null);
        var (finished, next) = (game.Find("MapCell7").Get<MapCell>()!, game.Find("MapCell8").Get<MapCell>()!);
        Assert.Equal((true, false), (finished.IsLit, next.IsLit));
        game.Until(() => next.IsLit);
        game.Until(() => game.Host.Scenes.Find(AdditiveSceneLoader.MapView) == null);
        for (; game.TryFind("Claim") == null; game.Advance(0.1)) game.PressKey(Key.Back);
        Assert.Null(game.TryFind("Stay"));
        game.Advance(1.2);

        Assert.Equal((8, 60), (game.Asset<CoreSpriteData>("CurrentCoreSpriteData").MetaIndex,
            game.Asset<PlayerEnergyConfig>().MaxEnergy));
        Assert.Equal([0, 0, 0, 0], game.Stages);
        Assert.Equal(("0/20", "8. Curry Palace"), (game.StarBar, game.TextOf("KitchenName")));
        Assert.Equal(RestaurantGame.Price("farm", 0, level: 8), game.Screen.Buttons.RequiredCurrency(1));
        Assert.Null(game.Host.Scenes.Find(AdditiveSceneLoader.MapView));
    }

    /// <summary>
    /// The player has finished the last restaurant but one. When the popup comes, the game is already on the last level, but must still
    /// offer him the way to another restaurant.
    /// </summary>
    [Fact]
    public void TheLastRestaurantButOneLeadsToAnother()
    {
        using var game = new RestaurantGame(Restaurants.LevelCount - 1);
        game.BuildLastStar();
        game.Advance(6);
        Assert.Equal(("Level 80", "Next restaurant"), (game.TextOf("ReachedLevel"), ((PushButton)game.Find("NextLevel")).Text));
    }

    [Fact]
    public void HoweverLongTheMapTakesToDrawHeSeesTheWayOverItAndArrives()
    {
        using var isDrawn = new ManualResetEventSlim();
        using var game = new RestaurantGame(level: 7);
        game.BuildLastStar();
        game.Advance(6);
        var covered = game.Hear("SceneTransitionToDisplaySide");
        game.PressKey(Key.Space);
        game.Until(() => covered.Count == 1);
        game.Host.Pictures.LoadsInBackground = true;
        game.Show(new Engine.ChangesTests.Painting(isDrawn.Wait) { Size = new(100) });
        game.Advance(4);
        Assert.False(game.Find("MapCell8").Get<MapCell>()!.IsLit);

        isDrawn.Set();
        game.Host.Pictures.LoadsInBackground = false;
        game.Until(() => game.TryFind("Claim") != null);
        Assert.Null(game.Host.Scenes.Find(AdditiveSceneLoader.MapView));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void KilledAfterTheLastStarTheNextStartLeadsOnByOneLevelAndOnePrize(bool levelUpArrived)
    {
        using var game = new RestaurantGame();
        int energy = game.Server.Act(turn => turn.Player.Wallet.Energy);
        game.BuildLastStar();
        game.Advance(levelUpArrived ? 2 : 0.2);
        BistroGame.StartAnew(game.Host);
        game.Advance(1);
        game.Advance(7);
        if (!levelUpArrived)
        {
            game.TurnToRestaurant();
            game.Advance(6);
            game.Tap("NextLevel");
        }
        game.Until(() => game.TryFind("Claim") != null);
        game.Advance(1.2);
        game.Tap("Claim");
        game.Advance(3);
        Assert.Equal(2, game.Server.Act(turn => turn.Level));
        // The prize's chest holds a little energy too.
        Assert.InRange(game.Server.Act(turn => turn.Player.Wallet.Energy) - energy, 25, 49);
    }

    [Fact]
    public void WithoutPicturesBuildAdvanceAndCurtainStillEnd()
    {
        using var game = new RestaurantGame();
        game.Server.IsLost = static address => address.Contains("/Meta/") || address.Contains("/MapCards/");
        game.Restart();
        game.TurnToRestaurant();
        var returns = game.Hear("GoingFromMapLevelAdvancementToCoreCovered");
        game.BuildLastStar();
        game.Advance(7);
        game.PressKey(Key.Back);
        game.Until(() => returns.Count == 1);
        game.Advance(2);
        Assert.Null(game.Asset<TransitionStateMachine>().Current);
    }

    [Fact]
    public void ARefusedLevelUpLeavesThePlayerFreeInHisRestaurant()
    {
        using var game = new RestaurantGame();
        game.Server.Script = path => path == "restaurant/level-up" ? new(200, """{"isSuccess":false}""") : null;
        game.BuildLastStar();
        game.Advance(6);
        Assert.Equal((false, null), (game.IsLocked, game.TryFind("NextLevel")));
    }

    [Theory]
    [InlineData(false, typeof(PanelHandlerNewLevelsComingSoon))]
    [InlineData(true, typeof(Game.Connection.PanelHandlerUpdateYourApp))]
    public void BehindTheLastLevelStandsAPopupThatCanBeClosed(bool canUpdate, Type popup)
    {
        using var game = new RestaurantGame(level: 80);
        game.Asset<BoolVariable>("CanUpdateApp").Value = canUpdate;
        game.BuildLastStar();
        game.Advance(3.5);
        Assert.IsType(popup, game.Top);
        game.Tap("CloseButton");
        game.Advance(1);
        if (!canUpdate) game.Until(() => game.Shows("Claim"));
        else Assert.False(game.IsLocked);
    }

    [Theory]
    [InlineData("1.9", "2.0", false)]
    [InlineData("2.0", "2.0", true)]
    [InlineData("2.10", "2.9", true)]
    [InlineData("2", "2.0.1", false)]
    [InlineData("1.0", "", true)]
    public void VersionsAreComparedByTheirNumbers(string own, string needed, bool isNewEnough) =>
        Assert.Equal(isNewEnough, MetaLevelEndChecker.IsNewEnough(own, needed));

    /// <summary>The map's card for the player's own level shows his pin and his friends. They must not overlap.</summary>
    [Fact]
    public void FriendsOnThePlayersLevelStandBesideHisPin()
    {
        using var game = new RestaurantGame(level: 8);
        game.Asset<ListVariable<MapFriend>>("FriendsOnMap").SetValue([.. Enumerable.Range(0, 3).Select(i => new MapFriend(8, $"a:{i}"))]);
        game.Raise("OpenMapView");
        game.Advance(1);
        var (friends, pin) = (game.Find("MapCell8").Find("Friends")!, game.Find("MapCell8").Find("Pin")!);
        Assert.True(pin.CanvasPosition.X - friends.CanvasPosition.X > (friends.Size.X + pin.Size.X) / 2);
    }

    [Fact]
    public void TheMapShowsWhereThePlayerAndHisFriendsAreHoweverFarItJumps()
    {
        using var game = new RestaurantGame(level: 4);
        var taps = game.Hear("OnButtonClickedFriendOnMap");
        int requests = game.Server.Requests.Count;
        game.Raise("OpenMapView");
        game.Advance(1);
        game.PressKey(Key.Tab);
        Assert.Equal("CloseMap", game.Host.Input.Chosen?.Name);
        game.Asset<ListVariable<MapFriend>>("FriendsOnMap")
            .SetValue([.. Enumerable.Range(0, 5).Select(i => new MapFriend(3, $"a:{i}")), new(6, "a:7")]);
        game.Raise("ResponseFriendshipList");
        Assert.Equal([true, true, false], new[] { 3, 4, 5 }.Select(level => game.Find($"MapCell{level}").Get<MapCell>()!.IsLit));
        game.Tap(game.Find("MapCell5").Find("Face")!);
        game.Advance(0.1);
        Assert.NotEqual(1, game.Find("MapCell5").Find("Padlock")!.Scale.X);

        ((Scroll)game.Find("MapScroll")).Offset = 0;
        game.Advance(0.5);
        Assert.All([78, 79, 80, 81], level => Assert.InRange(game.Find($"MapCell{level}").CanvasPosition.Y, 0, 1380));
        Assert.DoesNotContain(game.Server.Requests.Skip(requests), path => path.Contains("levels/"));

        ((Scroll)game.Find("MapScroll")).Offset = ((Scroll)game.Find("MapScroll")).MaxOffset;
        game.Advance(0.2);
        game.Tap(game.Find("MapCell3").Find("Friends")!);
        Assert.Equal((1, 3), (taps.Count, game.Asset<IntVariable>("ClickedFriendLevelOnMap").Value));
    }
}
