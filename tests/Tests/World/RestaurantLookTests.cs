using System.Xml.Linq;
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

    /// <summary>Without them a place that is seen again has houses behind its new sky, or lamps as dark as its ground.</summary>
    [Fact]
    public void EveryLandscapeHasSkyLandAndLights()
    {
        string content = Path.Combine(AppContext.BaseDirectory, "content");
        string[] landscapes =
        [
            .. Directory.GetFiles(content, "*_Background.svg", SearchOption.AllDirectories),
            .. Directory.GetFiles(Path.Combine(content, "bundles", "MapCards")),
        ];
        Assert.NotEmpty(landscapes);
        Assert.All(landscapes, file => Assert.Equal(["land", "lights", "sky"],
            XElement.Load(file).Elements().Select(layer => layer.Attribute("id")?.Value).Intersect(["sky", "land", "lights"]).Order()));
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
