using System.Numerics;
using HarfBuzzSharp;
using SkiaSharp;

namespace Bistro.Engine;

/// <summary>Divides a text into glyphs and lines, and places them. All sizes are in ems, so the font size can be chosen later.</summary>
internal sealed class TextLayout
{
    /// <summary>The height of a capital letter in the font Open Sans, in ems.</summary>
    public const float CapHeight = 0.714f;
    public const float LineHeight = 1.2f;

    private const int EveningSteps = 7;
    private const float Tolerance = 0.001f;

    /// <summary>
    /// How long the shortest line must be, as a share of the longest one, if each sentence begins on a line of its own. Otherwise, no
    /// sentence gets its own line, as a short one may be just a number or an initial.
    /// </summary>
    private const float ShortestSentence = 0.45f;

    private readonly List<Glyph> glyphs = [];
    private readonly List<Line> lines = [];

    /// <summary>
    /// Lays out the pieces of a text. What a player writes begins at the right if its language does. The game's own sentences always begin
    /// at the left, whatever name stands in them.
    /// </summary>
    public TextLayout(List<TextPiece> pieces, float letterSpacing, bool isWrittenByPlayer)
    {
        ReadOnlySpan<byte> levels = [];
        if (pieces.Exists(static piece => WritingDirection.HasLeftward(piece.Text)))
        {
            string text = string.Concat(pieces.Select(static piece => piece.Text));
            (IsMixed, IsLeftward) = (true, isWrittenByPlayer && WritingDirection.BeginsLeftward(text));
            levels = WritingDirection.LevelsOf(text, IsLeftward);
        }
        foreach (var piece in pieces)
        {
            if (piece.Sprite == null) Shape(piece, letterSpacing, levels);
            else glyphs.Add(new Glyph { Sprite = piece.Sprite, Advance = 1.15f * piece.Scale, Scale = piece.Scale });
            if (IsMixed) levels = levels[piece.Text.Length..];
        }
    }

    /// <summary>Whether some of the text's letters run to the left, as in Hebrew.</summary>
    public bool IsMixed { get; }

    /// <summary>Whether the text's lines begin at the right.</summary>
    public bool IsLeftward { get; }

    public IReadOnlyList<Glyph> Glyphs => glyphs;
    public IReadOnlyList<Line> Lines => lines;

    /// <summary>The size of all lines of the text together, as they were last broken.</summary>
    public Vector2 Extent { get; private set; }

    /// <summary>Breaks the text into lines of this width at most. A longer word is broken only if breaksWords is true.</summary>
    public void Break(float width, int maxLines, bool breaksWords)
    {
        lines.Clear();
        foreach (var (start, end) in Parts(bySentence: false)) BreakPart(start, end, width, breaksWords);
        if (maxLines > 0 && lines.Count > maxLines) Cut(maxLines, width);
        MeasureExtent();
    }

    /// <summary>
    /// Moves words to the next line until all lines are about equally long, so that no word is left alone on the last one. Each sentence
    /// begins on a line of its own if that takes no further line. Must not be called when words were broken.
    /// </summary>
    public void EvenOut(float width)
    {
        int count = lines.Count;
        if (count < 2) return;
        BreakEvenly(width, bySentence: true);
        if (lines.Count > count || lines.Min(line => line.Width) < ShortestSentence * Extent.X) BreakEvenly(width, bySentence: false);
    }

    /// <summary>The indexes of a line's glyphs in their order on the screen, from left to right.</summary>
    public IEnumerable<int> InSight(Line line)
    {
        var order = Enumerable.Range(line.Start, line.End - line.Start);
        return IsMixed ? WritingDirection.Arrange([.. order], i => glyphs[i].Level) : order;
    }

    /// <summary>The upper end of the caret before this character, or at the end of the text. The text must be a single piece.</summary>
    public Vector2 PlaceOf(int index)
    {
        int glyph = glyphs.FindIndex(other => other.Index >= index);
        if (glyph < 0) glyph = glyphs.Count;
        int row = lines.FindLastIndex(line => line.Start <= glyph);
        return new Vector2(CaretsIn(row)[glyph - lines[row].Start], row * LineHeight);
    }

    /// <summary>
    /// The index of the character before which the caret is nearest to this point. Null means the end of the text. First the point's line
    /// is chosen. An infinite X means the beginning (negative) or the end (positive) of that line.
    /// </summary>
    public int? IndexAt(Vector2 point)
    {
        int row = Math.Clamp((int)MathF.Round(point.Y / LineHeight), 0, lines.Count - 1);
        float[] carets = CaretsIn(row);
        int last = row == lines.Count - 1 ? carets.Length - 1 : carets.Length - 2;
        int nearest = float.IsPositiveInfinity(point.X) ? last : 0;
        for (int i = 0; i <= last; i++)
            if (Math.Abs(carets[i] - point.X) < Math.Abs(carets[nearest] - point.X)) nearest = i;
        int glyph = lines[row].Start + nearest;
        return glyph < glyphs.Count ? glyphs[glyph].Index : null;
    }

