using System.Text.Json.Serialization;

namespace Bistro.Wire;

/// <summary>How a chest is shown and opened. A gift box is never opened on the chest stage.</summary>
public enum DisplayType { GiftBox, Default, Pinata, CardPack }

/// <summary>One kind of chest and what may be inside.</summary>
public sealed class Chest
{
    /// <summary>The number by which rewards and pending chests name this kind.</summary>
    [JsonPropertyName("id")]
    public int SkinId { get; set; }

    /// <summary>Also the skin of its skeleton.</summary>
    public string Name { get; set; } = "";

    [JsonPropertyName("type")]
    public DisplayType DisplayType { get; set; }

    public int? AlbumId { get; set; }

    /// <summary>In the order shown. The cards come first, where there are any: the shop reads that line.</summary>
    public List<ChestContentData> Content { get; set; } = [];
}

/// <summary>A currency has a range, cards and jokers have a number.</summary>
public sealed class ChestContentData
{
    public string? Name { get; set; }
    public long MinValue { get; set; }
    public long MaxValue { get; set; }
    public long Value { get; set; }

    /// <summary>The number while the cards boom runs.</summary>
    public long BoostedValue { get; set; }

    /// <summary>How likely a joker is. 0 if the server doesn't tell.</summary>
    public int Percent { get; set; }
}

public sealed class ChestOpenResultV1Dto
{
    public List<RewardDataObject> Rewards { get; set; } = [];
    public List<CollectedCardDto> Cards { get; set; } = [];
    public List<CompletedDeckDto>? CompletedDecks { get; set; }
    public StateDto? State { get; set; }
}
