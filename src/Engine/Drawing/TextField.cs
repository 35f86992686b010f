using System.Numerics;
using SkiaSharp;

namespace Bistro.Engine;

/// <summary>
/// A place to type into, which scrolls to where the caret is.
/// A tap puts the caret there; Enter, Escape or a tap elsewhere ends the typing.
/// </summary>
public class TextField : SceneObject
{
    private const double BlinkSeconds = 0.5;
    private const float CaretWidth = 3;

    private readonly Text text = new()
    {
        Anchor = Place.TopLeft, Pivot = Place.TopLeft, Align = Place.TopLeft, FitsText = true, IsRich = false,
    };
    private readonly SKPaint caretPaint = new();
    private int caret;

    /// <summary>In the text, and how far the text is moved out at the top and the left.</summary>
    private Vector2 caretPlace, scrolled;
    private double lastKeyTime;

    public TextField()
    {
        IsTouchable = true;
        Children.Add(new Mask { RelativeSize = Vector2.One, Children = { text } });
    }

    public string Value
    {
        get;
        set
        {
            field = CutTo(value, MaxLength);
            caret = Math.Min(caret, field.Length);
            Show();
        }
    } = "";

    /// <summary>Shown while nothing is typed.</summary>
    public string Placeholder { get; set { field = value; Show(); } } = "";

    public int MaxLength { get; set; } = 100;
    public TextStyle Style { get; set { field = value; Show(); } } = TextStyle.Plain(SKColors.Black);
    public float FontSize { get => text.FontSize; set { text.FontSize = value; Show(); } }

    /// <summary>Wraps what is typed, and lets Shift and Enter begin a new line.</summary>
    public bool IsMultiline { get; set { field = value; Show(); } }

    /// <summary>The player changed the text.</summary>
    public Action? Changed { get; set; }

    /// <summary>The player pressed Enter.</summary>
    public Action? Done { get; set; }

    /// <summary>The player pressed Escape. What was typed stays.</summary>
    public Action? Cancelled { get; set; }

    /// <summary>The typing ended, in whatever way.</summary>
    public Action? Left { get; set; }

    public bool IsFocused => Game.Input.Focus == this;

    private float LineHeight => FontSize * TextLayout.LineHeight;
    private float WrapWidth => IsMultiline && Size.X > CaretWidth ? Size.X - CaretWidth : float.PositiveInfinity;

    public void Focus()
    {
        Game.Input.Focus = this;
        caret = Value.Length;
        Show();
    }

    public void LoseFocus()
    {
        if (IsFocused) Game.Input.Focus = null;
    }

    internal void OnText(string typed)
    {
        typed = typed.ReplaceLineEndings(IsMultiline ? "\n" : " ");
        typed = CutTo(string.Concat(typed.Where(character => character == '\n' || !char.IsControl(character))), MaxLength - Value.Length);
        if (typed.Length > 0) Edit(Value.Insert(caret, typed), caret + typed.Length);
    }

    internal void OnKey(Key key)
    {
        int before = StepBefore(), after = StepAfter();
        switch (key)
        {
            case Key.Backspace when caret > 0: Edit(Value.Remove(before, caret - before), before); break;
            case Key.Delete when caret < Value.Length: Edit(Value.Remove(caret, after - caret), caret); break;
            case Key.Left: MoveCaret(before); break;
            case Key.Right: MoveCaret(after); break;
            case Key.Home: MoveCaret(0); break;
            case Key.End: MoveCaret(Value.Length); break;
            case Key.Up: MoveCaret(IndexAt(caretPlace - new Vector2(0, LineHeight))); break;
            case Key.Down: MoveCaret(IndexAt(caretPlace + new Vector2(0, LineHeight))); break;
            case Key.Paste: OnText(Game.Clipboard.Text); break;
            case Key.NewLine when IsMultiline: OnText("\n"); break;
            case Key.Back:
                LoseFocus();
                Cancelled?.Invoke();
                break;
            case Key.Enter or Key.NewLine:
                LoseFocus();
                Done?.Invoke();
                break;
        }
    }

    protected internal override void OnPointerDown(Pointer pointer)
    {
        Focus();
        MoveCaret(IndexAt(text.ToLocal(pointer.Position) - new Vector2(0, LineHeight / 2)));
    }

    protected override void OnResized() => Show();

    protected internal override void DrawOver(Painter painter)
    {
        if (!IsFocused || (Game.Time.RealNow - lastKeyTime) % (2 * BlinkSeconds) > BlinkSeconds) return;
        caretPaint.Color = Style.Fill[0];
        var corner = text.Position + caretPlace;
        var area = SKRect.Create(corner.X, corner.Y, CaretWidth, LineHeight);
        painter.Tell(area, caretPaint.Color.GetHashCode());
        painter.Canvas.DrawRect(area, caretPaint);
    }

    private void Edit(string value, int newCaret)
    {
        Value = value;
        MoveCaret(newCaret);
        Changed?.Invoke();
    }

    private void MoveCaret(int place)
    {
        caret = place;
        lastKeyTime = Game.Time.RealNow;
        Show();
    }

    // An emoji is two characters, and the caret never stands between them.
    private int StepBefore() => Math.Max(0, caret - (caret > 1 && char.IsSurrogatePair(Value, caret - 2) ? 2 : 1));
    private int StepAfter() => Math.Min(Value.Length, caret + (caret < Value.Length && char.IsSurrogatePair(Value, caret) ? 2 : 1));

    private static string CutTo(string value, int length)
    {
        if (value.Length <= length) return value;
        return length <= 0 ? "" : value[..(char.IsHighSurrogate(value[length - 1]) ? length - 1 : length)];
    }

    /// <summary>The place for the caret that is nearest to a point of the text: the right line counts first.</summary>
    private int IndexAt(Vector2 point)
    {
        var layout = text.BrokenAt(WrapWidth);
        return Enumerable.Range(0, Value.Length + 1)
            .Where(index => index == Value.Length || !char.IsLowSurrogate(Value[index]))
            .MinBy(index =>
            {
                var way = Vector2.Abs(layout.PlaceOf(index) * FontSize - point);
                return (MathF.Round(way.Y), way.X);
            });
    }

    private void Show()
    {
        (text.Value, text.Style, text.Alpha) = (Value == "" ? Placeholder : Value, Style, Value == "" ? 0.5f : 1);
        text.MaxWidth = WrapWidth;
        caretPlace = text.BrokenAt(WrapWidth).PlaceOf(caret) * FontSize;

        // No further than the caret needs, and never so far that room stays empty.
        var least = caretPlace + new Vector2(CaretWidth, LineHeight) - Size;
        var most = Vector2.Min(caretPlace, text.Size + new Vector2(CaretWidth, 0) - Size);
        scrolled = Vector2.Max(Vector2.Zero, Vector2.Max(least, Vector2.Min(scrolled, most)));
        text.Position = new Vector2(-scrolled.X, text.Size.Y < Size.Y || !IsMultiline ? (Size.Y - text.Size.Y) / 2 : -scrolled.Y);
    }
}
