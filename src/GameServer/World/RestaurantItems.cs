using Bistro.Wire;

namespace Bistro.GameServer.World;

/// <summary>
/// The four items of a restaurant, with their names in requests. An item's value is 10 × stars + condition, or 0 if it isn't built.
/// </summary>
public static class RestaurantItems
{
    public const int Crater = 0, Damaged = 1, Intact = 2;

    public static readonly string[] Names = ["building", "farm", "statue", "vehicle"];

    public static int Get(this StructuresDto items, string name) => name switch
    {
        "building" => items.Building,
        "farm" => items.Farm,
        "statue" => items.Statue,
        "vehicle" => items.Vehicle,
        _ => throw new ArgumentOutOfRangeException(nameof(name)),
    };

    public static void Set(this StructuresDto items, string name, int value) => _ = name switch
    {
        "building" => items.Building = value,
        "farm" => items.Farm = value,
        "statue" => items.Statue = value,
        "vehicle" => items.Vehicle = value,
        _ => throw new ArgumentOutOfRangeException(nameof(name)),
    };

    public static StructuresDto Copy(this StructuresDto items) =>
        new() { Building = items.Building, Farm = items.Farm, Statue = items.Statue, Vehicle = items.Vehicle };

    /// <summary>Whether the item is damaged or a crater.</summary>
    public static bool IsDamaged(this StructuresDto items, string name) => items.Get(name) is not 0 and var value && value % 10 != Intact;

    /// <summary>How many stars the restaurant has. A damaged item lacks its top star.</summary>
    public static int CountStars(this StructuresDto items) => Names.Sum(name => items.Get(name) / 10 - (items.IsDamaged(name) ? 1 : 0));

    /// <summary>Repairs a damaged item, or gives an intact one its next star.</summary>
    public static void Raise(this StructuresDto items, string name) =>
        items.Set(name, (items.Get(name) / 10 + (items.IsDamaged(name) ? 0 : 1)) * 10 + Intact);

    /// <summary>Whether an attack can hit the item. It can't if the item isn't built, or if it is a crater already.</summary>
    public static bool CanBeHit(this StructuresDto items, string name) => items.Get(name) % 10 != Crater;

    /// <summary>Returns the items that an attack can hit. A finished restaurant has none, so that its owner can move on.</summary>
    public static string[] ItemsToHit(this StructuresDto items) =>
        items.CountStars() == Restaurants.StarsPerLevel ? [] : Array.FindAll(Names, items.CanBeHit);

    /// <summary>Hits an item. The first hit damages it, each further one takes a star, and the last leaves a crater.</summary>
    public static void Hit(this StructuresDto items, string name)
    {
        if (!items.CanBeHit(name)) return;
        int value = items.Get(name);
        items.Set(name, value % 10 == Damaged && value > 20 ? value - 10 : value - 1);
    }
}
