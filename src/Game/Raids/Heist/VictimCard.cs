/*
 * Draws the next victim from shared variables, so several cards can show the same data. Fill
 * updates the whole card when the heist data is refreshed or an owner calls it. The bet multiplier
 * also changes on its own, so its events update just that text.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.Raids;

/// <summary>The card of the next heist's victim: his face, name and coins, and the bet that multiplies them.</summary>
public sealed class VictimCard : Component
{
    /// <summary>
    /// The size of the small card. The large panel reuses the same layout and scales the whole
    /// object.
    /// </summary>
    private static readonly Vector2 UsualSize = new(112, 160);

    public StringVariable NextVictimName = null!, HeistPlayerImage = null!;
    public LongVariable HeistCoinAmount = null!;
    public IntVariable BetMultiplier = null!;

    private readonly Avatar image = new() { Position = new(0, -42), Size = new(66, 68) };
    /// <summary>
    /// Rich text is off, so markup in a player's name appears as plain characters. The coin text
    /// needs it for its sprite.
    /// </summary>
    private readonly Text nameText = new()
    {
        Position = new(0, 16), Size = new(106, 48), FontSize = 20, MaxLines = 2, IsRich = false, Style = ButtonColor.Blue.TextStyle,
    };
    private readonly Title coinText = new() { Position = new(0, 54), Size = new(104, 28), FontSize = 22 };
    private readonly Title betMultiplierText = new()
    {
        Position = new(-46, -73), Size = new(76, 40), FontSize = 34, Style = ButtonColor.Green.TextStyle,
    };
    /// <summary>
    /// The image shown last, kept so that a refresh with the same victim does not load the face
    /// again.
    /// </summary>
    private string previousHeistPlayerImage = "";

    [Hears("HeistDataRefreshFI")]
    public void Fill()
    {
        nameText.Value = NextVictimName.Value;
        coinText.Value = $"<sprite name=\"Coin_04\">{HeistCoinAmount.Value.ToKMB()}";
        // The new value is remembered and handed to the avatar in one step, so the two cannot
        // differ.
        if (previousHeistPlayerImage != HeistPlayerImage.Value) image.Show(previousHeistPlayerImage = HeistPlayerImage.Value);
        // Included here so that a card filled by its owner also shows the current bet, without
        // waiting for a bet event.
        ObserveBetMultiplierClicked();
    }

    [Hears("BetMultiplierClicked"), Hears("SpinPhaseEnd"), Hears("ResponseInitialConfig")]
    public void ObserveBetMultiplierClicked() => betMultiplierText.Value = $"×{BetMultiplier.Value}";

    protected override void Layout()
    {
        Object.Size = UsualSize;
        Object.Children.Add(
            new Panel { Color = ButtonColor.Blue, RelativeSize = Vector2.One, Radius = 24, EdgeDepth = 8 },
            image, nameText, coinText, betMultiplierText);
    }
}
