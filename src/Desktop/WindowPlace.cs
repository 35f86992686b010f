using System.Globalization;
using System.Text;
using Bistro.Engine;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Bistro.Desktop;

/// <summary>
/// Remembers where the player left the window, its size, and whether it filled the screen. While that screen is missing, the window is
/// placed on another one.
/// </summary>
internal sealed unsafe class WindowPlace(string dataFolder)
{
    private const SDL_WindowFlags Filling = SDL_WindowFlags.SDL_WINDOW_MAXIMIZED | SDL_WindowFlags.SDL_WINDOW_FULLSCREEN;

    private const int Middle = (int)SDL_WINDOWPOS_CENTERED;

    private readonly string path = Path.Combine(dataFolder, "window.place");

    /// <summary>The window's place while it didn't fill the screen. It is in the middle until the desktop tells where it is.</summary>
    private SKRectI area = SKRectI.Create(Middle, Middle, 0, 0);
    private SDL_WindowFlags filling;
    private string saved = "";

    /// <summary>The screen where the player left the window, its place there, and whether that screen is missing now.</summary>
    private SKRectI home, placeAtHome;
    private bool isAway;

    /// <summary>The screens and the window's place when it was last at rest.</summary>
    private Screen[] screens = [];
    private SKRectI last;

    private bool haveScreensChanged, isRestored, isHeld;

    /// <summary>
    /// Where the window was before the game last moved it. Some window managers notice too late that the player has released the window,
    /// and move it back there.
    /// </summary>
    private SKRectI putFrom;

    /// <summary>Opens the window where the player left it. If there is no room any more, it opens as it did the first time.</summary>
    public void Restore(SDL_Window* window)
    {
        if (Read() is not [var x, var y, var width, var height, var filled]) return;
        var left = area = SKRectI.Create(x, y, width, height);
        bool hasRoom = HasRoom(x, y, width, height);
        if (hasRoom)
        {
            SDL_SetWindowSize(window, width, height);
            SDL_SetWindowPosition(window, x, y);
        }
        Follow(window);
        // On X11, the window still has its first size at this moment.
        if (hasRoom) area = placeAtHome = left;
        if (((SDL_WindowFlags)filled & SDL_WindowFlags.SDL_WINDOW_MAXIMIZED) != 0) SDL_MaximizeWindow(window);
        if (((SDL_WindowFlags)filled & SDL_WindowFlags.SDL_WINDOW_FULLSCREEN) != 0) SDL_SetWindowFullscreen(window, true);
        filling = (SDL_WindowFlags)filled & Filling;
    }

    public void LookAtScreens() => haveScreensChanged = true;

    /// <summary>Notes that the player is moving or resizing the window, on systems that don't report the mouse meanwhile.</summary>
    public void Hold() => isHeld = true;

    /// <summary>Notes the window's place. Must be called after all that may have moved it. A minimised window changes nothing.</summary>
    public void Follow(SDL_Window* window)
    {
        var flags = SDL_GetWindowFlags(window);
        if ((flags & SDL_WindowFlags.SDL_WINDOW_MINIMIZED) != 0) return;
        bool hasFilled = filling != 0;
        // A window in full screen doesn't tell whether it will be maximised afterwards.
        bool isFullscreen = (flags & SDL_WindowFlags.SDL_WINDOW_FULLSCREEN) != 0;
        filling = (flags & Filling) | (isFullscreen ? filling : 0);
        if (filling != 0) return;
        // For a moment, the window is still as large as the screen.
        if (hasFilled) SDL_SyncWindow(window);
        isRestored |= hasFilled;
        var now = AreaOf(window);
        float x, y;
        bool isPressed = (SDL_GetGlobalMouseState(&x, &y) & SDL_MouseButtonFlags.SDL_BUTTON_LMASK) != 0;
        isHeld |= isPressed;
        if (now != last || haveScreensChanged || isRestored)
        {
            if (isPressed) return;
            Settle(window, now);
            haveScreensChanged = isRestored = false;
        }
        isHeld = isPressed;
    }

    public void Save(FileQueue files)
    {
        string text = string.Create(CultureInfo.InvariantCulture, $"{area.Left} {area.Top} {area.Width} {area.Height} {(ulong)filling}");
        if (text != saved) files.Write(path, Encoding.UTF8.GetBytes(saved = text));
    }

