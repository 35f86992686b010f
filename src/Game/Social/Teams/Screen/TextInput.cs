using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.Social;

/// <summary>A white box in which the player can type.</summary>
internal sealed class TextInput : Button
{
    public TextInput(string name)
    {
        Field = new()
        {
            Name = name, RelativeSize = Vector2.One, Size = new(-36, -18), FontSize = 26, Style = TextStyle.Plain(PaletteColors.Night),
        };
        Clicked = Field.Focus;
        Children.Add(
            new Panel
            {
                Color = RowLook.Plain, RelativeSize = Vector2.One, Radius = 20, EdgeDepth = 4, HasShadow = false, HasHighlight = false,
            },
            Field);
    }

    public TextField Field { get; }
}
