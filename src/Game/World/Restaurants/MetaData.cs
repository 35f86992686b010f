using System.Globalization;
using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.World;

/// <summary>
/// One restaurant: its level and the state of its four items, each written as a code.
/// "0" is unbuilt; else stars × 100 + 20 + condition (2 intact, 1 damaged, 0 crater): "322" is three stars, intact.
/// </summary>
public class MetaData : Asset
{
    public const int MetaBuildingCount = 4;
    public const string Finished = "522";

    /// <summary>What the server calls the items, by index.</summary>
    public static readonly string[] KitchenItems = ["building", "farm", "vehicle", "statue"];

    private readonly string[] codes = ["0", "0", "0", "0"];

    /// <summary>Counted from 1.</summary>
    public int Level { get; protected set; } = 1;

    /// <summary>The stars that count: an item that isn't intact lacks its top star.</summary>
    public int StarCount => GetItemStar(codes[0]) + GetItemStar(codes[1]) + GetItemStar(codes[2]) + GetItemStar(codes[3]);

    public bool IsRestaurantCompleted => codes.All(code => code == Finished);

    /// <summary>Building, farm, vehicle, statue. Any other has no code.</summary>
    public string LevelMetaAtIndex(int index) => index is >= 0 and < MetaBuildingCount ? codes[index] : "";

    public void SetLevelAtIndex(int index, string code) => codes[index] = code;

    public virtual void SetLevel(int level) => Level = level;

    /// <summary>Building and damage are the server's to decide, except in the tutorial.</summary>
    public virtual void IncreaseItemLevelAtIndex(int index, int incrementAmount)
    {
        int number = Number(codes[index]);
        codes[index] = Code((number == 0 ? 22 : number) + incrementAmount * 100);
    }

    public void DamageItemLevelAtIndex(int index) => codes[index] = Code(Math.Max(0, Number(codes[index]) - 1));

    public int GetItemLevel(int structureIndex) => GetItemLevel(codes[structureIndex]);
    public int GetItemCondition(int structureIndex) => GetItemCondition(codes[structureIndex]);
    public bool IsItemConditionDamaged(int structureIndex) => IsItemConditionDamaged(codes[structureIndex]);

    public bool IsItemFinished(int index) => codes[index] == Finished;

    /// <summary>Neither unbuilt nor a crater.</summary>
    public bool CanBeHit(int structureIndex) => GetItemLevel(structureIndex) > 0 && codes[structureIndex] != "120";

    /// <summary>Becomes a raid's target, if one is given.</summary>
    public void Take(Wire.Kitchen? kitchen, int highestLevel = int.MaxValue)
    {
        if (kitchen == null) return;
        SetLevel(Math.Min(kitchen.Level, highestLevel));
        var items = kitchen.Structures;
        (codes[0], codes[1], codes[2], codes[3]) =
            (items?.Building ?? "0", items?.Farm ?? "0", items?.Vehicle ?? "0", items?.Statue ?? "0");
    }

    /// <summary>Empty for an index that is no item's.</summary>
    public static string NameOf(int structureIndex) => KitchenItems.ElementAtOrDefault(structureIndex) ?? "";

    /// <summary>-1 for a name that is no item's.</summary>
    public static int IndexOf(string structure) => Array.IndexOf(KitchenItems, structure);

    /// <summary>The code of an intact item with so many stars.</summary>
    public static string ConvertIntLevelToStringLevel(int level) => level == 0 ? "0" : Code(level * 100 + 22);

    public static int GetItemLevel(string code) => Number(code) / 100;
    public static int GetItemCondition(string code) => Number(code) % 10;
    public static bool IsItemConditionDamaged(string code) => Number(code) != 0 && GetItemCondition(code) != 2;
    public static int GetItemStar(string code) => Math.Max(0, GetItemLevel(code) - (IsItemConditionDamaged(code) ? 1 : 0));

    /// <summary>The player's state writes stars and condition only: 32 stands for "322".</summary>
    public static string CodeFromState(int number)
    {
        string text = Code(number);
        return text.Length > 1 ? text.Insert(1, "2") : text;
    }

    private static string Code(int number) => number.ToString(CultureInfo.InvariantCulture);
    private static int Number(string code) => int.Parse(code, CultureInfo.InvariantCulture);
}

/// <summary>The player's own restaurant, which the rest of the game follows.</summary>
public sealed class PlayerMetaData : MetaData
{
    public IntVariable PlayerLevel = null!, PlayerStar = null!, PlayerStarLevelSpecific = null!, CurrentMapLocationIndex = null!;
    public BoolVariable IsMetaLevelCompleted = null!;

    public override void SetLevel(int level)
    {
        Level = level;
        PlayerLevel.Value = level;
        if (!IsMetaLevelCompleted.Value) CurrentMapLocationIndex.Value = level - 1;
    }

    public override void IncreaseItemLevelAtIndex(int index, int incrementAmount)
    {
        base.IncreaseItemLevelAtIndex(index, incrementAmount);
        PlayerStar.Value = PlayerStarLevelSpecific.Value = StarCount;
    }

    public void UpdatePlayerStarLevelSpecific() => PlayerStarLevelSpecific.Value = StarCount;
}
