using System.Numerics;
using Bistro.Engine;

namespace Bistro.Game.Ui;

/// A number with its picture on a dark plate, as in the upper corner of the main screen.
public class Counter : SceneObject
{
    private readonly Panel plate = new() { Color = PanelColor.Night, RelativeSize = Vector2.One, EdgeDepth = 5 };
    private readonly Picture icon = new() { Anchor = Place.Left };
    private readonly Text text = new() { Anchor = Place.Right, Pivot = Place.Right, MaxLines = 1, Style = PanelColor.Night.TextStyle };

    public Counter()
    {
        Children.Add(plate);
        Children.Add(text);
        Children.Add(icon);
        Size = new Vector2(190, 54);
    }

    public string Icon { get => icon.Source; set => icon.Source = value; }
    public string Text { get => text.Value; set => text.Value = value; }
    public TextStyle Style { get => text.Style; set => text.Style = value; }

    protected override void OnResized()
    {
        base.OnResized();
        float height = Size.Y;
        plate.Radius = (height - plate.EdgeDepth) / 2;
        icon.Size = new Vector2(height * 1.25f);
        icon.Position = new Vector2(height * 0.42f, -2);
        text.Size = new Vector2(Size.X - height * 1.3f, height - plate.EdgeDepth);
        text.Position = new Vector2(-height * 0.3f, -plate.EdgeDepth / 2);
        text.FontSize = height * 0.5f;
    }
}
