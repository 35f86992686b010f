using System.Numerics;
using SkiaSharp;

namespace Bistro.Engine;

/// <summary>
/// A field to type into. Its text scrolls so that the caret can be seen. Enter, Escape or another field ends the typing.
/// </summary>
public class TextField : SceneObject
{
    private const double BlinkSeconds = 0.5;
    private const float CaretWidth = 3;

    private readonly Text text = new()
    {
        Anchor = Place.TopLeft, Pivot = Place.TopLeft, Align = Place.TopLeft, FitsText = true, IsRich = false,
    };
    private readonly EditedText edited = new();
    private readonly SKPaint paint = new();
    private readonly List<SKRect> selection = [];

    /// <summary>The caret's place in the text, and how far the text is scrolled, both in units.</summary>
    private Vector2 caretPlace, scrolled;
    private double lastKeyTime;

    /// <summary>The unfinished letters of an input method, as for Japanese. They are shown at the caret.</summary>
    private string composed = "";

    public TextField()
    {
        IsTouchable = true;
        Children.Add(new Mask { RelativeSize = Vector2.One, Children = { text } });
    }

    public string Value
    {
        get => edited.Value;
        set
        {
            edited.Reset(value);
            IsChanged = false;
            Show();
        }
    }

    /// <summary>Whether the player has changed the text since the game set it.</summary>
    public bool IsChanged { get; private set; }

    /// <summary>The text that is shown while nothing is typed.</summary>
    public string Placeholder { get; set { field = value; Show(); } } = "";

    public int MaxLength { get => edited.MaxLength; set => edited.MaxLength = value; }
    public TextStyle Style { get; set { field = value; Show(); } } = TextStyle.Plain(SKColors.Black);
    public float FontSize { get => text.FontSize; set { text.FontSize = value; Show(); } }

    /// <summary>
    /// Whether the text may have several lines. It is then wrapped, and Shift and Enter begin a new line. Where Enter has nothing else to
    /// do, it does so alone.
    /// </summary>
    public bool IsMultiline { get; set { field = value; Show(); } }

    /// <summary>Called when the player has changed the text in the field.</summary>
    public Action? Changed { get; set; }

    /// <summary>Called when the player has pressed Enter in the text field.</summary>
    public Action? Done { get; set; }

    /// <summary>Called when the player has pressed Escape in the text field. What he has typed stays.</summary>
    public Action? Cancelled { get; set; }

    public bool IsFocused => Game.Input.Focus == this;

    /// <summary>The place of the caret in this field, in units.</summary>
    public Vector2 CaretPosition => text.Position + caretPlace;

    /// <summary>Whether the caret stands behind a word, so that a space belongs to the text.</summary>
    internal bool IsAfterWord => composed != "" || (edited.Caret > 0 && !char.IsWhiteSpace(Value[edited.Caret - 1]));

    private float LineHeight => FontSize * TextLayout.LineHeight;
    private float WrapWidth => IsMultiline && Size.X > CaretWidth ? Size.X - CaretWidth : float.PositiveInfinity;

    public void Focus()
    {
        Game.Input.Focus = this;
        edited.MoveTo(Value.Length);
        Show();
    }

    public void LoseFocus()
    {
        if (IsFocused) Game.Input.Focus = null;
    }

    internal void OnText(string typed)
    {
        string before = Value;
        composed = "";
        Insert(typed);
        ShowEdit(before);
    }

    internal void OnComposing(string letters)
    {
        if (letters == composed) return;
        string before = Value;
        composed = letters;
        if (edited.HasSelection) edited.Delete(edited.Caret);
        ShowEdit(before);
    }

    /// <summary>Reacts to a key. GoesFar moves the caret by a word instead of a letter, or to an end of the text, not the line.</summary>
    internal void OnKey(Key key, bool selects, bool goesFar)
    {
        if (key == Key.Enter && IsMultiline && Done == null) key = Key.NewLine;
        switch (key)
        {
            case Key.Back:
                LoseFocus();
                Cancelled?.Invoke();
                break;
            case Key.Enter:
            case Key.NewLine when !IsMultiline:
                LoseFocus();
                Done?.Invoke();
                break;
            default:
                string before = Value;
                Edit(key, selects, goesFar);
                ShowEdit(before);
                break;
        }
    }

    protected internal override void OnPointerDown(Pointer pointer)
    {
        int place = IndexAt(pointer);
        bool selects = pointer.Selects && IsFocused;
        if (!IsFocused) Focus();
        if (pointer.Clicks == 1) edited.MoveTo(place, selects);
        else if (pointer.Clicks == 2) edited.SelectWord(place);
        else edited.Select(0, Value.Length);
        ShowEdit(Value);
    }

    protected internal override void OnPointerMove(Pointer pointer)
    {
        int place = IndexAt(pointer);
        if (pointer.Clicks > 1 || place == edited.Caret) return;
        edited.MoveTo(place, selects: true);
        ShowEdit(Value);
    }

    protected override void OnResized() => Show();

    protected internal override void Draw(Painter painter)
    {
        if (!IsFocused) return;
        foreach (var line in selection)
        {
            var area = line;
            area.Offset(text.Position.X, text.Position.Y);
            Fill(painter, SKRect.Intersect(area, SKRect.Create(Size.X, Size.Y)), 0.25f);
        }
    }

