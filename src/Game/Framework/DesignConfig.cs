using Bistro.Engine;

namespace Bistro.Game.Framework;

/// <summary>What a popup, icon or scene looks like: pictures, places, colours. Set by its feature, never by the server.</summary>
public abstract class DesignConfig : Asset;

/// <summary>
/// A design with variants for the seasons. A variant is a plain object: SeasonalDesignConfigs["Winter"] = new() { Background = … }.
/// </summary>
public abstract class SeasonalDesignConfig<T> : DesignConfig where T : SeasonalDesignConfig<T>
{
    public Seasons Seasons = null!;

    /// <summary>By the name of a season or sub-season, or by "group_name" for the players of one test group.</summary>
    public Dictionary<string, T> SeasonalDesignConfigs { get; } = [];

    /// <summary>The variable that names the player's group, while an A/B test of this design runs.</summary>
    public StringVariable? ABGroup { get; set; }

    /// <summary>The sub-season's variant, else the season's, else this one.</summary>
    public virtual T GetCurrentDesignConfig() => CurrentKey() is { } key ? SeasonalDesignConfigs[key] : (T)this;

    /// <summary>The skin of a skeleton that goes with the current variant.</summary>
    public string GetSeasonalSkinName() => CurrentKey() ?? "Base";

    private string? CurrentKey() => SeasonalDesignConfigs.Count == 0 ? null : Seasons.KeyIn(SeasonalDesignConfigs, ABGroup?.Value);
}

/// <summary>The season that the server has called, and the shorter one within it.</summary>
public sealed class Seasons : Asset
{
    public const string Default = "Default";

    public StringVariable CurrentSeason = null!, CurrentSubSeason = null!;

    /// <summary>The sub-season where there is one, else the season.</summary>
    public string Narrowest => CurrentSubSeason.Value == Default ? CurrentSeason.Value : CurrentSubSeason.Value;

    /// <summary>The sub-season's entry, else the season's, else the usual one.</summary>
    public T Choose<T>(IReadOnlyDictionary<string, T> variants, T usual) => KeyIn(variants) is { } key ? variants[key] : usual;

    /// <summary>The first that the table has of "group_subseason", "subseason", "group_season" and "season".</summary>
    public string? KeyIn<T>(IReadOnlyDictionary<string, T> variants, string? group = null) =>
        KeyOf(CurrentSubSeason.Value, variants, group) ?? KeyOf(CurrentSeason.Value, variants, group);

    private static string? KeyOf<T>(string season, IReadOnlyDictionary<string, T> variants, string? group)
    {
        if (group != null && variants.ContainsKey($"{group}_{season}")) return $"{group}_{season}";
        return variants.ContainsKey(season) ? season : null;
    }
}

/// <summary>Designs by a text, such as an event's number.</summary>
public sealed class DesignConfigHolder : Asset
{
    public Dictionary<string, DesignConfig> DesignConfigs { get; } = [];

    public T? Get<T>(string key) where T : DesignConfig => DesignConfigs.GetValueOrDefault(key) as T;
}

/// <summary>Designs by the identifier of their popup or icon.</summary>
public sealed class DesignConfigHolderV2 : Asset
{
    public Dictionary<StringVariable, DesignConfig> DesignConfigs { get; } = [];

    public T? Get<T>(StringVariable id) where T : DesignConfig => DesignConfigs.GetValueOrDefault(id) as T;
}
