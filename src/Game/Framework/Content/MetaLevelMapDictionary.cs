using Bistro.Wire;
using static Bistro.Game.Framework.LevelLight;

namespace Bistro.Game.Framework;

/// <summary>Which art a level is shown with. A level without an entry has art of its own number.</summary>
public sealed class MetaLevelMapDictionary : Table<int, int>
{
    /// <summary>When a place is seen again, it is in a light that it didn't have at first. No two neighbours share one.</summary>
    private static readonly LevelLight[] LightsOfReturn =
    [
        Sunset, Moonlight, Gala, Dawn, Aurora, Sunset, Gala, Sunset, Gala, Dawn, Aurora, Sunset, Dawn, Aurora, Dawn, Moonlight, Gala,
        Dawn, Aurora, Sunset, Aurora, Sunset, Dawn, Aurora, Moonlight, Gala, Sunset, Dawn, Aurora, Dawn, Sunset, Gala, Sunset, Aurora,
        Dawn, Sunset, Dawn, Moonlight, Sunset, Gala,
    ];

    public MetaLevelMapDictionary()
    {
        for (int level = 1; level < OpensAt.Arena; level++) Elements[level] = level;
    }

    /// <summary>How many looks there is art for.</summary>
    public int LookCount { get; set; } = OpensAt.Arena - 1;

    /// <summary>The name under which all art of that number is fetched.</summary>
    public static string LabelOf(int artLevel) => $"Level{artLevel:0000}";

    /// <summary>There is art for any number: behind the last look they begin again.</summary>
    public int ArtLevelOf(int level) => (Math.Max(1, Elements.GetValueOrDefault(level, level)) - 1) % LookCount + 1;

    public LevelLight LightOf(int level) => level <= LightsOfReturn.Length ? Day : LightsOfReturn[(level - 1) % LightsOfReturn.Length];

    public int[] LevelsIn(LevelLight light) => [.. Elements.Keys.Where(level => LightOf(level) == light)];
}
