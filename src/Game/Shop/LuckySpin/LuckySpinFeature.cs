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

    [Hears("ShopClosed")]
    public void CheckOpening()
    {
        LuckySpinConfig.IsAvailable = LuckySpinConfig.IsOnSale;
        if (LuckySpinConfig.IsAvailable) PopupOpener.Open(ID_Popup_LuckySpin);
    }

    protected override void Declare()
    {
        Popup<PanelHandlerLuckySpin>(nameof(ID_Popup_LuckySpin), "lucky_spin").Config = LuckySpinConfig;
        Product("LuckySpin", StoreProductLabel.OfferSpecial).ShowsSuccessItself = true;
    }
}
