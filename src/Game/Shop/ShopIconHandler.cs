using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Platform;
using Bistro.Game.Ui;

namespace Bistro.Game.Shop;

/// <summary>
/// The shop's icon: it has a tag while a coupon runs, a dot while something is free, and tells of the bonus of the first purchase.
/// </summary>
public sealed class ShopIconHandler : FloatingIconsUpdateHandler
{
    public LocalizationManager LocalizationManager = null!;
    public ShopSections ShopSections = null!;
    public Config ShopFloatingIconConfig = null!;
    public FreePackConfig FreePackConfig = null!;
    public VideoPackConfig VideoPackConfig = null!;
    public CouponConfig CouponConfig = null!;
    public StringBoolDictionary DisplayedConfigDictionary = null!;
    public StringVariable ID_Popup_Shop = null!;
    public IntVariable PlayerEnergy = null!;
    public GameEvent UpdateFloatingIconNotifications = null!;

    private bool showsTag;

    public override void UpdatePrependFloatingIcons() => ShopFloatingIconConfig.IsAvailable = true;

    [Hears("ResponseCouponConfig")]
    public override void UpdateAppendFloatingIcons()
    {
        if (showsTag == CouponConfig.IsAvailable || IconOf(ID_Popup_Shop) is not { } icon) return;
        showsTag = CouponConfig.IsAvailable;
        icon.SetGraphic();
    }

    public override void SetPrependNotifications() => DisplayedConfigDictionary.Elements[ShopFloatingIconConfig.ConfigId!] =
        FreePackConfig is not { IsAvailable: true, IsClaimable: true } && !VideoPackConfig.IsAvailable;

    public override void KillWidgetAnimations() => IconOf(ID_Popup_Shop)?.ResetWidgetAnimation();

    [Hears("FreePackChanged")]
    public void ObserveFreePackChanged() => UpdateFloatingIconNotifications.Raise();

    [Hears("OutOfEnergy")]
    public void ShowShopWidget()
    {
        if (PlayerEnergy.Value > 0) return;
        if (ShopSections.Energy.Find(offer => offer.FirstPurchaseRewards.ContainedRewards.Count > 0) is not { } first) return;
        if (IconOf(ID_Popup_Shop) is not { } icon) return;
        icon.SetWidgetText(LocalizationManager.PopupShopFiNotification(first.FirstPurchaseRewards.GetEnergyReward().ToKMB()));
        icon.PlayWidgetAnimation();
    }
}
