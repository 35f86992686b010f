using System.Text.Json.Serialization;

namespace Bistro.Wire;

/// <summary>What building and repairing costs on the player's present restaurant level.</summary>
public sealed class PlayerRestaurantPrices
{
    [JsonRequired]
    public StructurePrices Prices { get; set; } = new();

    /// <summary>The lower prices of the restaurant's items while the build-discount booster runs; otherwise null.</summary>
    public StructurePrices? BoostedPrices { get; set; }
    public int? Discount { get; set; }
    public bool IsLevelCompleted { get; set; }
    public bool IsLastLevel { get; set; }

    /// <summary>The lowest version of the game that may enter the next level; empty for any.</summary>
    public string? MinAppVersionNext { get; set; }
}

public sealed class StructurePrices
{
    [JsonRequired]
    public StructureCost Building { get; set; } = [];

    [JsonRequired]
    public StructureCost Farm { get; set; } = [];

    [JsonRequired]
    public StructureCost Vehicle { get; set; } = [];

    [JsonRequired]
    public StructureCost Statue { get; set; } = [];
}

/// <summary>Prices in coins by the item's present code: "0" to build, "122" to "422" for a star, any other to repair it.</summary>
public sealed class StructureCost : Dictionary<string, long>;
