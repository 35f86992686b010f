using System.Net;
using System.Runtime.Loader;
using System.Security.Cryptography;
using Bistro.Engine;
using Bistro.Game;
using Bistro.Game.Connection;
using Bistro.Game.DevTools;
using Bistro.Game.Framework;
using Bistro.Game.Ui;
using Bistro.GameServer;

namespace Bistro.Desktop;

/// <summary>Prepares the game up to its first scene, and starts its own server unless the settings name another one.</summary>
internal sealed class Launch : IDisposable
{
    private static readonly string ContentFolder = Path.Combine(AppContext.BaseDirectory, "content");

    /// <summary>The folders beside the program without which the game can't run.</summary>
    private static readonly string[] Parts =
        ["fonts", "content/chefs", "content/levels", "content/pictures", "content/required", "content/sounds", "content/texts"];

    /// <summary>The files and folders that the game and its server keep in the data folder.</summary>
    private static readonly string[] OwnEntries =
    [
        "players.db*", "copies", "secrets.json*", "preferences.json*", "servers", "services", "QXCache", "WebImageCacher", "content",
        "content.notes", "window.*", "start.profile", "errors.txt",
    ];

    private readonly LaunchOptions options;
    private readonly Task<GameHost> preparing;
    private readonly Lazy<Task<(GameSettings, LocalGameServer?)>> serving;
    private LocalGameServer? server;

    /// <summary>
    /// Prepares the game and the server in the background, so that the caller can open the window. With a single processor, the server
    /// comes second, so that the player sees something earlier.
    /// </summary>
    public Launch(LaunchOptions options, GameSettings settings, string playerFolder)
    {
        this.options = options;
        ReadAhead(options.DataFolder);
        preparing = Task.Run(() => PrepareGame(options.DataFolder, playerFolder));
        serving = new(() => Task.Run(() => StartServer(options, settings)));
        if (Environment.ProcessorCount > 1) _ = serving.Value;
    }

    public GameHost Game => preparing.GetAwaiter().GetResult();

    /// <summary>
    /// Shows the first picture until the server is ready. With a single processor, the server starts only when that picture is complete.
    /// </summary>
    public void ShowOpening(GameWindow window)
    {
        if (options.Scene != SceneNames.Splash || !options.IsPlayed) return;
        Game.Assets.Get<DesignConfigSplash>().ChooseSprite();
        var opening = new SplashView();
        Game.Scenes.Persistent.Children.Add(opening);
        window.Show(Game, () => (serving.IsValueCreated || Game.Scenes.Late == null) && serving.Value.IsCompleted);
        opening.Object.Destroy();
    }

    public void StartGame()
    {
        Text.LoadFonts();
        (var settings, server) = serving.Value.GetAwaiter().GetResult();
        Game.Assets.Get<SaveNews>().Unread = server?.Api.SaveRepair;
        server?.Api.Keeper.SaveInTrouble = news => Game.Post(() => Game.Assets.Get<SaveNews>().Tell(news));
        // The player is asked where his game is. He isn't told first that it waits for him.
        if (server?.Api is { SaveRepair: null, IsEmpty: true } && Game.Assets.Get<DeviceGuest>().GameId != null)
            Game.Assets.Get<GuestRestart>().IsChoiceDue = true;
        if (options.Scenario.Level > 0) Game.Assets.Get<DevOptions>().Level = options.Scenario.Level;
        BistroGame.Start(Game, settings, options.Scene);
        Game.ReadAhead(typeof(BistroGame).Assembly);
        if (!Game.Scenes.Names.Contains(options.Scene))
            throw new WrongUseException($"There is no scene {options.Scene}. There are: {string.Join(", ", Game.Scenes.Names.Order())}");
    }

    /// <summary>The options of the server. If no token is set, the game and its own server share a random one.</summary>
    public static GameServerOptions ServerOptions(LaunchOptions options, GameSettings settings) => new()
    {
        Address = settings.ClientAuthToken != "" || IPAddress.IsLoopback(options.ListensAt)
            ? options.ListensAt
            : throw new WrongUseException("With --listen anybody could play here: first set a password, as docs/hosting.md says"),
        DataFolder = options.DataFolder,
        ContentFolder = ContentFolder,
        ClientAuthToken = IsOwn(options, settings) ? RandomNumberGenerator.GetHexString(32) : settings.ClientAuthToken,
        ImpersonationAuthToken = settings.ImpersonationAuthToken == "" ? null : settings.ImpersonationAuthToken,
        Port = options.Port,
        Scenario = options.Scenario,
        IsShared = options.IsServerOnly,
        IsOwn = IsOwn(options, settings),
        FaultsOverHttp = options.TakesFaults,
        HasDoor = options.IsServerOnly || options.TakesFaults || options.Port != 0 || !IPAddress.IsLoopback(options.ListensAt),
    };

