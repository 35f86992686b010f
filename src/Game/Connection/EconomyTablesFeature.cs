namespace Bistro.Game.Connection;

/// <summary>Reads the server's tables of what the wild game pays, and how much energy left-over tokens are worth.</summary>
public sealed class EconomyTablesFeature : Feature
{
    public ConversionRateConfig ConversionRateConfig = null!;

    protected override void Declare()
    {
        InMainScene<WebWildTableManager>();
        OnInit<WebWildTableManager>(InitStep.WildTable, (manager, init) => manager.ParseWildTableConfig(init.Config.WildTable));
        OnInit(InitStep.ConversionRates, init => ConversionRateConfig.ParseConversionRatesConfig(init.Config.ConversionRates));
    }
}
