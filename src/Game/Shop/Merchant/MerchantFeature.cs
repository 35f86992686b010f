using Bistro.Game.Connection;
using Bistro.Game.Rewards;

namespace Bistro.Game.Shop;

/// <summary>The travelling merchant, who sells things for diamonds. His popup opens after a reward that has brought him.</summary>
public sealed class MerchantFeature : Feature
{
    public PendingMerchantRewards PendingMerchantRewards = null!;

    protected override void Declare()
    {
        Popup<PanelHandlerMerchant>("ID_Popup_Merchant", "merchant");
        OnInit(InitStep.Merchant, init =>
        {
            if (init.Player.MerchantOffers is { } offers) PendingMerchantRewards.KeepOnly(offers);
        });
    }
}
