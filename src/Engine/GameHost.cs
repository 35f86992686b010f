using System.Collections.Concurrent;
using System.Numerics;
using System.Reflection;
using SkiaSharp;

namespace Bistro.Engine;

/// <summary>
/// One running game: its clock, scenes, shared assets, motion, input, sound and storage.
/// The window drives it frame by frame; tests do the same without a window.
/// </summary>
public sealed class GameHost : IDisposable
{
    /// <summary>The size of the canvas on which every screen is laid out. The window shows it as large as fits.</summary>
    public static readonly Vector2 CanvasSize = new(640, 1380);

    private readonly ConcurrentQueue<Action> posted = new();

    public GameHost(HostOptions options)
    {
        Options = options;
        Time = new Time { Calendar = options.Calendar };
        Assets = new AssetStore(this);
        Input = new Input(this);
        Files = new FileQueue(this);
        Secrets = new SecretStore(options.DataFolder, options.SecretsCopies, Files);
        Preferences = new Preferences(options.DataFolder, Secrets);
        Pictures = new Pictures(this);
        Scenes = new Scenes(this);
        Wallpaper = new Wallpaper(this);
    }

    public HostOptions Options { get; private set; }
    public Time Time { get; }
    public AssetStore Assets { get; }
    public Scenes Scenes { get; }
    public Tweens Tweens { get; } = new();
    public Input Input { get; }
    public Mixer Mixer { get; } = new();
    public Preferences Preferences { get; private set; }
    public FileQueue Files { get; }
    public SecretStore Secrets { get; private set; }
    public Pictures Pictures { get; }
    public Wallpaper Wallpaper { get; }
    public Random Random => Options.Random;
    public bool IsInBackground { get; private set; }

    /// <summary>How far the whole picture is moved from its place at this moment, for example when it shakes. Taps ignore this.</summary>
    public Vector2 Jolt { get; set; }

    /// <summary>The viewport for drawing. While the picture is moved from its place, it is larger, so that no edge can be seen.</summary>
    private Viewport JoltedViewport
    {
        get
        {
            float zoom = 1 + 2 * Math.Max(Math.Abs(Jolt.X) / CanvasSize.X, Math.Abs(Jolt.Y) / CanvasSize.Y);
            return Input.Viewport with { Offset = Input.Viewport.ToWindow(Jolt - CanvasSize * (zoom - 1) / 2), Zoom = zoom };
        }
    }

    internal Lifecycle Lifecycle { get; } = new();
    internal Routines Routines { get; } = new();

    /// <summary>Called with every exception that a callback didn't catch. The callback ends, and the game goes on.</summary>
    public event Action<Exception>? Failed;

    /// <summary>Runs one frame. The parameter is the real time that has passed since the last frame, in seconds.</summary>
    public void Frame(double realSeconds)
    {
        Time.Advance(realSeconds);
        Pictures.ShowMade();
        RunPosted();
        Input.Update();
        Lifecycle.Update();
        Routines.Update();
        Tweens.Update(Time);
        Lifecycle.LateUpdate();
        Routines.EndFrame();
        Mixer.Update(Time.RealDelta);
    }

    /// <summary>
    /// Prepares on another thread what a large scene needs to know: the fields and methods of all components and assets in this code, and
    /// the files of the content. Otherwise all this would stop the game for a second on a slow machine.
    /// </summary>
    public void ReadAhead(Assembly code) => Pictures.Loader.Ahead(() =>
    {
        ContentFolder.Of(this, "");
        // Each class is a job of its own, so that pictures that are waited for come in between.
        foreach (var type in code.GetTypes())
            if (!type.IsAbstract && (type.IsSubclassOf(typeof(Component)) || type.IsSubclassOf(typeof(Asset))))
                Pictures.Loader.Ahead(() => ReadClass(type));
    });

    private static void ReadClass(Type type)
    {
        if (type.ContainsGenericParameters) return;
        if (type.IsSubclassOf(typeof(Component))) Component.ReadClass(type);
        AssetStore.ReadClass(type);
        HeardEvents.ReadClass(type);
    }

    /// <summary>Draws the game onto a surface of this size in pixels.</summary>
    public void Draw(SKCanvas canvas, int width, int height)
    {
        Input.Viewport = Viewport.Fit(CanvasSize, width, height);
        Wallpaper.Draw(canvas);
        Scenes.Draw(canvas, JoltedViewport);
    }

    /// <summary>
    /// Draws only what has changed since the last frame, onto a surface that still shows it. This is for machines without a graphics card.
    /// Returns false if nothing has changed.
    /// </summary>
    public bool Refresh(SKSurface surface, int width, int height, bool isLastFrameLost)
    {
        Input.Viewport = Viewport.Fit(CanvasSize, width, height);
        return Scenes.Refresh(surface, JoltedViewport, isLastFrameLost);
    }

