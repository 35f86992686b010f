using System.Globalization;
using Bistro.GameServer.World;
using Bistro.Wire;

namespace Bistro.GameServer.Opponents;

/// <summary>
/// The simulated players of the world. Each is computed from the seed, his index and the time. A higher index never has fewer stars or a
/// lower level, and nobody ever loses any, so ranks and neighbours are found with a binary search.
/// </summary>
public sealed class SimulatedPlayers(GameWorld world, long time)
{
    public const int Count = 20_000;

    /// <summary>How the ids of simulated players begin. The game recognizes them by the underscore.</summary>
    private const string IdStart = "cook_";

    private const int FirstLevelCount = 60, SpreadFromLevel = 44;

    /// <summary>How many stars a level brings from cards and chefs, in addition to those of the restaurant.</summary>
    private const int OtherStarsPerLevel = 3;

    /// <summary>How many stars from cards and chefs a level brings at most after the cards have opened. Before, there are none.</summary>
    private const int StarsOfFirstCards = 25;

    /// <summary>How many fewer stars the tutorial's restaurant brings than each other one.</summary>
    private const int LessFromTutorial = Restaurants.StarsPerLevel - TutorialRules.EndStars;

    /// <summary>How many more stars the world's best player has. The second has half as many more, the third a third, and so on.</summary>
    private const double LeadOfTheFirst = 500;

    /// <summary>How many stars a simulated player's restaurant has at least, so that others find something to attack.</summary>
    private const int FewestBuilt = 4;

    public SimulatedPlayers(GameWorld world) : this(world, world.Now)
    {
    }

    private double Age => Math.Max(0, time - world.BeganAt) / (double)Millis.Day;

    public static string IdOf(int index) => IdStart + index.ToString(CultureInfo.InvariantCulture);

    /// <summary>Returns the index of the simulated player with this id. Null if the text isn't exactly such an id.</summary>
    public static int? IndexOf(string id) =>
        id.StartsWith(IdStart, StringComparison.Ordinal)
        && int.TryParse(id.AsSpan(IdStart.Length), NumberStyles.None, CultureInfo.InvariantCulture, out int index)
        && index < Count && IdOf(index) == id ? index : null;

    /// <summary>Whether this is the id of a simulated player.</summary>
    public static bool Include(string id) => IndexOf(id) != null;

    /// <summary>The simulated player with this index, without the damage that real players have done to him.</summary>
    public Rival this[int index]
    {
        get
        {
            var ever = world.DiceFor("rival", index);
            var today = world.DiceFor("rival's day", index, world.DayOf(time));
            int level = LevelOf(index);
            int chef = 1 + ever.Next(Chefs.Catalogue.Chefs.Count(chef => level >= Outfits.LevelOfChef(chef.ChefId)));
            return new()
            {
                Id = IdOf(index),
                Name = People.DrawName(ever, world.IsShared),
                Image = People.DrawImage(ever),
                Country = CountryOf(index),
                ChefId = chef,
                SkinId = People.DrawOutfit(ever, chef),
                Level = level,
                Stars = StarsOf(index),
                Crowns = level < Restaurants.LevelCount ? 0 : (int)Collected(index, aDay: 5),
                Coins = Restaurants.CoinsPerSpin(level) * today.Next(1_500, 12_000) / 100,
                Shields = today.Next(3) == 0 ? today.Next(1, 3) : 0,
                Structures = StructuresOf(index),
            };
        }
    }

    /// <summary>Returns only the player's name and picture, for long lists.</summary>
    public PlayerInternal Identify(int index)
    {
        var ever = world.DiceFor("rival", index);
        ever.Next(); // skips the random number for his chef
        return new(People.DrawName(ever, world.IsShared), People.DrawImage(ever));
    }

    public string NameOf(int index) => Identify(index).Name!;

    public int LevelOf(int index) => 1 + (int)Progress(index);

    /// <summary>How many stars the player has. The best have no restaurant left to build, but still collect stars.</summary>
    public int StarsOf(int index)
    {
        double progress = Progress(index), built = progress * Restaurants.StarsPerLevel + FewestBuilt * (1 - progress % 1);
        double mostOfBeginner = built - Math.Clamp(built - Restaurants.StarsPerLevel, 0, LessFromTutorial)
            + StarsOfFirstCards * Math.Max(0, progress + 1 - OpensAt.Cards);
        return (int)(Math.Min(built + progress * OtherStarsPerLevel, mostOfBeginner) + Collected(index, aDay: 2));
    }

