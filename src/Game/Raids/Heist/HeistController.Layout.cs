/*
 * Builds the heist screen: a dark backdrop, the badge that announces stolen coins, and three cases
 * whose taps lead to HeistRequestAtIndex.
 */
using System.Numerics;
using Bistro.Game.Ui;

namespace Bistro.Game.Raids;

public sealed partial class HeistController
{
    private const int Dimming = 120;

    private readonly Backdrop blackBackground = new() { IsTouchable = false, IsActive = false };
    private readonly Title stolenCoinText = new() { Position = new(0, -8), Size = new(380, 90), FontSize = 64 };
    private readonly Panel stolenCoinHolder = new()
    {
        Name = "StolenCoins", Color = PanelColor.Plum, Position = new(0, -330), Size = new(430, 124), Scale = Vector2.Zero,
        IsActive = false,
    };

    /// <summary>
    /// The position in this array is the case's index everywhere: in the stored open flags, in the
    /// requests and in the places of the kitchen.
    /// </summary>
    public HeistCaseHolder[] HeistCaseHolderScripts { get; } = [new(), new(), new()];

    protected override void Layout()
    {
        Object.RelativeSize = Vector2.One;
        stolenCoinHolder.Children.Add(stolenCoinText);
        Object.Children.Add(blackBackground, stolenCoinHolder);
        // Each pass has its own index variable, so every click handler keeps the number of its own
        // case.
        foreach (var (index, holder) in HeistCaseHolderScripts.Index())
        {
            (holder.ClickableObject.Name, holder.ClickableObject.Clicked) = ($"HeistCase{index}", () => HeistRequestAtIndex(index));
            Object.Children.Add(holder);
        }
    }
}
