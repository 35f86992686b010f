using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.World;

/// <summary>Where things stand in one look of the restaurants: from the middle of the page, by item index.</summary>
public sealed class MetaSpriteData(
    int metaIndex, string metaName, Vector2[] itemPositions, SkyMotion skyMotion, Footing front = Footing.Ground, bool isUnderWater = false)
{
    /// <summary>The building's drawing is larger than the others'. In all of them the ground lies this far above the lower edge.</summary>
    public const float FootHeight = 30;

    private static readonly string[] MetaItemsBase = ["Building", "Farm", "Vehicle", "Statue"];

    public int MetaIndex => metaIndex;
    public string MetaName => metaName;

    /// <summary>How the thing moves that is seen over the slot machine.</summary>
    public SkyMotion SkyMotion => skyMotion;

    /// <summary>Nothing burns on the bottom of the sea.</summary>
    public bool IsUnderWater => isUnderWater;

    public Vector2[] ButtonPositions { get; } = Array.ConvertAll(itemPositions, foot => foot + new Vector2(0, 58));

    /// <summary>Low on the small items, whose faces are to be seen.</summary>
    public Vector2[] CrosshairPositions { get; } = [.. Above(itemPositions[..1], 95), .. Above(itemPositions[1..], 60)];

    /// <summary>The building burns higher up: its repair button covers the rest.</summary>
    public Vector2[] DamagedItemAnimationPositions { get; } = [.. Above(itemPositions[..1], 130), .. Above(itemPositions[1..], 55)];

    public Vector2[] BuildingAnimationPositions { get; } = Above(itemPositions, 85);

    /// <summary>The three cases of a heist stand before the small items.</summary>
    public Vector2[] CasePositions { get; } = Above(itemPositions[1..], 70);

    private string Folder => $"levels/{MetaLevelMapDictionary.LabelOf(metaIndex)}";

    public MetaSpriteData SeenAgain(int index) => new(index, $"{metaName}, later", itemPositions, skyMotion, front, isUnderWater);

    public static Vector2 SizeOfItem(int index) => index == 0 ? new(440, 440) : new(300, 300);

    /// <summary>The vehicle stands in front, where some places have a sea.</summary>
    public Footing FootingOf(int itemIndex) => MetaItemsBase[itemIndex] == "Vehicle" ? front : Footing.Ground;

    /// <summary>Where the item touches the ground. Any other index has no place.</summary>
    public Vector2 GetPositionForIndex(int index) => itemPositions.ElementAtOrDefault(index);

    /// <summary>One file holds all five stages of an item.</summary>
    public string GetSpriteAddressForMetaItem(int itemIndex) => $"{Folder}/Meta/{MetaItemsBase[itemIndex]}.svg";

    public string GetBackgroundSpriteAddressForMetaItem() => $"{Folder}/Meta/Meta_Background.svg";

    public string GetLevelObjectAddress() => $"{Folder}/Core/LevelObject.svg";

    public string GetMapCardAddress() => $"{ContentStore.Bundles}MapCards/Map_{metaIndex:D4}.svg";

    private static Vector2[] Above(Vector2[] feet, float height) => Array.ConvertAll(feet, foot => foot - new Vector2(0, height));
}

/// <summary>What an item stands on, and what is left of it there.</summary>
public enum Footing
{
    Ground, Water, Lava, Sky,
}

public enum SkyMotion
{
    /// <summary>Quickly across, up and down as with wings.</summary>
    Flies,

    /// <summary>Slowly across, swaying.</summary>
    Floats,
}

/// <summary>All looks of the restaurants. Their grounds are drawn to these plans.</summary>
public sealed class MetaSpriteDataCollection : Asset
{
    private static readonly Vector2 Back = new(0, -80), Left = new(-165, 240), Right = new(165, 240), Front = new(40, 535);

    private static readonly Vector2[] RoadInFront = [Back, Left, Front, Right], FarmOnTheRight = [Back, Right, Front, Left];

