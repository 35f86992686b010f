using System.Numerics;
using Bistro.Engine;

namespace Bistro.Game.Ui;

/// <summary>Shows a price: the picture of the currency, and the amount beside it.</summary>
public class PriceTag : Row
{
    private readonly Picture icon = new() { Source = "Coin" };
    private readonly Text amount = new() { FitsText = true, Style = PanelColor.Night.TextStyle };

    public PriceTag()
    {
        Children.Add(icon, amount);
        Spacing = 6;
        FontSize = 32;
    }

    public string Icon { get => icon.Source; set => icon.Source = value; }
    public string IconLayers { get => icon.ShownLayers; set => icon.ShownLayers = value; }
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
}
