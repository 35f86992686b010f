using System.Text.Json.Serialization;

namespace Bistro.Wire;

/// <summary>Tells the server that the player has finished or skipped the tutorial.</summary>
public sealed class TutorialDoneRequest
{
    /// <summary>Whether another player has invited this one.</summary>
    public bool IsNewPlayer { get; set; }

    /// <summary>The id of the player who has invited this one; null if nobody has.</summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.Never)]
    public string? ReferrerId { get; set; }
}

public sealed class TutorialDoneResponse
{
    public StateDto? State { get; set; }
}

/// <summary>What the player has at the tutorial's beginning and end. The server takes no part in it, but knows these numbers.</summary>
public static class TutorialRules
{
    public const int StartCoins = 20_000, StartEnergy = 11;
    public const int EndLevel = 2, EndStars = 8, EndCoins = 142_000, EndEnergy = 62, EndShields = 1;

    /// <summary>The pictures of the rivals whom the player meets in the tutorial.</summary>
    public const string Rarer = "10001030", Divurid = "10001175", Dazevi = "10001500", Vuvazivo = "10001162";
}