    private static readonly MetaSpriteData[] Places =
    [
        new(1, "Pizza", RoadInFront, SkyMotion.Floats), new(2, "Burger", FarmOnTheRight, SkyMotion.Floats),
        new(3, "Sushi", RoadInFront, SkyMotion.Flies, Footing.Water), new(4, "Taco", FarmOnTheRight, SkyMotion.Flies),
        new(5, "Croissant", RoadInFront, SkyMotion.Flies), new(6, "Noodles", FarmOnTheRight, SkyMotion.Floats, Footing.Water),
        new(7, "Sardine", RoadInFront, SkyMotion.Flies, Footing.Water), new(8, "Curry", FarmOnTheRight, SkyMotion.Floats),
        new(9, "Pie", RoadInFront, SkyMotion.Flies), new(10, "Pancakes", FarmOnTheRight, SkyMotion.Flies),
        new(11, "Cheese", RoadInFront, SkyMotion.Floats), new(12, "Pirates", FarmOnTheRight, SkyMotion.Flies, Footing.Water),
        new(13, "IceCream", RoadInFront, SkyMotion.Floats, Footing.Water), new(14, "Skewers", FarmOnTheRight, SkyMotion.Flies, Footing.Lava),
        new(15, "Doughnut", RoadInFront, SkyMotion.Floats), new(16, "Egg", FarmOnTheRight, SkyMotion.Flies),
        new(17, "Tea", RoadInFront, SkyMotion.Flies, Footing.Water), new(18, "Pasta", FarmOnTheRight, SkyMotion.Flies),
        new(19, "Fondue", RoadInFront, SkyMotion.Flies), new(20, "Honey", FarmOnTheRight, SkyMotion.Floats),
        new(21, "Dumplings", RoadInFront, SkyMotion.Floats), new(22, "Lemonade", FarmOnTheRight, SkyMotion.Flies, Footing.Sky),
        new(23, "Pretzel", RoadInFront, SkyMotion.Flies), new(24, "Soup", FarmOnTheRight, SkyMotion.Flies),
        new(25, "Prawns", RoadInFront, SkyMotion.Floats, isUnderWater: true), new(26, "Popcorn", FarmOnTheRight, SkyMotion.Flies),
        new(27, "Waffles", RoadInFront, SkyMotion.Flies), new(28, "Sandwich", FarmOnTheRight, SkyMotion.Flies),
        new(29, "HotDog", RoadInFront, SkyMotion.Flies), new(30, "Watermelon", FarmOnTheRight, SkyMotion.Flies),
        new(31, "Lollipop", RoadInFront, SkyMotion.Flies), new(32, "Jelly", FarmOnTheRight, SkyMotion.Floats),
        new(33, "Smoothie", RoadInFront, SkyMotion.Flies, Footing.Water), new(34, "Cocoa", FarmOnTheRight, SkyMotion.Flies),
        new(35, "Tagine", RoadInFront, SkyMotion.Floats), new(36, "UpsideDownCake", FarmOnTheRight, SkyMotion.Flies),
        new(37, "Baguette", RoadInFront, SkyMotion.Flies, Footing.Water), new(38, "Porridge", FarmOnTheRight, SkyMotion.Flies),
        new(39, "Gyros", RoadInFront, SkyMotion.Flies), new(40, "BirthdayCake", FarmOnTheRight, SkyMotion.Floats),
    ];

    /// <summary>Each place comes back with what has become of it, on the same ground.</summary>
    private static readonly MetaSpriteData[] Looks = [.. Places, .. Places.Select(place => place.SeenAgain(place.MetaIndex + Places.Length))];

    public MetaLevelMapDictionary MetaLevelMapDictionary = null!;

    public MetaSpriteData GetMappedMetaSpriteData(int level) => Looks[MetaLevelMapDictionary.ArtLevelOf(level) - 1];
}
