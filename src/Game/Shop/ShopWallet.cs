using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.Shop;

/// <summary>The shop's own counters. The shop covers the top bar, so while it is open, rewards fly to these counters.</summary>
public sealed class ShopWallet : Component
{
    public FeatureUnlockController FeatureUnlockController = null!;
    public LongVariable PlayerCoin = null!;
    public IntVariable PlayerEnergy = null!, PlayerDiamond = null!;
    public TopBarLocator TopBarLocator = null!;
    public GameObjectLocator CoinTarget = null!, EnergyTarget = null!, DiamondTarget = null!;

    private readonly Counter coins = new() { Name = "ShopCoins", Icon = "Coin", Size = new(230, 54) };
    private readonly Counter energy = new() { Name = "ShopEnergy", Icon = "Energy", Size = new(150, 54) };
    private readonly Counter diamonds = new() { Name = "ShopDiamonds", Icon = "Diamond", Size = new(124, 54) };

    public void Open()
    {
        ShowDiamondsIfAny();
        coins.Show(PlayerCoin.Value);
        energy.Show(PlayerEnergy.Value);
        diamonds.Show(PlayerDiamond.Value);
        CoinTarget.TakeOver(coins.IconObject);
        EnergyTarget.TakeOver(energy.IconObject);
        DiamondTarget.TakeOver(diamonds.IconObject);
    }

    public void Close()
    {
        CoinTarget.GiveBack(coins.IconObject);
        EnergyTarget.GiveBack(energy.IconObject);
        DiamondTarget.GiveBack(diamonds.IconObject);
    }

    /// <summary>Counts what comes from others or with time. Rewards are counted when they have flown here.</summary>
    [Hears("ResponsePlayerState"), Hears("ResponsePlayerStateAfterPushNotificationReceived"), Hears("UpdateEnergyBar")]
    public void UpdateAtRest()
    {
        ShowDiamondsIfAny();
        if (TopBarLocator.ObjectHeld is not { IsResultBeingShown: true }) UpdateVar();
    }

    [Hears("AnimationEndPendingRewardParticles"), Hears("RewardBatchEnded")]
    [Hears("ResponseIAPCoinShopPurchase"), Hears("ResponsePendingMerchantPurchase")]
    [Hears("SpecialTriggerCoinParticle"), Hears("SpecialTriggerEnergyParticle")]
    public void UpdateVar()
    {
        ShowDiamondsIfAny();
        coins.CountTo(PlayerCoin.Value);
        energy.CountTo(PlayerEnergy.Value);
        diamonds.CountTo(PlayerDiamond.Value);
    }

    /// <summary>Shows the counter of diamonds if they are in use, or if the player has got some from a pack.</summary>
    private void ShowDiamondsIfAny() => diamonds.IsActive = FeatureUnlockController.IsDiamondEnabled() || PlayerDiamond.Value > 0;

    protected override void Layout()
    {
        (Object.Anchor, Object.Pivot, Object.Position, Object.Size) = (Place.TopLeft, Place.Left, new(20, 52), new(532, 54));
        Object.Children.Add(new Row { Size = Object.Size, Align = Place.Left, Spacing = 14, Children = { coins, energy, diamonds } });
    }
}
