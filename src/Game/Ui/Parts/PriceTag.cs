using System.Numerics;
using Bistro.Engine;

namespace Bistro.Game.Ui;

/// <summary>What something costs: the currency's picture and the amount, as wide as they need.</summary>
public class PriceTag : Row
{
    private static readonly TextStyle Affordable = PanelColor.Night.TextStyle;
    private static readonly TextStyle TooExpensive = TextStyle.Outlined(new(0xFFFFB9A8), PaletteColors.RedLight, PaletteColors.RedEdge);

    private readonly Picture icon = new() { Source = "Coin" };
    private readonly Text amount = new() { FitsText = true, Style = Affordable };

    public PriceTag()
    {
        Children.Add(icon, amount);
        Spacing = 6;
        FontSize = 32;
    }

    public string Icon { get => icon.Source; set => icon.Source = value; }
    public string Amount { get => amount.Value; set => amount.Value = value; }

    public float FontSize
    {
        get => amount.FontSize;
        set
        {
            amount.FontSize = value;
            icon.Size = new Vector2(value * 1.3f);
        }
    }

    /// <summary>Red when the player can't pay it.</summary>
    public bool IsAffordable { set => amount.Style = value ? Affordable : TooExpensive; }
}
