using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Slot;

/// <summary>The pictures of the slot machine's page for one restaurant level: the background, and the dish on the reels.</summary>
public sealed class CoreSpriteData : Asset
{
    public ContentStore ContentStore = null!;

    /// <summary>The file of the background picture. Empty if it isn't loaded yet.</summary>
    public string Background { get; private set; } = "";
    public string FoodIcon { get; private set; } = "";
    public string WildFoodIcon { get; private set; } = "";

    /// <summary>The level that these pictures belong to; 0 if none are loaded yet.</summary>
    public int MetaIndex { get; private set; }

    /// <summary>Loads the pictures of this level from the device. False if one of them is missing: nothing changes then.</summary>
    public bool SetSprites(int level)
    {
        string[] art = [Find(level, "Core_Background"), Find(level, "Reel/Reel_Icon_Food"), Find(level, "Reel/Wild_Icon_Food")];
        if (art.Contains("")) return false;
        MetaIndex = level;
        Background = art[0];
        FoodIcon = art[1];
        WildFoodIcon = art[2];
        return true;
    }

    private string Find(int level, string name) => ContentStore.Find($"levels/{MetaLevelMapDictionary.LabelOf(level)}/Core/{name}.svg");
}
