using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.Shop;

/// <summary>The Lucky Spin: a wheel that takes the shop's place after some purchases.</summary>
public sealed class LuckySpinFeature : Feature
{
    public LuckySpinConfig LuckySpinConfig = null!;
    public PopupOpener PopupOpener = null!;
    public StringVariable ID_Popup_LuckySpin = null!;
    public IDToInstantiatorDictionary IDToInstantiatorDictionary = null!;
    public PurchaseDetails PurchaseDetails = null!;
    public PendingRewards PlayerPendingRewards = null!;

    [Hears("ShopClosed")]
    public void CheckOpening()
    {
        LuckySpinConfig.IsAvailable = LuckySpinConfig.IsOnSale;
        if (LuckySpinConfig.IsAvailable) PopupOpener.Open(ID_Popup_LuckySpin);
    }

    /// <summary>
    /// Turns the Lucky Spin's wheel after the player has paid for it. If the money came so late that the wheel was closed, this opens it
    /// again. If the player has already got the prize, nothing happens.
    /// </summary>
    [Hears("ResponseLuckySpinPurchase")]
    public void ShowSpin()
    {
        var popup = IDToInstantiatorDictionary.Get<PanelHandlerLuckySpin>();
        if (popup.IsVisible) popup.PlaySpinAnimation();
        else if (PlayerPendingRewards.Has(Trigger.IAP))
        {
            PurchaseDetails.IsLate = false;
            popup.ShowPaidSpin();
        }
    }

    protected override void Declare()
    {
        Popup<PanelHandlerLuckySpin>(nameof(ID_Popup_LuckySpin), "lucky_spin").Config = LuckySpinConfig;
        Product("LuckySpin", StoreProductLabel.OfferSpecial).ShowsSuccessItself = true;
    }
}
