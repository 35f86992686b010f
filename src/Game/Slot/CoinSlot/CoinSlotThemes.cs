using Bistro.Game.Shop;
using Bistro.Game.Ui;

namespace Bistro.Game.Slot;

/// <summary>The three themes of the coin slot: a wizard's wood, a chocolate factory and a temple of money.</summary>
public static class CoinSlotThemes
{
    public const string MagicWood = "MagicWood", ChocolateFactory = "ChocolateFactory", AncientBank = "AncientBank";

    private static readonly SurfaceColor Cocoa = new(new(0xFFA8643A), new(0xFF6B3418), new(0xFF35160A));
    private static readonly SurfaceColor Lapis = new(new(0xFF2F8FB0), new(0xFF175478), new(0xFF0A2A44));

    public static string NameOf(int? gameType) => gameType switch { 2 => ChocolateFactory, 3 => AncientBank, _ => MagicWood };

    public static DesignConfigCoinSlot[] All() =>
    [
        new(),
        new()
        {
            Theme = ChocolateFactory, CorgiSkinName = "Detective", BonusIconSkinName = "ChoclateFactoryBonusReelIcon",
            StringLocalizationEntryPopupTitle = "EntryPopup_Title_ChocolateFactory", EntryPopupBackground = "ChocolateFactoryEntry",
            OutOfCoinLook = new(Cocoa, "shop/ShopCoin6") { HasHeaps = false },
            Wheel = [Cocoa, OfferLook.Berry, OfferLook.Mint], WheelSweepParticleTemplate = ["Sparkle", "coinslot/ChocolateFactory/Symbol1"],
            MissionInfoTab = Cocoa, EnergyBarForeground = OfferLook.Berry, BetIconMinus = OfferLook.Berry, BetIconPlus = OfferLook.Berry,
            TransitionCloth = new(0xFFB0653A), TransitionSkinName = ChocolateFactory,
        },
        new()
        {
            Theme = AncientBank, CorgiSkinName = "King", BonusIconSkinName = "AncientBankBonusReelIcon",
            StringLocalizationEntryPopupTitle = "EntryPopup_Title_AncientBank", EntryPopupBackground = "AncientBankEntry",
            OutOfCoinLook = new(Lapis, "shop/ShopCoin6") { HasHeaps = false },
            Wheel = [Lapis, ButtonColor.Red, OfferLook.Mint], WheelSweepParticleTemplate = ["Sparkle", "Coin"],
            MissionInfoTab = Lapis, EnergyBarForeground = ButtonColor.Gold,
            TransitionCloth = new(0xFF22B39A), TransitionSkinName = AncientBank,
        },
    ];
}
