using Bistro.Wire;

namespace Bistro.GameServer.World;

/// <summary>
/// The four items of anybody's restaurant, by their names on the wire. An item's value is stars × 10 + condition, or 0 when not built.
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

    /// <summary>A crater too.</summary>
    public static bool IsDamaged(this StructuresDto items, string name) => items.Get(name) is not 0 and var value && value % 10 != Intact;

    /// <summary>An item that isn't intact lacks its top star.</summary>
    public static int CountStars(this StructuresDto items) => Names.Sum(name => items.Get(name) / 10 - (items.IsDamaged(name) ? 1 : 0));

    /// <summary>Repairs the item if it needs that, and else gives it its next star.</summary>
    public static void Raise(this StructuresDto items, string name) =>
        items.Set(name, (items.Get(name) / 10 + (items.IsDamaged(name) ? 0 : 1)) * 10 + Intact);

    /// <summary>Neither unbuilt nor a crater.</summary>
    public static bool CanBeHit(this StructuresDto items, string name) => items.Get(name) % 10 != Crater;

    /// <summary>What an attack can choose from. A finished restaurant is safe, or its owner could not move on.</summary>
    public static string[] ItemsToHit(this StructuresDto items) =>
        items.CountStars() == Restaurants.StarsPerLevel ? [] : Array.FindAll(Names, items.CanBeHit);

    /// <summary>The first hit damages an item, each further one takes a star, and the last leaves a crater.</summary>
    public static void Hit(this StructuresDto items, string name)
    {
        if (!items.CanBeHit(name)) return;
        int value = items.Get(name);
        items.Set(name, value % 10 == Damaged && value > 20 ? value - 10 : value - 1);
    }
}
