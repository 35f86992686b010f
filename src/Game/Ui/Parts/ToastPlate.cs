using System.Numerics;
using Bistro.Engine;

namespace Bistro.Game.Ui;

/// <summary>A short message on a dark plate, which is as large as the text.</summary>
public class ToastPlate : SceneObject
{
    private readonly Panel plate = new() { Color = PanelColor.Night, RelativeSize = Vector2.One, EdgeDepth = 6 };
    private readonly Text text = new() { FontSize = 27, MaxWidth = 460, FitsText = true, Style = TextStyle.Plain(PaletteColors.Cream) };

    public ToastPlate() => Children.Add(plate, text);

    public string Text
    {
        get => text.Value;
        set
        {
            text.Value = value;
            text.Position = new Vector2(0, -plate.EdgeDepth / 2);
            Size = text.Size + new Vector2(72, 36);
        }
    }
}
