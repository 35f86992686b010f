using System.Globalization;

namespace Bistro.Engine;

/// <summary>
/// The text that is being typed, with its caret and selection. It knows neither keys nor looks. A letter is what a reader takes for one: an
/// emoji of seven characters is added and deleted as a whole.
/// </summary>
internal sealed class EditedText
{
    private readonly Stack<State> earlier = [], later = [];
    private State state = new("", 0, 0);
    private bool isInWord;

    public string Value => state.Value;
    public int Caret => state.Caret;
    public int MaxLength { get; set; } = 100;

    public int SelectionStart => Math.Min(state.Anchor, state.Caret);
    public int SelectionEnd => Math.Max(state.Anchor, state.Caret);
    public bool HasSelection => state.Anchor != state.Caret;
    public string Selected => Value[SelectionStart..SelectionEnd];

    /// <summary>Sets another text and forgets what Undo could take back. Does nothing if the text is the same.</summary>
    public void Reset(string value)
    {
        value = CutTo(value, MaxLength);
        if (value == Value) return;
        earlier.Clear();
        later.Clear();
        // If a form has removed what was just typed, the caret stays before the same letters.
        bool isShortened = value.Length < Value.Length && value.EndsWith(Value[Caret..], StringComparison.Ordinal);
        int caret = isShortened ? value.Length - (Value.Length - Caret) : Math.Min(Caret, value.Length);
        state = new(value, caret, caret);
    }

    /// <summary>Moves the caret of the text. With selects, the selection grows with it; otherwise the selection ends.</summary>
    public void MoveTo(int place, bool selects = false)
    {
        state = state with { Caret = place, Anchor = selects ? state.Anchor : place };
        isInWord = false;
    }

    public void Select(int start, int end)
    {
        MoveTo(start);
        MoveTo(end, selects: true);
    }

    public void SelectWord(int place)
    {
        int start = BeginsWord(place) ? place : WordBefore(place);
        Select(start, WordAfter(start));
    }

    /// <summary>Replaces the selection by the typed text, as far as there is room.</summary>
    public void Insert(string typed)
    {
        typed = CutTo(typed, MaxLength - Value.Length + SelectionEnd - SelectionStart);
        if (typed == "") return;
        bool goesOn = isInWord && !HasSelection && !char.IsWhiteSpace(typed[0]);
        Change(SelectionStart, SelectionEnd, typed, isNewStep: !goesOn);
        isInWord = true;
    }

    /// <summary>Deletes the selection. If nothing is selected, deletes everything between the caret and this place.</summary>
    public void Delete(int place)
    {
        var (start, end) = HasSelection ? (SelectionStart, SelectionEnd) : (Math.Min(place, Caret), Math.Max(place, Caret));
        if (start < end) Change(start, end, "", isNewStep: true);
        isInWord = false;
    }

    /// <summary>Takes back the last typed word, or the last other change.</summary>
    public void Undo() => Step(earlier, later);

    public void Redo() => Step(later, earlier);

    /// <summary>Where the letter begins to which the character at this place belongs.</summary>
    public int LetterAt(int place) => place < Value.Length ? LetterBefore(place + 1) : Value.Length;

    /// <summary>Where the letter before this place begins.</summary>
    public int LetterBefore(int place)
    {
        int start = 0;
        for (int next = 0; next < place; next += LengthAt(Value, next)) start = next;
        return start;
    }

    public int LetterAfter(int place) => place < Value.Length ? place + LengthAt(Value, place) : place;

    public int WordBefore(int place)
    {
        do place = LetterBefore(place);
        while (place > 0 && !BeginsWord(place));
        return place;
    }

    public int WordAfter(int place)
    {
        do place = LetterAfter(place);
        while (place < Value.Length && !EndsWord(place));
        return place;
    }

    private bool BeginsWord(int place) => IsOfWord(place) && (place == 0 || !IsOfWord(LetterBefore(place)));

    private bool EndsWord(int place) => !IsOfWord(place) && IsOfWord(LetterBefore(place));

    private bool IsOfWord(int place) =>
        place < Value.Length && Value[place] is var first
        && (first is '\'' or '’' || !(char.IsWhiteSpace(first) || char.IsPunctuation(first)));

    private void Change(int start, int end, string replacement, bool isNewStep)
    {
        if (isNewStep) earlier.Push(state);
        later.Clear();
        int caret = start + replacement.Length;
        state = new($"{Value.AsSpan(0, start)}{replacement}{Value.AsSpan(end)}", caret, caret);
    }

    private void Step(Stack<State> from, Stack<State> to)
    {
        if (!from.TryPop(out var other)) return;
        to.Push(state);
        state = other;
        isInWord = false;
    }

    private static int LengthAt(string text, int place) => StringInfo.GetNextTextElementLength(text.AsSpan(place));

    /// <summary>Shortens a text to at most this length, without cutting a letter in two.</summary>
    private static string CutTo(string text, int length)
    {
        if (text.Length <= length) return text;
        int end = 0;
        while (end + LengthAt(text, end) <= length) end += LengthAt(text, end);
        return text[..end];
    }

    private readonly record struct State(string Value, int Caret, int Anchor);
}