    protected internal override void DrawOver(Painter painter)
    {
        if (!IsFocused || (Game.Time.RealNow - lastKeyTime) % (2 * BlinkSeconds) > BlinkSeconds) return;
        Fill(painter, SKRect.Create(CaretPosition.X, CaretPosition.Y, CaretWidth, LineHeight), 1);
    }

    private void Edit(Key key, bool selects, bool goesFar)
    {
        if (key is Key.Left or Key.Right && WritingDirection.BeginsLeftward(Value)) key = key == Key.Left ? Key.Right : Key.Left;
        switch (key)
        {
            case Key.Backspace: edited.Delete(PlaceFor(Key.Left, goesFar)!.Value); break;
            case Key.Delete: edited.Delete(PlaceFor(Key.Right, goesFar)!.Value); break;
            case Key.Left when edited.HasSelection && !selects: edited.MoveTo(edited.SelectionStart); break;
            case Key.Right when edited.HasSelection && !selects: edited.MoveTo(edited.SelectionEnd); break;
            case Key.SelectAll: edited.Select(0, Value.Length); break;
            case Key.Undo: edited.Undo(); break;
            case Key.Redo: edited.Redo(); break;
            case Key.Copy or Key.Cut when edited.HasSelection:
                Game.Clipboard.Text = edited.Selected;
                if (key == Key.Cut) edited.Delete(edited.Caret);
                break;
            case Key.Paste: Insert(Game.Clipboard.Text); break;
            case Key.NewLine: Insert("\n"); break;
            case var _ when PlaceFor(key, goesFar) is { } place: edited.MoveTo(place, selects); break;
        }
    }

    /// <summary>The place to which this key moves the caret. Null if the key doesn't move it.</summary>
    private int? PlaceFor(Key key, bool goesFar) => key switch
    {
        Key.Left => goesFar ? edited.WordBefore(edited.Caret) : edited.LetterBefore(edited.Caret),
        Key.Right => goesFar ? edited.WordAfter(edited.Caret) : edited.LetterAfter(edited.Caret),
        Key.Home => goesFar ? 0 : IndexAt(caretPlace with { X = float.NegativeInfinity }),
        Key.End => goesFar ? Value.Length : IndexAt(caretPlace with { X = float.PositiveInfinity }),
        Key.Up => IndexAt(caretPlace - new Vector2(0, LineHeight)),
        Key.Down => IndexAt(caretPlace + new Vector2(0, LineHeight)),
        _ => null,
    };

    private void Insert(string typed)
    {
        // The player may have copied a whole book.
        typed = typed[..Math.Min(typed.Length, 2 * MaxLength)];
        typed = typed.ReplaceLineEndings(IsMultiline ? "\n" : " ").Replace('\t', ' ');
        edited.Insert(string.Concat(typed.Where(character => character == '\n' || !char.IsControl(character))));
    }

    private void ShowEdit(string valueBefore)
    {
        lastKeyTime = Game.Time.RealNow;
        Show();
        if (Value == valueBefore) return;
        Changed?.Invoke();
        // The form may have removed some of the letters, which sets the text.
        IsChanged = true;
    }

    private int IndexAt(Pointer pointer) => IndexAt(text.ToLocal(pointer.Position) - new Vector2(0, LineHeight / 2));

    /// <summary>The place for the caret that is nearest to this point of the text.</summary>
    private int IndexAt(Vector2 point) => edited.LetterAt(text.BrokenAt(WrapWidth).IndexAt(point / FontSize) ?? Value.Length);

    private void Fill(Painter painter, SKRect area, float alpha)
    {
        paint.Color = Style.Fill[0].WithAlpha((byte)(255 * alpha));
        painter.Tell(area, paint.Color.GetHashCode());
        painter.Canvas.DrawRect(area, paint);
    }

    private void Show()
    {
        string shown = Value.Insert(edited.Caret, composed);
        (text.Value, text.Style, text.Alpha) = (shown == "" ? Placeholder : shown, Style, shown == "" ? 0.5f : 1);
        text.MaxWidth = WrapWidth;
        var layout = text.BrokenAt(WrapWidth);
        int caret = edited.Caret + composed.Length;
        caretPlace = layout.PlaceOf(caret) * FontSize;
        selection.Clear();
        if (composed != "") selection.AddRange(layout.LinesBetween(edited.Caret, caret, FontSize));
        if (edited.HasSelection) selection.AddRange(layout.LinesBetween(edited.SelectionStart, edited.SelectionEnd, FontSize));

        // The text scrolls no further than the caret needs, and never so far that room stays empty.
        var least = caretPlace + new Vector2(CaretWidth, LineHeight) - Size;
        var most = Vector2.Min(caretPlace, text.Size + new Vector2(CaretWidth, 0) - Size);
        scrolled = Vector2.Max(Vector2.Min(caretPlace, Vector2.Zero), Vector2.Max(least, Vector2.Min(scrolled, most)));
        text.Position = new Vector2(-scrolled.X, text.Size.Y < Size.Y || !IsMultiline ? (Size.Y - text.Size.Y) / 2 : -scrolled.Y);
    }
}
