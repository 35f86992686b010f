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

/// <summary>What others have done to the player, the latest first.</summary>
public sealed class NewsFeedDto
{
    public List<GetNewsFeedDtoV3External> List { get; set; } = [];

    /// <summary>Whether the player has lost something and hasn't read about it yet.</summary>
    public bool ShouldOpen { get; set; }

    public bool HasUnread { get; set; }
}

public sealed class GetNewsFeedDtoV3External
{
    [JsonPropertyName("offensive_player")]
    public OffensivePlayerDataExternal? OffensivePlayer { get; set; }
    public NewsItemType Type { get; set; }

    /// <summary>How many milliseconds ago the raid or help was of which the news tells.</summary>
    public long ElapsedTime { get; set; }

    /// <summary>The details of the news. For a heist, the first value is the number of stolen coins.</summary>
    public List<JsonElement>? Data { get; set; }
}

public sealed class OffensivePlayerDataExternal
{
    public string? FullName { get; set; }
    public string? Image { get; set; }
}
