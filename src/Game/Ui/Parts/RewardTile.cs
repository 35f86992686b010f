using System.Numerics;
using Bistro.Engine;

namespace Bistro.Game.Ui;

/// Something to win: its picture, with the amount below.
public class RewardTile : SceneObject
{
    private readonly Panel plate = new() { Color = PanelColor.Plum, RelativeSize = Vector2.One, EdgeDepth = 8 };
    private readonly Picture icon = new() { Anchor = Place.Top };
    private readonly Text amount = new() { Anchor = Place.Bottom, Pivot = Place.Bottom, MaxLines = 1, Style = PanelColor.Plum.TextStyle };

    public RewardTile()
    {
        Children.Add(plate, icon, amount);
        Size = new Vector2(130, 146);
    }

    public string Icon { get => icon.Source; set => icon.Source = value; }
    public string Amount { get => amount.Value; set => amount.Value = value; }
    public SurfaceColor Color { get => plate.Color; set => (plate.Color, amount.Style) = (value, value.TextStyle); }

    protected override void OnResized()
    {
        base.OnResized();
        float height = Size.Y - plate.EdgeDepth;
        plate.Radius = Math.Min(Size.X, height) * 0.2f;
        icon.Size = new Vector2(Math.Min(Size.X * 0.84f, height * 0.7f));
        icon.Position = new Vector2(0, height * 0.41f);
        amount.FontSize = height * 0.23f;
        amount.Size = new Vector2(Size.X * 0.9f, height * 0.32f);
        amount.Position = new Vector2(0, -plate.EdgeDepth - height * 0.02f);
    }
}
