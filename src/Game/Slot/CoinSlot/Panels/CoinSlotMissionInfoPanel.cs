using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.Slot;

/// <summary>The panel with the text of the coin slot's mission, its progress bar and its gift box.</summary>
public sealed class CoinSlotMissionInfoPanel : Panel
{
    public CoinSlotMissionInfoPanel()
    {
        Size = new Vector2(590, 124);
        Radius = 28;
        EdgeDepth = 10;
        Children.Add(TextMissionInfo, IconBonus);
    }

    public Text TextMissionInfo { get; } = new() { Name = "MissionInfo", FontSize = 27, MaxLines = 2 };

    /// <summary>The picture of the bonus symbol, shown if the mission counts only coins from the bonus wheel.</summary>
    public Picture IconBonus { get; } = new() { Size = new(50), Position = new(50, -29) };

    public void ObserveResponseConfig(DesignConfigCoinSlot design)
    {
        (Position, Color) = (design.MissionInfoTabBaseLocalPosition, design.MissionInfoTab);
        (TextMissionInfo.Style, IconBonus.Source) = (design.BarMissionTitleMaterial, design.ReelIcon[Wire.CoinSlotRules.BonusSymbol]);
    }

    public void Show(string mission, bool isBonus)
    {
        (TextMissionInfo.Value, IconBonus.IsActive) = (mission, isBonus);
        (isBonus ? new Box(new(-128, -29), new(304, 56)) : new Box(new(-96, -29), new(350, 56))).PutOn(TextMissionInfo);
    }
}
