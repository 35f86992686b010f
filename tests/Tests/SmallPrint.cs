using System.Collections.Concurrent;
using System.Globalization;
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Tests;

/// <summary>
/// Lists texts that players could hardly read, if the environment variable SMALL_PRINT names a file. These are texts that tests have seen
/// at rest with letters that are too small, or cut off at a side. Each line says how small the text is or how much is missing, what it
/// says, and where it stands.
/// </summary>
internal static class SmallPrint
{
    private const float SmallestTimer = 18, MostMissing = 3, WidestMargin = 60;

    private static readonly string? Target = Environment.GetEnvironmentVariable("SMALL_PRINT");
    private static readonly ConcurrentDictionary<string, float> Faults = new();

    public static bool IsWanted => Target != null;

    public static void NoteIfSmall(Text text, float scale, string path)
    {
        float size = text.MeasureLetters() * scale;
        if (size is > 0 and < SmallestTimer - 0.1f) Note(text, size, "small", path);
    }

    /// <summary>
    /// Notes the text if a side of it is cut off by the edge of the screen, or by a list or window that can't be scrolled sideways.
    /// </summary>
    public static void NoteIfCut(Text text, string path)
    {
        var (left, right) = SidesOf(text);
        float first = 0, last = GameHost.CanvasSize.X;
        for (var above = text.Parent; above != null; above = above.Parent)
        {
            if (above is Scroll { IsHorizontal: true }) return;
            if (!above.ClipsChildren) continue;
            (first, last) = (Math.Max(first, above.ToCanvas(default).X), Math.Min(last, above.ToCanvas(above.Size).X));
        }
        float missing = Math.Max(first - left, right - last), shown = Math.Min(last, right) - Math.Max(first, left);
        if (missing > MostMissing && shown > MostMissing) Note(text, missing, "cut", path);
    }

    /// <summary>
    /// Returns where the letters of the text begin and end on the screen. If the text stands on a tag, the tag's sides count.
    /// </summary>
    private static (float Left, float Right) SidesOf(Text text)
    {
        var letters = new Text { FontSize = text.MeasureLetters(), Value = text.Value, IsRich = text.IsRich, NamedStyles = text.NamedStyles };
        var extent = letters.Measure(text.Size.X > 0 && text.MaxLines != 1 ? text.Size.X : float.PositiveInfinity);
        if (text.Parent is Panel tag && tag.Size.X < extent.X + WidestMargin) return SidesOf(tag, default, tag.Size);
        var corner = (text.Size - extent) * text.Align;
        return SidesOf(text, corner, corner + extent);
    }

    private static (float Left, float Right) SidesOf(SceneObject shown, Vector2 start, Vector2 end)
    {
        var corners = new[] { start, end, start with { X = end.X }, end with { X = start.X } };
        return (corners.Min(point => shown.ToCanvas(point).X), corners.Max(point => shown.ToCanvas(point).X));
    }

    private static void Note(Text text, float size, string fault, string path) =>
        Faults[$"{fault}\t{text.Value.ReplaceLineEndings(" ")}\t{path}"] = size;

    public static void Save()
    {
        if (Target == null) return;
        lock (Faults)
        {
            File.WriteAllLines(Target, Faults.OrderBy(one => one.Value)
                .Select(one => string.Create(CultureInfo.InvariantCulture, $"{one.Value:0.0}\t{one.Key}")));
        }
    }
}