    /// <summary>Undoes what a change of screens did to the window, once the player has released it. What he did himself stays.</summary>
    private void Settle(SDL_Window* window, SKRectI now)
    {
        var screensBefore = screens;
        screens = Screens.Of(window);
        var before = last;
        last = now;
        if (screens.Length == 0) return;
        bool isFirst = screensBefore.Length == 0;
        bool areNew = !isFirst && !screens.Select(static screen => screen.Bounds).SequenceEqual(screensBefore.Select(static screen => screen.Bounds));
        if (now == putFrom && !areNew && !isHeld)
        {
            Put(window, before);
            (putFrom, last) = (default, AreaOf(window));
            return;
        }
        putFrom = default;
        var screen = ScreenOf(window, now);
        var whole = WholeOn(window, screen, now);
        bool isWhole = RoomOn(window, screen, now).Contains(now);
        bool isResized = now.Size != before.Size, hasCome = !isFirst && screen.Bounds != home;
        if (isFirst || (!areNew && (isHeld || (!isAway && (isWhole || hasCome)))))
        {
            area = isResized ? now : SKRectI.Create(now.Location, area.Size);
            home = screen.Bounds;
            placeAtHome = now;
            isAway = false;
            if (hasCome && !isResized && whole.Size != now.Size) Put(window, placeAtHome = whole);
        }
        else if (!Array.Exists(screens, present => present.Bounds == home))
        {
            isAway = true;
            if (areNew || !isWhole) Put(window, whole);
        }
        else
        {
            if (now != placeAtHome && (isAway || isRestored || haveScreensChanged)) Put(window, placeAtHome);
            isAway = false;
        }
    }

    private void Put(SDL_Window* window, SKRectI place)
    {
        (putFrom, last) = (last, place);
        SDL_SetWindowSize(window, place.Width, place.Height);
        SDL_SetWindowPosition(window, place.Left, place.Top);
        SDL_SyncWindow(window);
    }

    private SKRectI AreaOf(SDL_Window* window)
    {
        int x = area.Left, y = area.Top, width, height;
        if (!GameWindow.IsOnWayland) SDL_GetWindowPosition(window, &x, &y);
        SDL_GetWindowSize(window, &width, &height);
        return SKRectI.Create(x, y, width, height);
    }

    /// <summary>The screen that shows most of the window. If none does, the main one.</summary>
    private Screen ScreenOf(SDL_Window* window, SKRectI now)
    {
        SDL_Rect bounds;
        if (GameWindow.IsOnWayland && SDL_GetDisplayBounds(SDL_GetDisplayForWindow(window), &bounds)) now = Screens.ToRect(bounds);
        return screens.MaxBy(screen => SKRectI.Intersect(screen.Bounds, now) is var seen ? seen.Width * seen.Height : 0);
    }

    /// <summary>The window's place within the screen. Its size is the player's or, if that is too large, that of a new window.</summary>
    private SKRectI WholeOn(SDL_Window* window, Screen screen, SKRectI now)
    {
        var room = RoomOn(window, screen, now);
        var size = area.Width <= room.Width && area.Height <= room.Height ? area.Size : GameWindow.SizeOn(screen.Usable.Size);
        return SKRectI.Create(
            Math.Max(room.Left, Math.Min(now.Left, room.Right - size.Width)), Math.Max(room.Top, Math.Min(now.Top, room.Bottom - size.Height)),
            size.Width, size.Height);
    }

    /// <summary>The part of the screen in which the window may lie, so that its title bar fits. "now" is the window's place.</summary>
    private static SKRectI RoomOn(SDL_Window* window, Screen screen, SKRectI now)
    {
        // On Wayland, a window always begins within the screen.
        if (GameWindow.IsOnWayland) return SKRectI.Create(now.Location, screen.Usable.Size);
        int title;
        var room = screen.Usable;
        if (SDL_GetWindowBordersSize(window, &title, null, null, null)) room.Top += title;
        return room;
    }

    /// <summary>Whether the middle of the title bar is on a screen, so that the player can reach it.</summary>
    private static bool HasRoom(int x, int y, int width, int height)
    {
        SDL_Rect screen;
        var point = new SDL_Point { x = x + width / 2, y = y };
        bool isInMiddle = x == Middle;
        return SDL_GetDisplayUsableBounds(isInMiddle ? SDL_GetPrimaryDisplay() : SDL_GetDisplayForPoint(&point), &screen)
            && (isInMiddle || SDL_PointInRect(&point, &screen)) && width <= screen.w && height <= screen.h;
    }

    private int[] Read()
    {
        if (!File.Exists(path)) return [];
        try { return [.. File.ReadAllText(path).Split(' ').Select(number => int.Parse(number, CultureInfo.InvariantCulture))]; }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException or FormatException or OverflowException)
        {
            return [];
        }
    }
}
