using System.Globalization;
using System.Numerics;
using System.Runtime.CompilerServices;
using Bistro.Engine;
using Bistro.Game;
using Bistro.Game.Framework;
using Bistro.Game.Platform;
using SkiaSharp;

namespace Bistro.Tests;

/// <summary>
/// Runs a game without a window, sound device or real time. Tests move its clock, tap on its screen and look at its pictures. An exception
/// in the game makes the test fail at its next step, and so does any fault that ScreenCheck finds on the screen.
/// </summary>
public partial class TestGame : IDisposable
{
    private const double UsualFrame = 1 / 60.0;
    private const int FramesBetweenLooks = 10;

    private readonly DirectoryInfo dataFolder;
    private readonly List<Exception> failures = [];
    private readonly Photographer? photographer;

    /// <summary>
    /// Creates a game with an empty data folder, or with the one that another game has left. The folder is deleted at the end.
    /// </summary>
    public TestGame(string? folder = null)
    {
        dataFolder = folder == null ? Directory.CreateTempSubdirectory("bistro-test-") : new(folder);
        photographer = Photographer.For(this);
        Open();
    }

    public GameHost Host { get; private set; } = null!;
    public ScreenCheck ScreenCheck { get; private set; } = null!;
    public TestClock Calendar { get; } = new();

    /// <summary>Everything that the game has reported to analytics, crash reports, attribution and the social network.</summary>
    public List<JournalEntry> Journal { get; } = [];

    /// <summary>Returns the analytics events of this name that were reported so far, each as a text such as "rate point=5".</summary>
    public List<string> Reported(string name) =>
        [.. Journal.Where(entry => entry.Service == "analytics" && entry.Name == name).Select(entry => entry.ToString())];

    /// <summary>
    /// Whether exceptions in the game don't count. This is for tests that send replies without sense, and only
    /// want to know whether the game can go on.
    /// </summary>
    public bool ForgivesFailures { get; set; }

    /// <summary>The seconds from one frame to the next. Tests that play for long choose more of them, as on a slow machine.</summary>
    protected double FrameSeconds { get; init; } = UsualFrame;

    public T Asset<T>(string name) where T : Asset => Host.Assets.Get<T>(name);

    public void Raise(string eventName) => Asset<GameEvent>(eventName).Raise();

    /// <summary>Returns a list that gets the name of each of these events whenever it is raised.</summary>
    public List<string> Hear(params string[] eventNames)
    {
        var heard = new List<string>();
        foreach (string name in eventNames) new GameEventListener(Asset<GameEvent>(name), () => heard.Add(name)).Enable();
        return heard;
    }

    /// <summary>Puts an object on the screen, where it stays while scenes come and go.</summary>
    public T Show<T>(T sceneObject) where T : SceneObject
    {
        Host.Scenes.Persistent.Children.Add(sceneObject);
        ThrowFailures();
        return sceneObject;
    }

    public T Put<T>(T component) where T : Component
    {
        Show(component.Object);
        return component;
    }

    public void Advance(double seconds)
    {
        int frames = Math.Max(1, (int)Math.Round(seconds / FrameSeconds));
        for (int i = 0; i < frames; i++)
        {
            Calendar.Advance(TimeSpan.FromSeconds(FrameSeconds));
            BeforeFrame();
            Host.Frame(FrameSeconds);
            if (Host.Time.FrameCount % FramesBetweenLooks == 0) LookAtScreen();
            photographer?.AfterFrame();
        }
        ThrowFailures();
    }

    public void Tap(string objectName) => Tap(Find(objectName));

    public void Tap(SceneObject target) => Tap(target.ToCanvas(target.Size / 2));

    public void Tap(Vector2 canvasPoint)
    {
        Press(canvasPoint);
        Release(canvasPoint);
    }

    public void Press(Vector2 canvasPoint)
    {
        Host.Input.PointerDown(Host.Input.Viewport.ToWindow(canvasPoint));
        Advance(FrameSeconds);
    }

    public void Release(Vector2 canvasPoint)
    {
        Host.Input.PointerUp(Host.Input.Viewport.ToWindow(canvasPoint));
        Advance(FrameSeconds);
    }

    public void Drag(Vector2 from, Vector2 to, double seconds = 0.2)
    {
        Press(from);
        int steps = Math.Max(1, (int)(seconds / FrameSeconds));
        for (int i = 1; i <= steps; i++)
        {
            Host.Input.PointerMove(Host.Input.Viewport.ToWindow(Vector2.Lerp(from, to, (float)i / steps)));
            Advance(FrameSeconds);
        }
        Release(to);
    }

    public void PressKey(Key key)
    {
        Host.Input.KeyDown(key);
        Host.Input.KeyUp(key);
        Advance(FrameSeconds);
    }

    /// <summary>Returns the object of this name that is on the screen. Fails if there is none.</summary>
    public SceneObject Find(string name) => TryFind(name) ?? throw new InvalidOperationException($"No {name} on the screen");

    public SceneObject? TryFind(string name) =>
        Host.Scenes.Loaded.Append(Host.Scenes.Persistent).Select(root => FindLive(root, name)).FirstOrDefault(found => found != null);

