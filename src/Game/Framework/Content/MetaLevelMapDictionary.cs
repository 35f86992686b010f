namespace Bistro.Game.Framework;

/// <summary>Which art a level is shown with. Only levels that borrow another's look have an entry.</summary>
public sealed class MetaLevelMapDictionary : Table<int, int>
{
    /// <summary>How many levels have art of their own in content/levels.</summary>
    public int LookCount { get; set; } = 12;

    /// <summary>The name under which all art of that number is fetched.</summary>
    public static string LabelOf(int artLevel) => $"Level{artLevel:0000}";

    /// <summary>There is art for any number: behind the last level the looks begin again.</summary>
    public int ArtLevelOf(int level) => (Math.Max(1, Elements.GetValueOrDefault(level, level)) - 1) % LookCount + 1;

    /// <summary>Each time the looks begin again, they are seen in the next light.</summary>
    public LevelLight LightOf(int level) => LevelLight.All[(Math.Max(1, level) - 1) / LookCount % LevelLight.All.Length];
}
