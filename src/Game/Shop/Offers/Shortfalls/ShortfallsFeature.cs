using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.Wire;
using static Bistro.Game.Shop.StoreProductLabel;

namespace Bistro.Game.Shop;

/// <summary>The offers that appear at the moment when the player lacks something.</summary>
public sealed class ShortfallsFeature : Feature
{
    public Shortfalls Shortfalls = null!;
    public DesignConfigHolder DesignConfigHolderOutOfOffer = null!;
    public PopupOpener PopupOpener = null!;
    public StringVariable ID_OfferMini_Food = null!, ID_OfferMini_Experience = null!;

    [Hears("OutOfChefFood")]
    public void ShowMiniFoodPanel() => PopupOpener.Open(ID_OfferMini_Food);

    [Hears("OutOfChefExp")]
    public void ShowMiniExpPanel() => PopupOpener.Open(ID_OfferMini_Experience);

    protected override void Declare()
    {
        DeclarePacks();
        DeclareLooks();
        DeclarePackPopups();
        DeclareMiniOffers();
        TokenOffer("ID_Offer_OutOfWheelTokens", OfferNames.WheelToken, OutOfPlantToken, Look(ButtonColor.Purple, "wheel_token"));
        TokenOffer("ID_Offer_OutOfTrailItem", OfferNames.TrailItem, OutOfTrail, Look(OfferLook.Mint, "trail_item"));
        TokenOffer("ID_Offer_OutOfTempleTrailItem", OfferNames.TrailItemBig, OutOfTrail, Look(PanelColor.Orange, "trail_item"));
        SkipAfterPurchase(Popup<PanelHandlerOutOfOffer>("ID_Popup_OutOfOffer", "out_of_offer"));
    }

    private static OfferLook Look(SurfaceColor color, string reward) => Heap(color, RewardPictures.Of(reward));

    private static OfferLook Heap(SurfaceColor color, string picture) => new(color, picture) { HasHeaps = false };

    private void DeclarePacks()
    {
        (string Placement, StoreProductLabel Label, int Count)[] lists =
        [
            (OfferNames.Coin, OutOfMetaCoin, 4), (OfferNames.Diamond, OutOfDiamond, 3),
            (OfferNames.Energy, OutOfEnergy, 1), (OfferNames.EnergyPack, OutOfEnergy, 1),
            (OfferNames.ShellCoin, OutOfShellGameCoin, 3), (OfferNames.ShellCoinV2, OutOfShellGameCoin, 3),
            (OfferNames.EagleCoin, OutOfEagleGameCoin, 3), (OfferNames.EagleDiamond, OutOfEagleGameDiamond, 3),
            (OfferNames.ArcadeToken, OutOfPlantToken, 1), (OfferNames.Trident, OutOfTrident, 1), (OfferNames.EgyptKey, OutOfTrident, 1),
        ];
        foreach (var (placement, label, count) in lists) Shortfalls.Packs[placement] = Products(placement, label, count);
    }

    private void DeclareLooks()
    {
        Add("coin", Heap(ButtonColor.Purple, "shop/ShopCoin5"));
        Add("energy", Heap(ButtonColor.Blue, "shop/ShopEnergy4"));
        Add("diamond", Heap(PanelColor.Plum, "shop/ShopDiamond3"));
        Add("arcade_token", Look(OfferLook.Berry, "arcade_token"));
        Add("trident", Look(OfferLook.Mint, "trident"));
        Add("egypt_key", Look(PanelColor.Orange, "egypt_key"));

        void Add(string reward, OfferLook look) =>
            DesignConfigHolderOutOfOffer.DesignConfigs[reward] =
                new DesignConfigOutOfOffer { Look = look, IsTimerEnabled = reward == "energy" };
    }

    private void DeclarePackPopups()
    {
        Pack<PanelHandlerOfferMetaPack>("OutOfCoin", () => Shortfalls.Coin);
        Pack<PanelHandlerOfferMetaPack>("CoinSlotOutOfCoin", () => Shortfalls.CoinSlot);
        Pack<PanelHandlerOfferMetaPack>("OutOfEnergy", () => Shortfalls.Energy);
        Pack<PanelHandlerOfferMetaPack>("OutOfDiamond", () => Shortfalls.Diamond);
        Pack<PanelHandlerOfferMetaPack>("OutOfEagleGame", () => Shortfalls.EagleGame);
        Pack<PanelHandlerOfferMetaPack>("OutOfShellGame", () => Shortfalls.ShellGame);
        Pack<PanelHandlerOfferMetaPack>("OutOfArcade", () => Shortfalls.Arcade);
        Pack<PanelHandlerOfferMetaPack>("OutOfPearlGame", () => Shortfalls.PearlGame);
        Pack<PanelHandlerOfferMetaPack>("OutOfTreasureTomb", () => Shortfalls.TreasureTomb);
        Pack<PanelHandlerOfferShellGamePack>("ShellGamePack", () => Shortfalls.ShellGame);
        Pack<PanelHandlerOfferShellGamePack>("EagleGamePack", () => Shortfalls.EagleGame);
        Pack<PanelHandlerOfferOutOfEnergyPack>("OutOfEnergyPack", () => Shortfalls.EnergyPack).DesignConfigPanel =
            new DesignConfigOutOfOffer { Look = Heap(PanelColor.Orange, "shop/ShopEnergy6"), IsTimerEnabled = true };
    }

    private PanelProperties Pack<T>(string name, Func<Shortfall> shortfall) where T : PanelHandlerShortfall, new()
    {
        var popup = Popup<T>($"ID_Popup_{name}", OfferNames.PopupOf(name));
        Shortfalls.ByPopup[popup.ID] = shortfall;
        SkipAfterPurchase(popup);
        return popup;
    }

    private void DeclareMiniOffers()
    {
        Mini("Coin", OfferNames.MiniCoin, OutOfCoin, "coin", title: 0, ButtonColor.Purple, "shop/ShopCoin");
        Mini("Energy", OfferNames.MiniEnergy, OutOfEnergy, "energy", title: 1, ButtonColor.Blue, "shop/ShopEnergy");
        Mini("TrailItem", OfferNames.MiniTrailItem, OutOfTrail, "trail_item", title: 2, OfferLook.Mint);
        Mini("Food", OfferNames.MiniFood, OutOfChefFood, "chef_food", title: 1, PanelColor.Orange);
        Mini("Experience", OfferNames.MiniExperience, OutOfChefExp, "chef_exp", title: 1, OfferLook.Berry);
    }

    private void Mini(
        string name, string placement, StoreProductLabel label, string reward, int title, SurfaceColor color, string? heaps = null)
    {
        var design = Offer<PanelHandlerOfferGenericMini, DesignConfigOfferMini>($"ID_OfferMini_{name}", placement, label, count: 3);
        (design.Reward, design.TitleIndex, design.Look) = (reward, title, Heap(color, Picture(5)));
        design.Sprites = [Picture(1), Picture(2), Picture(3)];
        if (heaps == null) design.SpriteScales = [0.6f, 0.8f, 1];

        string Picture(int size) => heaps == null ? RewardPictures.Of(reward) : heaps + size;
    }

    private void TokenOffer(string variableName, string placement, StoreProductLabel label, OfferLook look)
    {
        var design = Offer<PanelHandlerOfferGeneric, DesignConfigOffers>(variableName, placement, label);
        (design.Look, design.IsTimerEnabled) = (look, false);
    }
}
