using Bistro.Game.Framework;
using Bistro.GameServer.Calendar;
using Bistro.Tests.GameServer;

namespace Bistro.Tests.World;

public class RestaurantLookTests
{
    private readonly MetaLevelMapDictionary looks = new();

    [Fact]
    public void EveryLevelHasALookOfItsOwnAndTheSecondFortyAnotherLight()
    {
        Assert.Equal(Enumerable.Range(1, 80), Enumerable.Range(1, 80).Select(looks.ArtLevelOf));
        Assert.All(Enumerable.Range(1, 40), level => Assert.Equal(LevelLight.Day, looks.LightOf(level)));
        Assert.All(Enumerable.Range(41, 40), level => Assert.NotEqual(looks.LightOf(level - 1), looks.LightOf(level)));
    }

    [Fact]
    public void OnTheMapAPlaceThatReturnsStandsUnderItsNewSky()
    {
        using var game = new ClientGame(new() { Level = 42 });
        game.StartInMainScene();
        game.Raise("OpenMapView");
        game.Advance(2);
        Assert.Equal([false, true, true, false],
            Enumerable.Range(40, 4).Select(level => game.Find($"MapCell{level}").Find("Landscape")!.IsLive));
    }

    [Fact]
    public void NoTwoRestaurantsOfTheArenaLookAlike()
    {
        using var player = new ServerPlayer(new() { Level = 81, Events = [EventKind.ArenaSeason] });
        Assert.Distinct(player.State.Arena!.AvailableRestaurants!.Select(looks.ArtLevelOf));
    }
}
