using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.Framework;

/// <summary>
/// Remembers a tap on a button that opens something, if it comes while something else is still shown, such as a flying star. The button
/// then acts when that has ended, unless a popup opens or the player does anything else before.
/// </summary>
public sealed class AwaitedTap : Asset
{
    public LockStateController LockStateController = null!;
    public VisiblePanels VisiblePanels = null!;
    public StateVariableHolder CurrentGameState = null!;
    public BoolVariable IsAutoSpinEnabled = null!;
    public GameEvent TurnOffAutoSpin = null!;

    private bool IsShowOn => LockStateController.IsScreenChangeLocked.Value || LockStateController.IsPageTurning();

    /// <summary>Whether the button may act at once. If not, "act" is called as soon as the button may.</summary>
    public bool IsDue(Component button, Action act)
    {
        if (!LockStateController.IsOnButtonClickLocked()) return true;
        Follow(button, act);
        return false;
    }

    /// <summary>
    /// Ends automatic spins, and calls "act" as soon as the screen is free. If it was the main slot machine that spun, "act" isn't called.
    /// </summary>
    public void Follow(Component button, Action act)
    {
        if (!IsAutoSpinEnabled.Value) button.StartRoutine(Await(act));
        TurnOffAutoSpin.Raise();
    }

    private IEnumerator<Wait> Await(Action act)
    {
        var place = CurrentGameState.Value;
        do
        {
            yield return Wait.Frame;
            if (Game.Input.HasActed || VisiblePanels.Top != null || CurrentGameState.Value != place) yield break;
        }
        while (IsShowOn);
        act();
    }
}
