using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.MiniGames;
using Bistro.Wire;

namespace Bistro.Game.Shop;

/// <summary>
/// What the player lacks: the reward, the packs that contain it from small to large, and the missing amount. Without an amount, the first
/// pack is offered.
/// </summary>
public sealed record Shortfall(string Reward, string TitleSuffix, List<PlayerProduct> Packs, LongVariable? Required = null)
{
    /// <summary>The smallest pack that covers the missing amount of the currency. If none does, the largest.</summary>
    public PlayerProduct Pack =>
        Required == null ? Packs[0] : Packs.Find(pack => pack.Rewards.GetRewardAmount(Reward) >= Required.Value) ?? Packs[^1];
}

/// <summary>The packs for every currency that a player can run out of.</summary>
public sealed class Shortfalls : Asset
{
    private const int ShellGameV2FromLevel = 25;

    public LongVariable RequiredCoinForUpgrade = null!, RequiredCoinForCoinSlot = null!;
    public LongVariable RequiredDiamondForPurchase = null!, RequiredCurrencyForRevive = null!;
    public IntVariable PlayerLevel = null!;
    public EagleGameConfig EagleGameConfig = null!;

    /// <summary>The packs of each kind, from small to large. The keys are the names in OfferNames.</summary>
    public Dictionary<string, List<PlayerProduct>> Packs { get; } = [];

    public Shortfall Coin => new("coin", "Coin", Packs[OfferNames.Coin], RequiredCoinForUpgrade);
    public Shortfall CoinSlot => Coin with { Required = RequiredCoinForCoinSlot };
    public Shortfall Energy => new("energy", "Energy", Packs[OfferNames.Energy]);
    public Shortfall EnergyPack => Energy with { Packs = Packs[OfferNames.EnergyPack] };
    public Shortfall Diamond => new("diamond", "Diamond", Packs[OfferNames.Diamond], RequiredDiamondForPurchase);
    public Shortfall Arcade => new("arcade_token", "Arcade", Packs[OfferNames.ArcadeToken]);
    public Shortfall PearlGame => new("trident", "PearlGame", Packs[OfferNames.Trident]);
    public Shortfall TreasureTomb => new("egypt_key", "TreasureTomb", Packs[OfferNames.EgyptKey]);

    public Shortfall ShellGame =>
        Revive(Coin, PlayerLevel.Value < ShellGameV2FromLevel ? OfferNames.ShellCoin : OfferNames.ShellCoinV2);

    /// <summary>The packs for a player who can't pay in the eagle game. While no price is known, only the largest is offered.</summary>
    public Shortfall EagleGame => EagleGameConfig.CurrentOfferType switch
    {
        EagleGameConfig.OfferType.Diamond => Revive(Diamond, OfferNames.EagleDiamond),
        EagleGameConfig.OfferType.Coin => Revive(Coin, OfferNames.EagleCoin),
        _ => Coin with { Packs = Packs[OfferNames.EagleCoin][^1..], Required = null },
    };

    /// <summary>What the player lacks, by the identifier of the popup that sells it.</summary>
    public Dictionary<StringVariable, Func<Shortfall>> ByPopup { get; } = [];

    private Shortfall Revive(Shortfall currency, string packs) =>
        currency with { Packs = Packs[packs], Required = RequiredCurrencyForRevive };
}
