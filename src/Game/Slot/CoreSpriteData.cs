using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Slot;

/// <summary>What the slot machine's screen looks like in the player's restaurant: the backdrop and the level's dish on the reels.</summary>
public sealed class CoreSpriteData : Asset
{
    public ContentStore ContentStore = null!;

    /// <summary>Sources for pictures; empty when there is none.</summary>
    public string Background { get; private set; } = "";
    public string FoodIcon { get; private set; } = "";
    public string WildFoodIcon { get; private set; } = "";

    /// <summary>The level whose art this is; 0 as long as there is none.</summary>
    public int MetaIndex { get; private set; }

    /// <summary>Takes the art of that level from this device. Where some of it is missing, the art stays as it is.</summary>
    public bool SetSprites(int level)
    {
        string[] art = [Find(level, "Core_Background"), Find(level, "Reel/Reel_Icon_Food"), Find(level, "Reel/Wild_Icon_Food")];
        if (art.Contains("")) return false;
        MetaIndex = level;
        (Background, FoodIcon, WildFoodIcon) = (art[0], art[1], art[2]);
        return true;
    }

    private string Find(int level, string name) => ContentStore.Find($"levels/{MetaLevelMapDictionary.LabelOf(level)}/Core/{name}.svg");
}
