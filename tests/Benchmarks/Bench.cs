using Bistro.Engine;
using Bistro.Game;
using Bistro.Game.Platform;
using Bistro.Tests;

namespace Bistro.Benchmarks;

/// <summary>Creates the games that the benchmarks measure, and plays them.</summary>
public static class Bench
{
    public static readonly string ContentFolder = Path.Combine(AppContext.BaseDirectory, "content");

    private static readonly DirectoryInfo DataFolders = Directory.CreateTempSubdirectory("bistro-benchmark-");

    static Bench() => AppDomain.CurrentDomain.ProcessExit += static (_, _) => DataFolders.Delete(recursive: true);

    /// <summary>Creates an empty data folder. All of these folders are deleted when the benchmarks end.</summary>
    public static string NewDataFolder() => DataFolders.CreateSubdirectory(Path.GetRandomFileName()).FullName;

    /// <summary>Creates the bare engine, with a data folder of its own and nothing of the game in it.</summary>
    public static GameHost NewHost() => new(new HostOptions { DataFolder = NewDataFolder(), ContentFolder = ContentFolder });

    /// <summary>Creates the game with its assets and features, but without any scene.</summary>
    public static GameHost NewGame()
    {
        var game = NewHost();
        BistroGame.Prepare(game);
        return game;
    }

    public static void Start(this GameHost game, InProcessServer server)
    {
        game.Assets.Get<PushService>().IsPermitted = true;
        BistroGame.Start(game, new()
        {
            ApiBaseUrl = InProcessServer.BaseUrl, ClientAuthToken = InProcessServer.ClientAuthToken, HttpHandler = server,
        });
    }

    /// <summary>Plays on for some seconds. Once a second it clicks every button whose name is in the list.</summary>
    public static void PlayClicking(this GameHost game, string[] names, int seconds)
    {
        for (int second = 0; second < seconds; second++)
        {
            var buttons = game.Everything().OfType<Button>().Where(button => button.IsLive && names.Contains(button.Name)).ToList();
            foreach (var button in buttons) button.Click();
            for (int frame = 0; frame < 20; frame++) game.Frame(1 / 20.0);
        }
    }

    public static IEnumerable<SceneObject> Everything(this GameHost game) =>
        game.Scenes.Loaded.Append(game.Scenes.Persistent).SelectMany(AndAllBelow);

    public static IEnumerable<SceneObject> AndAllBelow(this SceneObject root) => root.Children.SelectMany(AndAllBelow).Prepend(root);
}

/// <summary>
/// Counts what a game holds in memory at one moment. The difference between two counts shows what the play in between has left behind.
/// </summary>
public sealed class Census(GameHost game)
{
    private readonly int objects = game.Everything().Count(), tweens = game.Tweens.Count;
    private readonly int listeners = game.Assets.All.OfType<GameEvent>().Sum(heard => heard.EventListeners.Count);
    private readonly long bytes = GC.GetTotalMemory(forceFullCollection: true);

    public string GrowthSince(Census first) =>
        $"{objects - first.objects} objects, {listeners - first.listeners} listeners, {tweens - first.tweens} tweens, "
        + $"{(bytes - first.bytes) / 1024} KB";
}
