using System.Numerics;
using Bistro.Engine;

namespace Bistro.Game.Ui;

/// A popup's paper that tells one thing: a title, a picture, some words, and one button to go on.
public class Notice : PopupFrame
{
    private readonly Picture picture = new() { Anchor = Place.Top, Pivot = Place.Top, Position = new(0, 54), Size = new(300, 300) };
    private readonly Text info = new()
    {
        Anchor = Place.Top, Pivot = Place.Top, Position = new(0, 366), Size = new(440, 120), FontSize = 27,
        Style = TextStyle.Plain(PaletteColors.Night),
    };

    public Notice()
    {
        Size = new Vector2(530, 610);
        Button = new PushButton { Anchor = Place.Bottom, Position = new(0, -72), Size = new(330, 100) };
        Content.Children.Add(picture, info, Button);
    }

    public PushButton Button { get; }
    public string Picture { get => picture.Source; set => picture.Source = value; }
    public string Info { get => info.Value; set => info.Value = value; }
}
