namespace Bistro.Game.Shop;

/// <summary>The travelling seller. The rewards open his popup when one of them has brought him.</summary>
public sealed class MerchantFeature : Feature
{
    protected override void Declare() => Popup<PanelHandlerMerchant>("ID_Popup_Merchant", "merchant");
}
