using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using SkiaSharp;

namespace Bistro.Game.World;

/// <summary>The place of a restaurant: its colours, and where things stand, from the middle of the page and by item index.</summary>
public sealed class MetaSpriteData(
    int metaIndex, string metaName, (SKColor Awning, SKColor Board) colors, Vector2[] itemPositions, SkyMotion skyMotion,
    Footing front = Footing.Ground, bool isUnderWater = false)
{
    /// <summary>How far the ground lies above the lower edge of an item's drawing, in units.</summary>
    public const float FootHeight = 30;

    private static readonly string[] MetaItemsBase = ["Building", "Farm", "Vehicle", "Statue"];

    public int MetaIndex => metaIndex;
    public string MetaName => metaName;

    /// <summary>Two colours of the place, for the slot machine that stands there. White letters can be read on Board.</summary>
    public (SKColor Awning, SKColor Board) Colors => colors;

    /// <summary>How the object moves that crosses the sky over the slot machine.</summary>
    public SkyMotion SkyMotion => skyMotion;

    /// <summary>Whether the place lies on the bottom of the sea, where nothing burns.</summary>
    public bool IsUnderWater => isUnderWater;

    public Vector2[] ButtonPositions { get; } = Array.ConvertAll(itemPositions, foot => foot + new Vector2(0, 58));

    /// <summary>Where a raid's crosshair stands on each item. On the small items it is low, so that their faces can be seen.</summary>
    public Vector2[] CrosshairPositions { get; } = [.. Above(itemPositions[..1], 95), .. Above(itemPositions[1..], 60)];

    /// <summary>Where smoke rises from each damaged item. On the building this is higher, above the repair button.</summary>
    public Vector2[] DamagedItemAnimationPositions { get; } = [.. Above(itemPositions[..1], 130), .. Above(itemPositions[1..], 55)];

    public Vector2[] BuildingAnimationPositions { get; } = Above(itemPositions, 85);

    /// <summary>Where the three cases of a heist stand: in front of the small items.</summary>
    public Vector2[] CasePositions { get; } = Above(itemPositions[1..], 70);

    private string Folder => $"levels/{MetaLevelMapDictionary.LabelOf(metaIndex)}";

    public MetaSpriteData SeenAgain(int index) => new(index, $"{metaName}, later", colors, itemPositions, skyMotion, front, isUnderWater);

    public static Vector2 SizeOfItem(int index) => index == 0 ? new(440, 440) : new(300, 300);

    /// <summary>What the item stands on. Only the vehicle, which is in front, can stand on water, lava or the sky.</summary>
    public Footing FootingOf(int itemIndex) => MetaItemsBase[itemIndex] == "Vehicle" ? front : Footing.Ground;

    /// <summary>Where the item touches the ground. (0, 0) if there is no item with this index.</summary>
    public Vector2 GetPositionForIndex(int index) => itemPositions.ElementAtOrDefault(index);

    /// <summary>The address of an item's drawing. One file holds all five stages.</summary>
    public string GetSpriteAddressForMetaItem(int itemIndex) => $"{Folder}/Meta/{MetaItemsBase[itemIndex]}.svg";

    public string GetBackgroundSpriteAddressForMetaItem() => $"{Folder}/Meta/Meta_Background.svg";

    public string GetLevelObjectAddress() => $"{Folder}/Core/LevelObject.svg";

    public string GetMapCardAddress() => $"{ContentStore.Bundles}MapCards/Map_{metaIndex:D4}.svg";

    private static Vector2[] Above(Vector2[] feet, float height) => Array.ConvertAll(feet, foot => foot - new Vector2(0, height));
}

/// <summary>What an item stands on. The rubble of a damaged item is drawn to match.</summary>
public enum Footing
{
    Ground, Water, Lava, Sky,
}

public enum SkyMotion
{
    /// <summary>The object crosses the sky quickly, up and down as with wings.</summary>
    Flies,

    /// <summary>The object crosses the sky slowly, swaying.</summary>
    Floats,
}

/// <summary>The places of all restaurants. Their backgrounds are drawn to match these positions.</summary>
public sealed class MetaSpriteDataCollection : Asset
{
    private static readonly Vector2 Back = new(0, -80), Left = new(-165, 240), Right = new(165, 240), Front = new(40, 560);

    private static readonly Vector2[] RoadInFront = [Back, Left, Front, Right], FarmOnTheRight = [Back, Right, Front, Left];

