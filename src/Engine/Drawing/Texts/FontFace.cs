using System.Collections.Concurrent;
using HarfBuzzSharp;
using SkiaSharp;

namespace Bistro.Engine;

/// <summary>A font, with what places its letters (the shaper) and what draws them.</summary>
internal sealed class FontFace
{
    public static readonly FontFace Plain = Load("OpenSans-SemiBold.ttf");
    public static readonly FontFace Bold = Load("OpenSans-ExtraBold.ttf");

    /// <summary>The space before French exclamation marks. If a font has none, the shaper makes it from the usual space.</summary>
    private const int NarrowSpace = 0x202f;

    /// <summary>The range of invisible characters that join or part letters, or tell in which direction they run.</summary>
    private const int FirstInvisible = 0x200b, LastInvisible = 0x200f;

    private static readonly ConcurrentDictionary<int, FontFace?> Fallbacks = new();
    private static readonly Lazy<SystemFont[]> SystemFonts = new(FindSystemFonts);

    private readonly HarfBuzzSharp.Font shaper;
    private readonly float unitsPerEm;

    private FontFace(SKTypeface typeface, Face face)
    {
        Typeface = typeface;
        unitsPerEm = face.UnitsPerEm;
        shaper = new HarfBuzzSharp.Font(face);
        shaper.SetScale(face.UnitsPerEm, face.UnitsPerEm);
        shaper.SetFunctionsOpenType();
        HasColors = HasTable(face, "COLR") || HasTable(face, "CBDT") || HasTable(face, "sbix");
    }

    public SKTypeface Typeface { get; }

    /// <summary>Whether the font brings its own colours, as emoji do. Such letters get no outline.</summary>
    public bool HasColors { get; }

    /// <summary>
    /// The font that draws this character: this font, the emoji font or one of the system's. This font if none has the character.
    /// </summary>
    public FontFace For(int codePoint)
    {
        if (codePoint is < 0x250 or NarrowSpace or (>= FirstInvisible and <= LastInvisible) || Has(codePoint)) return this;
        if (EmojiFont.Face is { } emoji && emoji.Has(codePoint)) return emoji;
        return Fallbacks.GetOrAdd(codePoint, FindFallback) ?? this;
    }

    /// <summary>Opens all fonts of the system, by looking for a character that none has. This is too slow to be done in a frame.</summary>
    public static void OpenAll() => Plain.For(0x10ffff);

    public bool Has(int codePoint) => shaper.TryGetNominalGlyph((uint)codePoint, out _);

    // Not every system can say which font has a character, so we look for it ourselves, first in the coloured fonts.
    private static FontFace? FindFallback(int codePoint) =>
        SystemFonts.Value.Select(font => font.With(codePoint)).FirstOrDefault(static face => face != null);

    private static SystemFont[] FindSystemFonts()
    {
        var manager = SKFontManager.Default;
        // A dot marks the hidden fonts of a Mac. One of them, ".LastResort", claims to have every character, but draws only boxes.
        return [.. manager.FontFamilies
            .Where(static family => !family.StartsWith('.'))
            .OrderByDescending(static family => family.Contains("Emoji"))
            .Select(family => new SystemFont(manager.MatchFamily(family)))];
    }

    /// <summary>Opens a font. Null if it has no letters, like the empty one of a system without fonts, or can't be read.</summary>
    public static FontFace? Open(SKTypeface? typeface)
    {
        if (typeface?.OpenStream(out int index) is not { } file) return null;
        using var font = ShareMemory(file);
        using var face = new Face(font, index);
        return face.GlyphCount > 0 ? new FontFace(typeface, face) : null;
    }

    /// <summary>Calls add for each glyph of a piece of text, with sizes in ems. Ligatures, kerning and joined emoji are applied.</summary>
    public void Shape(string text, int start, int length, Action<ushort, int, float, SKPoint> add, Direction? direction = null)
    {
        using var buffer = new HarfBuzzSharp.Buffer();
        buffer.AddUtf16(text.AsSpan(), start, length);
        buffer.GuessSegmentProperties();
        if (direction != null) buffer.Direction = direction.Value;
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
        return Open(SKTypeface.FromFile(path)) ?? throw new FileNotFoundException($"There is no font {path}");
    }

    /// <summary>Gives the shaper a font's file without copying it, if the file is mapped into memory. A font can have 25 MB.</summary>
    private static Blob ShareMemory(SKStreamAsset file)
    {
        if (file.GetMemoryBase() is not 0 and var start) return new(start, file.Length, MemoryMode.ReadOnly, file.Dispose);
        using (file)
        {
            var copy = SKData.Create(file);
            return new(copy.Data, (int)copy.Size, MemoryMode.ReadOnly, copy.Dispose);
        }
    }

    private static bool HasTable(Face face, string name)
    {
        using var table = face.ReferenceTable(Tag.Parse(name));
        return table.Length > 0;
    }

    private sealed class SystemFont(SKTypeface? typeface)
    {
        private readonly Lazy<SKFont?> letters = new(() => typeface == null ? null : new(typeface));
        private readonly Lazy<FontFace?> face = new(() => Open(typeface));

        /// <summary>
        /// The font, or null if it lacks this character. Except on Linux, opening a font may copy its whole file, so the character is
        /// looked up first.
        /// </summary>
        public FontFace? With(int codePoint) =>
            (OperatingSystem.IsLinux() || letters.Value?.ContainsGlyph(codePoint) == true) && face.Value?.Has(codePoint) == true
                ? face.Value : null;
    }
}