    /// <summary>The areas that the characters from start to end take in each line. A selected line break shows as a narrow space.</summary>
    public IEnumerable<SKRect> LinesBetween(int start, int end, float fontSize)
    {
        for (int row = 0; row < lines.Count; row++)
        {
            float left = float.NaN, right = 0;
            foreach (var (i, x) in PlacesIn(row))
            {
                bool isBetween = glyphs[i].Index >= start && glyphs[i].Index < end;
                if (isBetween) (left, right) = (float.IsNaN(left) ? x : left, x + (glyphs[i].IsNewLine ? 0.3f : glyphs[i].Advance));
                else if (!float.IsNaN(left))
                {
                    yield return Area();
                    left = float.NaN;
                }
            }
            if (!float.IsNaN(left)) yield return Area();

            SKRect Area() => new(left * fontSize, row * LineHeight * fontSize, right * fontSize, (row + 1) * LineHeight * fontSize);
        }
    }

    /// <summary>Where the caret stands before each glyph of a line, and behind the last one, whichever way the glyphs run.</summary>
    private float[] CaretsIn(int row)
    {
        int start = lines[row].Start;
        float[] carets = new float[EndOf(row) - start + 1];
        if (IsLeftward) carets[0] = Extent.X;
        foreach (var (i, left) in PlacesIn(row))
        {
            float right = left + glyphs[i].Advance;
            var (before, behind) = glyphs[i].Level % 2 == 1 ? (right, left) : (left, right);
            if (!glyphs[i].IsNewLine) carets[i - start] = before;
            if (i == EndOf(row) - 1 || glyphs[i + 1].IsNewLine) carets[i - start + 1] = behind;
        }
        return carets;
    }

    /// <summary>The left edges of a line's glyphs, from left to right. Spaces at the end of the line are placed outside it.</summary>
    private IEnumerable<(int Glyph, float Left)> PlacesIn(int row)
    {
        var line = lines[row];
        var beside = Enumerable.Range(line.End, EndOf(row) - line.End);
        float x = IsLeftward ? Extent.X - line.Width - beside.Sum(i => glyphs[i].Advance) : 0;
        foreach (int i in IsLeftward ? beside.Reverse().Concat(InSight(line)) : InSight(line).Concat(beside))
        {
            yield return (i, x);
            x += glyphs[i].Advance;
        }
    }

    private int EndOf(int row) => row < lines.Count - 1 ? lines[row + 1].Start : glyphs.Count;

    private void Shape(TextPiece piece, float letterSpacing, ReadOnlySpan<byte> levels)
    {
        var face = piece.IsBold ? FontFace.Bold : FontFace.Plain;
        string text = piece.Text;
        for (int start = 0; start < text.Length;)
        {
            if (text[start] == '\n')
            {
                glyphs.Add(new Glyph { IsNewLine = true, Index = start });
                start++;
                continue;
            }
            var used = face.For(CodePointAt(text, start));
            int end = start, first = glyphs.Count;
            byte level = IsMixed ? levels[start] : default;
            while (end < text.Length && text[end] != '\n' && (IsJoiner(text[end]) || face.For(CodePointAt(text, end)) == used)
                && (!IsMixed || levels[end] == level))
                end += char.IsHighSurrogate(text[end]) && end + 1 < text.Length ? 2 : 1;
            used.Shape(text, start, end - start, (id, cluster, advance, offset) => glyphs.Add(new Glyph
            {
                Id = id, Face = used, Color = piece.Color, Scale = piece.Scale, IsSpace = text[cluster] is ' ' or '\u200b',
                EndsSentence = text[cluster] == ' ' && cluster > 0 && text[cluster - 1] is '.' or '!' or '?' or '…',
                Index = cluster, Link = piece.Link,
                Advance = advance * piece.Scale + letterSpacing, Offset = new Vector2(offset.X, offset.Y) * piece.Scale, Level = level,
            }), IsMixed ? level % 2 == 1 ? Direction.RightToLeft : Direction.LeftToRight : null);
            // The shaper gives the glyphs in their order on the screen. Lines are broken in the order of reading.
            if (level % 2 == 1) glyphs.Reverse(first, glyphs.Count - first);
            start = end;
        }
    }

    /// <summary>
    /// The character that decides which font draws the text here. For the emoji of a key with a digit, that is the sign for the key.
    /// </summary>
    private static int CodePointAt(string text, int index) =>
        char.IsSurrogatePair(text, index) ? char.ConvertToUtf32(text, index)
        : text.AsSpan(index + 1).StartsWith("\ufe0f\u20e3") ? '\u20e3' : text[index];

    /// <summary>Whether the character belongs to the one before it: it joins emoji or chooses their form.</summary>
    private static bool IsJoiner(char character) => character is '\u200d' or '\ufe0f' or '\u20e3';

