using System.Text.Json.Serialization;

namespace Bistro.Wire;

public sealed partial class InitConfigV5
{
    public List<WildTableItemInit>? WildTable { get; set; }
    public CurrencyConversions? ConversionRates { get; set; }
}

/// <summary>What the wild game pays for so many dishes.</summary>
public sealed class WildTableItemInit
{
    public int Counter { get; set; }
    public long RewardCoin { get; set; }
}

/// <summary>The energy that a token left over from an event is exchanged for.</summary>
public sealed class CurrencyConversions
{
    [JsonPropertyName("arcade_token")] public int ArcadeToken { get; set; }
    [JsonPropertyName("egypt_key")] public int EgyptKey { get; set; }
    [JsonPropertyName("trident")] public int Trident { get; set; }
    [JsonPropertyName("trail_item")] public int TrailItem { get; set; }
    [JsonPropertyName("wheel_token")] public int WheelToken { get; set; }
    [JsonPropertyName("crown")] public int Crown { get; set; }
}
