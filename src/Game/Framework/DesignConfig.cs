using Bistro.Engine;

namespace Bistro.Game.Framework;

/// What a popup, icon or scene looks like: pictures, places, colours. Set by its feature, never by the server.
public abstract class DesignConfig : Asset;

/// A design with variants for the seasons. A variant is a plain object: SeasonalDesignConfigs["Winter"] = new() { Background = … }.
public abstract class SeasonalDesignConfig<T> : DesignConfig where T : SeasonalDesignConfig<T>
{
    public Seasons Seasons = null!;

    /// By the name of a season or sub-season, or by "group_name" for the players of one test group.
    public Dictionary<string, T> SeasonalDesignConfigs { get; } = [];

    /// The variable that names the player's group, while an A/B test of this design runs.
    public StringVariable? ABGroup { get; set; }

    /// The sub-season's variant, else the season's, else this one.
    public T GetCurrentDesignConfig() => CurrentKey() is { } key ? SeasonalDesignConfigs[key] : (T)this;

    /// The skin of a skeleton that goes with the current variant.
    public string GetSeasonalSkinName() => CurrentKey() ?? "Base";

    private string? CurrentKey() => SeasonalDesignConfigs.Count == 0 ? null : Seasons.KeyIn(SeasonalDesignConfigs, ABGroup?.Value);
}

/// The season that the server has called, and the shorter one within it.
public sealed class Seasons : Asset
{
    public const string Default = "Default";

    public StringVariable CurrentSeason = null!, CurrentSubSeason = null!;

    /// The sub-season where there is one, else the season.
    public string Narrowest => CurrentSubSeason.Value == Default ? CurrentSeason.Value : CurrentSubSeason.Value;

    /// The sub-season's entry, else the season's, else the usual one.
    public T Choose<T>(IReadOnlyDictionary<string, T> variants, T usual) => KeyIn(variants) is { } key ? variants[key] : usual;

    /// The first that the table has of "group_subseason", "subseason", "group_season" and "season".
    public string? KeyIn<T>(IReadOnlyDictionary<string, T> variants, string? group = null) =>
        KeyOf(CurrentSubSeason.Value, variants, group) ?? KeyOf(CurrentSeason.Value, variants, group);

    private static string? KeyOf<T>(string season, IReadOnlyDictionary<string, T> variants, string? group)
    {
        if (group != null && variants.ContainsKey($"{group}_{season}")) return $"{group}_{season}";
        return variants.ContainsKey(season) ? season : null;
    }
}

/// Designs by a text, such as an event's number.
public sealed class DesignConfigHolder : Asset
{
    public Dictionary<string, DesignConfig> DesignConfigs { get; } = [];

    public T? Get<T>(string key) where T : DesignConfig => DesignConfigs.GetValueOrDefault(key) as T;
}

/// Designs by the identifier of their popup or icon.
public sealed class DesignConfigHolderV2 : Asset
{
    public Dictionary<StringVariable, DesignConfig> DesignConfigs { get; } = [];

    public T? Get<T>(StringVariable id) where T : DesignConfig => DesignConfigs.GetValueOrDefault(id) as T;
}