    /// <summary>Throws if files are missing, for example because the program was moved out of its folder.</summary>
    public static void EnsureComplete()
    {
        string? missing = Array.Find(Parts, static part => !Directory.Exists(Path.Combine(AppContext.BaseDirectory, part)));
        if (missing != null) throw new FileNotFoundException($"There is no folder {missing}");
    }

    /// <summary>
    /// Makes the game's files writable. They may be read-only because they were copied from a disc or a backup. Other files stay as they
    /// are, as they may have been locked on purpose, and Windows marks folders in this way for other reasons.
    /// </summary>
    public static void Unlock(string dataFolder)
    {
        var folder = new DirectoryInfo(dataFolder);
        if (!folder.Exists) return;
        FileSystemInfo[] own = [folder, .. OwnEntries.SelectMany(folder.EnumerateFileSystemInfos)];
        if (!Array.Exists(own, IsLocked)) return;
        var everything = new EnumerationOptions { RecurseSubdirectories = true, AttributesToSkip = FileAttributes.ReparsePoint };
        var within = own.OfType<DirectoryInfo>().Skip(1).SelectMany(entry => entry.EnumerateFileSystemInfos("*", everything));
        foreach (var entry in own.Concat(within).Where(IsLocked))
        {
            try
            {
                entry.Attributes &= ~FileAttributes.ReadOnly;
            }
            catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
            {
                // The file belongs to another user, or the whole disk is read-only. If the game needs it, there will be an error.
            }
        }

        static bool IsLocked(FileSystemInfo entry) =>
            entry.Attributes.HasFlag(FileAttributes.ReadOnly) && !(OperatingSystem.IsWindows() && entry is DirectoryInfo);
    }

    /// <summary>Throws if nothing can be saved in this folder, before each part of the game complains about it.</summary>
    public static void EnsureWritable(string dataFolder)
    {
        Directory.CreateDirectory(dataFolder);
        File.Create(Path.Combine(dataFolder, Path.GetRandomFileName()), bufferSize: 1, FileOptions.DeleteOnClose).Dispose();
    }

    public void Dispose()
    {
        server?.Dispose();
        Game.Dispose();
    }

    /// <summary>
    /// Makes the start faster: the runtime notes which code this run needs, and prepares it on another core in the next one.
    /// </summary>
    private static void ReadAhead(string dataFolder)
    {
        AssemblyLoadContext.Default.SetProfileOptimizationRoot(dataFolder);
        AssemblyLoadContext.Default.StartProfileOptimization("start.profile");
    }

    private static bool IsOwn(LaunchOptions options, GameSettings settings) => !options.IsServerOnly && settings.ClientAuthToken == "";

    private static GameHost PrepareGame(string wholeFolder, string playerFolder)
    {
        var game = new GameHost(new HostOptions
        {
            DataFolder = playerFolder,
            WholeFolder = wholeFolder,
            ContentFolder = ContentFolder,
            SecretsCopies = LocalGameServer.SecretsCopies(playerFolder),
        })
        {
            Pictures = { LoadsInBackground = true },
            WorksInBackground = true,
        };
        game.Pictures.Preload("Splash");
        BistroGame.Prepare(game);
        return game;
    }

    private static (GameSettings, LocalGameServer?) StartServer(LaunchOptions options, GameSettings settings)
    {
        if (settings.ApiBaseUrl != "")
        {
            return options.Scenario == Scenario.Real
                ? (settings, null)
                : throw new WrongUseException("--level, --arena and --days work only with the local server");
        }
        var serverOptions = ServerOptions(options, settings);
        var server = LocalGameServer.Start(serverOptions);
        settings = settings with
        {
            ClientAuthToken = serverOptions.ClientAuthToken,
            IsServerWithin = true,
            HasPaymentTrouble = options.TakesFaults,
        };
        if (serverOptions.HasDoor) return (settings with { ApiBaseUrl = server.BaseUrl }, server);
        settings = settings with
        {
            ApiBaseUrl = DirectLine.Address,
            HttpHandler = new DirectLine(server.Api, BackgroundWork.GiveWay) { InnerHandler = ServerConnection.NewWebHandler() },
            ChatSocket = settings.TeamChatUrl == "" ? (_, token, listener) => ChatSeat.Take(server.Api, token, listener) : null,
        };
        return (settings, server);
    }
}
