using System.Text.Json.Serialization;

namespace Bistro.Wire;

public sealed partial class InitConfigV5
{
    public List<WildTableItemInit>? WildTable { get; set; }
    public CurrencyConversions? ConversionRates { get; set; }
}

/// <summary>One row of the wild game's pay table: how many coins the player gets for a number of dishes.</summary>
public sealed class WildTableItemInit
{
    public int Counter { get; set; }
    public long RewardCoin { get; set; }
}

/// <summary>How much energy the player gets for each token that is left over when an event ends.</summary>
public sealed class CurrencyConversions
{
    [JsonPropertyName("arcade_token")] public int ArcadeToken { get; set; }
    [JsonPropertyName("egypt_key")] public int EgyptKey { get; set; }
    [JsonPropertyName("trident")] public int Trident { get; set; }
    [JsonPropertyName("trail_item")] public int TrailItem { get; set; }
    [JsonPropertyName("wheel_token")] public int WheelToken { get; set; }
    [JsonPropertyName("crown")] public int Crown { get; set; }
}
