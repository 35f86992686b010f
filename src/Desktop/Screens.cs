/*
 * Lists the screens with their whole area and the part that windows may use. SDL's list is the
 * base. On X11, the server's list decides which screens exist, and SDL only adds the usable part
 * where both agree on the bounds. If the server can't be asked, SDL's list is returned as it is.
 */
using System.Runtime.InteropServices;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Bistro.Desktop;

/// <summary>
/// Finds the screens. On X11, it asks the X server itself, because SDL doesn't notice when a screen is only switched off, or gets a higher
/// resolution again.
/// </summary>
internal static unsafe partial class Screens
{
    /// <summary>Returns all screens. The main one comes first.</summary>
    public static Screen[] Of(SDL_Window* window)
    {
        int count;
        var displays = SDL_GetDisplays(&count);
        var known = new List<Screen>();
        for (int i = 0; i < count; i++)
        {
            // A screen whose areas can't both be read is left out.
            SDL_Rect bounds, usable;
            if (SDL_GetDisplayBounds(displays[i], &bounds) && SDL_GetDisplayUsableBounds(displays[i], &usable))
                known.Add(new(ToRect(bounds), ToRect(usable)));
        }
        SDL_free(displays);
        var lit = SDL_GetCurrentVideoDriver() == "x11" ? AskServer(window) : [];
        if (lit.Length == 0) return [.. known];
        // Without a usable part, SDL's entry is no help. Once it is removed, the server's whole
        // area stands in for it below.
        known.RemoveAll(static screen => screen.Usable.IsEmpty);
        // If SDL still believes in 1920 x 1080 but the server says 2560 x 1440, nothing matches
        // and the whole new area counts as usable. The check for empty bounds rejects the default
        // value that Find returns without a match.
        return Array.ConvertAll(lit, bounds => known.Find(screen => screen.Bounds == bounds) is { Bounds.IsEmpty: false } screen
            ? screen
            : new Screen(bounds, bounds));
    }

    public static SKRectI ToRect(in SDL_Rect area) => SKRectI.Create(area.x, area.y, area.w, area.h);

    /// <summary>
    /// Needs a window of the X11 driver, as the display and the window's number come from its
    /// properties. An empty result means that the server couldn't be asked.
    /// </summary>
    private static SKRectI[] AskServer(SDL_Window* window)
    {
        var properties = SDL_GetWindowProperties(window);
        nint display = SDL_GetPointerProperty(properties, SDL_PROP_WINDOW_X11_DISPLAY_POINTER, 0);
        nuint id = (nuint)SDL_GetNumberProperty(properties, SDL_PROP_WINDOW_X11_WINDOW_NUMBER, 0);
        try
        {
            // An X server before version 1.5 would end the program because of this question.
            if (XRRQueryVersion(display, out int major, out int minor) == 0 || (major, minor).CompareTo((1, 5)) < 0) return [];
            var monitors = XRRGetMonitors(display, id, isActive: 1, out int count);
            if (monitors == null) return [];
            var areas = new SKRectI[count];
            // The areas are copied because the library's array is freed right after.
            for (int i = 0; i < count; i++) areas[i] = ToRect(monitors[i].Area);
            XRRFreeMonitors(monitors);
            return areas;
        }
        catch (DllNotFoundException)
        {
            // The library isn't installed, so Of falls back to SDL's list.
            return [];
        }
    }

    [LibraryImport("libXrandr.so.2")]
    private static partial int XRRQueryVersion(nint display, out int major, out int minor);

    [LibraryImport("libXrandr.so.2")]
    private static partial Monitor* XRRGetMonitors(nint display, nuint window, int isActive, out int count);

    [LibraryImport("libXrandr.so.2")]
    private static partial void XRRFreeMonitors(Monitor* monitors);

    /// <summary>
    /// Must match the library's own layout field by field, as the array is read in place. With 64
    /// bits, Area begins at byte 20, after 8 for Name and 12 for three numbers.
    /// </summary>
    [StructLayout(LayoutKind.Sequential)]
    private struct Monitor
    {
        public nuint Name;
        public int IsPrimary, IsAutomatic, OutputCount;
        public SDL_Rect Area;
        public int WidthMillimeters, HeightMillimeters;
        public nint Outputs;
    }
}
