using System.Diagnostics;
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Bistro.Engine;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Bistro.Desktop;

/// <summary>This machine can't show the game at all.</summary>
internal sealed class NoWindowException(string? reason) : Exception($"{reason}. {Advice()}")
{
    private static readonly string[] X11Libraries = ["libX11.so.6", "libXext.so.6"];
    private static readonly string[] WaylandLibraries =
        ["libwayland-client.so.0", "libwayland-cursor.so.0", "libwayland-egl.so.1", "libxkbcommon.so.0"];

    /// <summary>Linux gives the same reason whether there is no screen or no library that could reach it.</summary>
    private static string Advice()
    {
        if (!OperatingSystem.IsLinux()) return "";
        string? x11Display = Environment.GetEnvironmentVariable("DISPLAY");
        string? display = x11Display ?? Environment.GetEnvironmentVariable("WAYLAND_DISPLAY");
        if (display == null) return "It needs a desktop, but neither DISPLAY nor WAYLAND_DISPLAY is set.";
        string[] needed = x11Display != null ? X11Libraries : WaylandLibraries;
        string[] missing = [.. needed.Where(static library => !NativeLibrary.TryLoad(library, out _))];
        return missing.Length == 0
            ? $"It can't reach the display {display}."
            : $"It needs {string.Join(" and ", missing)}, which this system lacks.";
    }
}

/// <summary>The window the game is played in: shows its frames, and tells it what pointer, wheel and keys do.</summary>
internal sealed unsafe class GameWindow : IDisposable
{
    private const float FramesPerSecond = 60;

    /// <summary>Behind other windows the game goes on, in long steps and without a picture.</summary>
    private const int UnseenFrameMilliseconds = 100;

    /// <summary>Without frames for so long, the machine was asleep.</summary>
    private const double SleepSeconds = 30;

    /// <summary>Of the canvas's size. Smaller ones can't be read.</summary>
    private const float LeastScale = 0.3f;

    private static readonly TimeSpan PatienceForFocus = TimeSpan.FromSeconds(0.5);

    private static TaskCompletionSource<bool>? wantedForward;

    private readonly SDL_Window* window;
    private readonly WindowPlace? place;
    private readonly WindowPicture picture;
    private readonly FrameLog frameLog = new();
    private GCHandle self;
    private GameHost game = null!;
    private long frameStart = Stopwatch.GetTimestamp();
    private DateTime frameDate = DateTime.UtcNow;
    private double frameSeconds;
    private bool isClosed, isCovered;
    private TextField? typedInto;
    private (int X, int Y, int Width, int Height, int Caret) typingArea;

    /// <summary>Who has asked for the window, and waits to hear whether it has come.</summary>
    private TaskCompletionSource<bool>? raised;
    private long raisedAt;

    /// <summary>Where the mouse is pressed though SDL doesn't tell it.</summary>
    private Vector2? untoldPress;
    private bool isReleaseLost;

    /// <summary>There, a window knows no place on the screen, and only the player brings it to the front.</summary>
    public static bool IsOnWayland => SDL_GetCurrentVideoDriver() == "wayland";

    /// <summary>Told when the player connects a device that plays sounds.</summary>
    public Action<SDL_AudioDeviceID>? SoundDeviceAdded { get; set; }

