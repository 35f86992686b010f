/*
 * Lays out the premium calendar's popup: a timer, a column of seven day cells, the purchase button
 * and a layer that blocks touches. CreatePanel connects the close button, the purchase and the
 * cells to their handlers in the other half of the class, where SetPanel fills everything in.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Shop;
using Bistro.Game.Ui;

namespace Bistro.Game.LiveOps;

public sealed partial class PanelHandlerPremiumCalendar
{
    private const int DayCount = 7;

    private readonly PopupFrame frame = new() { Position = new(0, 10), Size = new(570, 1120), TitleArch = 14 };
    private readonly Picture background = new() { Anchor = Place.Top, Pivot = Place.Top, Position = new(0, 14), Size = new(542, 1076) };
    private readonly TimeLeft panelHandlerTimer = new(type: TimerType.EndsIn) { Anchor = Place.Top, Position = new(0, 246) };
    /// <summary>
    /// The cells are 109 apart, from 338 for Day1 to 992 for Day7. Names count from 1, indexes from
    /// 0.
    /// </summary>
    private readonly PremiumCalendarCell[] cells =
    [
        .. Enumerable.Range(0, DayCount)
            .Select(i => new PremiumCalendarCell { Name = $"Day{i + 1}", Anchor = Place.Top, Position = new(0, 338 + i * 109) }),
    ];
    private readonly PriceButton purchaseButton = new() { Anchor = Place.Bottom, Position = new(0, -8), Size = new(340, 108) };
    private readonly SceneObject contentBlocker = new() { IsTouchable = true, RelativeSize = Vector2.One, IsActive = false };

    protected override SceneObject CreatePanel()
    {
        (frame.Closed, purchaseButton.Ended) = (HidePanel, ObservePurchaseResponse);
        // Each turn of the loop has its own i, so each handler keeps the index of its own cell.
        foreach (var (i, cell) in cells.Index()) cell.Clicked = () => OnButtonClickedCell(i);
        frame.Content.Children.Add(background, panelHandlerTimer);
        frame.Content.Children.Add(cells);
        // The blocker covers the whole content and comes after the cells and the button, which it
        // has to keep from being touched during the claim animation.
        frame.Content.Children.Add(purchaseButton, contentBlocker);
        return frame;
    }
}