    /// <summary>The parts of the text that begin on lines of their own: paragraphs, or also sentences.</summary>
    private IEnumerable<(int Start, int End)> Parts(bool bySentence)
    {
        int start = 0;
        for (int i = 0; i < glyphs.Count; i++)
        {
            if (!glyphs[i].IsNewLine && !(bySentence && glyphs[i].EndsSentence)) continue;
            yield return (start, i);
            start = i + 1;
        }
        yield return (start, glyphs.Count);
    }

    private void BreakPart(int start, int partEnd, float width, bool breaksWords)
    {
        int lastSpace = -1;
        float x = 0;
        for (int i = start; i < partEnd; i++)
        {
            var glyph = glyphs[i];
            if (glyph.IsSpace) lastSpace = i;
            x += glyph.Advance;
            if (x <= width + Tolerance || glyph.IsSpace || (lastSpace < 0 && !breaksWords) || i == start) continue;
            int end = lastSpace >= 0 ? lastSpace : i;
            AddLine(start, end);
            start = lastSpace >= 0 ? lastSpace + 1 : i;
            i = start - 1;
            lastSpace = -1;
            x = 0;
        }
        AddLine(start, partEnd);
    }

    private void BreakEvenly(float width, bool bySentence)
    {
        lines.Clear();
        foreach (var (start, end) in Parts(bySentence))
        {
            int first = lines.Count;
            BreakPart(start, end, width, breaksWords: false);
            if (lines.Count > first + 1) Narrow(first, start, end);
        }
        MeasureExtent();
    }

    /// <summary>Breaks the last part of the text anew, in the narrowest column in which it takes no more lines.</summary>
    private void Narrow(int first, int start, int end)
    {
        int count = lines.Count;
        float tooNarrow = 0, wideEnough = WidestFrom(first);
        for (int step = 0; step < EveningSteps; step++)
        {
            float width = (tooNarrow + wideEnough) / 2;
            BreakAgain(width);
            if (lines.Count == count && WidestFrom(first) <= width + Tolerance) wideEnough = width;
            else tooNarrow = width;
        }
        BreakAgain(wideEnough);

        void BreakAgain(float width)
        {
            lines.RemoveRange(first, lines.Count - first);
            BreakPart(start, end, width, breaksWords: false);
        }
    }

    private float WidestFrom(int first)
    {
        float widest = 0;
        for (int i = first; i < lines.Count; i++) widest = Math.Max(widest, lines[i].Width);
        return widest;
    }

    private void MeasureExtent() => Extent = new Vector2(WidestFrom(0), lines.Sum(line => line.Scale) * LineHeight);

    private void AddLine(int start, int end)
    {
        while (end > start && glyphs[end - 1].IsSpace) end--;
        float width = 0, scale = 1;
        for (int i = start; i < end; i++) (width, scale) = (width + glyphs[i].Advance, Math.Max(scale, glyphs[i].Scale));
        lines.Add(new Line(start, end, width, scale));
    }

    /// <summary>Shortens the text to this many lines. The last one ends in three dots, after as many letters as have room.</summary>
    private void Cut(int maxLines, float width)
    {
        int start = lines[maxLines - 1].Start, end = start;
        lines.RemoveRange(maxLines - 1, lines.Count - maxLines + 1);
        var dots = glyphs.Find(glyph => glyph.Face != null) with { Scale = 1, Offset = default, IsSpace = false };
        dots.Level = (byte)(IsLeftward ? 1 : 0);
        // A text of nothing but line breaks has no font, and a font of emoji or of Chinese may have no dots.
        if (dots.Face?.Has('…') != true) dots.Face = FontFace.Plain;
        dots.Face.Shape("…", 0, 1, (id, _, advance, _) => (dots.Id, dots.Advance) = (id, advance));

        float lineWidth = dots.Advance;
        while (end < glyphs.Count && !glyphs[end].IsNewLine && lineWidth + glyphs[end].Advance <= width) lineWidth += glyphs[end++].Advance;
        while (end > start && glyphs[end - 1].IsSpace) lineWidth -= glyphs[--end].Advance;
        glyphs.RemoveRange(end, glyphs.Count - end);
        glyphs.Add(dots);
        lines.Add(new Line(start, end + 1, lineWidth));
    }

    public struct Glyph
    {
        public ushort Id;
        public FontFace? Face;
        public float Advance, Scale;
        public Vector2 Offset;
        public SKColor? Color;
        public string? Sprite, Link;

        /// <summary>The index of the glyph's character within its piece of the text.</summary>
        public int Index;
        public bool IsSpace, IsNewLine, EndsSentence;

        /// <summary>In which direction the glyph runs: even to the right, odd to the left. WritingDirection explains the levels.</summary>
        public byte Level;
    }

    /// <summary>A line of text. Start and End are glyph indexes. Scale is that of the largest letter, which makes the height.</summary>
    public readonly record struct Line(int Start, int End, float Width, float Scale = 1);
}
