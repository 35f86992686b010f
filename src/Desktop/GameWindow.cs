using System.Diagnostics;
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Bistro.Engine;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Bistro.Desktop;

/// <summary>Thrown if the game can't open a window on this machine.</summary>
internal sealed class NoWindowException(string? reason) : Exception($"{reason}. {Advice()}")
{
    private static readonly string[] X11Libraries = ["libX11.so.6", "libXext.so.6"];
    private static readonly string[] WaylandLibraries =
        ["libwayland-client.so.0", "libwayland-cursor.so.0", "libwayland-egl.so.1", "libxkbcommon.so.0"];

    /// <summary>Says what is missing for a window. Linux gives the same reason without a screen as without the library for one.</summary>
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

/// <summary>The window of the game. It shows the frames, and passes on what the player does with pointer, wheel and keys.</summary>
internal sealed unsafe class GameWindow : IDisposable
{
    private const float FramesPerSecond = 60;

    /// <summary>
    /// The length of a frame as a share of the screen's own, where vertical sync sets the pace. A timer wakes a moment late, so frames of the
    /// full length would fall behind the screen, which then shows one twice.
    /// </summary>
    private const float ShareOfRefresh = 0.98f;

    /// <summary>The length of a frame behind other windows. The game then goes on without drawing anything.</summary>
    private const int UnseenFrameMilliseconds = 100;

    /// <summary>After how many seconds without a frame the machine must have been asleep.</summary>
    private const double SleepSeconds = 30;

    /// <summary>
    /// How many points of the screen a turn of 1 stands for on a Mac. It is what the fingers on a touchpad have moved, or a line of a wheel,
    /// of which a slow notch is only a tenth. Elsewhere a turn of 1 is a notch.
    /// </summary>
    private const float PointsOnMac = 10;

    /// <summary>The smallest size of the window, as a share of the canvas. A smaller one couldn't be read.</summary>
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

    /// <summary>Set while another start of the game waits to hear whether the window has come to the front.</summary>
    private TaskCompletionSource<bool>? raised;
    private long raisedAt;

    /// <summary>Where the mouse is pressed without an event from SDL. See FindUntoldPress.</summary>
    private Vector2? untoldPress;
    private bool isReleaseLost;

    /// <summary>Whether the game runs on Wayland. Windows there don't know their position, and can't come to the front alone.</summary>
    public static bool IsOnWayland => SDL_GetCurrentVideoDriver() == "wayland";

    /// <summary>Called when the player connects a device that plays sounds.</summary>
    public Action<SDL_AudioDeviceID>? SoundDeviceAdded { get; set; }

    /// <summary>Opens the window. With a place, it opens where the player left it.</summary>
    public GameWindow(string title, WindowPlace? place)
    {
        this.place = place;
        SDL_SetAppMetadata(title, null, title);
        // Without this, Windows only lets the button in the task bar blink when the game should come to the front.
        SDL_SetHint(SDL_HINT_FORCE_RAISEWINDOW, "1");
        // The click that brings the window to the front also counts as a click in the game, except on a Mac.
        if (!OperatingSystem.IsMacOS()) SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
        // The game must not keep the screen on while it waits for the player.
        SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
        // The keys of the number pad type what is written on them, with and without NumLock.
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
        // On Wayland, the window may get smaller than this all the same, and the picture would then be shifted.
        if (!IsOnWayland) SDL_SetWindowMinimumSize(window, (int)(GameHost.CanvasSize.X * LeastScale), (int)(GameHost.CanvasSize.Y * LeastScale));
        // Windows takes the icon from the program's file, in the size that it needs.
        if (!OperatingSystem.IsWindows()) ShowIcon();
        place?.Restore(window);
        SDL_ShowWindow(window);
        // On Wayland, the size is known only after an answer. An earlier picture would stay stretched until the next change.
        SDL_SyncWindow(window);
        self = GCHandle.Alloc(this);
        SDL_AddEventWatch(&PlayWhileHeld, GCHandle.ToIntPtr(self));
    }

    /// <summary>
    /// Shows the game's first picture before the game can be played. Ends when isEnough returns true, but after one frame at the earliest.
    /// </summary>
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

    /// <summary>Plays until the player closes the window, or until the screenshot has been taken.</summary>
    public void Run(GameHost played, string? screenshotPath, double screenshotSeconds)
    {
        Take(played);
        game.Leave = Close;
        // Windows can't open a folder by its address if that contains an accent.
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
        // The game still saves, but the player doesn't have to wait for that.
        SDL_HideWindow(window);
    }

    private void Take(GameHost taken)
    {
        game = taken;
        FollowScreen();
    }

    /// <summary>Ends Run, as if the player had closed the window. Can be called on any thread.</summary>
    public static void Close() => Push(SDL_EventType.SDL_EVENT_QUIT);

