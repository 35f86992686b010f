using Bistro.Engine;

namespace Bistro.Game.Framework;

/// <summary>What a popup, icon or scene looks like: pictures, positions, colours. Its feature sets this, never the server.</summary>
public abstract class DesignConfig : Asset;

/// <summary>
/// A design with variants for the seasons. A variant is a plain object: SeasonalDesignConfigs["Winter"] = new() { Background = … }.
/// </summary>
public abstract class SeasonalDesignConfig<T> : DesignConfig where T : SeasonalDesignConfig<T>
{
    public Seasons Seasons = null!;

    /// <summary>The variants by the name of a season or sub-season, or by "group_name" for the players of one test group.</summary>
    public Dictionary<string, T> SeasonalDesignConfigs { get; } = [];

    /// <summary>Holds the name of the player's test group while an A/B test of this design runs; else null.</summary>
    public StringVariable? ABGroup { get; set; }

    /// <summary>This design's variant for the current sub-season, else for the season, else the design itself.</summary>
    public virtual T GetCurrentDesignConfig() => CurrentKey() is { } key ? SeasonalDesignConfigs[key] : (T)this;

    /// <summary>The name of the skeleton's skin for the current season, or "Base".</summary>
    public string GetSeasonalSkinName() => CurrentKey() ?? "Base";

    private string? CurrentKey() => SeasonalDesignConfigs.Count == 0 ? null : Seasons.KeyIn(SeasonalDesignConfigs, ABGroup?.Value);
}

/// <summary>The current season and sub-season, as the server has named them. A sub-season is a shorter time within a season.</summary>
public sealed class Seasons : Asset
{
    public const string Default = "Default";

    public StringVariable CurrentSeason = null!, CurrentSubSeason = null!;

    /// <summary>The name of the current sub-season, or of the season if there is no sub-season.</summary>
    public string Narrowest => CurrentSubSeason.Value == Default ? CurrentSeason.Value : CurrentSubSeason.Value;

    /// <summary>Chooses from things that change with the season: the one for the sub-season, else for the season, else "usual".</summary>
    public T Choose<T>(IReadOnlyDictionary<string, T> variants, T usual) => KeyIn(variants) is { } key ? variants[key] : usual;

    /// <summary>
    /// The first key in "variants" of "group_subseason", "subseason", "group_season" and "season"; null if none is there.
    /// </summary>
    public string? KeyIn<T>(IReadOnlyDictionary<string, T> variants, string? group = null) =>
        KeyOf(CurrentSubSeason.Value, variants, group) ?? KeyOf(CurrentSeason.Value, variants, group);

    private static string? KeyOf<T>(string season, IReadOnlyDictionary<string, T> variants, string? group)
    {
        if (group != null && variants.ContainsKey($"{group}_{season}")) return $"{group}_{season}";
        return variants.ContainsKey(season) ? season : null;
    }
}

/// <summary>Designs by a key, such as an event's number.</summary>
public sealed class DesignConfigHolder : Asset
{
    public Dictionary<string, DesignConfig> DesignConfigs { get; } = [];

    public T? Get<T>(string key) where T : DesignConfig => DesignConfigs.GetValueOrDefault(key) as T;
}

/// <summary>The designs of popups and icons, by the identifier of the popup or icon.</summary>
public sealed class DesignConfigHolderV2 : Asset
{
    public Dictionary<StringVariable, DesignConfig> DesignConfigs { get; } = [];

    public T? Get<T>(StringVariable id) where T : DesignConfig => DesignConfigs.GetValueOrDefault(id) as T;
}
