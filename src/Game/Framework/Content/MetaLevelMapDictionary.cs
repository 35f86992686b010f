using static Bistro.Game.Framework.LevelLight;

namespace Bistro.Game.Framework;

/// <summary>Which art a level is shown with. A level without an entry has art of its own number.</summary>
public sealed class MetaLevelMapDictionary : Table<int, int>
{
    private const int FirstLooks = 12;

    /// <summary>The first looks come round once in each of these.</summary>
    private static readonly LevelLight[] Rounds = [Day, Sunset, Moonlight, Dawn, Gala];

    /// <summary>From level 61 on new looks stand among the old, and none comes back within eight levels.</summary>
    private static readonly (int Look, LevelLight Light)[] Later =
    [
        (13, Day), (14, Day), (1, Aurora), (15, Day), (2, Aurora), (16, Day), (3, Aurora), (4, Aurora), (5, Aurora), (13, Moonlight),
        (14, Sunset), (6, Aurora), (15, Dawn), (7, Aurora), (16, Dawn), (8, Aurora), (9, Aurora), (10, Aurora), (11, Aurora), (14, Gala),
    ];

    public MetaLevelMapDictionary()
    {
        for (int level = 1; level <= FirstLooks * Rounds.Length + Later.Length; level++) Elements[level] = PlanOf(level).Look;
    }

    /// <summary>How many looks have art in content/levels.</summary>
    public int LookCount { get; set; } = 16;

    /// <summary>The name under which all art of that number is fetched.</summary>
    public static string LabelOf(int artLevel) => $"Level{artLevel:0000}";

    /// <summary>There is art for any number: behind the last look they begin again.</summary>
    public int ArtLevelOf(int level) => (Math.Max(1, Elements.GetValueOrDefault(level, level)) - 1) % LookCount + 1;

    /// <summary>A look that comes back is seen in another light.</summary>
    public LevelLight LightOf(int level) => PlanOf(level).Light;

    public int[] LevelsIn(LevelLight light) => [.. Elements.Keys.Where(level => LightOf(level) == light)];

    private static (int Look, LevelLight Light) PlanOf(int level)
    {
        var (round, place) = Math.DivRem(Math.Max(1, level) - 1, FirstLooks);
        return round < Rounds.Length
            ? (place + 1, Rounds[round])
            : Later[(level - FirstLooks * Rounds.Length - 1) % Later.Length];
    }
}
