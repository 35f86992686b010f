using System.Text.Json;

namespace Bistro.Wire;

/// <summary>
/// The names (placements) of offers in the server's catalogue. If a popup sells several products, each adds a number from 1.
/// </summary>
public static class OfferNames
{
    public const string StarterPack = "OfferStarterPack", LevelUp = "OfferLevelUp", Weekend = "OfferWeekend";
    public const string OnePlusOne = "OfferOnePlusOne", OnePlusGame = "OfferOnePlusGame";
    public const string PickOne = "OfferPickOne", PickAll = "OfferPickAll", Personalized = "OfferPersonalized";

    public const string EnergyPack = "OutOfEnergyPack", Energy = "OutOfEnergy", Coin = "OutOfCoin", Diamond = "OutOfDiamond";
    public const string ShellCoin = "OutOfShellCoin", ShellCoinV2 = "OutOfShellCoinHigh";
    public const string EagleCoin = "OutOfEagleCoin", EagleDiamond = "OutOfEagleDiamond";
    public const string ArcadeToken = "OutOfArcadeToken", Trident = "OutOfTrident", EgyptKey = "OutOfEgyptKey";
    public const string WheelToken = "OutOfWheelToken", TrailItem = "OutOfTrailItem", TrailItemBig = "OutOfTrailItemBig";

    public const string MiniCoin = "OfferMiniCoin", MiniEnergy = "OfferMiniEnergy", MiniTrailItem = "OfferMiniTrailItem";
    public const string MiniFood = "OfferMiniFood", MiniExperience = "OfferMiniExperience";

    /// <summary>The identifier of the popup that sells the offers with this name (placement).</summary>
    public static string PopupOf(string placement) => JsonNamingPolicy.SnakeCaseLower.ConvertName(placement);
}
