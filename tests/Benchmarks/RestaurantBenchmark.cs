/*
 * Connects the game to a local server that offers the content folder, and draws into a surface in
 * memory. The map is flung first, then each level is downloaded, shown in five stages and drawn
 * with its slot machine. Both parts share one game and one content store, so the memory printed at
 * the end includes what the map left behind. The constructor sets up the connection that both
 * parts need.
 */
using Bistro.Engine;
using Bistro.Game;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Slot;
using Bistro.Game.World;
using Bistro.GameServer;
using Bistro.GameServer.World;
using SkiaSharp;

namespace Bistro.Benchmarks;

/// <summary>
/// Measures what the pictures of all levels cost: those of the map from end to end, then every stage
/// of every restaurant with its slot machine.
/// </summary>
public sealed class RestaurantBenchmark : IDisposable
{
    /// <summary>
    /// Field initialisers run before the constructor's body, so the server has started when the
    /// constructor asks for its address. The token must equal the one in the game's settings.
    /// </summary>
    private readonly LocalGameServer server = LocalGameServer.Start(
        new() { ClientAuthToken = "benchmark", ContentFolder = Bench.ContentFolder });
    private readonly SKSurface surface = SKSurface.Create(new SKImageInfo(640, 1380));
    private readonly GameHost game;

    private RestaurantBenchmark()
    {
        game = Bench.NewGame();
        Asset<ServerConnection>(nameof(ServerConnection))
            .Open(new GameSettings { ApiBaseUrl = server.BaseUrl, ClientAuthToken = "benchmark" });
        Asset<IntVariable>("MaxMetaCount").Value = Restaurants.LevelCount;
    }

    public static void Run()
    {
        using var benchmark = new RestaurantBenchmark();
        benchmark.FlingMap();
        benchmark.ShowEveryLevel();
    }

    /// <summary>
    /// The game goes first, as it is connected to the server and draws on the surface.
    /// </summary>
    public void Dispose()
    {
        game.Dispose();
        server.Dispose();
        surface.Dispose();
    }

    private void FlingMap()
    {
        Asset<PlayerMetaData>(nameof(PlayerMetaData)).SetLevel(30);
        var map = new PanelHandlerMapView();
        game.Scenes.Persistent.Children.Add(map);
        map.ShowPopup();
        var scroll = (Scroll)map.Object.Find("MapScroll")!;
        // Moves by one card at a time and draws each position, so that the cards have been shown
        // once before the fling is timed.
        for (scroll.Offset = 0; scroll.Offset < scroll.MaxOffset; scroll.Offset += MapCell.Height) Show();
        Measure.Run("a frame of the flung map (at most 4 ms)", () =>
        {
            // The last unit before the end counts as the end, so that a fling that stops a
            // fraction short starts over too.
            if (scroll.Offset >= scroll.MaxOffset - 1) scroll.Offset = 0;
            // So fast that every frame brings a new card.
            scroll.Fling(70 * MapCell.Height);
            game.Frame(1 / 60.0);
        });
        var store = Asset<ContentStore>(nameof(ContentStore));
        // A file counts as downloaded if the store's answer for its address isn't empty. Files
        // without the label "MapCards" are reported separately, as the map should need none.
        var here = server.Api.Content.Index().Files.FindAll(file => store.Find(file.Address) != "");
        int cards = here.Count(file => file.Label == "MapCards");
        Measure.Print("  what it has downloaded (cards only)", $"{cards} cards, {here.Count - cards} other files");
        map.Object.Destroy();
    }

    private void ShowEveryLevel()
    {
        var (slot, restaurant, own) = (new SlotScreen(), new RestaurantScreen(), Asset<PlayerMetaData>(nameof(PlayerMetaData)));
        game.Scenes.Persistent.Children.Add(slot, restaurant);
        long most = 0;
        for (int level = 1; level <= Restaurants.LevelCount; level++)
        {
            own.SetLevel(level);
            // The label comes from the level's art level, which the dictionary looks up, and not
            // from the level itself.
            var download = Asset<ContentStore>(nameof(ContentStore))
                .Download(MetaLevelMapDictionary.LabelOf(Asset<MetaLevelMapDictionary>(nameof(MetaLevelMapDictionary)).ArtLevelOf(level)));
            while (!download.IsDone) game.Frame(0.001);
            // A download can be done and yet have failed. Going on would measure a level without
            // its pictures.
            if (download.Error != "") throw new InvalidOperationException(download.Error);
            // The download was asked of the store directly, so the event that announces it is
            // raised by hand, before the skin is set.
            Asset<GameEvent>("PlayerMetaDownloadCompleted").Raise();
            restaurant.Object.IsActive = true;
            for (int stars = 1; stars <= 5; stars++)
            {
                restaurant.Skin.SetMetaSkinSpritesForLevel(level, own, overrideLevel: stars);
                Show();
            }
            // With the restaurant hidden, the next frames show the slot screen without it.
            restaurant.Object.IsActive = false;
            Show();
            // Sampled once a level, after its last drawing. The working set belongs to the whole
            // process, so it includes the server.
            most = Math.Max(most, Environment.WorkingSet);
        }
        // Shifting by 20 bits turns bytes into MiB: 419,430,400 bytes are 400 MiB.
        Measure.Print($"memory after the map and {Restaurants.LevelCount} levels (with \"-- restaurants\" at most 400 MiB)",
            $"{most >> 20} MiB, with the server and earlier benchmarks");
    }

    /// <summary>
    /// Passes 3 * 0.2 = 0.6 seconds of game time before it draws once, so that changes can take
    /// effect first.
    /// </summary>
    private void Show()
    {
        for (int frame = 0; frame < 3; frame++) game.Frame(0.2);
        game.Draw(surface.Canvas, 640, 1380);
    }

    private T Asset<T>(string name) where T : Asset => game.Assets.Get<T>(name);
}
