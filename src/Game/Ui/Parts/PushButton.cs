using System.Numerics;
using Bistro.Engine;

namespace Bistro.Game.Ui;

/// <summary>The usual button of the game: a thick coloured key with a text, a picture or both. It moves down when it is pressed.</summary>
public class PushButton : FlatButton
{
    private readonly Panel key = new() { RelativeSize = Vector2.One };
    private readonly Row content = new() { Anchor = Place.Top, Pivot = Place.Top };
    private readonly Text label = new() { MaxLines = 1 };
    private readonly Picture icon = new();

    public PushButton()
    {
        (label.IsActive, icon.IsActive) = (false, false);
        content.Children.Add(icon, label);
        Children.Add(key, content);
    }

    public SurfaceColor Color { get; set { field = value; ShowState(); } } = ButtonColor.Green;
    public string Text { get => label.Value; set { label.Value = value; Arrange(); } }

    /// <summary>The picture beside the text. Without a text it is in the middle.</summary>
    public string Icon { get => icon.Source; set { icon.Source = value; Arrange(); } }

    /// <summary>The size of the text. Null for about half of the button's height.</summary>
    public float? FontSize { get; set { field = value; Arrange(); } }

    /// <summary>Gives the button the look of those for which the player watches an advertisement.</summary>
    public void SetButtonAd() => (Color, Icon) = (ButtonColor.Blue, "AdClip");

    protected override void OnLookChanged() => ShowState();

    protected override void OnResized()
    {
        base.OnResized();
        Arrange();
    }

    private void Arrange()
    {
        key.EdgeDepth = Math.Clamp(Size.Y * 0.13f, 5, 18);
        float height = Size.Y - key.EdgeDepth, side = Math.Min(height * 0.35f, Size.X * 0.12f);
        // Wide buttons have round ends.
        key.Radius = height * (Size.X > 2 * Size.Y ? 0.48f : 0.32f);
        (label.IsActive, icon.IsActive) = (Text != "", Icon != "");
        content.Size = new Vector2(Size.X, height);
        content.Spacing = height * 0.08f;
        float room = Size.X - 2 * side;
        label.FontSize = FontSize ?? height * 0.54f;
        // If the button is so narrow that the text would be tiny, only the picture is shown.
        float roomBesideIcon = room - height * 0.72f - content.Spacing;
        if (icon.IsActive && (room < height * 1.8f || label.Measure().X > 2 * roomBesideIcon)) label.IsActive = false;
        if (icon.IsActive)
        {
            icon.Size = new Vector2(Math.Min(height * (label.IsActive ? 0.72f : 0.9f), room));
            room -= icon.Size.X + content.Spacing;
        }
        if (label.IsActive) label.Size = new Vector2(icon.IsActive ? Math.Min(room, label.Measure().X) : room, height);
        ShowState();
    }

    private void ShowState()
    {
        var color = IsInteractable ? Color : ButtonColor.Grey;
        key.Color = color;
        label.Style = color.TextStyle;
        icon.IsGray = !IsInteractable;
        key.Sunk = IsPressed ? key.EdgeDepth * 0.7f : 0;
        content.Position = new Vector2(0, key.Sunk);
    }
}
