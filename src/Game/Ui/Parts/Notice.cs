using Bistro.Engine;

namespace Bistro.Game.Ui;

/// <summary>The content of a popup that tells one thing: a title, a picture, some text, and a button below.</summary>
public class Notice : PopupFrame
{
    private readonly Picture picture = new() { Anchor = Place.Top, Pivot = Place.Top, Position = new(0, 36), Size = new(270, 270) };
    private readonly Text info = new()
    {
        Anchor = Place.Bottom, Pivot = Place.Bottom, Position = new(0, -40), Size = new(456, 140), FontSize = 32,
        Style = TextStyle.Plain(PaletteColors.Night),
    };

    public Notice()
    {
        Position = new(0, -10);
        Size = new(530, 500);
        Button = new PushButton { Name = "Answer", Anchor = Place.Bottom, Position = new(0, 82), Size = new(400, 108) };
        Content.Children.Add(picture, info);
        Children.Add(Button);
    }

    public PushButton Button { get; }
    public string Picture { get => picture.Source; set => picture.Source = value; }
    public string Info { get => info.Value; set => info.Value = value; }
}
