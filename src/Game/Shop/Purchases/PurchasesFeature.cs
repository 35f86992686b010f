using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.MiniGames;
using Bistro.Game.Ui;

namespace Bistro.Game.Shop;

/// <summary>The way from a price to the goods, for every feature that sells.</summary>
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

        // The purchase routes write to these two.
        Product(PiggyBankConfig.Placement, StoreProductLabel.OfferPiggyBank);
        Product(DailySpinData.GoldWheelPlacement, StoreProductLabel.MiniGameDailySpin).ShowsSuccessItself = true;
    }
}

public static class PriceWaits
{
    /// <summary>Waits until these offers have prices to show, and gives up when the store can't tell them.</summary>
    public static void ForPrices(this PopupWait wait, params IEnumerable<PlayerProduct> offers) =>
        wait.Game.Assets.Get<StoreManager>().GetStoreProductsDetails(offers, wait.Callback(), wait.GiveUp);
}
