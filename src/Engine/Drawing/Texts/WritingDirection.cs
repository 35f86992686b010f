using System.Globalization;

namespace Bistro.Engine;

/// <summary>
/// Finds the order on the screen of letters that run to the left, as in Hebrew and Arabic, by the rules of Unicode. Each letter has a
/// level: even ones run to the right, odd ones to the left. A higher level stands inside the rest, like a number in a Hebrew line.
/// </summary>
internal static class WritingDirection
{
    private enum Kind : byte
    {
        Right, Left, Arabic, Number, ArabicNumber, Sign, Separator, Unit, Mark, Open,
    }

    /// <summary>Whether the text has any letter that runs to the left. Most texts have none and need nothing else of this class.</summary>
    public static bool HasLeftward(string text)
    {
        foreach (char letter in text)
            if (RunsLeft(letter)) return true;
        return false;
    }

    /// <summary>Whether the first letter of the text runs to the left. Signs and digits before it don't count.</summary>
    public static bool BeginsLeftward(string text)
    {
        for (int i = 0; i < text.Length; i++)
            if (KindAt(text, i) is (Kind.Right or Kind.Left or Kind.Arabic) and var kind) return kind != Kind.Right;
        return false;
    }

    /// <summary>The level of each character, which says in which direction it runs. IsLeftward is that of the whole text.</summary>
    public static byte[] LevelsOf(string text, bool isLeftward)
    {
        byte[] levels = new byte[text.Length];
        for (int start = 0, end; start < text.Length; start = end + 1)
        {
            end = text.IndexOf('\n', start);
            if (end < 0) end = text.Length;
            var kinds = new Kind[end - start];
            for (int i = 0; i < kinds.Length; i++) kinds[i] = KindAt(text, start + i);
            var ground = isLeftward ? Kind.Left : Kind.Right;
            SettleNumbers(kinds, ground);
            SettleBrackets(text.AsSpan(start, kinds.Length), kinds, ground);
            Settle(kinds, ground, Kind.Open, (before, after) => SideOf(before) == SideOf(after) ? SideOf(before) : ground);
            for (int i = 0; i < kinds.Length; i++)
                levels[start + i] = kinds[i] switch { Kind.Left => 1, Kind.Right => (byte)(isLeftward ? 2 : 0), _ => 2 };
        }
        return levels;
    }

    /// <summary>Brings the characters of a line from the order of reading into the order on the screen.</summary>
    public static List<int> Arrange(List<int> line, Func<int, byte> levelOf)
    {
        for (int level = line.Count == 0 ? 0 : line.Max(levelOf); level > 0; level--)
            for (int start = 0, end; start < line.Count; start = end + 1)
            {
                for (end = start; end < line.Count && levelOf(line[end]) >= level;) end++;
                line.Reverse(start, end - start);
            }
        return line;
    }

    /// <summary>Decides the direction of numbers among letters that run left, with all that belongs to them: 1,250, 12:30, $5.</summary>
    private static void SettleNumbers(Kind[] kinds, Kind ground)
    {
        var letter = ground;
        for (int i = 0; i < kinds.Length; i++)
        {
            if (kinds[i] == Kind.Mark) kinds[i] = i == 0 ? ground : kinds[i - 1];
            if (kinds[i] is Kind.Right or Kind.Left or Kind.Arabic) letter = kinds[i];
            else if (kinds[i] == Kind.Number && letter == Kind.Arabic) kinds[i] = Kind.ArabicNumber;
        }
        for (int i = 1; i < kinds.Length - 1; i++)
            if (kinds[i - 1] == kinds[i + 1]
                && (kinds[i], kinds[i - 1]) is (Kind.Sign or Kind.Separator, Kind.Number) or (Kind.Separator, Kind.ArabicNumber))
                kinds[i] = kinds[i - 1];
        Settle(kinds, ground, Kind.Unit, static (before, after) => before == Kind.Number || after == Kind.Number ? Kind.Number : Kind.Open);

        letter = ground;
        for (int i = 0; i < kinds.Length; i++)
        {
            if (kinds[i] is Kind.Right or Kind.Left or Kind.Arabic) letter = kinds[i];
            else if (kinds[i] == Kind.Number && letter == Kind.Right) kinds[i] = Kind.Right;
            else if (kinds[i] is Kind.Sign or Kind.Separator) kinds[i] = Kind.Open;
            if (kinds[i] == Kind.Arabic) kinds[i] = Kind.Left;
        }
    }

