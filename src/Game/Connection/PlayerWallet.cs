using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.Connection;

/// The player's fourteen balances.
public sealed class PlayerWallet : Asset
{
    public LongVariable PlayerCoin = null!;
    public IntVariable PlayerStar = null!, PlayerEnergy = null!, PlayerShield = null!, PlayerCrown = null!, PlayerArcadeToken = null!;
    public IntVariable PlayerTrailItem = null!, PlayerDiamond = null!, PlayerChefFood = null!, PlayerChefExp = null!;
    public IntVariable PlayerTrident = null!, PlayerWheelToken = null!, PlayerEgyptKey = null!, PlayerMerchantToken = null!;

    /// The first balances of a session are no change: nothing counts up to them.
    public void Set(WalletDto wallet, bool isFirst)
    {
        PlayerCoin.Value = wallet.Coin;
        PlayerStar.Value = wallet.Star;
        PlayerEnergy.Value = wallet.Energy;
        PlayerShield.Value = wallet.Shield;
        PlayerCrown.Value = wallet.Crown;
        PlayerArcadeToken.Value = wallet.ArcadeToken;
        PlayerTrailItem.Value = wallet.TrailItem;
        PlayerDiamond.Value = wallet.Diamond;
        PlayerChefFood.Value = wallet.ChefFood;
        PlayerChefExp.Value = wallet.ChefExp;
        PlayerTrident.Value = wallet.Trident;
        PlayerWheelToken.Value = wallet.WheelToken;
        PlayerEgyptKey.Value = wallet.EgyptKey;
        PlayerMerchantToken.Value = wallet.MerchantToken;
        if (!isFirst) return;
        PlayerCoin.PreviousValue = wallet.Coin;
        foreach (var variable in new[] { PlayerStar, PlayerEnergy, PlayerShield }) variable.PreviousValue = variable.Value;
    }
}
