using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Localization;

namespace Bistro.Game.Ui;

/// <summary>The paper that popups are written on: a title above, a close button at the corner, and Content for the rest.</summary>
public class PopupFrame : SceneObject
{
    private readonly Title title = new() { Anchor = Place.Top, Position = new(0, -64), FontSize = 68 };
    private readonly CrossButton closeButton = new() { Anchor = Place.TopRight, Position = new(-16, 14), IsActive = false };

    public PopupFrame() => Children.Add(
        new Panel { RelativeSize = Vector2.One, Radius = 32, EdgeDepth = 17, HasHighlight = false }, Content, title, closeButton);

    /// <summary>Fills the paper; what the popup shows goes here.</summary>
    public SceneObject Content { get; } = new() { Name = "Content", RelativeSize = Vector2.One };

    public string Title { get => title.Value; set => title.Value = value; }

    /// <summary>Dresses the title as the popup's design has it. Without that it is golden.</summary>
    public FontWrapper FontWrapper => title.FontWrapper;

    /// <summary>How far the title's middle rises above its ends.</summary>
    public float TitleArch { get => title.Arch; set => title.Arch = value; }

    /// <summary>What the cross does. Without it there is no cross.</summary>
    public Action? Closed
    {
        get => closeButton.Clicked;
        set
        {
            closeButton.Clicked = value;
            closeButton.IsActive = value != null;
        }
    }

    protected override void OnResized()
    {
        base.OnResized();
        title.Size = new Vector2(Math.Min(Size.X - 16, 584), 100);
    }
}
