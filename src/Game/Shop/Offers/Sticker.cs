using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.Shop;

/// <summary>A red seal with a few words of praise, a little tilted.</summary>
public sealed class Sticker : Picture
{
    private readonly Text text = new() { Size = new(112, 84), FontSize = 32, MaxLines = 2, Style = ButtonColor.Red.TextStyle };

    public Sticker()
    {
        Source = "offers/Seal";
        Size = new(156);
        Rotation = -12;
        Children.Add(text);
    }

    public string Words { get => text.Value; set => text.Value = value; }
}