    /// <summary>
    /// Brings the window to the front, even if it is minimised. False if the desktop doesn't allow it. Can be called on any thread, and
    /// before there is a window.
    /// </summary>
    public static Task<bool> ComeForward()
    {
        var shown = new TaskCompletionSource<bool>(TaskCreationOptions.RunContinuationsAsynchronously);
        Volatile.Write(ref wantedForward, shown);
        // This event wakes a game that waits in the background.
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
    /// Plays a frame while the player moves or resizes the window. Windows and macOS don't return from HandleEvents then, but call this for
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

    /// <summary>Creates the window, but doesn't show it yet.</summary>
    private static SDL_Window* Open(string title, SDL_WindowFlags flags = 0)
    {
        SDL_Rect screen;
        if (!SDL_GetDisplayUsableBounds(SDL_GetPrimaryDisplay(), &screen)) screen = new SDL_Rect { w = 1280, h = 720 };
        var size = WindowHome.SizeOn(new(screen.w, screen.h));
        flags |= SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY | SDL_WindowFlags.SDL_WINDOW_HIDDEN;
        return SDL_CreateWindow(title, size.Width, size.Height, flags);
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

    /// <summary>Waits until the next frame is due, in case vertical sync hasn't done so.</summary>
    private void AwaitFrame()
    {
        double seconds = Stopwatch.GetElapsedTime(frameStart).TotalSeconds;
        if (seconds >= 0.8 * frameSeconds) return;
        ulong nanoseconds = (ulong)((frameSeconds - seconds) * 1e9);
        // Windows wakes a thread too late, so the last moment is spent in a loop that keeps the processor busy.
        if (OperatingSystem.IsWindows()) SDL_DelayPrecise(nanoseconds);
        else SDL_DelayNS(nanoseconds);
    }

    /// <summary>Begins a frame, and returns how many seconds have passed since the last one began.</summary>
    private double BeginFrame()
    {
        double seconds = Stopwatch.GetElapsedTime(frameStart).TotalSeconds;
        frameStart = Stopwatch.GetTimestamp();
        frameDate = DateTime.UtcNow;
        return seconds;
    }

    private static bool IsShiftHeld => (SDL_GetModState() & SDL_Keymod.SDL_KMOD_SHIFT) != 0;

    /// <summary>How long ago the last frame began. This uses the calendar, as other clocks may stop while the machine sleeps.</summary>
    private double SecondsAway => Math.Max(0, (DateTime.UtcNow - frameDate).TotalSeconds);

    private void ComeBack()
    {
        if (SecondsAway > SleepSeconds) picture.Wake();
        game.SetInBackground(false, SecondsAway);
        BeginFrame();
    }

    /// <summary>Sets how often the game draws: with each refresh of the screen, or with every second one if that is fast enough.</summary>
    private void FollowScreen()
    {
        var mode = SDL_GetCurrentDisplayMode(SDL_GetDisplayForWindow(window));
        float refreshes = mode != null && mode->refresh_rate >= FramesPerSecond / 2 ? mode->refresh_rate : FramesPerSecond;
        // A screen with 119.88 Hz counts as one with 120 Hz.
        int interval = Math.Max(1, (int)(refreshes / FramesPerSecond + 0.05f));
        bool isSynced = SDL_GL_SetSwapInterval(interval);
        frameSeconds = interval / refreshes * (isSynced ? ShareOfRefresh : 1);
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

    /// <summary>Changes from Wayland to X11, if there is one. On Wayland, SDL would draw pixels with a slow imitation of OpenGL.</summary>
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
        // If the window is closed already, the other start of the game opens a new one.
        if (isClosed || Interlocked.Exchange(ref wantedForward, null) is not { } shown) return;
        // Without this condition, a maximised window would shrink.
        if ((SDL_GetWindowFlags(window) & SDL_WindowFlags.SDL_WINDOW_MINIMIZED) != 0) SDL_RestoreWindow(window);
        SDL_RaiseWindow(window);
        (raised, raisedAt) = (shown, Stopwatch.GetTimestamp());
    }

    /// <summary>Reports whether the window has come to the front. Some desktops don't allow that, and don't say so.</summary>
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
                // The player may now shut the system down, which can end the game without a further event.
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
            // Newer Macs also report presses on the title bar and on other programs. These name no window.
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN when happened.button is { Button: SDLButton.SDL_BUTTON_LEFT, windowID: not 0 }:
                game.Input.PointerDown(ToPixels(happened.button.x, happened.button.y), happened.button.clicks, selects: IsShiftHeld);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP when happened.button.Button == SDLButton.SDL_BUTTON_LEFT:
                game.Input.PointerUp(untoldPress ?? ToPixels(happened.button.x, happened.button.y));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                game.Input.PointerMove(ToPixels(happened.motion.x, happened.motion.y));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                game.Input.Wheel(NotchesOf(happened.wheel));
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

    /// <summary>How far the wheel was turned, in notches. On a Mac, lists then move as far as the fingers on the touchpad.</summary>
    private Vector2 NotchesOf(in SDL_MouseWheelEvent wheel)
    {
        // With Shift, a simple wheel scrolls sideways. Some systems do that by themselves.
        var turned = IsShiftHeld && wheel.x == 0 ? new Vector2(-wheel.y, 0) : new(wheel.x, wheel.y);
        if (!OperatingSystem.IsMacOS()) return turned;
        return turned * PointsOnMac * SDL_GetWindowPixelDensity(window) / (game.Input.Viewport.Scale * Scroll.WheelStep);
    }

    /// <summary>
    /// Finds a press of the mouse that SDL doesn't report. That happens after the player has released the button over another window: SDL
    /// still takes it for pressed, until it is released once more. So this asks the system.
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

    /// <summary>Turns the system's input method on only while the player is in a text field.</summary>
    private void FollowFocus()
    {
        var field = game.Input.Focus;
        if (field != null) PlaceWordsBy(field);
        if (typedInto == field) return;
        typedInto = field;
        if (field == null) SDL_StopTextInput(window);
        else SDL_StartTextInput(window);
    }

    /// <summary>Places the suggestions of the input method next to the caret.</summary>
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
