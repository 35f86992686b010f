using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.LiveOps;
using Bistro.Game.Localization;
using Bistro.Game.Platform;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.Shop;

/// <summary>
/// The shop: a slider of packs, and below it rows of energy, coins, things for chefs, and chests. It shows the server's catalogue, and is
/// filled again whenever that changes. From a tap on an offer until its purchase is over, nothing else can be tapped.
/// </summary>
public sealed partial class PanelHandlerShop : PanelHandler
{
    private const float SpaceAboveSections = 44, ChestScrollDelay = 0.2f, SecondsToSeeGoods = 0.8f;

    public LocalizationManager LocalizationManager = null!;
    public FeatureUnlockController FeatureUnlockController = null!;
    public ShopSections ShopSections = null!;
    public CurrencyStoreProducts CurrencyStoreProducts = null!;
    public StoreManager StoreManager = null!;
    public CouponConfig CouponConfig = null!;
    public LuckySpinConfig LuckySpinConfig = null!;
    public EnergyGrindConfig CoinShopPlacementConfig = null!;
    public BoosterConfig BoosterConfigCardsBoom = null!;
    public DesignConfigShop DesignConfigShopDefault = null!;
    public DesignConfigCoupon DesignConfigCouponDefault = null!;
    public PendingRewardsStateMachine PendingRewardsStateMachine = null!;
    public PopupOpener PopupOpener = null!;
    public StringVariable ID_Popup_ChestSelection = null!;
    public IntVariable ClickedChestId = null!;
    public BoolVariable IsAnyAnimationPlaying = null!, IsUIClickBlocked = null!, ShouldTriggerPriorityPopupQueueOnShopClose = null!;
    public BoolVariable IsServedByShop = null!;
    public GameEvent ShopClosed = null!, PopupArtworkLoadCompleted = null!;

    /// <summary>Whether the shop is hidden while chests are opened. It comes back after them.</summary>
    private bool isAside;

    private bool isStale, isPurchaseHasLuckySpin, isLuckySpinDue, isAskedForCoins;
    private Routine? leaving;

    /// <summary>Whether things for chefs are sold. They aren't if all of the player's chefs are at the highest level.</summary>
    private bool HasChefRows => ShopSections.Chef.Exists(static offer => offer.IsAvailable);

    private IEnumerable<PlayerProduct> OffersOnShow => ShopSections.SpecialPacks.Concat(ShopSections.Energy).Concat(ShopSections.Coin)
        .Concat(ShopSections.Chef).Concat(FeatureUnlockController.IsDiamondEnabled() ? ShopSections.Diamond : [])
        .Where(offer => offer.GetAvailability());

    public override void ShowPanel() => ShowWhenReady(wait => wait.ForPrices(OffersOnShow), () =>
    {
        isLuckySpinDue = IsServedByShop.Value = false;
        CloseContentBlocker();
        SetShopPrices();
        sectionScroll.ScrollTo(isAskedForCoins ? StartOf(coins) : 0, 0);
        isAskedForCoins = false;
        wallet.Open();
        PopupArtworkLoadCompleted.Raise();
        // No tap counts while the shop slides in.
        LockStateController.Lock(this, LockTypes.Ad);
    });

    /// <summary>Closes the shop for the player. The popups that wait for this may then open, unless the Lucky Spin follows.</summary>
    public override void HidePanel()
    {
        if (CurrentPanelStatus == PanelStatus.Visible)
        {
            if (IsUIClickBlocked.Value) return;
            ShouldTriggerPriorityPopupQueueOnShopClose.Value = !LuckySpinConfig.IsOnSale;
        }
        base.HidePanel();
    }

    /// <summary>Closes the shop because something else takes its place.</summary>
    [Hears("MiniGameSplashDisplayed")]
    public void HideShopPopup() => base.HidePanel();

    /// <summary>Lets the shop be filled again at the end of the frame. So it is filled only once if several events come together.</summary>
    [Hears("ResponseConfigShopPrices"), Hears("ResponseCouponConfig"), Hears("ResponseAdConfig")]
    [Hears("FreePackChanged"), Hears("ResponseConfigBoosters")]
    public void SetShop() => isStale = IsVisible;

    public void SetShopPrices()
    {
        var design = DesignConfigShopDefault.GetCurrentDesignConfig();
        background.Source = design.Background;
        background.TileSize = new(design.BackgroundTileSize);
        awning.Source = design.Banner;
        slider.Fill(design);
        SetCoupon();
        SetRows(energy, ShopSections.Energy, "energy");
        SetRows(coins, ShopSections.Coin, "coin");
        if (diamonds.IsActive = FeatureUnlockController.IsDiamondEnabled()) SetRows(diamonds, ShopSections.Diamond, "diamond");
        if (chefs.IsActive = FeatureUnlockController.IsCollectibleSkinsEnabled() && HasChefRows) SetChefRows();
        if (chests.IsActive = FeatureUnlockController.IsCollectibleCardsEnabled()) SetChestRows();
    }

    /// <summary>Ends a purchase. If a Lucky Spin follows, the shop stays blocked until the goods have arrived in the counters.</summary>
    [Hears("OnClosedPurchaseResultInfo")]
    public void ReceivedPurchaseResultInfoPopupClosed() => panelContentBlocker.IsActive = isLuckySpinDue =
        IsVisible && isPurchaseHasLuckySpin && StoreManager.PurchaseDetails.IsValidationSuccess && LuckySpinConfig.IsOnSale;

    [Hears("RewardBatchEnded")]
    public void ObserveRewardsShown()
    {
        if (!isLuckySpinDue || !PendingRewardsStateMachine.IsIdle || leaving is { IsRunning: true }) return;
        leaving = Invoke(() =>
        {
            isLuckySpinDue = false;
            HideShopPopup();
        }, SecondsToSeeGoods);
    }

