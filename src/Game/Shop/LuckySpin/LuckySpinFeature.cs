using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.Shop;

/// <summary>The wheel that takes the shop's place after some purchases.</summary>
public sealed class LuckySpinFeature : Feature
{
    public LuckySpinConfig LuckySpinConfig = null!;
    public PopupOpener PopupOpener = null!;
    public StringVariable ID_Popup_LuckySpin = null!;
    public IDToInstantiatorDictionary IDToInstantiatorDictionary = null!;

    [Hears("ShopClosed")]
    public void CheckOpening()
    {
        LuckySpinConfig.IsAvailable = LuckySpinConfig.IsOnSale;
        if (LuckySpinConfig.IsAvailable) PopupOpener.Open(ID_Popup_LuckySpin);
    }

    /// <summary>Who pays later has left the wheel by then, and sees it again for the turn that he has bought.</summary>
    [Hears("ResponseLuckySpinPurchase")]
    public void ShowSpin()
    {
        var popup = IDToInstantiatorDictionary.Get<PanelHandlerLuckySpin>();
        if (popup.IsVisible) popup.PlaySpinAnimation();
        else popup.ShowPaidSpin();
    }

    protected override void Declare()
    {
        Popup<PanelHandlerLuckySpin>(nameof(ID_Popup_LuckySpin), "lucky_spin").Config = LuckySpinConfig;
        var product = Product("LuckySpin", StoreProductLabel.OfferSpecial);
        product.ShowsSuccessItself = product.ShowsLateSuccessItself = true;
    }
}
