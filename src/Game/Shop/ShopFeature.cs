using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Platform;
using Bistro.Game.Ui;

namespace Bistro.Game.Shop;

/// <summary>The shop with all that stands in it: rows, special packs, the video pack, the free pack and the chests.</summary>
public sealed class ShopFeature : Feature
{
    public ShopConfigReader ShopConfigReader = null!;
    public ShopSections ShopSections = null!;
    public CurrencyStoreProducts CurrencyStoreProducts = null!;
    public DesignConfigShop DesignConfigShopDefault = null!;
    public Config ShopFloatingIconConfig = null!;
    public FreePackConfig FreePackConfig = null!;
    public VideoPackConfig VideoPackConfig = null!;
    public CouponConfig CouponConfig = null!;
    public LockStateController LockStateController = null!;
    public PopupOpener PopupOpener = null!;
    public StringVariable ID_Popup_Shop = null!;
    public GameEvent FreePackCountdownEnded = null!;

    [Hears("OnButtonClickedShop")]
    public void OnButtonClickedShop()
    {
        var locks = LockStateController;
        if (!locks.IsShowRunning() && !locks.IsPageTurning() && !locks.IsAutoSpinEnabled.Value && !locks.IsUIClickBlocked.Value)
            PopupOpener.Open(ID_Popup_Shop);
    }

    protected override void Declare()
    {
        Popup<PanelHandlerShop>(nameof(ID_Popup_Shop), "PanelHandler_Shop");
        Popup<PanelHandlerChestSelection>("ID_Popup_ChestSelection", "chest_selection");
        Popup<PanelHandlerVideoPack>("ID_Popup_VideoPack", "video_pack").Config = VideoPackConfig;
        Menu(MenuButton.Shop, nameof(ID_Popup_Shop)).HasDot = () => FreePackConfig is { IsAvailable: true, IsClaimable: true };
        InMainScene<WebHardCurrencyManager>();
        InMainScene<WebFreePackManager>();
        OnInit(InitStep.CoinShop, init => ShopConfigReader.ParseCoinShopConfig(init.Config.CoinShop));
        OnInit(InitStep.DailyFreeOffer, init => ShopConfigReader.ParseFreePackConfig(init.Config.DailyFreeOffer));
        FreePackConfig.CountdownData.CountdownEndEvents.Add(FreePackCountdownEnded);
        DesignConfigShopDefault.SeasonalDesignConfigs["Winter"] = new()
        {
            Background = "shop/WallWinter", Banner = "shop/AwningWinter", Trim = "snow",
        };
        DeclareProducts();
        DeclareIcons();
    }

    private void DeclareProducts()
    {
        Fill(ShopSections.Energy, StoreProductLabel.ShopEnergy, count: 6);
        Fill(ShopSections.Coin, StoreProductLabel.ShopCoin, count: 6);
        Fill(ShopSections.Diamond, StoreProductLabel.ShopDiamond, count: 3);
        Fill(ShopSections.Chef, StoreProductLabel.ShopChefBundle, count: 3);
        Fill(ShopSections.SpecialPacks, StoreProductLabel.ShopSlider, count: 3);
        foreach (var chest in DesignConfigChestSelection.All)
            CurrencyStoreProducts.CoinProducts[chest.Name] = Assets.Get<CurrencyStoreProduct>(chest.Name);

        void Fill(List<PlayerProduct> section, StoreProductLabel label, int count) =>
            section.AddRange(Enumerable.Range(1, count).Select(number => Product($"{label}{number}", label)));
    }

    private void DeclareIcons()
    {
        InMainScene<ShopIconHandler>();
        (ShopFloatingIconConfig.ConfigId, ShopFloatingIconConfig.FloatingIconOrder) = ("Shop", 10);
        var icon = new DesignConfigFloatingIcon
        {
            SkeletalData = "IconShop", SkeletalSkinName = "Shop",
            SkeletalSkinNameAlternative = () => CouponConfig.IsAvailable ? "ShopTag" : null,
        };
        Icon(nameof(ID_Popup_Shop), ShopFloatingIconConfig, icon);
        Icon(nameof(ID_Popup_Shop), ShopFloatingIconConfig, icon, GamePage.Restaurant);
        Icon("ID_Popup_VideoPack", VideoPackConfig, new() { SpriteBackground = "shop/PackVideo" });
    }
}

/// <summary>The offers of each section of the shop, in the order of their rows. An offer's picture has the offer's name.</summary>
public sealed class ShopSections : Asset
{
    public List<PlayerProduct> Energy { get; } = [];
    public List<PlayerProduct> Coin { get; } = [];
    public List<PlayerProduct> Diamond { get; } = [];
    public List<PlayerProduct> Chef { get; } = [];
    public List<PlayerProduct> SpecialPacks { get; } = [];
}

public sealed class DesignConfigShop : SeasonalDesignConfig<DesignConfigShop>
{
    /// <summary>The tile of the shop's wallpaper. Banner is the awning at the top.</summary>
    public string Background = "shop/Wall", Banner = "shop/Awning";

    public float BackgroundTileSize = 160;

    /// <summary>The slider's cards, for packs that cost money, a video or nothing. Trim is the layer that the season adds.</summary>
    public string SliderBuy = "shop/SliderBuy", SliderWatch = "shop/SliderWatch", SliderFree = "shop/SliderFree", Trim = "plain";
}
