using Bistro.Wire;
using static Bistro.Game.Framework.LevelLight;

namespace Bistro.Game.Framework;

/// <summary>Which level's pictures each level is shown with. A level without an entry uses the pictures of its own number.</summary>
public sealed class MetaLevelMapDictionary : Table<int, int>
{
    /// <summary>The light of each level whose place the player sees for the second time. It changes from each level to the next.</summary>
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

    /// <summary>How many restaurant levels have pictures of their own.</summary>
    public int LookCount { get; set; } = OpensAt.Arena - 1;

    /// <summary>The label under which all pictures of this level are downloaded.</summary>
    public static string LabelOf(int artLevel) => $"Level{artLevel:0000}";

    /// <summary>The number of the restaurant level whose pictures this level uses. After the last ones, the first come again.</summary>
    public int ArtLevelOf(int level) => (Math.Max(1, Elements.GetValueOrDefault(level, level)) - 1) % LookCount + 1;

    public LevelLight LightOf(int level) => level <= LightsOfReturn.Length ? Day : LightsOfReturn[(level - 1) % LightsOfReturn.Length];

    public int[] LevelsIn(LevelLight light) => [.. Elements.Keys.Where(level => LightOf(level) == light)];
}
