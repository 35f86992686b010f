using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.Slot;

/// <summary>
/// The wild game's button. Holding it plays the free spins that are left, and leaves the main machine's automatic spins as they are.
/// </summary>
public sealed class PlayButtonWild : AutoSpinButtonController
{
    protected override bool CanPayBet => true;

    /// <summary>All that locks the main machine during a wild game is the wild game.</summary>
    protected override bool IsSpinLocked => false;

    /// <summary>Grey while there is no spin to be had.</summary>
    protected override SurfaceColor BodyColor => IsSpinButtonActive ? base.BodyColor : ButtonColor.Grey;

    public void TogglePlayable(bool isPlayable)
    {
        IsSpinButtonActive = isPlayable;
        TurnOffAutoSpin();
        UpdateSpinButtonColor();
    }

    protected override void Layout()
    {
        IsAutoSpinEnabled = Game.Assets.Get<BoolVariable>("IsAutoSpinEnabledWild");
        IsSlotSpinning = Game.Assets.Get<BoolVariable>("IsWildSlotSpinning");
        AutoSpinEnabled = Game.Assets.Get<GameEvent>("WildAutoSpinEnabled");
        AutoSpinDisabled = Game.Assets.Get<GameEvent>("WildAutoSpinDisabled");
        base.Layout();
    }
}
