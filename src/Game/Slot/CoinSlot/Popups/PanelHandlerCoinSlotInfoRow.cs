using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.Slot;

/// <summary>One row of the pay table: three symbols, and how many times the bet they pay.</summary>
public sealed class PanelHandlerCoinSlotInfoRow : Panel
{
    private readonly Picture[] RowIcons = new Picture[CoinSlotRules.Reels];

    public PanelHandlerCoinSlotInfoRow(CoinSlotRules.Row row)
    {
        Size = new Vector2(490, 84);
        Color = PanelColor.White;
        EdgeDepth = 4;
        Radius = 22;
        HasShadow = false;
        for (int i = 0; i < RowIcons.Length; i++) Children.Add(RowIcons[i] = new() { Size = new(76), Position = new(-190 + 86 * i, -2) });
        string pays = row.Symbol == CoinSlotRules.BonusSymbol
            ? $"x{CoinSlotRules.WheelValues.Min()} - x{CoinSlotRules.WheelValues.Max()}"
            : $"x{row.Pays}";
        Children.Add(new Title { Value = pays, Position = new(135, -4), Size = new(190, 66), FontSize = 48 });
    }

    /// <summary>Shows the symbols with these numbers. A place with -1 stays empty.</summary>
    public void SetPanelAssetsWithIndex(List<int> indices, DesignConfigCoinSlot design, PopupWait wait)
    {
        foreach (var (icon, index) in RowIcons.Zip(indices))
            if (index != -1) wait.For(icon, design.GameInfoPopupIcons[index]);
    }
}
