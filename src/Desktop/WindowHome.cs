using Bistro.Engine;
using SkiaSharp;

namespace Bistro.Desktop;

/// <summary>A screen that is switched on, and the part of it that the desktop leaves to windows.</summary>
internal readonly record struct Screen(SKRectI Bounds, SKRectI Usable);

/// <summary>What the desktop tells about the window and its screens. The main screen comes first.</summary>
internal readonly record struct WindowSight(Screen[] Screens, SKRectI Window)
{
    /// <summary>The height of the title bar, which lies above the window.</summary>
    public int Title { get; init; }

    /// <summary>Whether the desktop doesn't tell where the window is, as on Wayland. It then always begins within the screen.</summary>
    public bool IsPlaceHidden { get; init; }

    /// <summary>The screen that shows the window, if the desktop names it. Without a name, it is the one that shows most of it.</summary>
    public SKRectI? ShownOn { get; init; }

    /// <summary>Whether the player has moved or resized the window.</summary>
    public bool IsHeld { get; init; }

    /// <summary>Whether the window filled the screen just before.</summary>
    public bool IsRestored { get; init; }

    /// <summary>Whether the desktop has reported a change of the screens.</summary>
    public bool HaveScreensChanged { get; init; }
}

/// <summary>
/// Knows where the player has left the window, and decides where it lies when screens come, go or get another size. It doesn't touch the
/// window itself, so tests can try every case.
/// </summary>
internal sealed class WindowHome
{
    /// <summary>The screen where the player left the window. While it is missing, the window is away from home.</summary>
    private SKRectI home;
    private bool isAway;

    /// <summary>The screens when the window was last at rest.</summary>
    private Screen[] screens = [];

    /// <summary>
    /// Where the window was before the game last moved it. Some window managers notice too late that the player has released the window,
    /// and move it back there.
    /// </summary>
    private SKRectI putFrom;

    /// <summary>The place that the window gets at the next start. Its size is the one that the player has chosen.</summary>
    public SKRectI Area { get; set; }

    /// <summary>The window's place on the screen where the player left it.</summary>
    public SKRectI PlaceAtHome { get; set; }

    /// <summary>The window's place when it was last at rest.</summary>
    public SKRectI Last { get; set; }

    /// <summary>The largest size that fits this screen well, in the proportions of the canvas.</summary>
    public static SKSizeI SizeOn(SKSizeI screen)
    {
        // The height follows from the rounded width. Otherwise, there could be a thin black line above and below.
        int width = (int)(GameHost.CanvasSize.X * Viewport.Fit(GameHost.CanvasSize, screen.Width * 9 / 10, screen.Height * 9 / 10).Scale);
        return new(width, (int)(GameHost.CanvasSize.Y * width / GameHost.CanvasSize.X));
    }

    /// <summary>
    /// Returns where the window must be put to undo what a change of screens did to it, or null if it stays. What the player did himself
    /// stays. Called when he has released the window.
    /// </summary>
    public SKRectI? Settle(in WindowSight sight)
    {
        var now = sight.Window;
        var (before, screensBefore) = (Last, screens);
        (Last, screens) = (now, sight.Screens);
        if (screens.Length == 0) return null;
        bool isFirst = screensBefore.Length == 0;
        bool areNew = !isFirst && !screens.Select(static screen => screen.Bounds).SequenceEqual(screensBefore.Select(static screen => screen.Bounds));
        bool isTakenBack = now == putFrom && !areNew && !sight.IsHeld;
        putFrom = default;
        if (isTakenBack) return before;

        var screen = ScreenOf(sight);
        var room = RoomOn(screen, sight);
        var whole = WholeIn(room, screen, now);
        bool isWhole = room.Contains(now);
        bool isResized = now.Size != before.Size, hasCome = !isFirst && screen.Bounds != home;
        if (isFirst || (!areNew && (sight.IsHeld || (!isAway && (isWhole || hasCome)))))
        {
            Area = isResized ? now : SKRectI.Create(now.Location, Area.Size);
            home = screen.Bounds;
            PlaceAtHome = now;
            isAway = false;
            return hasCome && !isResized && whole.Size != now.Size ? Put(PlaceAtHome = whole) : null;
        }
        if (!Array.Exists(screens, present => present.Bounds == home))
        {
            isAway = true;
            return areNew || !isWhole ? Put(whole) : null;
        }
        bool isDisplaced = now != PlaceAtHome && (isAway || sight.IsRestored || sight.HaveScreensChanged);
        isAway = false;
        return isDisplaced ? Put(PlaceAtHome) : null;
    }

    /// <summary>Notes where the window really lies after it was put somewhere. If it was taken back twice, it stays where it is.</summary>
    public void Accept(SKRectI place)
    {
        if (putFrom.IsEmpty) Last = place;
    }

    private SKRectI Put(SKRectI place)
    {
        (putFrom, Last) = (Last, place);
        return place;
    }

    /// <summary>The screen that shows most of the window. If none does, the main one.</summary>
    private static Screen ScreenOf(WindowSight sight)
    {
        var shown = sight.ShownOn ?? sight.Window;
        return sight.Screens.MaxBy(screen => SKRectI.Intersect(screen.Bounds, shown) is var seen ? seen.Width * seen.Height : 0);
    }

    /// <summary>The part of the screen in which the window may lie, so that its title bar fits.</summary>
    private static SKRectI RoomOn(Screen screen, in WindowSight sight)
    {
        if (sight.IsPlaceHidden) return SKRectI.Create(sight.Window.Location, screen.Usable.Size);
        var room = screen.Usable;
        room.Top += sight.Title;
        return room;
    }

    /// <summary>The window's place within this room. Its size is the player's or, if that is too large, that of a new window.</summary>
    private SKRectI WholeIn(SKRectI room, Screen screen, SKRectI now)
    {
        var size = Area.Width <= room.Width && Area.Height <= room.Height ? Area.Size : SizeOn(screen.Usable.Size);
        return SKRectI.Create(
            Math.Max(room.Left, Math.Min(now.Left, room.Right - size.Width)), Math.Max(room.Top, Math.Min(now.Top, room.Bottom - size.Height)),
            size.Width, size.Height);
    }
}
