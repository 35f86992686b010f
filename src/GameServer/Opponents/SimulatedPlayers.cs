using System.Globalization;
using Bistro.GameServer.World;
using Bistro.Wire;

namespace Bistro.GameServer.Opponents;

/// <summary>
/// The people of the world, each computed from the seed, his index and the time. A higher index never has fewer stars or a lower
/// level, and nobody ever falls back, so ranks and neighbours are found by halving. Only in worlds of the first version did the best once
/// lose stars: they had earned more than anybody can on the arena.
/// </summary>
public sealed class SimulatedPlayers(GameWorld world, long time)
{
    public const int Count = 20_000;

    /// <summary>The game knows a simulated player by the underscore.</summary>
    private const string IdStart = "cook_";

    private const int FirstLevelCount = 60, SpreadFromLevel = 44;

    /// <summary>Stars from cards and chefs, beside the restaurant's.</summary>
    private const int OtherStarsPerLevel = 3;

    /// <summary>Nobody has such stars before the cards open. On that level he catches up.</summary>
    private const int StarsOfFirstCards = 25;

    /// <summary>The tutorial's restaurant brings fewer stars than all others.</summary>
    private const int LessFromTutorial = Restaurants.StarsPerLevel - TutorialRules.EndStars;

    /// <summary>The stars that the world's first has besides, the second half of them, the third a third: the best stand apart.</summary>
    private const double LeadOfTheFirst = 500;

    /// <summary>Whoever opens a restaurant has built as many stars of it, so that others find something to hit.</summary>
    private const int FewestBuilt = 4;

    public SimulatedPlayers(GameWorld world) : this(world, world.Now)
    {
    }

    private double Age => Math.Max(0, time - world.BeganAt) / (double)Millis.Day;

    public static string IdOf(int index) => IdStart + index.ToString(CultureInfo.InvariantCulture);

    /// <summary>Null for any text that is not exactly a simulated player's id.</summary>
    public static int? IndexOf(string id) =>
        id.StartsWith(IdStart, StringComparison.Ordinal)
        && int.TryParse(id.AsSpan(IdStart.Length), NumberStyles.None, CultureInfo.InvariantCulture, out int index)
        && index < Count && IdOf(index) == id ? index : null;

    /// <summary>As he is when nobody has harmed him.</summary>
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
                Name = People.DrawName(ever),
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

    /// <summary>Only his name and face, for long lists.</summary>
    public PlayerInternal Identify(int index)
    {
        var ever = world.DiceFor("rival", index);
        ever.Next(); // the throw for his chef
        return new(People.DrawName(ever), People.DrawImage(ever));
    }

    public string NameOf(int index) => Identify(index).Name!;

    public int LevelOf(int index) => 1 + (int)Progress(index);

    /// <summary>Those at the top have no restaurant left to build, and go on collecting.</summary>
    public int StarsOf(int index)
    {
        double progress = Progress(index), built = progress * Restaurants.StarsPerLevel + FewestBuilt * (1 - progress % 1);
        double mostOfBeginner = built - Math.Clamp(built - Restaurants.StarsPerLevel, 0, LessFromTutorial)
            + StarsOfFirstCards * Math.Max(0, progress + 1 - OpensAt.Cards);
        return (int)(Math.Min(built + progress * OtherStarsPerLevel, mostOfBeginner) + Collected(index, aDay: 2));
    }

    /// <summary>That many stars of a restaurant, in an order of his own.</summary>
    public StructuresDto Build(int index, int level, int stars)
    {
        string[] order = [.. Enumerable.Range(0, Restaurants.StarsPerLevel).Select(star => RestaurantItems.Names[star % 4])];
        world.DiceFor("rival's restaurant", index, level).Shuffle(order);
        var items = new StructuresDto();
        foreach (var (name, count) in order.Take(stars).CountBy(name => name)) items.Set(name, count * 10 + RestaurantItems.Intact);
        return items;
    }

    /// <summary>The indexes of all who are at most that many levels away. Never empty.</summary>
    public (int First, int End) Around(int level, int levels)
    {
        level = Math.Clamp(level, 1, Restaurants.LevelCount);
        return (FirstWith(index => LevelOf(index) >= level - levels), FirstWith(index => LevelOf(index) > level + levels));
    }

    /// <summary>
    /// The index of somebody at most that many levels away. The level is drawn first: in a young world half of all people are on the
    /// lowest, and their restaurants are much alike.
    /// </summary>
    public int DrawNear(int level, int levels, Random chance)
    {
        var (lowest, end) = Around(level, levels);
        var (first, next) = Around(chance.Next(LevelOf(lowest), LevelOf(end - 1) + 1), 0);
        return chance.Next(first, next);
    }

    /// <summary>The rank that so many stars have among them, in the world or in one country. A tie goes to him who asks.</summary>
    public int RankOf(int stars, string? country = null)
    {
        int firstAhead = FirstWith(index => StarsOf(index) > stars);
        if (country == null) return 1 + Count - firstAhead;
        int place = Array.IndexOf(People.Countries, country);
        return place < 0 ? 1 : 1 + CountrymenBelow(Count) - CountrymenBelow(firstAhead);

        int CountrymenBelow(int index) => (index - place + People.Countries.Length - 1) / People.Countries.Length;
    }

    /// <summary>
    /// The best, in the world or in one country, from the top. Of namesakes only the best is named, or the player's friends among them.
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
    /// What the best have earned besides: crowns where they build on the arena, and no more stars than everybody there finds in the albums.
    /// </summary>
    private double Collected(int index, int aDay) => Math.Pow(Place(index), 8) * Age * aDay + LeadOfTheFirst / (Count - index);

    private static string CountryOf(int index) => People.Countries[index % People.Countries.Length];

    private static double Place(int index) => (index + 0.5) / Count;

    /// <summary>The lowest index for which this holds, as it does for all above; Count when there is none.</summary>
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
    /// Restaurants finished, with the fraction of the present one. At first most people are on low levels. The curve straightens
    /// with the world's age, but never so far that the first level empties.
    /// </summary>
    private double Progress(int index)
    {
        double level = FirstLevelCount * Math.Pow(Place(index), 0.7 + 1.8 * 30 / (30 + Age));
        // When the game grew, those on top went up with it and the next spread out behind them. For all others nothing changed.
        return level + Math.Clamp(2 * (level - SpreadFromLevel), 0, Restaurants.LevelCount - FirstLevelCount);
    }

    /// <summary>He always has something to hit and something left to build.</summary>
    private StructuresDto StructuresOf(int index) =>
        Build(index, LevelOf(index), FewestBuilt + (int)(Progress(index) % 1 * (Restaurants.StarsPerLevel - FewestBuilt)));
}
