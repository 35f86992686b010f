using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Wire;

namespace Bistro.Game.Rewards;

/// The kinds of chests: how each looks and what it may hold.
public sealed class ChestConfig : Asset
{
    private static readonly Chest Unknown = new() { Name = "LuckyChest", DisplayType = DisplayType.Default };

    public LocalizationManager LocalizationManager = null!;

    /// By their number.
    public OrderedDictionary<int, Chest> Chests { get; } = [];

    public void ParseChestConfig(List<Chest> chests)
    {
        Chests.Clear();
        foreach (var chest in chests) Chests.TryAdd(chest.SkinId, chest);
    }

    /// An empty one when none has that name.
    public Chest GetChest(string name) => Chests.Values.FirstOrDefault(chest => chest.Name == name) ?? new Chest();

    /// A kind that the server has added since the game started passes for a lucky chest.
    public Chest GetChest(int chestType) => Chests.GetValueOrDefault(chestType, Unknown);

    /// What stands beside the content's picture where a chest is explained.
    public string GetValueText(ChestContentData content) => content.Name switch
    {
        "coin" or "energy" or "trident" or "trail_item" or "arcade_token" => $"{content.MinValue.ToKMB()}-{content.MaxValue.ToKMB()}",
        "card" => $"{content.Value.ToKMB()}x",
        "joker" => LocalizationManager.PopupCollectibleCardsChestContentJokerInfo(content.Value.ToKMB()),
        _ => "",
    };
}
