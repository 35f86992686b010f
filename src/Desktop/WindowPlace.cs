using System.Globalization;
using System.Text;
using Bistro.Engine;
using SDL;
using static SDL.SDL3;

namespace Bistro.Desktop;

/// <summary>Where the player has left the window, how large, and whether it filled the screen.</summary>
internal sealed unsafe class WindowPlace(string dataFolder)
{
    private const SDL_WindowFlags Filling = SDL_WindowFlags.SDL_WINDOW_MAXIMIZED | SDL_WindowFlags.SDL_WINDOW_FULLSCREEN;

    private const int Middle = (int)SDL_WINDOWPOS_CENTERED;

    private readonly string path = Path.Combine(dataFolder, "window.place");

    /// <summary>While it filled no screen. Until a desktop tells where that is, the middle counts.</summary>
    private SDL_Rect area = new() { x = Middle, y = Middle };
    private SDL_WindowFlags filling;
    private string saved = "";

    /// <summary>Where its screen has gone or shrunk, the window opens as it did the first time.</summary>
    public void Restore(SDL_Window* window)
    {
        if (Read() is not [var x, var y, var width, var height, var filled]) return;
        (area.x, area.y) = (x, y);
        if (HasRoom(x, y, width, height))
        {
            SDL_SetWindowSize(window, width, height);
            SDL_SetWindowPosition(window, x, y);
        }
        Follow(window);
        if (((SDL_WindowFlags)filled & SDL_WindowFlags.SDL_WINDOW_MAXIMIZED) != 0) SDL_MaximizeWindow(window);
        if (((SDL_WindowFlags)filled & SDL_WindowFlags.SDL_WINDOW_FULLSCREEN) != 0) SDL_SetWindowFullscreen(window, true);
        filling = (SDL_WindowFlags)filled & Filling;
    }

    /// <summary>To be called after everything that may have moved the window. A minimised one doesn't tell what it was before.</summary>
    public void Follow(SDL_Window* window)
    {
        var flags = SDL_GetWindowFlags(window);
        if ((flags & SDL_WindowFlags.SDL_WINDOW_MINIMIZED) != 0) return;
        // In full screen it doesn't tell, either, whether it will be maximised after that.
        bool isFullscreen = (flags & SDL_WindowFlags.SDL_WINDOW_FULLSCREEN) != 0;
        filling = (flags & Filling) | (isFullscreen ? filling : 0);
        if (filling != 0) return;
        int x = area.x, y = area.y, width, height;
        if (!GameWindow.IsOnWayland) SDL_GetWindowPosition(window, &x, &y);
        SDL_GetWindowSize(window, &width, &height);
        area = new SDL_Rect { x = x, y = y, w = width, h = height };
    }

    public void Save(FileQueue files)
    {
        string text = string.Create(CultureInfo.InvariantCulture, $"{area.x} {area.y} {area.w} {area.h} {(ulong)filling}");
        if (text != saved) files.Write(path, Encoding.UTF8.GetBytes(saved = text));
    }

    /// <summary>The middle of the title bar must be within reach.</summary>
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
