using System.Data.Common;
using System.Runtime.InteropServices;
using System.Security.Cryptography;
using System.Text.Json;
using Bistro.Desktop;
using Bistro.Engine;
using Bistro.Game;
using Bistro.Game.Platform;
using Bistro.GameServer;

const int CannotRun = 1, WrongUse = 2;

string contentFolder = Path.Combine(AppContext.BaseDirectory, "content");
Log.ErrorSink = Console.Error.WriteLine;
try
{
    var options = LaunchOptions.Parse(args);
    if (options.IsLogged) Log.Sink = Console.WriteLine;
    if (options.AddressToSend is { } address)
    {
        AddressInbox.Send(options.DataFolder, address);
        return 0;
    }
    using var throwAway = options.NeedsThrowAwayFolder ? new ThrowAwayFolder() : null;
    if (throwAway != null) options = options.In(throwAway.Path);
    var settings = Settings.Read(options.DataFolder);
    bool startsOwnServer = !options.IsServerOnly && settings.ApiBaseUrl == "";
    if (!startsOwnServer && !options.IsServerOnly && options.Scenario != Scenario.Real)
        throw new WrongUseException("--level, --arena and --days work only with the local server");
    // Without a token, any program on this machine could open accounts.
    if (startsOwnServer && settings.ClientAuthToken == "")
        settings = settings with { ClientAuthToken = RandomNumberGenerator.GetHexString(32) };
    var serverOptions = new GameServerOptions
    {
        DataFolder = options.DataFolder,
        ContentFolder = contentFolder,
        ClientAuthToken = settings.ClientAuthToken,
        ImpersonationAuthToken = settings.ImpersonationAuthToken == "" ? null : settings.ImpersonationAuthToken,
        Port = options.Port,
        Scenario = options.Scenario,
        FaultsOverHttp = options.IsServerOnly,
    };
    if (options.IsServerOnly)
    {
        LocalGameServer.Run(serverOptions);
        return 0;
    }

    // The server and the first picture get ready while the window opens.
    var serverStart = startsOwnServer ? Task.Run(() => LocalGameServer.Start(serverOptions)) : null;
    using var game = new GameHost(new HostOptions { DataFolder = options.DataFolder, ContentFolder = contentFolder })
    {
        Pictures = { LoadsInBackground = true },
        WorksInBackground = true,
    };
    game.Pictures.Preload("Splash");
    using var window = new GameWindow(game, "Bistro");
    using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, End);
    using var terminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, End);
    using var sound = new SoundOutput(game.Mixer);
    using var server = serverStart?.GetAwaiter().GetResult();
    if (server != null) settings = settings with { ApiBaseUrl = server.BaseUrl };
    BistroGame.Start(game, settings, options.Scene);
    if (!game.Scenes.Names.Contains(options.Scene))
        throw new WrongUseException($"There is no scene {options.Scene}. There are: {string.Join(", ", game.Scenes.Names.Order())}");
    window.Run(options.ScreenshotPath, options.ScreenshotSeconds);
    return 0;

    // Ctrl-C, or the system shuts down: what the player has just set is still saved.
    void End(PosixSignalContext signal)
    {
        signal.Cancel = true;
        GameWindow.Close();
    }
}
catch (WrongUseException problem)
{
    Console.Error.WriteLine(problem.Message);
    return WrongUse;
}
catch (Exception problem) when (problem is JsonException or InvalidSettingException)
{
    Console.Error.WriteLine($"The settings are wrong: {problem.Message}");
    return WrongUse;
}
catch (NoWindowException problem)
{
    Console.Error.WriteLine($"The game can't open a window: {problem.Message}");
    return CannotRun;
}
catch (Exception problem) when (problem is IOException or UnauthorizedAccessException or DbException)
{
    // The data folder can't be written, the disk is full, the port is taken.
    Console.Error.WriteLine($"The game can't run: {problem.Message}");
    return CannotRun;
}
