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
/// A game without window, sound device or waiting: tests drive its clock, tap on it and look at its pictures.
/// An exception in any callback fails the test at the next step, and so does what ScreenCheck finds.
/// </summary>
public partial class TestGame : IDisposable
{
    private const double UsualFrame = 1 / 60.0;
    private const int FramesBetweenLooks = 10;

    private readonly DirectoryInfo dataFolder;
    private readonly List<Exception> failures = [];
    private readonly Photographer? photographer;

    /// <summary>The folder is a fresh one, unless the game shall go on where another has ended. It is deleted at the end.</summary>
    public TestGame(string? folder = null)
    {
        dataFolder = folder == null ? Directory.CreateTempSubdirectory("bistro-test-") : new(folder);
        photographer = Photographer.For(this);
        Open();
    }

    public GameHost Host { get; private set; } = null!;
    public ScreenCheck ScreenCheck { get; private set; } = null!;
    public TestClock Calendar { get; } = new();

    /// <summary>All that analytics, crash reports, attribution and the social network have been told.</summary>
    public List<JournalEntry> Journal { get; } = [];

    /// <summary>The analytics events of that name so far, each like "rate point=5".</summary>
    public List<string> Reported(string name) =>
        [.. Journal.Where(entry => entry.Service == "analytics" && entry.Name == name).Select(entry => entry.ToString())];

    /// <summary>For a game that gets replies without sense: no exception counts, only what becomes of the game.</summary>
    public bool ForgivesFailures { get; set; }

    /// <summary>Long plays take longer frames, as a slow machine would.</summary>
    protected double FrameSeconds { get; init; } = UsualFrame;

    public T Asset<T>(string name) where T : Asset => Host.Assets.Get<T>(name);

    public void Raise(string eventName) => Asset<GameEvent>(eventName).Raise();

    /// <summary>Fills with the names of these events whenever one of them is raised.</summary>
    public List<string> Hear(params string[] eventNames)
    {
        var heard = new List<string>();
        foreach (string name in eventNames) new GameEventListener(Asset<GameEvent>(name), () => heard.Add(name)).Enable();
        return heard;
    }

    /// <summary>Puts the object on the screen, in a scene of its own.</summary>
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

    /// <summary>The live object of that name; the test fails when there is none.</summary>
    public SceneObject Find(string name) => TryFind(name) ?? throw new InvalidOperationException($"No {name} on the screen");

    public SceneObject? TryFind(string name) =>
        Host.Scenes.Loaded.Append(Host.Scenes.Persistent).Select(root => FindLive(root, name)).FirstOrDefault(found => found != null);

    /// <summary>Draws the game as a window of that width would show it.</summary>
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
    /// What that many frames allocate, drawing included, once all that they need is there.
    /// The least of three times: on a busy machine the runtime itself allocates now and then.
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

    /// <summary>The exceptions so far, for tests that expect some.</summary>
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

    /// <summary>One that keeps its save in the game's folder. What is open can't be deleted everywhere.</summary>
    protected virtual void CloseServer()
    {
    }

    /// <summary>For what the outside world does between two frames.</summary>
    protected virtual void BeforeFrame()
    {
    }

    /// <summary>Ends the program wherever it is and opens it again: nothing is left but the data folder.</summary>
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
            // One in a folder "servers" is played on a friend's.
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
    /// Lets what the test has left on the screen come to rest. The test is over, so nothing that happens now counts against it.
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

/// <summary>Tests draw with the same code as the game.</summary>
internal static class TestDrawing
{
    [ModuleInitializer]
    internal static void Set() => SKGraphics.Init();
}

/// <summary>
/// Texts and numbers read as in English, whatever language the developer's machine speaks.
/// PICTURES_LANGUAGE=de is for looking at the pictures in another one: tests that compare texts then fail.
/// </summary>
internal static class TestLanguage
{
    [ModuleInitializer]
    internal static void Set() => CultureInfo.DefaultThreadCurrentCulture = CultureInfo.DefaultThreadCurrentUICulture =
        CultureInfo.GetCultureInfo(Environment.GetEnvironmentVariable("PICTURES_LANGUAGE") ?? "en-US");
}

/// <summary>A calendar that stands still until a test moves it.</summary>
public sealed class TestClock : TimeProvider
{
    private DateTimeOffset now = new(2027, 1, 15, 12, 0, 0, TimeSpan.Zero);

    public override DateTimeOffset GetUtcNow() => now;

    public void Advance(TimeSpan time) => now += time;
}
