using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.Slot;

/// <summary>The panel that shows the bet of the coin slot, between the buttons that lower and raise it.</summary>
public sealed class CoinSlotBetInfoPanel : SceneObject
{
    private readonly Panel BetPanelBackground = new() { Size = new(330, 88), Radius = 26, EdgeDepth = 6 };

    public CoinSlotBetInfoPanel() => Children.Add(
        BetPanelBackground, new Picture { Source = "Coin", Size = new(52), Position = new(-108, -2) }, Caption, BetText,
        BetButtonMinus, BetButtonPlus);

    public Text Caption { get; } = new() { Position = new(20, -25), Size = new(200, 26), FontSize = 20, MaxLines = 1 };
    public Text BetText { get; } = new() { Name = "BetAmount", Size = new(200, 48), FontSize = 38, MaxLines = 1 };
    public PushButton BetButtonMinus { get; } = NewButton("BetMinus", "−");
    public PushButton BetButtonPlus { get; } = NewButton("BetPlus", "+");

    public void ObserveResponseConfig(DesignConfigCoinSlot design)
    {
        (Position, BetPanelBackground.Color) = (design.BetInfoTabBaseLocalPosition, design.BetInfoTab);
        BetText.Position = design.BetTextLocalPosition;
        BetText.Style = design.BetInfoTab.TextStyle;
        Caption.Style = Title.Golden;
        (BetButtonMinus.Position, BetButtonMinus.Color) = (design.BetButtonMinusLocalPosition, design.BetIconMinus);
        (BetButtonPlus.Position, BetButtonPlus.Color) = (design.BetButtonPlusLocalPosition, design.BetIconPlus);
    }

    private static PushButton NewButton(string name, string sign) =>
        new() { Name = name, Text = sign, FontSize = 60, Size = new Vector2(84, 92), ClickSound = "" };
}
