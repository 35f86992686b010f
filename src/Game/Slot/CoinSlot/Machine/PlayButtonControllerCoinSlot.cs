using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.Slot;

/// <summary>The spin button of the coin slot. If the player can't pay his bet, it opens an offer of coins.</summary>
public sealed class PlayButtonControllerCoinSlot : AutoSpinButtonController
{
    public CoinSlotPurse CoinSlotPurse = null!;

    protected override bool CanPayBet => CoinSlotPurse.CanPayBet;

    protected override SurfaceColor BodyColor => IsHeldUp ? ButtonColor.Grey : base.BodyColor;

    [Hears("CoinSlotAutoSpinTurnOff"), Hears("TurnOffAutoSpin")]
    public void StopAutoSpin() => TurnOffAutoSpin();

    protected override void Update()
    {
        if (FollowShow(IsSpinLocked && !IsSlotSpinning.Value && !IsAutoSpinEnabled.Value && !IsSpinAwaited)) UpdateSpinButtonColor();
        base.Update();
    }

    protected override void Layout()
    {
        IsAutoSpinEnabled = Game.Assets.Get<BoolVariable>("IsCoinSlotAutoSpinEnabled");
        IsSlotSpinning = Game.Assets.Get<BoolVariable>("IsCoinSlotSpinning");
        IsAutoSpinPausedAndToBeContinued = Game.Assets.Get<BoolVariable>("IsCoinSlotAutoSpinPaused");
        AutoSpinEnabled = Game.Assets.Get<GameEvent>("CoinSlotAutoSpinEnabled");
        AutoSpinDisabled = Game.Assets.Get<GameEvent>("CoinSlotAutoSpinDisabled");
        base.Layout();
    }

    /// <summary>Opens the offer if the player can't pay his bet. Not while a spin is shown, whose win may pay for the next one.</summary>
    protected override bool RefusePress()
    {
        if (CanPayBet || IsSpinLocked) return false;
        CoinSlotPurse.OfferCoins();
        ButtonSemiClickThenReturn();
        return true;
    }
}
