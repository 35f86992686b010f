using System.Text.Json;
using System.Text.Json.Serialization;

namespace Bistro.Wire;

public sealed partial class InitPlayerV5
{
    public NewsFeedDto? Newsfeed { get; set; }
}

public enum NewsItemType
{
    Heist, Sabotage, SabotageShield, TeamEnergyHelp, TeamCardHelp,
}

/// What others have done to the player, the latest first.
public sealed class NewsFeedDto
{
    public List<GetNewsFeedDtoV3External> List { get; set; } = [];

    /// Some of it hasn't been read.
    public bool ShouldOpen { get; set; }
}

public sealed class GetNewsFeedDtoV3External
{
    [JsonPropertyName("offensive_player")]
    public OffensivePlayerDataExternal? OffensivePlayer { get; set; }
    public NewsItemType Type { get; set; }

    /// Milliseconds.
    public long ElapsedTime { get; set; }

    /// For a heist, the first value is the coins that were taken.
    public List<JsonElement>? Data { get; set; }
}

public sealed class OffensivePlayerDataExternal
{
    public string? FullName { get; set; }
    public string? Image { get; set; }
}
