using Bistro.Desktop;
using Bistro.Engine;
using Bistro.Game;

Log.Sink = Console.WriteLine;
LaunchOptions options;
try { options = LaunchOptions.Parse(args); }
catch (ArgumentException problem)
{
    Console.Error.WriteLine(problem.Message);
    return 2;
}

using var game = new GameHost(new HostOptions
{
    DataFolder = options.DataFolder,
    ContentFolder = Path.Combine(AppContext.BaseDirectory, "content"),
});
try
{
    using var window = new GameWindow(game, "Bistro");
    BistroGame.Start(game, options.Scene);
    window.Run(options.ScreenshotPath, options.ScreenshotSeconds);
    return 0;
}
catch (NoWindowException problem)
{
    Console.Error.WriteLine($"The game can't open a window: {problem.Message}");
    return 1;
}
