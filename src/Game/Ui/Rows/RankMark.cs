using System.Globalization;
using System.Numerics;
using Bistro.Engine;

namespace Bistro.Game.Ui;

/// <summary>Shows a rank as a number. The first three ranks have a medal.</summary>
public sealed class RankMark : SceneObject
{
    public static readonly string[] Medals = ["gold", "silver", "bronze"];

    private readonly Picture medal = new() { Source = "RankMedal", Size = new(84), Position = new(0, 6), IsActive = false };
    private readonly Text number = new() { Size = new(66, 44), Position = new(0, -3), FontSize = 30, MaxLines = 1 };

    public RankMark()
    {
        Anchor = Place.Left;
        Position = new Vector2(42, -3);
        Size = new Vector2(76);
        Children.Add(medal, number);
    }

    public int Rank
    {
        set
        {
            medal.IsActive = value is >= 1 and <= 3;
            if (medal.IsActive) medal.ShownLayers = Medals[value - 1];
            number.Style = medal.IsActive ? PanelColor.Night.TextStyle : RowLook.Ink;
            number.Value = value.ToString(CultureInfo.InvariantCulture);
        }
    }
}
