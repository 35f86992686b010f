using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.Framework;

/// <summary>
/// For buttons that lead somewhere. One that is tapped while something is still shown, such as a star on its way, leads there when that
/// has ended. Once something opens, or the player does anything else, he no longer expects it.
/// </summary>
public sealed class AwaitedTap : Asset
{
    public LockStateController LockStateController = null!;
    public VisiblePanels VisiblePanels = null!;
    public StateVariableHolder CurrentGameState = null!;
    public BoolVariable IsAutoSpinEnabled = null!;

    private bool IsShowOn => LockStateController.IsScreenChangeLocked.Value || LockStateController.IsPageTurning();

    /// <summary>Whether the button may act at once. If not, it is told to by "act" as soon as it may.</summary>
    public bool IsDue(Component button, Action act)
    {
        if (!LockStateController.IsOnButtonClickLocked()) return true;
        Follow(button, act);
        return false;
    }

    /// <summary>A tap during automatic spins only ends them.</summary>
    public void Follow(Component button, Action act)
    {
        if (!IsAutoSpinEnabled.Value) button.StartRoutine(Await(act));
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