    /// <summary>Returns a picture of the game, as a window of this width would show it.</summary>
    public SKBitmap Screenshot(int width = 640)
    {
        var bitmap = new SKBitmap(width, (int)(width * GameHost.CanvasSize.Y / GameHost.CanvasSize.X));
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear(SKColors.Black);
        Host.Draw(canvas, bitmap.Width, bitmap.Height);
        return bitmap;
    }

    public void SaveScreenshot(string path, int width = 640)
    {
        using var bitmap = Screenshot(width);
        using var data = bitmap.Encode(SKEncodedImageFormat.Png, 100);
        File.WriteAllBytes(path, data.ToArray());
    }

    /// <summary>
    /// Returns how many bytes the game allocates in this many frames, including drawing. Everything is loaded beforehand. It takes the
    /// lowest of three measurements, because the runtime itself sometimes allocates on a busy machine.
    /// </summary>
    public static long BytesOfFrames(GameHost game, int frames)
    {
        using var surface = SKSurface.Create(new SKImageInfo(64, 115));
        Run();
        return Enumerable.Range(0, 3).Select(_ => Run()).ToArray().Min();

        long Run()
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            for (int i = 0; i < frames; i++)
            {
                game.Frame(UsualFrame);
                game.Draw(surface.Canvas, 64, 115);
            }
            return GC.GetAllocatedBytesForCurrentThread() - before;
        }
    }

    /// <summary>Returns the exceptions that the game has thrown so far, and forgets them. For tests that expect some.</summary>
    public IReadOnlyList<Exception> TakeFailures()
    {
        var taken = failures.ToArray();
        failures.Clear();
        return taken;
    }

    public virtual void Dispose()
    {
        LookAtScreen();
        SmallPrint.Save();
        if (failures.Count == 0) PoseForPicture();
        Host.Dispose();
        CloseServer();
        dataFolder.Delete(recursive: true);
        ThrowFailures();
    }

    /// <summary>
    /// Stops the server, if there is one and it keeps its data in the game's folder. Some systems can't
    /// delete that folder while files in it are open.
    /// </summary>
    protected virtual void CloseServer()
    {
    }

    /// <summary>Is called before each frame, so that the world outside the game can change, too.</summary>
    protected virtual void BeforeFrame()
    {
    }

    /// <summary>Ends the program wherever it is, and opens it again. Only the data folder is left.</summary>
    protected void Reopen()
    {
        Host.Preferences.Dispose();
        Host.Dispose();
        Open();
        ThrowFailures();
    }

    private void Open()
    {
        Host = new GameHost(new HostOptions
        {
            DataFolder = dataFolder.FullName,
            // The folder "servers" holds a data folder for each friend's server that was played on.
            WholeFolder = dataFolder.Parent is { Name: "servers", Parent: { } whole } ? whole.FullName : dataFolder.FullName,
            ContentFolder = Path.Combine(AppContext.BaseDirectory, "content"),
            Calendar = Calendar,
            Random = new Random(1),
        });
        Host.Failed += failures.Add;
        ScreenCheck = new ScreenCheck(Host);
        BistroGame.Prepare(Host);
        Asset<BoolVariable>("IsFirebaseInitialized").Value = true;
        Asset<EventJournal>().Added += Journal.Add;
        Asset<EventJournal>().Added += ScreenCheck.Hear;
    }

    private static SceneObject? FindLive(SceneObject root, string name)
    {
        if (!root.IsLive) return null;
        return root.Name == name ? root : root.Children.Select(child => FindLive(child, name)).FirstOrDefault(found => found != null);
    }

    private void LookAtScreen() => failures.AddRange(ScreenCheck.Look().Select(flaw => new InvalidOperationException(flaw)));

    /// <summary>
    /// Runs the game for a moment after the end of the test, so that what is on the screen comes to rest for a
    /// picture. Exceptions no longer count then.
    /// </summary>
    private void PoseForPicture()
    {
        if (photographer == null) return;
        for (double left = photographer.SecondsWanted; left > 0; left -= FrameSeconds)
        {
            Host.Frame(FrameSeconds);
            photographer.AfterFrame();
        }
        failures.Clear();
    }

    private void ThrowFailures()
    {
        if (ForgivesFailures) failures.Clear();
        if (failures.Count > 0) throw new AggregateException(TakeFailures());
    }
}

/// <summary>Makes the tests draw with the same code as the real game.</summary>
internal static class TestDrawing
{
    [ModuleInitializer]
    internal static void Set() => SKGraphics.Init();
}

/// <summary>
/// Sets the language to English, whatever the developer's machine uses. The variable PICTURES_LANGUAGE can choose another one, such as
/// "de", for the pictures that the tests save. Tests that compare texts then fail.
/// </summary>
internal static class TestLanguage
{
    [ModuleInitializer]
    internal static void Set() => CultureInfo.DefaultThreadCurrentCulture = CultureInfo.DefaultThreadCurrentUICulture =
        CultureInfo.GetCultureInfo(Environment.GetEnvironmentVariable("PICTURES_LANGUAGE") ?? "en-US");
}

/// <summary>A clock that stands still until a test moves it.</summary>
public sealed class TestClock : TimeProvider
{
    private DateTimeOffset now = new(2027, 1, 15, 12, 0, 0, TimeSpan.Zero);

    public override DateTimeOffset GetUtcNow() => now;

    public void Advance(TimeSpan time) => now += time;
}
