using Bistro.Engine;
using Bistro.Wire;

namespace Bistro.Game.Connection;

/// <summary>The energy that a token left over from an event is exchanged for.</summary>
public sealed class ConversionRateConfig : Asset
{
    private const int UsualRate = 10;

    /// <summary>By the token's reward name.</summary>
    public Dictionary<string, int> Rates { get; } = [];

    public void ParseConversionRatesConfig(CurrencyConversions? rates)
    {
        Rates["arcade_token"] = rates?.ArcadeToken ?? UsualRate;
        Rates["trail_item"] = rates?.TrailItem ?? UsualRate;
        Rates["trident"] = rates?.Trident ?? UsualRate;
        Rates["crown"] = rates?.Crown ?? UsualRate;
        Rates["wheel_token"] = rates?.WheelToken ?? UsualRate;
        if (rates != null) Rates["egypt_key"] = rates.EgyptKey;
    }
}
