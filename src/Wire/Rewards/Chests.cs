using System.Text.Json.Serialization;

namespace Bistro.Wire;

/// <summary>How a chest is shown and opened. A gift box is only a picture: no chest is opened with this value.</summary>
public enum DisplayType { GiftBox, Default, Pinata, CardPack }

/// <summary>One kind of chest and what may be inside.</summary>
public sealed class Chest
{
    /// <summary>The number by which rewards and pending chests name this kind of chest.</summary>
    [JsonPropertyName("id")]
    public int SkinId { get; set; }

    /// <summary>The chest's name, which is also the name of its skin in the animation.</summary>
    public string Name { get; set; } = "";

    [JsonPropertyName("type")]
    public DisplayType DisplayType { get; set; }

    public int? AlbumId { get; set; }

    /// <summary>What may be inside the chest, in the order shown. Cards come first, as the shop reads the first line.</summary>
    public List<ChestContentData> Content { get; set; } = [];
}

/// <summary>One thing that a chest may hold. A currency has a range of amounts; cards and jokers have a number.</summary>
public sealed class ChestContentData
{
    public string? Name { get; set; }
    public long MinValue { get; set; }
    public long MaxValue { get; set; }
    public long Value { get; set; }

    /// <summary>How many cards the chest holds while the booster "cards boom" runs.</summary>
    public long BoostedValue { get; set; }

    /// <summary>How likely the chest holds a joker, in percent. 0 if the server doesn't say.</summary>
    public int Percent { get; set; }
}

public sealed class ChestOpenResultV1Dto
{
    public List<RewardDataObject> Rewards { get; set; } = [];
    public List<CollectedCardDto> Cards { get; set; } = [];
    public List<CompletedDeckDto>? CompletedDecks { get; set; }
    public StateDto? State { get; set; }
}
