using System.Xml.Linq;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.World;
using Bistro.GameServer.Calendar;
using Bistro.Tests.GameServer;
using Bistro.Wire;
using SkiaSharp;

namespace Bistro.Tests.World;

public class RestaurantLookTests
{
    private const int Side = 128;

    private readonly MetaLevelMapDictionary looks = new();

    [Fact]
    public void EveryLevelHasALookOfItsOwnAndTheSecondFortyAnotherLight()
    {
        Assert.Distinct(Enumerable.Range(1, 80).Select(looks.ArtLevelOf));
        Assert.All(Enumerable.Range(1, 40), level => Assert.Equal(LevelLight.Day, looks.LightOf(level)));
        Assert.All(Enumerable.Range(41, 40), level => Assert.NotEqual(looks.LightOf(level - 1), looks.LightOf(level)));
    }

    /// <summary>
    /// Levels 41 to 80 return to the places of levels 1 to 40. The server numbers their pictures by adding 40, the game by adding the
    /// length of its list. With a 41st place, each would get the ground of the next one.
    /// </summary>
    [Fact]
    public void FortyLevelsLaterTheSamePlaceReturns()
    {
        using var game = new TestGame();
        var places = game.Asset<MetaSpriteDataCollection>();
        Assert.All(Enumerable.Range(1, 40), level =>
            Assert.StartsWith(places.GetMappedMetaSpriteData(level).MetaName, places.GetMappedMetaSpriteData(level + 40).MetaName));
    }

    /// <summary>
    /// A place that comes again gets another sky and another light. For this, its drawing needs separate layers for sky, land and lights.
    /// Otherwise houses would vanish behind the sky, and lamps would be as dark as the ground.
    /// </summary>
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

    /// <summary>
    /// The drawing of each item must have a layer for each of its stars. Drawing programs rename a layer that was copied, for instance to
    /// "stage3-7", and then the game can't find it.
    /// </summary>
    [Fact]
    public void EveryItemHasALayerForEachOfItsStars()
    {
        string levels = Path.Combine(AppContext.BaseDirectory, "content", "levels");
        string[] stars = ["stage1", "stage2", "stage3", "stage4", "stage5"];
        string[] drawings = [.. new[] { "Building", "Farm", "Statue", "Vehicle" }
            .SelectMany(item => Directory.GetFiles(levels, $"{item}.svg", SearchOption.AllDirectories))];
        Assert.NotEmpty(drawings);
        Assert.Empty(drawings.SelectMany(file =>
            stars.Except(XElement.Load(file).Descendants().Select(layer => layer.Attribute("id")?.Value))
                .Select(star => $"{Path.GetRelativePath(levels, file)} has no {star}")));
    }

    /// <summary>
    /// A place that comes again is shown in another light, but must stay as colourful as it is by day. A colour that is simply multiplied
    /// over a meadow would turn it grey.
    /// </summary>
    [Theory]
    [InlineData(42), InlineData(44), InlineData(47), InlineData(78)]
    public void APlaceIsAsColourfulInItsLightAsByDay(int level)
    {
        using var game = new TestGame();
        string file = Path.Combine(AppContext.BaseDirectory, "content", "levels", $"Level{level - 40:0000}", "Meta", "Meta_Background.svg");
        var ground = game.Show(new Landscape(640) { Size = new(640, 1380) });
        double byDay = StrengthIn(LevelLight.Day);
        Assert.InRange(StrengthIn(looks.LightOf(level)), 0.9 * byDay, 1.5 * byDay);

        double StrengthIn(LevelLight light)
        {
            ground.Show(file, light);
            game.Advance(0.1);
            using var screen = game.Screenshot(width: 160);
            // Compares only the land, as the skies differ.
            return screen.Pixels[(screen.Pixels.Length / 2)..].Average(Strength);
        }
    }

    /// <summary>No light may change the colour of cheese much. With too little red, it would look like mustard.</summary>
    [Fact]
    public void CheeseStaysYellowInEveryLight()
    {
        SKColor cheese = new(0xFFFFDA57);
        Assert.All(Enumerable.Range(1, 80).Select(looks.LightOf).Distinct(), light =>
        {
            new SKColor(Lit(cheese.Red, light.Items.Red), Lit(cheese.Green, light.Items.Green), Lit(cheese.Blue, light.Items.Blue))
                .ToHsv(out float hue, out _, out _);
            Assert.InRange(hue, 40, 50);
        });

        static byte Lit(byte color, byte light) => (byte)(color * light / 255);
    }

