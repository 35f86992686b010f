using SkiaSharp;

namespace Bistro.Engine;

/// <summary>
/// What each frame draws, and where. What differs from the frame before tells which part of the screen must be drawn anew:
/// a screen at rest, on which a bird flies by, costs no more than the bird.
/// </summary>
internal sealed class Changes
{
    /// <summary>So many marks ahead an object is looked for that isn't where it was.</summary>
    private const int Reach = 64;

    /// <summary>What hides less than that share of the screen isn't worth drawing in two parts.</summary>
    private const float LeastCover = 0.2f;

    private readonly SKRegion region = new();
    private List<Mark> before = [], now = [];
    private readonly List<Solid> solids = [];
    private bool isEverywhere = true, wasEverywhere;
    private SKRect screen;

    /// <summary>Something that an object draws. Marks that are equal leave the same pixels.</summary>
    internal readonly record struct Mark(
        SceneObject Owner, long Look, SKMatrix Place, SKPointI Scrolled, SKRect Area, int Color, SKRectI Window)
    {
        /// <summary>With a pixel more on each side, into which soft edges reach.</summary>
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

    /// <summary>Something that hides all that was noted before it.</summary>
    internal readonly record struct Solid(SceneObject Owner, SKRectI Area, int Index);

    /// <summary>How many pixels of the last frame had changed. Those that several things changed count as often.</summary>
    public long Area { get; private set; }

    /// <summary>How much has been noted in this frame.</summary>
    public int Count => now.Count;

    public void Add(in Mark mark) => now.Add(mark);

    /// <summary>
    /// A number for all that was noted from the first of these marks on, and the pixels that it takes, both as if it hadn't been scrolled.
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

    /// <summary>Notes one thing in the place of all from that mark on.</summary>
    public void Replace(int first, in Mark whole)
    {
        now.RemoveRange(first, now.Count - first);
        now.Add(whole);
    }

    /// <summary>Nothing shows through what was noted last, in those pixels.</summary>
    public void AddSolid(SceneObject owner, SKRectI area) => solids.Add(new(owner, area, now.Count - 1));

    /// <summary>The largest thing that hides a good part of the screen, such as an open popup: there, drawing may begin with it.</summary>
    public Solid? Cover { get; private set; }

    /// <summary>Somebody draws who doesn't say what, or the last frame is lost.</summary>
    public void AddEverywhere() => isEverywhere = true;

    /// <summary>
    /// Ends a frame on a screen of that size. Null stands for all of it; an empty region for a frame that looks like the last one.
    /// </summary>
    public SKRegion? Take(SKSizeI size)
    {
        screen = SKRect.Create(size.Width, size.Height);
        // What somebody drew without a word must also be wiped away.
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
    /// Goes through both frames side by side. Where the same objects draw in the same order, only their own changes count;
    /// all that has no counterpart has come or gone.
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

    /// <summary>The index says what lies over it in this frame.</summary>
    private void Include(in Mark mark, int index)
    {
        var pixels = SKRectI.Intersect(SKRectI.Ceiling(SKRect.Intersect(mark.Pixels, screen), outwards: true), mark.Window);
        if (pixels.IsEmpty || (Cover is { } cover && index < cover.Index && cover.Area.Contains(pixels))) return;
        region.Op(pixels, SKRegionOperation.Union);
        Area += (long)pixels.Width * pixels.Height;
    }
}
