using SkiaSharp;

namespace Bistro.Engine;

/// <summary>
/// Finds out which part of the screen must be drawn anew, by comparing what this frame draws with what the frame before drew. A screen at
/// rest, on which a bird flies by, costs no more than the bird.
/// </summary>
internal sealed class Changes
{
    /// <summary>
    /// How many marks (things drawn) of the last frame are searched for an object that has changed its place in the order.
    /// </summary>
    private const int Reach = 64;

    /// <summary>How much of the screen an opaque object must hide, as a share, so that what lies behind it isn't drawn.</summary>
    private const float LeastCover = 0.2f;

    private readonly SKRegion region = new();
    private List<Mark> before = [], now = [];
    private readonly List<Solid> solids = [];
    private bool isEverywhere = true, wasEverywhere;
    private SKRect screen;

    /// <summary>One thing that an object draws in a frame. Equal marks leave the same pixels.</summary>
    internal readonly record struct Mark(
        SceneObject Owner, long Look, SKMatrix Place, SKPointI Scrolled, SKRect Area, int Color, SKRectI Window)
    {
        /// <summary>The pixels that this drawn thing covers, and one more on each side, into which soft edges reach.</summary>
        public SKRect Pixels
        {
            get
            {
                var pixels = Place.MapRect(Area);
                pixels.Offset(Scrolled);
                return SKRect.Inflate(pixels, 1, 1);
            }
        }
    }

    /// <summary>An opaque area on the screen. It hides everything that was drawn there earlier than the mark with this index.</summary>
    internal readonly record struct Solid(SceneObject Owner, SKRectI Area, int Index);

    /// <summary>How many pixels have changed since the last frame. A pixel that several objects changed counts several times.</summary>
    public long Area { get; private set; }

    /// <summary>How many marks this frame has so far. A mark is one thing that an object draws.</summary>
    public int Count => now.Count;

    public void Add(in Mark mark) => now.Add(mark);

    /// <summary>
    /// Sums up what was drawn in this frame from the mark "first" on: a hash of the looks, and the pixels covered. Both are the same
    /// however far the content was scrolled.
    /// </summary>
    public (long Look, SKRectI Area) Sum(int first, SKPointI scrolled)
    {
        (long look, var area) = (0, SKRect.Empty);
        for (int i = first; i < now.Count; i++)
        {
            var mark = now[i] with { Scrolled = now[i].Scrolled - scrolled, Window = default };
            look = look * 0x100000001B3 + mark.GetHashCode();
            area = i == first ? mark.Pixels : SKRect.Union(area, mark.Pixels);
        }
        return (look, SKRectI.Ceiling(area, outwards: true));
    }

    /// <summary>Replaces this frame's marks from the index "first" on by one mark, which stands for an object with its children.</summary>
    public void Replace(int first, in Mark whole)
    {
        now.RemoveRange(first, now.Count - first);
        now.Add(whole);
    }

    /// <summary>Notes that the thing drawn last is opaque in this area of the screen.</summary>
    public void AddSolid(SceneObject owner, SKRectI area) => solids.Add(new(owner, area, now.Count - 1));

    /// <summary>The largest opaque area, such as an open popup, if it hides much of the screen. What lies behind isn't drawn.</summary>
    public Solid? Cover { get; private set; }

    /// <summary>Notes that the whole screen must be drawn anew: an object doesn't say what it draws, or the last frame is lost.</summary>
    public void AddEverywhere() => isEverywhere = true;

    /// <summary>
    /// Ends the frame and returns the region of the screen that has changed. Null means all of it; empty means that nothing has changed.
    /// </summary>
    public SKRegion? Take(SKSizeI size)
    {
        screen = SKRect.Create(size.Width, size.Height);
        // What an object drew in the last frame without a mark must also be wiped away.
        bool isWhole = isEverywhere || wasEverywhere;
        region.SetEmpty();
        Area = isWhole ? long.MaxValue : 0;
        Cover = isWhole ? null : FindCover();
        if (!isWhole) Compare();
        (before, now, wasEverywhere, isEverywhere) = (now, before, isEverywhere, false);
        now.Clear();
        solids.Clear();
        return isWhole ? null : region;
    }

    /// <summary>
    /// Collects what has changed between the last frame and this one. Things that the same object drew in the same order are compared with
    /// each other; all others have come or gone.
    /// </summary>
    private void Compare()
    {
        int old = 0;
        for (int i = 0; i < now.Count; i++)
        {
            int counterpart = Find(now[i].Owner, old);
            if (counterpart < 0)
            {
                Include(now[i], i);
                continue;
            }
            while (old < counterpart) Include(before[old++], i);
            if (before[old] != now[i])
            {
                Include(before[old], i);
                Include(now[i], i);
            }
            old++;
        }
        while (old < before.Count) Include(before[old++], now.Count);
    }

    private Solid? FindCover()
    {
        Solid? largest = null;
        float most = LeastCover * screen.Width * screen.Height;
        foreach (var solid in solids)
        {
            float pixels = (float)solid.Area.Width * solid.Area.Height;
            if (pixels >= most) (largest, most) = (solid, pixels);
        }
        return largest;
    }

    private int Find(SceneObject owner, int start)
    {
        int end = Math.Min(before.Count, start + Reach);
        for (int i = start; i < end; i++)
            if (before[i].Owner == owner) return i;
        return -1;
    }

    /// <summary>Adds the pixels of a drawn thing to the changed region, unless the cover (an object in front of it) hides them.</summary>
    private void Include(in Mark mark, int index)
    {
        var pixels = SKRectI.Intersect(SKRectI.Ceiling(SKRect.Intersect(mark.Pixels, screen), outwards: true), mark.Window);
        if (pixels.IsEmpty || (Cover is { } cover && index < cover.Index && cover.Area.Contains(pixels))) return;
        region.Op(pixels, SKRegionOperation.Union);
        Area += (long)pixels.Width * pixels.Height;
    }
}
