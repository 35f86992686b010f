using System.Globalization;
using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.World;

/// <summary>
/// One restaurant: its level, and the state of its four items, each written as a code. "0" is unbuilt. Otherwise the code is stars × 100 +
/// 20 + condition (2 intact, 1 damaged, 0 crater), so "322" is three stars, intact.
/// </summary>
public class MetaData : Asset
{
    public const int MetaBuildingCount = 4;
    public const string Finished = "522";

    /// <summary>The server's names for the items, by index.</summary>
    public static readonly string[] KitchenItems = ["building", "farm", "vehicle", "statue"];

    private readonly string[] codes = ["0", "0", "0", "0"];

    /// <summary>The restaurant's level, counted from 1.</summary>
    public int Level { get; protected set; } = 1;

    /// <summary>How many stars the restaurant has. An item that isn't intact counts one star less.</summary>
    public int StarCount => GetItemStar(codes[0]) + GetItemStar(codes[1]) + GetItemStar(codes[2]) + GetItemStar(codes[3]);

    public bool IsRestaurantCompleted => codes.All(code => code == Finished);

    /// <summary>The code of an item. The indexes 0 to 3 are building, farm, vehicle and statue; any other gives an empty text.</summary>
    public string LevelMetaAtIndex(int index) => index is >= 0 and < MetaBuildingCount ? codes[index] : "";

    public void SetLevelAtIndex(int index, string code) => codes[index] = code;

    public virtual void SetLevel(int level) => Level = level;

    /// <summary>Adds stars to an item. Only the tutorial does this; otherwise the server decides about building and damage.</summary>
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

    /// <summary>Whether a raid can hit the item: it is built, and no crater yet.</summary>
    public bool CanBeHit(int structureIndex) => GetItemLevel(structureIndex) > 0 && codes[structureIndex] != "120";

    /// <summary>Fills this object with another player's restaurant, which the player raids. Does nothing if kitchen is null.</summary>
    public void Take(Wire.Kitchen? kitchen, int highestLevel = int.MaxValue)
    {
        if (kitchen == null) return;
        SetLevel(Math.Min(kitchen.Level, highestLevel));
        var items = kitchen.Structures;
        (codes[0], codes[1], codes[2], codes[3]) =
            (items?.Building ?? "0", items?.Farm ?? "0", items?.Vehicle ?? "0", items?.Statue ?? "0");
    }

    /// <summary>The server's name for an item. Empty if there is no item with this index.</summary>
    public static string NameOf(int structureIndex) => KitchenItems.ElementAtOrDefault(structureIndex) ?? "";

    /// <summary>Returns the index of the restaurant's item with this name of the server's. -1 if there is none.</summary>
    public static int IndexOf(string structure) => Array.IndexOf(KitchenItems, structure);

    /// <summary>Returns the code of an undamaged item with this many stars.</summary>
    public static string ConvertIntLevelToStringLevel(int level) => level == 0 ? "0" : Code(level * 100 + 22);

    public static int GetItemLevel(string code) => Number(code) / 100;
    public static int GetItemCondition(string code) => Number(code) % 10;
    public static bool IsItemConditionDamaged(string code) => Number(code) != 0 && GetItemCondition(code) != 2;
    public static int GetItemStar(string code) => Math.Max(0, GetItemLevel(code) - (IsItemConditionDamaged(code) ? 1 : 0));

    /// <summary>The code of an item from the player's state, where a number has only stars and condition: 32 stands for "322".</summary>
    public static string CodeFromState(int number)
    {
        string text = Code(number);
        return text.Length > 1 ? text.Insert(1, "2") : text;
    }

    private static string Code(int number) => number.ToString(CultureInfo.InvariantCulture);
    private static int Number(string code) => int.Parse(code, CultureInfo.InvariantCulture);
}

/// <summary>The player's own restaurant. When it changes, his level and stars change with it.</summary>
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