    /// <summary>
    /// The vehicle stands in front of two other items, whose price tags are still there when the vehicle is
    /// finished. They may hide at most a tenth of it.
    /// </summary>
    [Theory]
    [InlineData(13), InlineData(24), InlineData(42)]
    public void PriceTagsLeaveTheTopOfAFinishedVehicleToBeSeen(int level)
    {
        using var game = new TestGame();
        var look = game.Asset<MetaSpriteDataCollection>().GetMappedMetaSpriteData(level);
        var vehicle = game.Show(new MetaItemObject(2) { Anchor = Place.Center, Position = look.GetPositionForIndex(2) });
        string file = Path.Combine(AppContext.BaseDirectory, "content", look.GetSpriteAddressForMetaItem(2));
        vehicle.ScheduleSpriteChange(new(file, 5, false, false, Footing.Ground, SKColors.White));
        game.Advance(0.5);
        using var alone = game.Screenshot();
        foreach (int behind in new[] { 1, 3 }) game.Show(new MetaBuildButton { Position = look.ButtonPositions[behind] });
        game.Advance(0.5);
        using var behindTags = game.Screenshot();
        var drawn = alone.Pixels.Zip(behindTags.Pixels).Where(pixel => pixel.First != SKColors.Black).ToArray();
        Assert.InRange((double)drawn.Count(pixel => pixel.First != pixel.Second) / drawn.Length, 0, 0.1);
    }

    private static double Strength(SKColor color)
    {
        color.ToHsv(out _, out float saturation, out _);
        return saturation;
    }

    /// <summary>
    /// Dishes, and the things that cross the sky, are drawn in a square. Nothing may reach its edge, because it would be cut off there,
    /// like the cherry on a jelly.
    /// </summary>
    [Fact]
    public void NothingIsCutOffByItsOwnFrame()
    {
        string levels = Path.Combine(AppContext.BaseDirectory, "content", "levels");
        string[] squares =
        [
            .. Directory.GetFiles(levels, "LevelObject.svg", SearchOption.AllDirectories),
            .. Directory.GetFiles(levels, "*_Icon_Food.svg", SearchOption.AllDirectories),
        ];
        Assert.NotEmpty(squares);
        using var game = new TestGame();
        var picture = game.Show(new Picture { Size = new(Side) });
        Assert.Empty(squares.Where(file =>
        {
            picture.Source = file;
            using var screen = game.Screenshot((int)GameHost.CanvasSize.X);
            return IsCutOff(screen);
        }).Select(file => Path.GetRelativePath(levels, file)));
    }

    [Fact]
    public void WhatIsLeftOfABoatFloats()
    {
        using var game = new ClientGame(new() { Level = 3 });
        game.StartInMainScene();
        game.TurnToRestaurant();
        Kitchen ruins = new() { Level = 3, Structures = new() { Vehicle = "120", Statue = "120" } };
        game.Asset<MetaData>("VisitPlayerMetaData").Take(ruins);
        game.Asset<IntVariable>("SelectedMapIndexToOpen").Value = ruins.Level;
        game.Raise("PlayerMetaDataDownloadForVisitingCompleted");
        game.Advance(1);
        Assert.Equal(["water", "ground"],
            new[] { 2, 3 }.Select(item => Assert.IsType<Picture>(game.Find($"Item{item}").Find("Ruin")).ShownLayers));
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

    /// <summary>
    /// Whether the drawing, which is shown in a square in the middle of the screen, reaches an edge of that square. A faint glow may do so.
    /// </summary>
    private static bool IsCutOff(SKBitmap screen)
    {
        int left = (screen.Width - Side) / 2, top = (screen.Height - Side) / 2, last = Side - 1;
        return Enumerable.Range(0, Side)
            .SelectMany(i => new[] { (i, 0), (i, last), (0, i), (last, i) })
            .Select(at => screen.GetPixel(left + at.Item1, top + at.Item2))
            .Count(pixel => pixel.Red + pixel.Green + pixel.Blue > 110) > 3;
    }
}
