using System.Text.Json.Serialization;

namespace Bistro.Wire;

/// <summary>
/// All that the client needs to open the main scene. Each feature adds its sections to InitPlayerV5 and InitConfigV5 in a file of its own.
/// </summary>
public sealed class InitV5Dto
{
    [JsonRequired]
    public InitPlayerV5 Player { get; set; } = new();

    [JsonRequired]
    public InitConfigV5 Config { get; set; } = new();

    [JsonRequired]
    public StateDto State { get; set; } = new();
}

/// <summary>What the player has in each feature.</summary>
public sealed partial class InitPlayerV5
{
    public PlayerChefConfig? Chef { get; set; }

    [JsonRequired]
    public AdConfigV2Dto Ads { get; set; } = new();

    public string? SegmentIAP { get; set; }
    public string? SegmentIAA { get; set; }

    public EnergyConfig? Energy { get; set; }
    public ShieldConfig? Shield { get; set; }
}

/// <summary>What the server sets for everybody in each feature.</summary>
public sealed partial class InitConfigV5
{
    public RemoteConfig? RemoteConfig { get; set; }

    [JsonRequired]
    public PlayerRestaurantPrices Restaurant { get; set; } = new();

    [JsonRequired]
    public List<Chest> Chests { get; set; } = [];

    public ChefDataConfig? Chef { get; set; }
}

/// <summary>
/// The player's energy: how far it refills by itself (MaxEnergy), and how much comes at a time (Refill). From the player level "Level" on,
/// MaxEnergy is higher; 0 for no such level.
/// </summary>
public sealed class EnergyConfig
{
    /// <summary>FirstMax is the energy limit of a new player. Extra is what a later level adds to it.</summary>
    public const int FirstMax = 50, Extra = 10;

    public int Level { get; set; }
    public int MaxEnergy { get; set; }
    public int Refill { get; set; }
}

public sealed class ShieldConfig
{
    public int MaxShield { get; set; }
    public int Level { get; set; }
}
