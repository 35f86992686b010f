using System.Collections.Concurrent;
using HarfBuzzSharp;
using SkiaSharp;

namespace Bistro.Engine;

/// A font with what shapes its letters and what draws them.
internal sealed class FontFace
{
    public static readonly FontFace Plain = Load("OpenSans-SemiBold.ttf");
    public static readonly FontFace Bold = Load("OpenSans-ExtraBold.ttf");

    private static readonly ConcurrentDictionary<int, FontFace?> Fallbacks = new();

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

    /// Emoji bring their own colours, so they get no outline.
    public bool HasColors { get; }

    /// This font, or one of the system's that has the character. Without any, the character shows as an empty box.
    public FontFace For(int codePoint)
    {
        if (codePoint < 0x250 || shaper.TryGetNominalGlyph((uint)codePoint, out _)) return this;
        return Fallbacks.GetOrAdd(codePoint, static code =>
        {
            using var found = SKFontManager.Default.MatchCharacter(null, SKFontStyle.Bold, ["und-Zsye"], code);
            if (found == null) return null;
            return Systems.GetOrAdd(found.FamilyName, static (_, typeface) => new FontFace(typeface), SKFontManager.Default.MatchFamily(found.FamilyName));
        }) ?? this;
    }

    private static readonly ConcurrentDictionary<string, FontFace> Systems = new();

    /// Adds the glyphs of a piece of text, in ems: ligatures, kerning and joined emoji included.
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

    private static FontFace Load(string file) => new(SKTypeface.FromFile(Path.Combine(AppContext.BaseDirectory, "fonts", file)));

    private static uint Tag(string name) => (uint)(name[0] << 24 | name[1] << 16 | name[2] << 8 | name[3]);
}
