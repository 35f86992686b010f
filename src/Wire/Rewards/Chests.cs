using System.Text.Json.Serialization;

namespace Bistro.Wire;

/// How a chest is shown and opened. A gift box is never opened on the chest stage.
public enum DisplayType { GiftBox, Default, Pinata, CardPack }

/// One kind of chest and what may be inside.
public sealed class Chest
{
    /// The number by which rewards and pending chests name this kind.
    [JsonPropertyName("id")]
    public int SkinId { get; set; }

    /// Also the skin of its skeleton.
    public string Name { get; set; } = "";

    [JsonPropertyName("type")]
    public DisplayType DisplayType { get; set; }

    public int? AlbumId { get; set; }

    /// In the order shown. The cards come first, where there are any: the shop reads that line.
    public List<ChestContentData> Content { get; set; } = [];
}

/// A currency has a range, cards and jokers have a number.
public sealed class ChestContentData
{
    public string? Name { get; set; }
    public long MinValue { get; set; }
    public long MaxValue { get; set; }
    public long Value { get; set; }

    /// The number while the cards boom runs.
    public long BoostedValue { get; set; }
}

public sealed class ChestOpenResultV1Dto
{
    public List<RewardDataObject> Rewards { get; set; } = [];
    public List<CollectedCardDto> Cards { get; set; } = [];
    public List<CompletedDeckDto>? CompletedDecks { get; set; }
    public StateDto? State { get; set; }
}