    /// <summary>Gives both brackets of a pair the same direction, that of the text between them.</summary>
    private static void SettleBrackets(ReadOnlySpan<char> text, Kind[] kinds, Kind ground)
    {
        for (int open = 0; open < text.Length; open++)
        {
            if (kinds[open] != Kind.Open || ClosingOf(text[open]) is not { } closing) continue;
            int close = open + 1;
            for (int depth = 1; close < text.Length; close++)
                if (kinds[close] == Kind.Open && (depth += text[close] == closing ? -1 : text[close] == text[open] ? 1 : 0) == 0) break;
            if (close == text.Length) continue;
            var between = kinds.AsSpan(open + 1, close - open - 1);
            bool hasGround = false, hasOther = false;
            foreach (var kind in between)
                if (SideOf(kind) == ground) hasGround = true;
                else if (kind != Kind.Open) hasOther = true;
            if (!hasGround && !hasOther) continue;
            int before = open - 1;
            while (before >= 0 && kinds[before] == Kind.Open) before--;
            kinds[open] = kinds[close] = hasGround || before < 0 ? ground : SideOf(kinds[before]);
        }
    }

    private static char? ClosingOf(char bracket) => bracket switch { '(' => ')', '[' => ']', '{' => '}', _ => null };

    /// <summary>Replaces one kind of characters wherever it stands. The function "settle" picks the new kind by the neighbours.</summary>
    private static void Settle(Kind[] kinds, Kind ground, Kind settled, Func<Kind, Kind, Kind> settle)
    {
        for (int start = 0, end; start < kinds.Length; start = end + 1)
        {
            for (end = start; end < kinds.Length && kinds[end] == settled;) end++;
            if (end == start) continue;
            var (before, after) = (start == 0 ? ground : kinds[start - 1], end == kinds.Length ? ground : kinds[end]);
            Array.Fill(kinds, settle(before, after), start, end - start);
        }
    }

    private static Kind SideOf(Kind kind) => kind is Kind.Number or Kind.ArabicNumber ? Kind.Left : kind;

    private static Kind KindAt(string text, int index)
    {
        char letter = text[index];
        if (char.IsLowSurrogate(letter) && index > 0) index--;
        var category = char.GetUnicodeCategory(text, index);
        return letter switch
        {
            '\u200e' => Kind.Right,
            '\u200f' => Kind.Left,
            '\u061c' => Kind.Arabic,
            (>= '0' and <= '9') or (>= '\u06f0' and <= '\u06f9') => Kind.Number,
            (>= '\u0660' and <= '\u0669') or '\u066b' or '\u066c' => Kind.ArabicNumber,
            '+' or '-' => Kind.Sign,
            ',' or '.' or ':' or '/' or '\u00a0' or '\u060c' => Kind.Separator,
            '#' or '%' or '°' or '‰' or '\u066a' => Kind.Unit,
            _ when category is UnicodeCategory.NonSpacingMark or UnicodeCategory.EnclosingMark or UnicodeCategory.Format => Kind.Mark,
            _ when category == UnicodeCategory.CurrencySymbol => Kind.Unit,
            (>= '\u0600' and <= '\u07bf') or (>= '\u0860' and <= '\u08ff') or (>= '\ufb50' and <= '\ufefc') => Kind.Arabic,
            _ when RunsLeft(text[index]) => Kind.Left,
            // These are letters, and the numbers of other scripts.
            _ when category <= UnicodeCategory.LetterNumber => Kind.Right,
            _ => Kind.Open,
        };
    }

    /// <summary>Whether the letter runs to the left. For characters of two halves, the first half is enough to know.</summary>
    private static bool RunsLeft(char letter) =>
        letter is (>= '\u0590' and <= '\u08ff') or '\u200f' or (>= '\ufb1d' and <= '\ufdff') or (>= '\ufe70' and <= '\ufefc')
            or '\ud802' or '\ud803' or '\ud83a' or '\ud83b';
}
