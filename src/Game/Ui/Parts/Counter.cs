using System.Globalization;
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Ui;

/// <summary>
/// Shows a number beside its picture on a dark plate, like the player's coins in the top bar. It can count to the next number.
/// </summary>
public sealed class Counter : SceneObject
{
    private readonly Panel plate = new() { Color = PanelColor.Night, RelativeSize = Vector2.One, EdgeDepth = 5 };
    private readonly Text label = new()
    {
        Anchor = Place.Right, Pivot = Place.Right, MaxLines = 1, Style = PanelColor.Night.TextStyle,
    };
    private readonly CountingQueue amount;
    private long shown;

    public Counter()
    {
        amount = new(this, Write) { Started = () => IconObject.Bump(), Ended = ComeToRest };
        Children.Add(plate, label, IconObject);
        Size = new Vector2(190, 54);
    }

    public string Icon { get => IconObject.Source; set => IconObject.Source = value; }
    public string Text { get => label.Value; set => label.Value = value; }

    /// <summary>Whether the number has no separators between its thousands when it stands still. They only help while it counts.</summary>
    public bool IsPlainAtRest { get; init; }

    /// <summary>The picture beside the number. Won things fly to it.</summary>
    public Picture IconObject { get; } = new() { Anchor = Place.Left };

    public void Show(long value) => amount.UpdateVariableInstant(value);

    /// <summary>Shows the number without separators between its thousands, as all numbers of stars are written.</summary>
    public void ShowPlain(long value)
    {
        Show(value);
        Text = value.ToString(CultureInfo.InvariantCulture);
    }

    public void CountTo(long value, float seconds = CountingQueue.UsualSeconds) => amount.UpdateVar(value, seconds);

    protected override void OnResized()
    {
        base.OnResized();
        float height = Size.Y;
        plate.Radius = (height - plate.EdgeDepth) / 2;
        IconObject.Size = new Vector2(height * 1.25f);
        IconObject.Position = new Vector2(height * 0.42f, -2);
        label.Size = new Vector2(Size.X - height * 1.3f, height - plate.EdgeDepth);
        label.Position = new Vector2(-height * 0.3f, -plate.EdgeDepth / 2);
        label.FontSize = height * 0.5f;
    }

    private void Write(long value)
    {
        shown = value;
        Text = value.ToPrice();
    }

    private void ComeToRest()
    {
        if (IsPlainAtRest) ShowPlain(shown);
    }
}
