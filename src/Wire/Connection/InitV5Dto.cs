using System.Text.Json.Serialization;

namespace Bistro.Wire;

/// <summary>
/// All that the client needs to open the main scene. A feature adds its sections in its own file, as parts of the two classes below.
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

/// <summary>The largest energy that refills, how much comes back at a time, and from which level on (0: no level raises it).</summary>
public sealed class EnergyConfig
{
    /// <summary>What every player can hold from the beginning, and what that level adds.</summary>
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