    /// <summary>Returns a restaurant of this player with that many stars. Each player builds the items in an order of his own.</summary>
    public StructuresDto Build(int index, int level, int stars)
    {
        string[] order = [.. Enumerable.Range(0, Restaurants.StarsPerLevel).Select(star => RestaurantItems.Names[star % 4])];
        world.DiceFor("rival's restaurant", index, level).Shuffle(order);
        var items = new StructuresDto();
        foreach (var (name, count) in order.Take(stars).CountBy(name => name)) items.Set(name, count * 10 + RestaurantItems.Intact);
        return items;
    }

    /// <summary>Returns the indexes of all players who are at most that many levels away. There is always at least one.</summary>
    public (int First, int End) Around(int level, int levels)
    {
        level = Math.Clamp(level, 1, Restaurants.LevelCount);
        return (FirstWith(index => LevelOf(index) >= level - levels), FirstWith(index => LevelOf(index) > level + levels));
    }

    /// <summary>
    /// Draws a player who is at most that many levels away. The level is drawn first, because half of all players in a young world are on
    /// the lowest level, where restaurants look much alike.
    /// </summary>
    public int DrawNear(int level, int levels, Random chance)
    {
        var (lowest, end) = Around(level, levels);
        var (first, next) = Around(chance.Next(LevelOf(lowest), LevelOf(end - 1) + 1), 0);
        return chance.Next(first, next);
    }

    /// <summary>The rank of a player who has this many stars, in the world or in one country. In a tie, he is ahead.</summary>
    public int RankOf(int stars, string? country = null)
    {
        int firstAhead = FirstWith(index => StarsOf(index) > stars);
        if (country == null) return 1 + Count - firstAhead;
        int place = Array.IndexOf(People.Countries, country);
        return place < 0 ? 1 : 1 + CountrymenBelow(Count) - CountrymenBelow(firstAhead);

        int CountrymenBelow(int index) => (index - place + People.Countries.Length - 1) / People.Countries.Length;
    }

    /// <summary>
    /// Returns the best players of the world or of one country. Of those with equal names, only the best and the friends are listed.
    /// </summary>
    public List<Rival> Best(int count, string? country = null, params IEnumerable<string> friends)
    {
        int[] known = [.. friends.Select(IndexOf).OfType<int>()];
        var names = known.Select(NameOf).ToHashSet();
        return
        [
            .. Enumerable.Range(1, Count).Select(rank => Count - rank).Where(index => country == null || CountryOf(index) == country)
                .Where(index => known.Contains(index) || names.Add(NameOf(index))).Take(count).Select(index => this[index]),
        ];
    }

    /// <summary>
    /// How many crowns or stars a player has collected after his last restaurant. "aDay" is how many the best player collects in a day.
    /// </summary>
    private double Collected(int index, int aDay) => Math.Pow(Place(index), 8) * Age * aDay + LeadOfTheFirst / (Count - index);

    private static string CountryOf(int index) => People.Countries[index % People.Countries.Length];

    private static double Place(int index) => (index + 0.5) / Count;

    /// <summary>
    /// Returns the lowest index for which "holds" is true, or Count if there is none. It must then be true for all higher ones, too.
    /// </summary>
    private static int FirstWith(Func<int, bool> holds)
    {
        var (low, high) = (0, Count);
        while (low < high)
        {
            int middle = (low + high) / 2;
            (low, high) = holds(middle) ? (low, middle) : (middle + 1, high);
        }
        return low;
    }

    /// <summary>
    /// How many restaurants the player has finished, with the fraction of the present one. In a young world, most players are on low
    /// levels. Later, they spread more evenly, but the first level never becomes empty.
    /// </summary>
    private double Progress(int index)
    {
        double level = FirstLevelCount * Math.Pow(Place(index), 0.7 + 1.8 * 30 / (30 + Age));
        // When the game got more levels, the best players moved up to them, and the next ones spread out behind. All others stayed.
        return level + Math.Clamp(2 * (level - SpreadFromLevel), 0, Restaurants.LevelCount - FirstLevelCount);
    }

    /// <summary>Returns the restaurant that the player builds now. It always has something to attack, and something to build.</summary>
    private StructuresDto StructuresOf(int index) =>
        Build(index, LevelOf(index), FewestBuilt + (int)(Progress(index) % 1 * (Restaurants.StarsPerLevel - FewestBuilt)));
}
