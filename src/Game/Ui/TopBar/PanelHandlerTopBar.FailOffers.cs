using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Ui;

/// <summary>
/// Shows the top bar with the player's coins and diamonds above the offer to continue the shell or eagle game for a price.
/// </summary>
public sealed partial class PanelHandlerTopBar
{
    private const float ShellOfferDelay = 1.5f, EagleOfferDelay = 0.5f;

    public IDVariableHolder ID_Clicked = null!;
    public StringVariable ID_Popup_ShellGameFailOffer = null!, ID_Popup_EagleGameFailOffer = null!;
    public BoolVariable ShellGameIsOfferPaid = null!, EagleGameIsOfferPaid = null!, EagleGameIsOfferInDiamonds = null!;
    public GameEvent OnButtonClickedFailOfferCounter = null!;

    /// <summary>Invisible buttons on the top bar's counters, while a mini-game offers to continue for a price.</summary>
    private readonly FlatButton failOfferCoins = CounterButton(), failOfferDiamonds = CounterButton();

    [Hears("OpenPanel")]
    public void ObserveOpenPanel()
    {
        if (ID_Clicked.Value == ID_Popup_ShellGameFailOffer) Later(ModifyForShellGameFail, ShellOfferDelay);
        else if (ID_Clicked.Value == ID_Popup_EagleGameFailOffer) Later(ModifyForEagleGameFail, EagleOfferDelay);
    }

    public void ModifyForShellGameFail() => ModifyPanelsForMiniGameFail(Parts.Coins);

    public void ModifyForEagleGameFail() => ModifyPanelsForMiniGameFail(EagleGameIsOfferInDiamonds.Value ? Parts.Diamonds : Parts.Coins);

    [Hears("UpdateCoinBarAfterShellGamePayOffer")]
    public void UpdateCoinBarAfterShellGamePayOffer() => LeaveAfterPayment(ShellGameIsOfferPaid);

    [Hears("UpdateCoinBarAfterEagleGamePayOffer")]
    public void UpdateCoinBarAfterEagleGamePayOffer() => LeaveAfterPayment(EagleGameIsOfferPaid);

    private static FlatButton CounterButton() => new() { Name = "FailOfferCounter", RelativeSize = Vector2.One, IsActive = false };

    private void ModifyPanelsForMiniGameFail(Parts currency)
    {
        ShowOnly(currency);
        UpdateCoinWithoutEffect();
        UpdateDiamond();
        plusIconTopBar.IsActive = coinBarShop.IsInteractable = false;
        failOfferCoins.IsActive = failOfferDiamonds.IsActive = true;
        Object.Layer = Layers.Popups + 1;
        ShiftDownwards();
    }

    private void LeaveAfterPayment(BoolVariable isPaid)
    {
        if (!isPaid.Value) return;
        UpdateCoin();
        UpdateDiamond();
        Later(() =>
        {
            ShiftUpwards();
            Later(SetTopBarToDefault, 0.4f);
        }, 1);
    }
}
