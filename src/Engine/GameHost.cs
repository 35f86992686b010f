using System.Collections.Concurrent;
using System.Numerics;
using SkiaSharp;

namespace Bistro.Engine;

/// One running game: its clock, scenes, shared assets, motion, input, sound and storage.
/// The window drives it frame by frame; tests do the same without a window.
public sealed class GameHost : IDisposable
{
    /// The size of the canvas that every screen is laid out on. The window shows it letterboxed.
    public static readonly Vector2 CanvasSize = new(640, 1380);

    private readonly ConcurrentQueue<Action> posted = new();

    public GameHost(HostOptions options)
    {
        Options = options;
        Time = new Time { Calendar = options.Calendar };
        Assets = new AssetStore(this);
        Input = new Input(this);
        Secrets = new SecretStore(options.DataFolder);
        Preferences = new Preferences(options.DataFolder, Secrets);
        Pictures = new Pictures(this);
        Scenes = new Scenes(this);
    }

    public HostOptions Options { get; }
    public Time Time { get; }
    public AssetStore Assets { get; }
    public Scenes Scenes { get; }
    public Tweens Tweens { get; } = new();
    public Input Input { get; }
    public Mixer Mixer { get; } = new();
    public Preferences Preferences { get; }
    public SecretStore Secrets { get; }
    public Pictures Pictures { get; }
    public Random Random => Options.Random;
    public bool IsInBackground { get; private set; }

    /// How far the whole picture is pushed from its place just now. Touches don't notice.
    public Vector2 Jolt { get; set; }

    internal Lifecycle Lifecycle { get; } = new();
    internal Routines Routines { get; } = new();

    /// Told of every exception that a callback let through. The callback ends, the game goes on.
    public event Action<Exception>? Failed;

    /// Runs one frame that took the given real time.
    public void Frame(double realSeconds)
    {
        Time.Advance(realSeconds);
        RunPosted();
        Input.Update();
        Lifecycle.Update();
        Routines.Update();
        Tweens.Update(Time);
        Lifecycle.LateUpdate();
        Routines.EndFrame();
        Mixer.Update(Time.RealDelta);
    }

    /// Draws the game into a surface of the given size in pixels.
    public void Draw(SKCanvas canvas, int width, int height)
    {
        Input.Viewport = Viewport.Fit(CanvasSize, width, height);
        Scenes.Draw(canvas, Input.Viewport with { Offset = Input.Viewport.ToWindow(Jolt) });
    }

    /// What is on the screen, as a PNG of the canvas's size.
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

    /// Runs the action on the game's thread, at the start of the next frame.
    public void Post(Action action) => posted.Enqueue(action);

    /// The window was minimised or came back. Game time stands still in between.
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

    /// The machine runs out of memory: gives back what can be made anew.
    public void SaveMemory()
    {
        MemoryRanLow();
        Pictures.DropUnseen();
    }

    /// Empties the game: no scene, no object that survives scenes, no shared asset is left but the lasting ones, and
    /// nothing that was yet to come.
    public void Clear()
    {
        Scenes.Clear();
        Assets.Clear();
        posted.Clear();
        Time.Scale = 1;
    }

    /// Puts the game into the background. The window says how; without one nothing happens.
    public Action Minimize { get; set; } = static () => { };

    /// Told when the machine runs out of memory.
    public Action MemoryRanLow { get; set; } = static () => { };

    public Clipboard Clipboard { get; set; } = new();

    /// Shows a page outside of the game. The window says how; without one nothing happens.
    public Action<Uri> Browser { get; set; } = static _ => { };

    /// Opens a web page. Addresses can come from other players, so whatever could start a program or open a file is refused.
    public bool OpenAddress(string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var page) || page.Scheme is not ("http" or "https")) return false;
        Browser(page);
        return true;
    }

    /// With this, work that takes long is done on other threads. Without it (in tests) it is done by the next frame.
    public bool WorksInBackground { get; set; }

    /// The path of the downloaded file with that address, or "". Set by whoever downloads.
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

/// What a game is started with.
public sealed record HostOptions
{
    /// Folder for everything the game keeps: preferences, caches, logs.
    public required string DataFolder { get; init; }

    /// Folder with the program's own pictures, sounds and texts.
    public required string ContentFolder { get; init; }

    public TimeProvider Calendar { get; init; } = TimeProvider.System;
    public Random Random { get; init; } = new();
}
