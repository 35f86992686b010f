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
    /// <summary>The size of the canvas that every screen is laid out on. The window shows it letterboxed.</summary>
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

    /// <summary>How far the whole picture is pushed from its place just now. Touches don't notice.</summary>
    public Vector2 Jolt { get; set; }

    /// <summary>While it is pushed the picture is just so much larger that none of its edges comes into sight.</summary>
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

    /// <summary>Told of every exception that a callback let through. The callback ends, the game goes on.</summary>
    public event Action<Exception>? Failed;

    /// <summary>Runs one frame that took the given real time.</summary>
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
    /// Learns beside the game what a large scene needs: what the components and assets of that code say of themselves, and which files
    /// the content has. Learnt while the scene is built, all that would hold up a frame for a second on a slow machine.
    /// </summary>
    public void ReadAhead(Assembly code) => Pictures.Loader.Ahead(() =>
    {
        ContentFolder.Of(this, "");
        // One job a class, so that pictures that are waited for come in between.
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

    /// <summary>Draws the game into a surface of the given size in pixels.</summary>
    public void Draw(SKCanvas canvas, int width, int height)
    {
        Input.Viewport = Viewport.Fit(CanvasSize, width, height);
        Wallpaper.Draw(canvas);
        Scenes.Draw(canvas, JoltedViewport);
    }

    /// <summary>
    /// Does the same for a surface that still shows the last frame, and draws only what has changed: for machines on which
    /// each pixel costs time. False when nothing has.
    /// </summary>
    public bool Refresh(SKSurface surface, int width, int height, bool isLastFrameLost)
    {
        Input.Viewport = Viewport.Fit(CanvasSize, width, height);
        return Scenes.Refresh(surface, JoltedViewport, isLastFrameLost);
    }

    /// <summary>What is on the screen, as a PNG of the canvas's size.</summary>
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

    /// <summary>The window was minimised or came back. Game time stands still in between.</summary>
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

    /// <summary>The machine runs out of memory: gives back what can be made anew.</summary>
    public void SaveMemory()
    {
        MemoryRanLow();
        Pictures.DropUnseen();
    }

    /// <summary>
    /// Empties the game: no scene, no object that survives scenes, no shared asset is left but the lasting ones, and
    /// nothing that was yet to come.
    /// </summary>
    public void Clear()
    {
        Scenes.Clear();
        Assets.Clear();
        posted.Clear();
        Time.Scale = 1;
    }

    /// <summary>For a game that has just been emptied: what it keeps lies in another folder from now on.</summary>
    public void MoveTo(string dataFolder)
    {
        Preferences.Dispose();
        Options = Options with { DataFolder = dataFolder, SecretsCopies = [] };
        Secrets = new SecretStore(dataFolder, Options.SecretsCopies, Files);
        Preferences = new Preferences(dataFolder, Secrets);
    }

    /// <summary>Ends the program. The window says how; without one nothing happens.</summary>
    public Action Leave { get; set; } = static () => { };

    /// <summary>Told when the machine runs out of memory.</summary>
    public Action MemoryRanLow { get; set; } = static () => { };

    public Clipboard Clipboard { get; set; } = new();

    /// <summary>Shows a page outside of the game. The window says how; without one nothing happens.</summary>
    public Action<Uri> Browser { get; set; } = static _ => { };

    /// <summary>
    /// Opens a web page. Addresses can come from other players, so whatever could start a program or open a file is refused.
    /// </summary>
    public bool OpenAddress(string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var page) || page.Scheme is not ("http" or "https")) return false;
        Browser(page);
        return true;
    }

    /// <summary>With this, work that takes long is done on other threads. Without it (in tests) it is done by the next frame.</summary>
    public bool WorksInBackground { get; set; }

    /// <summary>The path of the downloaded file with that address, or "". Set by whoever downloads.</summary>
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
        // Only what was there when the frame began: an action that posts itself again waits for the next one.
        for (int count = posted.Count; count > 0 && posted.TryDequeue(out var action); count--)
        {
            try { action(); }
            catch (Exception exception) { Report(exception); }
        }
    }
}

/// <summary>What a game is started with.</summary>
public sealed record HostOptions
{
    /// <summary>Folder for everything the game keeps: preferences, caches, logs.</summary>
    public required string DataFolder { get; init; }

    /// <summary>What the player copies to take everything along, and deletes to be rid of it. The data folder may lie in there.</summary>
    public string WholeFolder { get => field ?? DataFolder; init; }

    /// <summary>Folder with the program's own pictures, sounds and texts.</summary>
    public required string ContentFolder { get; init; }

    /// <summary>Older copies of secrets.json, the newest first. They are looked at only when the file itself can't be read.</summary>
    public IEnumerable<string> SecretsCopies { get; init; } = [];

    public TimeProvider Calendar { get; init; } = TimeProvider.System;
    public Random Random { get; init; } = new();
}
