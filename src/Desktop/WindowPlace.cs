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

    /// <summary>The window's home. It is in the middle of the screen until the desktop tells where the window is.</summary>
    private readonly WindowHome home = new() { Area = SKRectI.Create(Middle, Middle, 0, 0) };
    private SDL_WindowFlags filling;
    private string saved = "";
    private bool haveScreensChanged, isRestored, isHeld;

    /// <summary>Opens the window where the player left it. If there is no room any more, it opens as it did the first time.</summary>
    public void Restore(SDL_Window* window)
    {
        if (Read() is not [var x, var y, var width, var height, var filled]) return;
        var left = home.Area = SKRectI.Create(x, y, width, height);
        bool hasRoom = HasRoom(x, y, width, height);
        if (hasRoom)
        {
            SDL_SetWindowSize(window, width, height);
            SDL_SetWindowPosition(window, x, y);
        }
        Follow(window);
        // On X11, the window still has its first size at this moment.
        if (hasRoom) home.Area = home.PlaceAtHome = left;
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
        if (now != home.Last || haveScreensChanged || isRestored)
        {
            if (isPressed) return;
            Settle(window, now);
            haveScreensChanged = isRestored = false;
        }
        isHeld = isPressed;
    }

    public void Save(FileQueue files)
    {
        var area = home.Area;
        string text = string.Create(CultureInfo.InvariantCulture, $"{area.Left} {area.Top} {area.Width} {area.Height} {(ulong)filling}");
        if (text != saved) files.Write(path, Encoding.UTF8.GetBytes(saved = text));
    }

    /// <summary>Undoes what a change of screens did to the window, once the player has released it. What he did himself stays.</summary>
    private void Settle(SDL_Window* window, SKRectI now)
    {
        if (home.Settle(Look(window, now)) is not { } place) return;
        SDL_SetWindowSize(window, place.Width, place.Height);
        SDL_SetWindowPosition(window, place.Left, place.Top);
        SDL_SyncWindow(window);
        home.Accept(AreaOf(window));
    }

    private WindowSight Look(SDL_Window* window, SKRectI now)
    {
        int title = 0;
        SDL_Rect bounds;
        bool isOnWayland = GameWindow.IsOnWayland;
        return new(Screens.Of(window), now)
        {
            Title = !isOnWayland && SDL_GetWindowBordersSize(window, &title, null, null, null) ? title : 0,
            IsPlaceHidden = isOnWayland,
            ShownOn = isOnWayland && SDL_GetDisplayBounds(SDL_GetDisplayForWindow(window), &bounds) ? Screens.ToRect(bounds) : null,
            IsHeld = isHeld,
            IsRestored = isRestored,
            HaveScreensChanged = haveScreensChanged,
        };
    }

    private SKRectI AreaOf(SDL_Window* window)
    {
        int x = home.Area.Left, y = home.Area.Top, width, height;
        if (!GameWindow.IsOnWayland) SDL_GetWindowPosition(window, &x, &y);
        SDL_GetWindowSize(window, &width, &height);
        return SKRectI.Create(x, y, width, height);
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
