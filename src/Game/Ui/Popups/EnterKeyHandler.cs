using Bistro.Engine;

namespace Bistro.Game.Ui;

/// <summary>
/// Lets the Enter key and the space bar press the green button of the popup on top, such as "OK" or "Claim". They never press a button that
/// costs something, and nothing if there are several green buttons.
/// </summary>
public sealed class EnterKeyHandler : Component
{
    public VisiblePanels VisiblePanels = null!;

    /// <summary>
    /// Presses the green button if Enter or the space bar was pressed. This is done late in the frame, so that a popup that closes at once
    /// still keeps the space bar from the spin button.
    /// </summary>
    protected override void LateUpdate()
    {
        if (!Game.Input.IsPressed(Key.Enter) && !Game.Input.IsPressed(Key.Space)) return;
        // The player can't have seen a popup that is still moving in. He may have pressed the key for the next spin.
        if (VisiblePanels.Top is not { IsVisible: true, IsVisibilityAnimationOngoing: false } top) return;
        if (top.Object.GetAll<SpaceTap>().Any(static words => words.IsWithinReach)) return;
        if (GreenButtonsIn(top.Object).Take(2).ToArray() is [var green]) green.Click();
    }

    private IEnumerable<PushButton> GreenButtonsIn(SceneObject parent)
    {
        if (!parent.IsLive) yield break;
        foreach (var child in parent.Children)
        {
            if (child is PushButton { IsInteractable: true, Costs: false } button && button.Color == ButtonColor.Green
                && Game.Scenes.IsWithinReach(button))
                yield return button;
            foreach (var green in GreenButtonsIn(child)) yield return green;
        }
    }
}
