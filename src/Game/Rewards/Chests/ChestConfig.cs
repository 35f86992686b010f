using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Wire;

namespace Bistro.Game.Rewards;

/// <summary>The kinds of chests: how each looks and what it can contain.</summary>
public sealed class ChestConfig : Asset
{
    private static readonly Chest Unknown = new() { Name = "LuckyChest", DisplayType = DisplayType.Default };

    public LocalizationManager LocalizationManager = null!;

    /// <summary>The kinds of chests, by their numbers.</summary>
    public OrderedDictionary<int, Chest> Chests { get; } = [];

    public void ParseChestConfig(List<Chest> chests)
    {
        Chests.Clear();
        foreach (var chest in chests) Chests.TryAdd(chest.SkinId, chest);
    }

    /// <summary>The kind of chest with that name. If there is none, an empty one.</summary>
    public Chest GetChest(string name) => Chests.Values.FirstOrDefault(chest => chest.Name == name) ?? new Chest();

    /// <summary>The kind of chest with that number. A kind that this program doesn't know yet looks like a lucky chest.</summary>
    public Chest GetChest(int chestType) => Chests.GetValueOrDefault(chestType, Unknown);

    /// <summary>The text that explains how much of a reward a chest can contain, such as "450K-900K" for coins.</summary>
    public string GetValueText(ChestContentData content) => content.Name switch
    {
        "coin" or "energy" or "trident" or "trail_item" or "arcade_token" => $"{content.MinValue.ToKMB()}-{content.MaxValue.ToKMB()}",
        "card" => $"{content.Value.ToKMB()}x",
        "joker" when content.Percent > 0 =>
            LocalizationManager.PopupCollectibleCardsChestContentJokerChance(content.Value.ToKMB(), content.Percent),
        "joker" => LocalizationManager.PopupCollectibleCardsChestContentJokerInfo(content.Value.ToKMB()),
        _ => "",
    };
}