    private static readonly MetaSpriteData[] Places =
    [
        new(1, "Pizza", (0xFFE2402B, 0xFF1F5C2E), RoadInFront, SkyMotion.Floats),
        new(2, "Burger", (0xFF4FA83A, 0xFF6B3414), FarmOnTheRight, SkyMotion.Floats),
        new(3, "Sushi", (0xFFFF7A4A, 0xFF1F3A6E), RoadInFront, SkyMotion.Flies, Footing.Water),
        new(4, "Taco", (0xFFF5A81E, 0xFF8E2417), FarmOnTheRight, SkyMotion.Flies),
        new(5, "Croissant", (0xFF3F78D8, 0xFF6E3A14), RoadInFront, SkyMotion.Flies),
        new(6, "Noodles", (0xFFD22E30, 0xFF14505A), FarmOnTheRight, SkyMotion.Floats, Footing.Water),
        new(7, "Sardine", (0xFF2E8FD0, 0xFF17406E), RoadInFront, SkyMotion.Flies, Footing.Water),
        new(8, "Curry", (0xFF1FA89C, 0xFF5A2478), FarmOnTheRight, SkyMotion.Floats),
        new(9, "Pie", (0xFFD0244A, 0xFF23478E), RoadInFront, SkyMotion.Flies),
        new(10, "Pancakes", (0xFFE8942A, 0xFF2C3AA0), FarmOnTheRight, SkyMotion.Flies),
        new(11, "Cheese", (0xFFF7B92A, 0xFF8A2A1A), RoadInFront, SkyMotion.Floats),
        new(12, "Pirates", (0xFF5A4E78, 0xFF7A1620), FarmOnTheRight, SkyMotion.Flies, Footing.Water),
        new(13, "IceCream", (0xFF4FC49A, 0xFF9A2E62), RoadInFront, SkyMotion.Floats, Footing.Water),
        new(14, "Skewers", (0xFFFF7A1F, 0xFF5E1020), FarmOnTheRight, SkyMotion.Flies, Footing.Lava),
        new(15, "Doughnut", (0xFFFF6FA8, 0xFF6A3212), RoadInFront, SkyMotion.Floats),
        new(16, "Egg", (0xFFFFC02E, 0xFF2A6A3A), FarmOnTheRight, SkyMotion.Flies),
        new(17, "Tea", (0xFFE0608C, 0xFF2E5A34), RoadInFront, SkyMotion.Flies, Footing.Water),
        new(18, "Pasta", (0xFF3DA84A, 0xFF8E1F1A), FarmOnTheRight, SkyMotion.Flies),
        new(19, "Fondue", (0xFFF0A51F, 0xFF14605E), RoadInFront, SkyMotion.Flies),
        new(20, "Honey", (0xFFF5A51C, 0xFF4E2A10), FarmOnTheRight, SkyMotion.Floats),
        new(21, "Dumplings", (0xFF8A6ADE, 0xFF28286A), RoadInFront, SkyMotion.Floats),
        new(22, "Lemonade", (0xFFFF7FA8, 0xFF7A5A0A), FarmOnTheRight, SkyMotion.Flies, Footing.Sky),
        new(23, "Pretzel", (0xFF4A8AE0, 0xFF6E3414), RoadInFront, SkyMotion.Flies),
        new(24, "Soup", (0xFFF0702A, 0xFF2A5E30), FarmOnTheRight, SkyMotion.Flies),
        new(25, "Prawns", (0xFFFF6A5A, 0xFF0E4E66), RoadInFront, SkyMotion.Floats, isUnderWater: true),
        new(26, "Popcorn", (0xFFE03048, 0xFF8A5200), FarmOnTheRight, SkyMotion.Flies),
        new(27, "Waffles", (0xFF5A62D8, 0xFF74421A), RoadInFront, SkyMotion.Flies),
        new(28, "Sandwich", (0xFF7CB83A, 0xFF8E2A20), FarmOnTheRight, SkyMotion.Flies),
        new(29, "HotDog", (0xFFE8503A, 0xFF2E3E5E), RoadInFront, SkyMotion.Flies),
        new(30, "Watermelon", (0xFF3DA852, 0xFF9E1830), FarmOnTheRight, SkyMotion.Flies),
        new(31, "Lollipop", (0xFF2DB5D8, 0xFF96246A), RoadInFront, SkyMotion.Flies),
        new(32, "Jelly", (0xFF2FC48A, 0xFF9A1A2E), FarmOnTheRight, SkyMotion.Floats),
        new(33, "Smoothie", (0xFFFF6F98, 0xFF14606A), RoadInFront, SkyMotion.Flies, Footing.Water),
        new(34, "Cocoa", (0xFFB0683A, 0xFF7E1A2A), FarmOnTheRight, SkyMotion.Flies),
        new(35, "Tagine", (0xFFD86A2E, 0xFF1F3E86), RoadInFront, SkyMotion.Floats),
        new(36, "UpsideDownCake", (0xFFF09A1E, 0xFF5A2070), FarmOnTheRight, SkyMotion.Flies),
        new(37, "Baguette", (0xFF3A6AD0, 0xFF8A1626), RoadInFront, SkyMotion.Flies, Footing.Water),
        new(38, "Porridge", (0xFF6A7FE8, 0xFF6A4420), FarmOnTheRight, SkyMotion.Flies),
        new(39, "Gyros", (0xFF2E88D8, 0xFF7A5010), RoadInFront, SkyMotion.Flies),
        new(40, "BirthdayCake", (0xFFE0489A, 0xFF4A1E8A), FarmOnTheRight, SkyMotion.Floats),
    ];

    /// <summary>The looks of all levels: each place, and then each place again in its later look.</summary>
    private static readonly MetaSpriteData[] Looks = [.. Places, .. Places.Select(place => place.SeenAgain(place.MetaIndex + Places.Length))];

    public MetaLevelMapDictionary MetaLevelMapDictionary = null!;

    public MetaSpriteData GetMappedMetaSpriteData(int level) => Looks[MetaLevelMapDictionary.ArtLevelOf(level) - 1];
}
