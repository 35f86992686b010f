using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.Shop;

/// <summary>Starts the store, and brings every purchase to its end: first the result popup, then the rewards.</summary>
public sealed class PurchaseOutcomes : Component
{
    public StoreManager StoreManager = null!;
    public PurchaseDetails PurchaseDetails = null!;
    public IDToInstantiatorDictionary IDToInstantiatorDictionary = null!;
    public StringVariable ID_Popup_PurchaseResultInfo = null!;
    public GameEvent PurchaseFinished = null!, IAPPurchaseConfirmation = null!, IAPLadderPurchaseConfirmation = null!;

    [Hears("PurchaseFailed")]
    public void ObservePurchaseFailed()
    {
        PurchaseFinished.Raise();
        ResultPopup().PurchaseFailed();
    }

    /// <summary>Shows how a purchase has ended, and starts its rewards. Those of a late purchase have a queue of their own.</summary>
    [Hears("PurchaseAnswered")]
    public void ObservePurchaseAnswered()
    {
        PurchaseFinished.Raise();
        if (PurchaseDetails is { IsValidationSuccess: true, IsLate: false, PlayerProduct: { } offer })
        {
            if (offer.ShowsSuccessItself) return;
            (offer.StoreProductLabel == StoreProductLabel.OfferLadder ? IAPLadderPurchaseConfirmation : IAPPurchaseConfirmation).Raise();
        }
        ResultPopup().ShowRegardingPanel();
    }

    protected override void Start() => StoreManager.Start(this);

    private PanelHandlerPurchaseResultInfo ResultPopup()
    {
        var popup = IDToInstantiatorDictionary.Get<PanelHandlerPurchaseResultInfo>();
        popup.SetPopupTypeID(ID_Popup_PurchaseResultInfo);
        return popup;
    }
}
