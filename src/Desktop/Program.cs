using System.Data.Common;
using System.Runtime.InteropServices;
using System.Text.Json;
using Bistro.Desktop;
using Bistro.Engine;
using Bistro.Game;
using Bistro.Game.Localization;
using Bistro.Game.Platform;
using Bistro.GameServer;
using Bistro.GameServer.Players;
using SkiaSharp;

const int CannotRun = 1, WrongUse = 2;

ParentConsole.Join();
Console.SetError(new Complaints(Console.Error));
Log.ErrorSink = line => Console.Error.WriteLine(line);
var options = new LaunchOptions();
try
{
    if (args.Contains("--help"))
    {
        Console.WriteLine(LaunchOptions.Usage);
        return 0;
    }
    options = LaunchOptions.Parse(args);
    if (options.IsLogged) Log.Sink = Console.WriteLine;
    using var throwAway = options.NeedsThrowAwayFolder ? new ThrowAwayFolder() : null;
    if (throwAway != null) options = options.In(throwAway.Path);
    Launch.Unlock(options.DataFolder);
    var settings = Settings.Read(options.DataFolder);
    if (options.IsServerOnly)
    {
        LocalGameServer.Run(Launch.ServerOptions(options, settings));
        return 0;
    }

    string playerFolder = Settings.PlayerFolder(options.DataFolder, settings);
    if (options.AddressToSend is { } address)
    {
        AddressInbox.Send(playerFolder, address);
        return 0;
    }
    Launch.EnsureWritable(playerFolder);
    using var only = options.IsPlayed ? OnlyWindow.Claim(Settings.WindowFolder(options.DataFolder, settings)) : null;
    if (options.IsPlayed && only == null)
    {
        Console.WriteLine("The game is running already, and comes to the front");
        return 0;
    }

    // Before anything is drawn: else Skia draws as on the oldest processors.
    SKGraphics.Init();
    var launching = new Launch(options, settings, playerFolder);
    using var window = new GameWindow("Bistro", options.IsPlayed ? new WindowPlace(options.DataFolder) : null);
    using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, End);
    using var terminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, End);
    using var closeTerminal = PosixSignalRegistration.Create(PosixSignal.SIGHUP, End);
    using var quit = PosixSignalRegistration.Create(PosixSignal.SIGQUIT, End);
    // Ended before all of these, so that nothing cuts its last save short.
    using var launch = launching;
    launch.ShowOpening(window);
    launch.StartGame();
    using var sound = new SoundOutput(launch.Game.Mixer);
    using var tidying = FreedMemory.KeepReturning();
    using var watching = LowMemory.Watch(launch.Game);
    launch.Game.Assets.Get<LocalizationManager>().UseNumberStyle();
    only?.Open();
    window.Run(launch.Game, options.ScreenshotPath, options.ScreenshotSeconds);
    only?.Close();
    return 0;

    // Ctrl-C, a closed terminal, or the system shuts down: what the player has just set is still saved.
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
    if (options.IsPlayed) StartTrouble.Show("StartTrouble_Settings", Settings.PathIn(options.DataFolder), problem.Message);
    return WrongUse;
}
catch (NewerSaveException problem)
{
    Console.Error.WriteLine(problem.Message);
    if (options.IsPlayed) StartTrouble.Show("StartTrouble_NewerSave", problem.File);
    return CannotRun;
}
catch (FrozenWindowException)
{
    Console.Error.WriteLine("The game is running already, but doesn't answer. End it, then start it again");
    StartTrouble.Show("StartTrouble_Frozen");
    return CannotRun;
}
catch (NoWindowException problem)
{
    Console.Error.WriteLine($"The game can't open a window: {problem.Message}");
    return CannotRun;
}
catch (Exception problem) when (problem.GetBaseException() is DllNotFoundException missing)
{
    Console.Error.WriteLine($"The game can't run: {missing.Message}");
    return CannotRun;
}
catch (Exception problem) when (problem is IOException or UnauthorizedAccessException or DbException)
{
    // The data folder can't be written, the port is taken.
    Console.Error.WriteLine($"The game can't run: {problem.Message}\nIts data folder is {options.DataFolder}");
    string trouble = StartTrouble.IsSaveInUse(problem) ? "StartTrouble_SaveInUse"
        : StartTrouble.IsDiskFull(options.DataFolder) ? "StartTrouble_FullDisk" : "StartTrouble_Folder";
    if (options.IsPlayed) StartTrouble.Show(trouble, options.DataFolder, problem.Message);
    return CannotRun;
}
