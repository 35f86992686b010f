using System.Numerics;
using SkiaSharp;

namespace Bistro.Engine;

/// A line to type into. A tap puts the caret there; Enter, Escape or a tap elsewhere ends the typing.
public class TextField : SceneObject
{
    private const double BlinkSeconds = 0.5;

    private readonly Text text = new() { RelativeSize = Vector2.One, Align = Place.Left, MaxLines = 1, IsRich = false };
    private readonly SKPaint caretPaint = new();
    private int caret;
    private float caretX;
    private double lastKeyTime;

    public TextField()
    {
        IsTouchable = true;
        Children.Add(text);
    }

    public string Value
    {
        get;
        set
        {
            field = value.Length > MaxLength ? value[..MaxLength] : value;
            caret = Math.Min(caret, field.Length);
            Show();
        }
    } = "";

    /// Shown while nothing is typed.
    public string Placeholder { get; set { field = value; Show(); } } = "";

    public int MaxLength { get; set; } = 100;
    public TextStyle Style { get; set { field = value; Show(); } } = TextStyle.Plain(SKColors.Black);
    public float FontSize { get => text.FontSize; set => text.FontSize = value; }

    /// The player changed the text.
    public Action? Changed { get; set; }

    /// The player pressed Enter.
    public Action? Done { get; set; }

    public bool IsFocused => Game.Input.Focus == this;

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
        typed = string.Concat(typed.Where(character => !char.IsControl(character)));
        if (typed.Length == 0 || Value.Length + typed.Length > MaxLength) return;
        Edit(Value.Insert(caret, typed), caret + typed.Length);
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
            case Key.Back: LoseFocus(); break;
            case Key.Enter:
                LoseFocus();
                Done?.Invoke();
                break;
        }
    }

    protected internal override void OnPointerDown(Pointer pointer) => Focus();

    protected internal override void DrawOver(Painter painter)
    {
        if (!IsFocused || (Game.Time.RealNow - lastKeyTime) % (2 * BlinkSeconds) > BlinkSeconds) return;
        caretPaint.Color = Style.Fill[0];
        float height = FontSize * 1.1f;
        painter.Canvas.DrawRect(caretX, (Size.Y - height) / 2, 3, height, caretPaint);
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

    private void Show()
    {
        text.Value = Value == "" ? Placeholder : Value;
        text.Style = Style;
        text.Alpha = Value == "" ? 0.5f : 1;
        caretX = caret == 0 ? 0 : new Text { Value = Value[..caret] + "|", FontSize = FontSize, Style = Style, IsRich = false }.Measure().X;
    }
}
