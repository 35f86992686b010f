using System.Collections.Concurrent;
using HarfBuzzSharp;
using SkiaSharp;

namespace Bistro.Engine;

/// <summary>A font with what shapes its letters and what draws them.</summary>
internal sealed class FontFace
{
    public static readonly FontFace Plain = Load("OpenSans-SemiBold.ttf");
    public static readonly FontFace Bold = Load("OpenSans-ExtraBold.ttf");

    /// <summary>
    /// The first stands before French exclamation marks, at the second a long word may break. The shaper makes both from the usual space
    /// where a font has none.
    /// </summary>
    private const int NarrowSpace = 0x202f, NoSpace = 0x200b;

    private static readonly ConcurrentDictionary<int, FontFace?> Fallbacks = new();
    private static readonly Lazy<Lazy<FontFace?>[]> SystemFonts = new(FindSystemFonts);

    private readonly HarfBuzzSharp.Font shaper;
    private readonly float unitsPerEm;

    private FontFace(SKTypeface typeface)
    {
        Typeface = typeface;
        using var stream = typeface.OpenStream(out int index);
        using var data = SKData.Create(stream);
        using var blob = new Blob(data.Data, (int)data.Size, MemoryMode.Duplicate);
        using var face = new Face(blob, index);
        unitsPerEm = face.UnitsPerEm;
        shaper = new HarfBuzzSharp.Font(face);
        shaper.SetScale(face.UnitsPerEm, face.UnitsPerEm);
        shaper.SetFunctionsOpenType();
        HasColors = typeface.GetTableSize(Tag("COLR")) + typeface.GetTableSize(Tag("CBDT")) + typeface.GetTableSize(Tag("sbix")) > 0;
    }

    public SKTypeface Typeface { get; }

    /// <summary>Emoji bring their own colours, so they get no outline.</summary>
    public bool HasColors { get; }

    /// <summary>
    /// This font, or the emoji font, or one of the system's that has the character. Without any, the character leaves a gap.
    /// </summary>
    public FontFace For(int codePoint)
    {
        if (codePoint is < 0x250 or NarrowSpace or NoSpace || Has(codePoint)) return this;
        if (EmojiFont.Face is { } emoji && emoji.Has(codePoint)) return emoji;
        return Fallbacks.GetOrAdd(codePoint, FindFallback) ?? this;
    }

    private bool Has(int codePoint) => shaper.TryGetNominalGlyph((uint)codePoint, out _);

    // Not every system can say which font has a character, so we look for ourselves, first where the coloured ones are.
    private static FontFace? FindFallback(int codePoint) =>
        SystemFonts.Value.FirstOrDefault(font => font.Value?.Has(codePoint) == true)?.Value;

    private static Lazy<FontFace?>[] FindSystemFonts()
    {
        var manager = SKFontManager.Default;
        return [.. manager.FontFamilies
            .OrderByDescending(static family => family.Contains("Emoji"))
            .Select(family => new Lazy<FontFace?>(() => Open(manager.MatchFamily(family))))];
    }

    /// <summary>A system without fonts still names one: it is empty.</summary>
    public static FontFace? Open(SKTypeface? typeface) => typeface is { GlyphCount: > 0 } ? new FontFace(typeface) : null;

    /// <summary>Adds the glyphs of a piece of text, in ems: ligatures, kerning and joined emoji included.</summary>
    public void Shape(string text, int start, int length, Action<ushort, int, float, SKPoint> add)
    {
        using var buffer = new HarfBuzzSharp.Buffer();
        buffer.AddUtf16(text.AsSpan(), start, length);
        buffer.GuessSegmentProperties();
        lock (shaper) shaper.Shape(buffer);
        var infos = buffer.GetGlyphInfoSpan();
        var positions = buffer.GetGlyphPositionSpan();
        for (int i = 0; i < infos.Length; i++)
        {
            var offset = new SKPoint(positions[i].XOffset / unitsPerEm, -positions[i].YOffset / unitsPerEm);
            add((ushort)infos[i].Codepoint, (int)infos[i].Cluster, positions[i].XAdvance / unitsPerEm, offset);
        }
    }

    private static FontFace Load(string file)
    {
        string path = Path.Combine(AppContext.BaseDirectory, "fonts", file);
        return new(SKTypeface.FromFile(path) ?? throw new FileNotFoundException($"There is no font {path}"));
    }

    private static uint Tag(string name) => (uint)(name[0] << 24 | name[1] << 16 | name[2] << 8 | name[3]);
}
