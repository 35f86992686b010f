namespace Bistro.Game.Framework;

/// Which art a level is shown with. Only levels that borrow another's look have an entry.
public sealed class MetaLevelMapDictionary : Table<int, int>
{
    /// How many levels have art of their own in content/levels.
    public int LookCount { get; set; } = 12;

    /// The name under which all art of that number is fetched.
    public static string LabelOf(int artLevel) => $"Level{artLevel:0000}";

    /// There is art for any number: behind the last level the looks begin again.
    public int ArtLevelOf(int level) => (Math.Max(1, Elements.GetValueOrDefault(level, level)) - 1) % LookCount + 1;

    /// Each time the looks begin again, they are seen in the next light.
    public LevelLight LightOf(int level) => LevelLight.All[(Math.Max(1, level) - 1) / LookCount % LevelLight.All.Length];
}
