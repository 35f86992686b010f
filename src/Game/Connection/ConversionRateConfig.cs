using Bistro.Engine;
using Bistro.Wire;

namespace Bistro.Game.Connection;

/// <summary>How much energy the player gets for each token that is left when an event ends.</summary>
public sealed class ConversionRateConfig : Asset
{
    private const int UsualRate = 10;

    /// <summary>The energy for one token, by the token's name as a reward.</summary>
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
