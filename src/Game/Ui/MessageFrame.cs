using Bistro.Engine;

namespace Bistro.Game.Ui;

/// A popup's paper that says one thing: a picture, a few words, and below it the button to answer with.
public sealed class MessageFrame : PopupFrame
{
    private readonly Text info = new()
    {
        FontSize = 33, Style = TextStyle.Plain(PaletteColors.Night), Anchor = Place.Bottom, Pivot = Place.Bottom, Position = new(0, -44), Size = new(450, 134),
    };

    public MessageFrame()
    {
        Size = new(520, 420);
        Content.Children.Add(info);
        Children.Add(Button);
    }

    public string Info { get => info.Value; set => info.Value = value; }

    public PushButton Button { get; } = new() { Name = "Answer", Anchor = Place.Bottom, Position = new(0, 82), Size = new(300, 104) };

    /// What stands above the words. It keeps its own size.
    public SceneObject Illustration
    {
        set
        {
            (value.Anchor, value.Position) = (Place.Top, new(0, 128));
            Content.Children.Add(value);
        }
    }
}