    /// <summary>With a place, the window comes back to where it was left.</summary>
    public GameWindow(string title, WindowPlace? place)
    {
        this.place = place;
        SDL_SetAppMetadata(title, null, title);
        // Windows would else only let the button in its task bar blink when the game is to come to the front.
        SDL_SetHint(SDL_HINT_FORCE_RAISEWINDOW, "1");
        // The click that brings a window to the front also counts in it. On a Mac it doesn't.
        if (!OperatingSystem.IsMacOS()) SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
        // A game that waits for its player mustn't keep the screen lit and unlocked.
        SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
        // The keys of the number pad do what is written on them, with and without NumLock.
        SDL_SetHint(SDL_HINT_KEYCODE_OPTIONS, "french_numbers,latin_letters,hide_numpad");
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO)) throw new NoWindowException(SDL_GetError());
        X11Presses.CountOnce();
        X11Errors.OutliveFrame();
        GpuPicture.RequestFormat();
        window = Open(title, SDL_WindowFlags.SDL_WINDOW_OPENGL);
        if (window != null && GpuPicture.TryCreate(window) is { } gpu) picture = gpu;
        else
        {
            Log.Write($"No graphics card with OpenGL 3.3 {SDL_GetError()}, drawing with the processor", "Window");
            if (window != null) SDL_DestroyWindow(window);
            if (IsOnWayland) TurnToX11();
            window = Open(title);
            if (window == null) throw new NoWindowException(SDL_GetError());
            picture = new CpuPicture(window);
        }
        // There, a tile may be smaller all the same, and the picture would be shifted.
        if (!IsOnWayland) SDL_SetWindowMinimumSize(window, (int)(GameHost.CanvasSize.X * LeastScale), (int)(GameHost.CanvasSize.Y * LeastScale));
        // Windows takes it from the program's file, in each of its sizes.
        if (!OperatingSystem.IsWindows()) ShowIcon();
        place?.Restore(window);
        SDL_ShowWindow(window);
        // On Wayland the size comes with an answer. A picture drawn before it would be stretched until the next change.
        SDL_SyncWindow(window);
        self = GCHandle.Alloc(this);
        SDL_AddEventWatch(&PlayWhileHeld, GCHandle.ToIntPtr(self));
    }

    /// <summary>Shows a game that isn't played yet, for one frame and then until that is enough.</summary>
    public void Show(GameHost shown, Func<bool> isEnough)
    {
        Take(shown);
        do
        {
            HandleEvents();
            AwaitFrame();
            PlayFrame();
        }
        while (!isClosed && !isEnough());
    }

    /// <summary>Plays until the player closes the window, or until the screenshot is taken.</summary>
    public void Run(GameHost played, string? screenshotPath, double screenshotSeconds)
    {
        Take(played);
        game.Leave = Close;
        // Windows finds no folder by an address with an accent in it.
        game.Browser = static page => SDL_OpenURL(OperatingSystem.IsWindows() && page.IsFile ? page.LocalPath : page.AbsoluteUri);
        game.Clipboard = new SystemClipboard();
        while (!isClosed)
        {
            HandleEvents();
            if (game.IsInBackground)
            {
                SDL_WaitEventTimeout(null, 1000);
                continue;
            }
            AwaitFrame();
            if (SecondsAway > SleepSeconds)
            {
                game.SetInBackground(true);
                ComeBack();
                continue;
            }
            double seconds = BeginFrame();
            game.Frame(seconds);
            FollowFocus();
            if (isCovered)
            {
                SDL_WaitEventTimeout(null, UnseenFrameMilliseconds);
                continue;
            }
            var surface = Draw();
            if (screenshotPath != null && game.Time.RealNow >= screenshotSeconds)
            {
                Save(surface, screenshotPath);
                return;
            }
            picture.Present();
            frameLog.Count(seconds);
        }
        place?.Save(game.Files);
        // The game still saves, which the player needn't watch.
        SDL_HideWindow(window);
    }

    private void Take(GameHost taken)
    {
        game = taken;
        FollowScreen();
    }

    /// <summary>Ends Run, as the player does with the window's cross. Any thread may call it.</summary>
    public static void Close() => Push(SDL_EventType.SDL_EVENT_QUIT);

    /// <summary>
    /// Shows the window above all others, also when it was minimised. False where the desktop doesn't let it. Any thread may call it, even
    /// before there is a window.
    /// </summary>
    public static Task<bool> ComeForward()
    {
        var shown = new TaskCompletionSource<bool>(TaskCreationOptions.RunContinuationsAsynchronously);
        Volatile.Write(ref wantedForward, shown);
        // Wakes a game that waits in the background.
        Push(SDL_EventType.SDL_EVENT_USER);
        return shown.Task;
    }

    public void Dispose()
    {
        SDL_RemoveEventWatch(&PlayWhileHeld, GCHandle.ToIntPtr(self));
        self.Free();
        picture.Dispose();
        SDL_DestroyWindow(window);
        SDL_Quit();
    }

    /// <summary>
    /// While the player holds the title bar or drags an edge, Windows and macOS keep the thread inside HandleEvents, and ask here for
    /// each picture.
    /// </summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static SDLBool PlayWhileHeld(IntPtr user, SDL_Event* happened)
    {
        if (happened->Type == SDL_EventType.SDL_EVENT_WINDOW_EXPOSED && happened->window.data1 == 1)
        {
            var held = (GameWindow)GCHandle.FromIntPtr(user).Target!;
            held.place?.Hold();
            held.picture.Uncover();
            held.PlayFrame();
        }
        return true;
    }

    private void PlayFrame()
    {
        double seconds = BeginFrame();
        game.Frame(seconds);
        Draw();
        picture.Present();
        frameLog.Count(seconds);
    }

    /// <summary>Not shown yet.</summary>
    private static SDL_Window* Open(string title, SDL_WindowFlags flags = 0)
    {
        SDL_Rect screen;
        if (!SDL_GetDisplayUsableBounds(SDL_GetPrimaryDisplay(), &screen)) screen = new SDL_Rect { w = 1280, h = 720 };
        var size = SizeOn(new(screen.w, screen.h));
        flags |= SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY | SDL_WindowFlags.SDL_WINDOW_HIDDEN;
        return SDL_CreateWindow(title, size.Width, size.Height, flags);
    }

    /// <summary>As high as this screen allows, in the shape of the canvas.</summary>
    public static SKSizeI SizeOn(SKSizeI screen)
    {
        // The height goes by the whole width, or a line of the bars would show above and below.
        int width = (int)(GameHost.CanvasSize.X * Viewport.Fit(GameHost.CanvasSize, screen.Width * 9 / 10, screen.Height * 9 / 10).Scale);
        return new(width, (int)(GameHost.CanvasSize.Y * width / GameHost.CanvasSize.X));
    }

    private void ShowIcon()
    {
        using var file = typeof(GameWindow).Assembly.GetManifestResourceStream("Bistro.ico");
        using var icon = SKBitmap.Decode(file, new SKImageInfo(256, 256, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        var surface = SDL_CreateSurfaceFrom(icon.Width, icon.Height, SDL_PIXELFORMAT_RGBA32, icon.GetPixels(), icon.RowBytes);
        SDL_SetWindowIcon(window, surface);
        SDL_DestroySurface(surface);
    }

    private void ToggleFullscreen() =>
        SDL_SetWindowFullscreen(window, (SDL_GetWindowFlags(window) & SDL_WindowFlags.SDL_WINDOW_FULLSCREEN) == 0);

    /// <summary>Vertical sync holds the frames back. Where it doesn't, we do.</summary>
    private void AwaitFrame()
    {
        double seconds = Stopwatch.GetElapsedTime(frameStart).TotalSeconds;
        if (seconds >= 0.8 * frameSeconds) return;
        ulong nanoseconds = (ulong)((frameSeconds - seconds) * 1e9);
        // Windows wakes a sleeper so late that the rest must be counted out, which keeps the processor busy.
        if (OperatingSystem.IsWindows()) SDL_DelayPrecise(nanoseconds);
        else SDL_DelayNS(nanoseconds);
    }

    /// <summary>Tells how many seconds after the last frame this one begins.</summary>
    private double BeginFrame()
    {
        double seconds = Stopwatch.GetElapsedTime(frameStart).TotalSeconds;
        frameStart = Stopwatch.GetTimestamp();
        frameDate = DateTime.UtcNow;
        return seconds;
    }

    private static bool IsShiftHeld => (SDL_GetModState() & SDL_Keymod.SDL_KMOD_SHIFT) != 0;

    /// <summary>By the calendar, because on some systems the other clocks stand still while the machine sleeps.</summary>
    private double SecondsAway => Math.Max(0, (DateTime.UtcNow - frameDate).TotalSeconds);

    private void ComeBack()
    {
        game.SetInBackground(false, SecondsAway);
        BeginFrame();
    }

    /// <summary>Frames come with every refresh of the screen, or with every second one where that still is fast enough.</summary>
    private void FollowScreen()
    {
        var mode = SDL_GetCurrentDisplayMode(SDL_GetDisplayForWindow(window));
        float refreshes = mode != null && mode->refresh_rate >= FramesPerSecond / 2 ? mode->refresh_rate : FramesPerSecond;
        // A screen of 119.88 Hz counts as one of 120.
        int interval = Math.Max(1, (int)(refreshes / FramesPerSecond + 0.05f));
        SDL_GL_SetSwapInterval(interval);
        frameSeconds = interval / refreshes;
    }

    private SKSurface Draw()
    {
        int width, height;
        SDL_GetWindowSizeInPixels(window, &width, &height);
        return picture.Draw(game, Math.Max(1, width), Math.Max(1, height));
    }

    public static void Push(SDL_EventType type)
    {
        var wanted = new SDL_Event { type = (uint)type };
        SDL_PushEvent(&wanted);
    }

    private static void Save(SKSurface surface, string path)
    {
        using var image = surface.Snapshot();
        using var data = image.Encode(SKEncodedImageFormat.Png, 100);
        using var file = File.Create(path);
        data.SaveTo(file);
    }

    /// <summary>Wayland takes no plain pixels from SDL, which then draws them with OpenGL on the processor. Where there is no X11, it stays.</summary>
    private static void TurnToX11()
    {
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
        SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "x11,wayland");
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO)) throw new NoWindowException(SDL_GetError());
        X11Presses.CountOnce();
        X11Errors.OutliveFrame();
    }

    private void HandleEvents()
    {
        SDL_Event happened;
        while (SDL_PollEvent(&happened)) Handle(happened);
        FindUntoldPress();
        place?.Follow(window);
        TellWhetherInFront();
        // Who asks for a closed window gets a new one.
        if (isClosed || Interlocked.Exchange(ref wantedForward, null) is not { } shown) return;
        // Else a window that fills the screen would shrink.
        if ((SDL_GetWindowFlags(window) & SDL_WindowFlags.SDL_WINDOW_MINIMIZED) != 0) SDL_RestoreWindow(window);
        SDL_RaiseWindow(window);
        (raised, raisedAt) = (shown, Stopwatch.GetTimestamp());
    }

    /// <summary>Some desktops let no window come to the front by itself, and don't say so.</summary>
    private void TellWhetherInFront()
    {
        bool isInFront = (SDL_GetWindowFlags(window) & SDL_WindowFlags.SDL_WINDOW_INPUT_FOCUS) != 0;
        if (raised == null || (!isInFront && Stopwatch.GetElapsedTime(raisedAt) < PatienceForFocus)) return;
        raised.SetResult(isInFront);
        raised = null;
    }

    private void Handle(in SDL_Event happened)
    {
        switch (happened.Type)
        {
            case SDL_EventType.SDL_EVENT_QUIT:
                isClosed = true;
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_OCCLUDED:
                isCovered = true;
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_EXPOSED:
                isCovered = false;
                picture.Uncover();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED:
                game.SetInBackground(true);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_RESTORED:
            case SDL_EventType.SDL_EVENT_WINDOW_MAXIMIZED:
                if (game.IsInBackground) ComeBack();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                game.Input.LetGo();
                // Who shuts the system down turns to it first, and it may then end the game without a word.
                place?.Save(game.Files);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_DISPLAY_CHANGED:
            case >= SDL_EventType.SDL_EVENT_DISPLAY_FIRST and <= SDL_EventType.SDL_EVENT_DISPLAY_LAST:
                FollowScreen();
                place?.LookAtScreens();
                break;
            case SDL_EventType.SDL_EVENT_AUDIO_DEVICE_ADDED when !happened.adevice.recording:
                SoundDeviceAdded?.Invoke(happened.adevice.which);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN when happened.button.Button == SDLButton.SDL_BUTTON_LEFT:
                game.Input.PointerDown(ToPixels(happened.button.x, happened.button.y), happened.button.clicks, selects: IsShiftHeld);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP when happened.button.Button == SDLButton.SDL_BUTTON_LEFT:
                game.Input.PointerUp(untoldPress ?? ToPixels(happened.button.x, happened.button.y));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                game.Input.PointerMove(ToPixels(happened.motion.x, happened.motion.y));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                // With Shift, a plain wheel turns sideways. Some systems do that by themselves.
                game.Input.Wheel(IsShiftHeld && happened.wheel.x == 0 ? new(-happened.wheel.y, 0) : new(happened.wheel.x, happened.wheel.y));
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN when WindowKeys.IsForFullscreen(happened.key):
                if (!happened.key.repeat) ToggleFullscreen();
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN:
                WindowKeys.Press(game.Input, happened.key);
                break;
            case SDL_EventType.SDL_EVENT_KEY_UP:
                WindowKeys.Release(game.Input, happened.key);
                break;
            case SDL_EventType.SDL_EVENT_TEXT_EDITING:
                game.Input.Compose(happened.edit.GetText() ?? "");
                break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                game.Input.Type(happened.text.GetText() ?? "");
                break;
        }
    }

    /// <summary>
    /// When the player turns to another window and lets go of the mouse there, SDL takes the button for pressed until it is released once
    /// more. So it tells neither that he presses it again nor where. The system does.
    /// </summary>
    private void FindUntoldPress()
    {
        float x, y;
        untoldPress = null;
        bool isThoughtDown = (SDL_GetMouseState(&x, &y) & SDL_MouseButtonFlags.SDL_BUTTON_LMASK) != 0;
        bool isDown = isThoughtDown && (SDL_GetGlobalMouseState(&x, &y) & SDL_MouseButtonFlags.SDL_BUTTON_LMASK) != 0;
        isReleaseLost = isThoughtDown && (isReleaseLost || !isDown);
        if (!isReleaseLost || !isDown || (SDL_GetWindowFlags(window) & SDL_WindowFlags.SDL_WINDOW_INPUT_FOCUS) == 0) return;
        int left, top, width, height;
        SDL_GetWindowPosition(window, &left, &top);
        SDL_GetWindowSize(window, &width, &height);
        if (x < left || y < top || x >= left + width || y >= top + height) return;
        untoldPress = ToPixels(x - left, y - top);
        game.Input.PointerDown(untoldPress.Value);
        game.Input.PointerMove(untoldPress.Value);
    }

    /// <summary>Typing goes through the system's input method only while a text field wants it.</summary>
    private void FollowFocus()
    {
        var field = game.Input.Focus;
        if (field != null) PlaceWordsBy(field);
        if (typedInto == field) return;
        typedInto = field;
        if (field == null) SDL_StopTextInput(window);
        else SDL_StartTextInput(window);
    }

    /// <summary>The words that an input method offers to choose from stand by the caret.</summary>
    private void PlaceWordsBy(TextField field)
    {
        float density = SDL_GetWindowPixelDensity(window), scale = game.Input.Viewport.Scale / density;
        var corner = game.Input.Viewport.ToWindow(field.ToCanvas(Vector2.Zero)) / density;
        var size = field.Size * scale;
        var area = ((int)corner.X, (int)corner.Y, (int)size.X, (int)size.Y, (int)(field.CaretPosition.X * scale));
        if (area == typingArea) return;
        typingArea = area;
        var place = new SDL_Rect { x = typingArea.X, y = typingArea.Y, w = typingArea.Width, h = typingArea.Height };
        SDL_SetTextInputArea(window, &place, typingArea.Caret);
    }

    private Vector2 ToPixels(float x, float y) => new Vector2(x, y) * SDL_GetWindowPixelDensity(window);
}
