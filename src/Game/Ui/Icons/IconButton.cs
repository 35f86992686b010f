using System.Numerics;
using Bistro.Engine;

namespace Bistro.Game.Ui;

/// <summary>A button with a picture on a round plate. It gets smaller while it is pressed.</summary>
public class IconButton : Button
{
    private const float PressedScale = 0.9f;

    private readonly Picture plate = new() { RelativeSize = Vector2.One };

    public IconButton()
    {
        Face.Children.Add(plate, Picture);
        Children.Add(Face);
    }

    public string Plate { get => plate.Source; set => plate.Source = value; }

    /// <summary>The part of the button that gets smaller while it is pressed.</summary>
    public SceneObject Face { get; } = new() { RelativeSize = Vector2.One };

    public Picture Picture { get; } = new() { RelativeSize = new(0.76f), Position = new(0, -2) };

    protected override void OnClick()
    {
        this.PlaySound("ButtonClick");
        base.OnClick();
    }

    protected override void OnLookChanged() => Face.Scale = new Vector2(IsPressed ? PressedScale : 1);
}
