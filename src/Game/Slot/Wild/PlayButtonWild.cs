using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.Slot;

/// <summary>
/// The spin button of the wild game. Holding it plays all free spins that are left. The main slot machine's automatic spins aren't changed.
/// </summary>
public sealed class PlayButtonWild : AutoSpinButtonController
{
    protected override bool CanPayBet => true;

    /// <summary>Always false, as the lock of the main slot machine isn't meant for the button of the wild game.</summary>
    protected override bool IsSpinLocked => false;

    /// <summary>The colour of the wild game's spin button: grey if the player can't spin now.</summary>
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