    [Hears("ResponseIAPCoinShopPurchase"), Hears("ResetShopPanelAfterChestPurchase"), Hears("FreePackChanged")]
    [Hears("AcceptedRewardAd"), Hears("RewardedAdInterrupted"), Hears("RejectedRewardAd")]
    public void CloseContentBlocker() => panelContentBlocker.IsActive = isLuckySpinDue;

    [Hears("PurchaseSucceeded"), Hears("ResponseFreePackClaim"), Hears("AcceptedRewardAd")]
    public void ObserveGoods() => IsServedByShop.Value = true;

    /// <summary>Hides the shop while a chest is opened, because this happens behind the popups.</summary>
    [Hears("ChestOpeningPhaseStart")]
    public void ShiftUpwards()
    {
        if (CurrentPanelStatus != PanelStatus.Visible) return;
        isAside = true;
        wallet.Close();
        ToggleBackButtonClickability(false);
        MoveAside();
    }

    [Hears("ChestOpeningPhaseEnded")]
    public void ShiftDownwards()
    {
        bool wasAside = isAside;
        isAside = false;
        if (!wasAside || CurrentPanelStatus != PanelStatus.Visible) return;
        AllOpeningAnimations();
        ToggleBackButtonClickability(true);
        wallet.Open();
        isStale = true;
    }

    public void ResetContentPositionToTop() => sectionScroll.ScrollTo(0, 0);

    /// <summary>Scrolls to the coins. If the shop still waits for its prices, it does so when it opens.</summary>
    [Hears("ResetShopContentPositionToCoins")]
    public void ResetContentPositionToCoins()
    {
        isAskedForCoins = IsOpening;
        if (IsVisible) sectionScroll.ScrollTo(StartOf(coins), 0);
    }

    [Hears("ResetShopContentPositionToChests")]
    public void ResetContentPositionToChests() => Invoke(() => sectionScroll.ScrollTo(sectionScroll.MaxOffset, 0), ChestScrollDelay);

    public void ReleaseAnimationLock() => LockStateController.Unlock(this, LockTypes.Ad);

    protected override void Awake() => PanelPostOpenEvent = ReleaseAnimationLock;

    protected override void LateUpdate()
    {
        if (!isStale) return;
        isStale = false;
        StoreManager.GetStoreProductsDetails(OffersOnShow, SetShopPrices, failureCallback: SetShopPrices);
    }

    protected override void OnPanelPostClose()
    {
        wallet.Close();
        ShopClosed.Raise();
    }

    private static float StartOf(ShopSection section) => section.Position.Y - section.Pivot.Y * section.Size.Y - SpaceAboveSections;

    private bool MayStart() => !IsAnyAnimationPlaying.Value && !IsUIClickBlocked.Value;

    private void Block(bool mayBringLuckySpin) => (panelContentBlocker.IsActive, isPurchaseHasLuckySpin) = (true, mayBringLuckySpin);

    private void SetCoupon()
    {
        string percent = $"{CouponConfig.Percent}", once = $"\n<size=75%>{LocalizationManager.PopupShopCouponBannerOnce()}</size>";
        var design = CouponConfig.IsAvailable ? DesignConfigCouponDefault.GetCurrentDesignConfig() : null;
        energy.SetCoupon(design, LocalizationManager.PopupShopCouponBannerSpin(percent) + once, CouponConfig.CountdownData);
        coins.SetCoupon(design, LocalizationManager.PopupShopCouponBannerCoin(percent) + once, CouponConfig.CountdownData);
        diamonds.SetCoupon(design, LocalizationManager.PopupShopCouponBannerDiamond(percent) + once, CouponConfig.CountdownData);
    }

    private void SetRows(ShopSection section, List<PlayerProduct> offers, string goods)
    {
        foreach (var (row, offer) in section.RowsFor(offers, static offer => offer.IsAvailable))
        {
            long amount = offer.Rewards.GetRewardAmount(goods);
            row.UseKMB = goods == "coin";
            row.SetProduct(
                offer, amount, offer.FirstPurchaseRewards.GetRewardAmount(goods), MayStart, () => Block(mayBringLuckySpin: true));
            row.SetDiscount(offer.CouponRewards, CouponConfig.IsAvailable, CouponConfig.Percent, amount);
        }
    }

    private void SetChefRows()
    {
        foreach (var (row, offer) in chefs.RowsFor(ShopSections.Chef, static offer => offer.IsAvailable))
        {
            int food = offer.Rewards.GetChefFoodReward();
            row.SetProduct(offer, food, offer.FirstPurchaseRewards.GetChefFoodReward(), MayStart, () => Block(mayBringLuckySpin: false));
            row.SetChefProductAmounts(food, offer.Rewards.GetChefExpReward());
        }
    }

    /// <summary>Fills the rows of chests. The first chest costs a video, as long as the server offers that.</summary>
    private void SetChestRows()
    {
        var articles = CurrencyStoreProducts.CoinProducts.Values.Index().Where(article => article.Item.Rewards != null).ToList();
        foreach (var (row, (index, article)) in chests.RowsFor(articles, static _ => true))
        {
            row.SetChestProduct(article, BoosterConfigCardsBoom.IsAvailable, () => OpenPanelChestSelection(index));
            if (index == articles[0].Index && CoinShopPlacementConfig.IsAvailable)
                row.SetVideo(AdPlacements.CoinShop, MayStart, () => Block(mayBringLuckySpin: false));
        }
    }

    private void OpenPanelChestSelection(int chest)
    {
        if (!MayStart()) return;
        Block(mayBringLuckySpin: false);
        ClickedChestId.Value = chest;
        PopupOpener.Open(ID_Popup_ChestSelection);
    }
}
