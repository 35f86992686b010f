using System.Numerics;
using Bistro.Engine;

namespace Bistro.Game.Ui;

/// <summary>A button of the menu: a large picture above its name, with a badge if something waits for the player there.</summary>
internal sealed class MenuTile : PushButton
{
    private readonly SceneObject face = new() { RelativeSize = Vector2.One };

    public MenuTile(string name, string caption, SurfaceColor color, Vector2 size)
    {
        Name = $"Menu{name}";
        Color = color;
        Size = size;
        face.Children.Add(
            new Picture { Source = Name, Anchor = Place.Top, Position = new(0, size.Y * 0.33f), Size = new Vector2(size.Y * 0.64f) },
            new Text
            {
                Value = caption, Style = color.TextStyle, FontSize = size.Y * 0.165f, MaxLines = 1, Anchor = Place.Top,
                Position = new(0, size.Y * 0.74f), Size = new(size.X - 22, 40),
            });
        Children.Add(face, Badge);
    }

    public Badge Badge { get; } = new() { Position = new(-14, 12), Size = new(44) };

    protected override void OnLookChanged()
    {
        base.OnLookChanged();
        face.Position = new Vector2(0, IsPressed ? 12 : 0);
    }
}
