using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.Framework;

/// <summary>
/// Remembers a tap on a button that leads somewhere, if it comes while something else is still shown, such as a flying star. The button
/// beats like a heart until that has ended, and then acts, unless the player presses another one before, or a lesson begins.
/// </summary>
public sealed class AwaitedTap : Asset
{
    public LockStateController LockStateController = null!;
    public VisiblePanels VisiblePanels = null!;
    public StateVariableHolder CurrentGameState = null!;
    public BoolVariable IsAutoSpinEnabled = null!, IsChestOpeningActive = null!;
    public GameEvent TurnOffAutoSpin = null!;

    private Routine? wait;
    private Tween? beat;

    /// <summary>Whether a tapped button still has to act, or the page that it leads to is just coming.</summary>
    public bool IsOn => wait is { IsRunning: true };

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
        if (!IsAutoSpinEnabled.Value)
        {
            wait?.Stop();
            beat?.Complete();
            wait = button.StartRoutine(Await(Game.Input.Pointer.WentUp ? Game.Input.Pointer.FirstMet : null, act));
        }
        TurnOffAutoSpin.Raise();
    }

    private IEnumerator<Wait> Await(SceneObject? tapped, Action act)
    {
        var (state, place) = (CurrentGameState.Value, Game.Input.Pointer.Start);
        do
        {
            if (beat is not { IsEnded: false }) beat = tapped?.ScaleTo(0.82f, 0.3f).Ease(Ease.InOutQuad).Loop(2, LoopKind.Yoyo);
            yield return Wait.Frame;
            if (HasPressedOther(tapped) || CurrentGameState.Value != state || LockStateController.IsTutorialActive.Value) yield break;
        }
        while (IsShowOn);
        act();
        while (LockStateController.IsPageTurning()) yield return Wait.Frame;
        Game.Input.IgnoreLatePress(place);
    }

    /// <summary>
    /// Whether the player has just pressed another button or a key. What he does in a popup or with a chest doesn't count, nor what doesn't
    /// answer now.
    /// </summary>
    private bool HasPressedOther(SceneObject? tapped)
    {
        var (input, met) = (Game.Input, Game.Input.Pointer.FirstMet);
        if (!input.HasActed || VisiblePanels.Top != null || IsChestOpeningActive.Value) return false;
        // The ground of a mini-game takes every press that hits nothing else.
        bool isInVain = met == tapped || met is null or ClickableObject { ObeysScreenChangeLock: true } || met.Get<MiniGameScene>() != null;
        return !(input.Pointer.WentDown && isInVain);
    }
}
