namespace Bistro.Game.Shop;

/// <summary>
/// The kind of an offer, which decides how its purchase is validated. The numbers are stored in players' files, so they must never change.
/// </summary>
public enum StoreProductLabel
{
    MiniGamePartyGame = 0,
    MiniGameDailySpin = 1,
    OfferLadder = 2,
    OfferPickOne = 3,
    OfferPiggyBank = 4,
    OfferPremiumCalendar = 5,
    OfferProgressMultipack = 6,
    OfferProgressPack = 7,
    OfferSpecial = 8,
    OfferTeam = 9,
    OutOfChefExp = 10,
    OutOfChefFood = 11,
    OutOfCoin = 12,
    OutOfDiamond = 13,
    OutOfEagleGameCoin = 14,
    OutOfEagleGameDiamond = 15,
    OutOfEnergy = 16,
    OutOfMetaCoin = 17,
    OutOfShellGameCoin = 18,
    OutOfTrail = 19,
    OutOfTrident = 20,
    SeasonPassGoldenPass = 21,
    ShopChefBundle = 22,
    ShopCoin = 23,
    ShopDiamond = 24,
    ShopEnergy = 25,
    ShopSlider = 26,
    OutOfPlantToken = 27,
}
