using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Localization;

namespace Bistro.Game.Ui;

/// <summary>The frame of most popups: paper with a title, a close button at the corner, and Content for everything else.</summary>
public class PopupFrame : SceneObject
{
    private readonly Title title = new() { Anchor = Place.Top, Position = new(0, -64), FontSize = 68 };
    private readonly CrossButton closeButton = new() { Anchor = Place.TopRight, Position = new(-16, 14), IsActive = false };

    public PopupFrame() => Children.Add(
        new Panel { RelativeSize = Vector2.One, Radius = 32, EdgeDepth = 17, HasHighlight = false }, Content, title, closeButton);

    /// <summary>The area of the paper. What the popup shows is added here.</summary>
    public SceneObject Content { get; } = new() { Name = "Content", RelativeSize = Vector2.One };

    public string Title { get => title.Value; set => title.Value = value; }

    /// <summary>Gives the title the style of the popup's design. Without this, the title is golden.</summary>
    public FontWrapper FontWrapper => title.FontWrapper;

    /// <summary>How far the middle of the title is higher than its ends.</summary>
    public float TitleArch { get => title.Arch; set => title.Arch = value; }

    /// <summary>Called when the player taps the close button. If it is null, there is no close button.</summary>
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
