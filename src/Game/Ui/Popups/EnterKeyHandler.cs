using Bistro.Engine;

namespace Bistro.Game.Ui;

/// <summary>
/// Enter key and space bar press the green button of the popup on top: "OK", "Claim", "Continue". They never press one that costs
/// anything, and among several green ones the player has to choose.
/// </summary>
public sealed class EnterKeyHandler : Component
{
    public VisiblePanels VisiblePanels = null!;

    /// <summary>Late: a popup that goes at once must still cover the spin button when that asks for the space bar.</summary>
    protected override void LateUpdate()
    {
        if (!Game.Input.IsPressed(Key.Enter) && !Game.Input.IsPressed(Key.Space)) return;
        // Who presses for the next spin hasn't seen yet what comes up.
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
