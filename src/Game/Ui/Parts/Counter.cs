using System.Numerics;
using Bistro.Engine;

namespace Bistro.Game.Ui;

/// A number with its picture on a dark plate, as in the upper corner of the main screen.
public class Counter : SceneObject
{
    private readonly Panel plate = new() { Color = PanelColor.Night, RelativeSize = Vector2.One, EdgeDepth = 5 };

    public Counter()
    {
        Children.Add(plate, TextObject, IconObject);
        Size = new Vector2(190, 54);
    }

    public string Icon { get => IconObject.Source; set => IconObject.Source = value; }
    public string Text { get => TextObject.Value; set => TextObject.Value = value; }
    public TextStyle Style { get => TextObject.Style; set => TextObject.Style = value; }

    /// For those who move them.
    public Picture IconObject { get; } = new() { Anchor = Place.Left };
    public Text TextObject { get; } = new()
    {
        Anchor = Place.Right, Pivot = Place.Right, MaxLines = 1, Style = PanelColor.Night.TextStyle,
    };

    protected override void OnResized()
    {
        base.OnResized();
        float height = Size.Y;
        plate.Radius = (height - plate.EdgeDepth) / 2;
        IconObject.Size = new Vector2(height * 1.25f);
        IconObject.Position = new Vector2(height * 0.42f, -2);
        TextObject.Size = new Vector2(Size.X - height * 1.3f, height - plate.EdgeDepth);
        TextObject.Position = new Vector2(-height * 0.3f, -plate.EdgeDepth / 2);
        TextObject.FontSize = height * 0.5f;
    }
}
