using System.Globalization;
using System.Numerics;
using Bistro.Engine;

namespace Bistro.Game.Ui;

/// <summary>A small picture with a number beside it, such as stars or points. Its Position is that of its left end.</summary>
public sealed class RowScore : SceneObject
{
    private readonly Picture icon = new() { Anchor = Place.Left, Pivot = Place.Left, Size = new(36) };
    private readonly Text number = new()
    {
        Anchor = Place.Left, Pivot = Place.Left, Align = Place.Left, Position = new(42, 0), RelativeSize = Vector2.One, Size = new(-42, 0),
        Style = TextStyle.Plain(PaletteColors.GoldEdge, isBold: true), FontSize = 26, MaxLines = 1,
    };

    public RowScore()
    {
        Anchor = Place.Left;
        Pivot = Place.Left;
        Size = new Vector2(140, 38);
        Children.Add(icon, number);
    }

    public string Icon { get => icon.Source; set => icon.Source = value; }

    public long Value { set => number.Value = value.ToString(CultureInfo.InvariantCulture); }
}
