using System.Text.Json.Serialization;

namespace Bistro.Wire;

/// <summary>The first play has been finished or skipped.</summary>
public sealed class TutorialDoneRequest
{
    /// <summary>The player came by an invitation.</summary>
    public bool IsNewPlayer { get; set; }

    /// <summary>Sent as null when nobody has invited the player.</summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.Never)]
    public string? ReferrerId { get; set; }
}

public sealed class TutorialDoneResponse
{
    public StateDto? State { get; set; }
}

/// <summary>The first play asks no server, so both sides know how it begins and ends.</summary>
public static class TutorialRules
{
    public const int StartCoins = 20_000, StartEnergy = 11;
    public const int EndLevel = 2, EndStars = 8, EndCoins = 142_000, EndEnergy = 62, EndShields = 1;

    /// <summary>The photographs of the rivals whom it meets.</summary>
    public const string Rarer = "10001030", Divurid = "10001175", Dazevi = "10001500", Vuvazivo = "10001162";
}