    /// <summary>A picture of what is on the screen, as a PNG of the canvas's size.</summary>
    public byte[] CaptureScreen()
    {
        var (width, height) = ((int)CanvasSize.X, (int)CanvasSize.Y);
        using var surface = SKSurface.Create(new SKImageInfo(width, height));
        surface.Canvas.Clear(SKColors.Black);
        Scenes.Draw(surface.Canvas, Viewport.Fit(CanvasSize, width, height));
        using var image = surface.Snapshot();
        using var png = image.Encode();
        return png.ToArray();
    }

    /// <summary>Runs the action on the game's thread, at the start of the next frame.</summary>
    public void Post(Action action) => posted.Enqueue(action);

    /// <summary>Must be called when the window is minimised or comes back. Game time stands still in between.</summary>
    public void SetInBackground(bool inBackground, double secondsAway = 0)
    {
        if (IsInBackground == inBackground) return;
        IsInBackground = Mixer.IsHeld = inBackground;
        Time.Skip(secondsAway);
        Lifecycle.Pause(inBackground);
        if (!inBackground) return;
        Input.LetGo();
        Preferences.Save();
    }

    /// <summary>Frees the memory of whatever can be made again. Must be called when the machine runs out of memory.</summary>
    public void SaveMemory()
    {
        MemoryRanLow();
        Pictures.DropUnseen();
    }

    /// <summary>
    /// Removes all scenes, all waiting actions and all objects that survive scenes. Of the shared assets, only the lasting ones stay.
    /// </summary>
    public void Clear()
    {
        Scenes.Clear();
        Assets.Clear();
        posted.Clear();
        Time.Scale = 1;
    }

    /// <summary>Makes the game keep its files in another folder from now on. Clear must have been called just before.</summary>
    public void MoveTo(string dataFolder)
    {
        Preferences.Dispose();
        Options = Options with { DataFolder = dataFolder, SecretsCopies = [] };
        Secrets = new SecretStore(dataFolder, Options.SecretsCopies, Files);
        Preferences = new Preferences(dataFolder, Secrets);
    }

    /// <summary>Ends the program. The window sets this; without a window nothing happens.</summary>
    public Action Leave { get; set; } = static () => { };

    /// <summary>Called when the machine runs out of memory.</summary>
    public Action MemoryRanLow { get; set; } = static () => { };

    public Clipboard Clipboard { get; set; } = new();

    /// <summary>Shows a web page outside the game. The window sets this; without a window nothing happens.</summary>
    public Action<Uri> Browser { get; set; } = static _ => { };

    /// <summary>
    /// Opens a web page. Any other address is refused with false: it can come from other players, and could start a program or open a file.
    /// </summary>
    public bool OpenAddress(string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var page) || page.Scheme is not ("http" or "https")) return false;
        Browser(page);
        return true;
    }

    /// <summary>Whether work that takes long is done on other threads. Otherwise, as in tests, it is done by the next frame.</summary>
    public bool WorksInBackground { get; set; }

    /// <summary>Finds the path of a downloaded file by its address. The result is empty if there is none.</summary>
    public Func<string, string> FindDownload { get; set; } = static _ => "";

    public void Report(Exception exception)
    {
        Log.Error(exception);
        Failed?.Invoke(exception);
    }

    public void Dispose()
    {
        Scenes.Clear();
        foreach (var asset in Assets.All.OfType<IDisposable>()) asset.Dispose();
        Preferences.Dispose();
        Files.Dispose();
        Wallpaper.Dispose();
        Pictures.Dispose();
    }

    private void RunPosted()
    {
        // Only actions that were there when the frame began: one that posts itself again waits for the next frame.
        for (int count = posted.Count; count > 0 && posted.TryDequeue(out var action); count--)
        {
            try { action(); }
            catch (Exception exception) { Report(exception); }
        }
    }
}

/// <summary>The options with which a game is started.</summary>
public sealed record HostOptions
{
    /// <summary>The folder for everything that the game keeps: preferences, caches, logs.</summary>
    public required string DataFolder { get; init; }

    /// <summary>The folder with all that belongs to the player. He can copy or delete it as a whole. It may contain DataFolder.</summary>
    public string WholeFolder { get => field ?? DataFolder; init; }

    /// <summary>The folder with the program's own pictures, sounds and texts.</summary>
    public required string ContentFolder { get; init; }

    /// <summary>Older copies of secrets.json, the newest first. They are read only if the file itself can't be read.</summary>
    public IEnumerable<string> SecretsCopies { get; init; } = [];

    public TimeProvider Calendar { get; init; } = TimeProvider.System;
    public Random Random { get; init; } = new();
}
