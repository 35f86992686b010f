using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Wire;

namespace Bistro.Game.Rewards;

/// <summary>The kinds of chests: how each looks and what it may hold.</summary>
public sealed class ChestConfig : Asset
{
    private static readonly Chest Unknown = new() { Name = "LuckyChest", DisplayType = DisplayType.Default };

    public LocalizationManager LocalizationManager = null!;

    /// <summary>By their number.</summary>
    public OrderedDictionary<int, Chest> Chests { get; } = [];

    public void ParseChestConfig(List<Chest> chests)
    {
        Chests.Clear();
        foreach (var chest in chests) Chests.TryAdd(chest.SkinId, chest);
    }

    /// <summary>An empty one when none has that name.</summary>
    public Chest GetChest(string name) => Chests.Values.FirstOrDefault(chest => chest.Name == name) ?? new Chest();

    /// <summary>A kind that the server has added since the game started passes for a lucky chest.</summary>
    public Chest GetChest(int chestType) => Chests.GetValueOrDefault(chestType, Unknown);

    /// <summary>What stands beside the content's picture where a chest is explained.</summary>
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
