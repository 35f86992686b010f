using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.MiniGames;
using Bistro.Game.Ui;

namespace Bistro.Game.Shop;

/// <summary>Everything between a price and the goods, for all features that sell something.</summary>
public sealed class PurchasesFeature : Feature
{
    public StoreManager StoreManager = null!;
    public ShopConfigReader ShopConfigReader = null!;
    public IntVariable PlayerTotalPurchaseCount = null!;

    protected override void Declare()
    {
        Popup<PanelHandlerPurchaseResultInfo>("ID_Popup_PurchaseResultInfo", "purchase_result_info");
        InMainScene<PurchaseOutcomes>();
        InMainScene<WebIAPManager>();
        InMainScene<WebShopConfigManager>();
        OnInit(InitStep.IapProducts, init => ShopConfigReader.CheckAndParseShopConfig(init.Config.IapProducts));
        OnInit(InitStep.PurchaseCounts, init => PlayerTotalPurchaseCount.Value = init.Player.PlayerPurchaseCounts?.TotalCount ?? 0);

        // The replies to purchases also change these two.
        Product(PiggyBankConfig.Placement, StoreProductLabel.OfferPiggyBank);
        Product(DailySpinData.GoldWheelPlacement, StoreProductLabel.MiniGameDailySpin).ShowsSuccessItself = true;
    }
}

public static class PriceWaits
{
    /// <summary>Makes a popup wait until these offers have prices to show. If the store can't tell them, the popup doesn't open.</summary>
    public static void ForPrices(this PopupWait wait, params IEnumerable<PlayerProduct> offers) =>
        wait.Game.Assets.Get<StoreManager>().GetStoreProductsDetails(offers, wait.Callback(), wait.GiveUp);
}
