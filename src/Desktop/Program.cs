/*
 * Runs the program from its first line to its exit code. It prepares the console and error
 * reporting, reads the options and settings, and then takes one of three ways: run the server
 * alone, hand an address to the game, or open the window and play until it closes. What it opens
 * is released in reverse order on the way out, so the order of the declarations matters.
 */
using Bistro.Desktop;
using Bistro.Engine;
using Bistro.Game.Localization;
using Bistro.Game.Platform;
using Bistro.GameServer;
using SkiaSharp;

const int WrongUse = 2;

ParentConsole.Join();
var complaints = new Complaints(Console.Error);
Console.SetError(complaints);
Log.ErrorSink = line => Console.Error.WriteLine(line);
// The crash handler and the last catch use this variable, so it needs a value even if Parse
// throws.
var options = new LaunchOptions();
AppDomain.CurrentDomain.UnhandledException += (_, crash) => StartTrouble.Tell((Exception)crash.ExceptionObject, options, complaints);
try
{
    if (args.Contains("--help"))
    {
        Console.WriteLine(LaunchOptions.Usage);
        return 0;
    }
    options = LaunchOptions.Parse(args);
    if (options.IsLogged) Log.Sink = Console.WriteLine;
    // Declared before everything that uses the folder, so it is disposed after all of it.
    using var throwAway = options.NeedsThrowAwayFolder ? new ThrowAwayFolder() : null;
    if (throwAway != null) options = options.In(throwAway.Path);
    complaints.KeepIn(options.DataFolder);
    complaints.HasTimes = options.IsServerOnly;
    Launch.EnsureComplete();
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
    // Null has two meanings here: nobody plays, so no claim is made, or another window has the
    // folder. That is why the next condition asks for IsPlayed again.
    using var only = options.IsPlayed ? OnlyWindow.Claim(Settings.WindowFolder(options.DataFolder, settings)) : null;
    if (options.IsPlayed && only == null)
    {
        Console.WriteLine("The game is running already, and comes to the front");
        return 0;
    }

    // This must come before all drawing. Otherwise, Skia draws as slowly as on the oldest processors.
    SKGraphics.Init();
    var launching = new Launch(options, settings, playerFolder);
    using var window = new GameWindow("Bistro", options.IsPlayed ? new WindowPlace(options.DataFolder) : null);
    using var requests = new EndRequests(GameWindow.Close);
    // As this is declared after the others, it is disposed before them, so that it can finish its last save.
    using var launch = launching;
    launch.ShowOpening(window);
    launch.StartGame();
    using var sound = new SoundOutput(launch.Game.Mixer);
    window.SoundDeviceAdded = sound.Take;
    using var tidying = FreedMemory.KeepReturning();
    using var watching = LowMemory.Watch(launch.Game);
    launch.Game.Assets.Get<LocalizationManager>().UseNumberStyle();
    // Only now can the window answer. Starts before this keep waiting in Claim.
    only?.Open();
    window.Run(launch.Game, options.ScreenshotPath, options.ScreenshotSeconds);
    // Stops answering before the last save. Another start then waits until the folder is released.
    only?.Close();
    return 0;
}
catch (WrongUseException problem)
{
    Console.Error.WriteLine(problem.Message);
    return WrongUse;
}
catch (Exception problem)
{
    return StartTrouble.Tell(problem, options, complaints);
}
