using System.Text.Json.Serialization;

namespace Bistro.Wire;

public sealed partial class InitConfigV5
{
    [JsonPropertyName("tamberlyParty")]
    public PlayerPartyGameDataConfig? PartyGame { get; set; }
}

public sealed partial class InitPlayerV5
{
    [JsonPropertyName("tamberlyParty")]
    public PartyGameDto? PartyGame { get; set; }
}

/// <summary>What the next claim costs.</summary>
public static class ClaimTypes
{
    public const int Free = 0, Video = 1, Purchase = 2;
}

/// <summary>The grid in which a cell can be opened from time to time.</summary>
public sealed class PartyGameDto
{
    public const int PartyType = 1, RewardHuntType = 2;

    /// <summary>The placements under which the two games sell a claim.</summary>
    public const string PartyPlacement = "TamberlyPartyClaim", RewardHuntPlacement = "RewardHuntClaim";

    public bool IsAvailable { get; set; }
    public int Type { get; set; }
    public string? EventId { get; set; }
    public long EventStartsAt { get; set; }
    public long EventEndsAt { get; set; }

    /// <summary>The claim is due, or has been paid for.</summary>
    public bool CanClaim { get; set; }

    /// <summary>One of ClaimTypes.</summary>
    public int Variant { get; set; }

    public string? ProductIdGeneric { get; set; }
    public string? ProductId { get; set; }
    public long NextClaimAt { get; set; }
    public List<bool>? ItemsAvailable { get; set; }
}

public sealed record PartyGameItem(List<RewardDataObject>? Rewards);

public sealed record PlayerPartyGameDataConfig(List<PartyGameItem>? Items, int FloatingIconOrder);

public sealed record PlayerPartyGameConfig(PartyGameDto? Player, PlayerPartyGameDataConfig? Data);

public sealed record PlayerPartyGameClaimResult(bool IsSuccess, int PickedItemIndex, PartyGameDto? Config, StateDto? State);

public sealed class PartyGameAdWatchResponse : AdWatchResponse
{
    public int PickedItemIndex { get; set; }
    public PartyGameDto? Config { get; set; }
}
