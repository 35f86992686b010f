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

/// <summary>What the player gives to open the next cell: nothing, the time for an ad, or money.</summary>
public static class ClaimTypes
{
    public const int Free = 0, Video = 1, Purchase = 2;
}

/// <summary>The player's state in a game with a grid of prizes, in which he can open a cell from time to time.</summary>
public sealed class PartyGameDto
{
    public const int PartyType = 1, RewardHuntType = 2;

    /// <summary>The shop's placements for opening a cell: one for the party game, one for the reward hunt.</summary>
    public const string PartyPlacement = "TamberlyPartyClaim", RewardHuntPlacement = "RewardHuntClaim";

    public bool IsAvailable { get; set; }
    public int Type { get; set; }
    public string? EventId { get; set; }
    public long EventStartsAt { get; set; }
    public long EventEndsAt { get; set; }

    /// <summary>Whether the player can open a cell now, because the time has come or because he has paid.</summary>
    public bool CanClaim { get; set; }

    /// <summary>What the next cell costs, as a value of ClaimTypes.</summary>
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
