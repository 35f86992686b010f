using System.Text.Json.Serialization;

namespace Bistro.Wire;

/// <summary>
/// The player's present state, part of nearly every reply. Times are milliseconds of the server's clock.
/// An absent part leaves the client's values alone, except the chests, the energy refill and the arena status, which are reset.
/// </summary>
public sealed partial class StateDto
{
    [JsonConverter(typeof(ZeroWhenNull))]
    public long ServerTime { get; set; }

    [JsonConverter(typeof(ZeroWhenNull))]
    public long NextEnergyRefill { get; set; }

    public BetMultiplierConfig? BetMultiplier { get; set; }
    public WalletDto? Wallet { get; set; }
    public List<GetPendingRewardDto>? PendingRewards { get; set; }
    public List<PlayerChestDto>? PendingChests { get; set; }
    public GetPlayerRestaurantV2Dto? Restaurant { get; set; }
    public ArenaGetV2Dto? Arena { get; set; }

    /// <summary>The player's rank in the running tournament. It is missing while he has no points there.</summary>
    public int? TournamentRank { get; set; }

    /// <summary>Until when the player leads in his contest's match if he wins nothing more. It is missing while no match runs.</summary>
    public long? ContestLeadEndsAt { get; set; }

    /// <summary>How many friend requests wait for the player's answer.</summary>
    public int? FriendRequests { get; set; }
    public int? CardGifts { get; set; }

    /// <summary>The id of the player's team; empty if he has none. Others can accept or remove him while he plays.</summary>
    public string? TeamId { get; set; }
    public List<NewsItemDto>? UnreadNews { get; set; }
}

public sealed class BetMultiplierConfig
{
    public int LastBetMultiplier { get; set; }
    public int NewBetMultiplier { get; set; }

    /// <summary>The bets that the player can choose, in ascending order; never empty.</summary>
    public List<int> AvailableBetMultipliers { get; set; } = [];
    public bool IsBoostActive { get; set; }
}

/// <summary>The player's fourteen balances. A balance that is missing in the message reads as -1, so that nobody takes it for 0.</summary>
public sealed class WalletDto : IJsonOnDeserializing
{
    [JsonConverter(typeof(LongMinusOneWhenNull))] public long Coin { get; set; }
    [JsonConverter(typeof(MinusOneWhenNull))] public int Star { get; set; }
    [JsonConverter(typeof(MinusOneWhenNull))] public int Energy { get; set; }
    [JsonConverter(typeof(MinusOneWhenNull))] public int Shield { get; set; }
    [JsonConverter(typeof(MinusOneWhenNull))] public int Crown { get; set; }
    [JsonConverter(typeof(MinusOneWhenNull))] public int ArcadeToken { get; set; }
    [JsonConverter(typeof(MinusOneWhenNull))] public int TrailItem { get; set; }
    [JsonConverter(typeof(MinusOneWhenNull))] public int Diamond { get; set; }
    [JsonConverter(typeof(MinusOneWhenNull))] public int ChefFood { get; set; }
    [JsonConverter(typeof(MinusOneWhenNull))] public int ChefExp { get; set; }
    [JsonConverter(typeof(MinusOneWhenNull))] public int Trident { get; set; }
    [JsonConverter(typeof(MinusOneWhenNull))] public int WheelToken { get; set; }
    [JsonConverter(typeof(MinusOneWhenNull))] public int EgyptKey { get; set; }
    [JsonConverter(typeof(MinusOneWhenNull))] public int MerchantToken { get; set; }

    void IJsonOnDeserializing.OnDeserializing() => Coin = Star = Energy = Shield = Crown = ArcadeToken = TrailItem = Diamond = ChefFood =
        ChefExp = Trident = WheelToken = EgyptKey = MerchantToken = -1;
}

/// <summary>A reward waiting to be collected. Its JSON keys differ from those of a RewardData.</summary>
public sealed class GetPendingRewardDto
{
    public string? Id { get; set; }

    [JsonPropertyName("reward_trigger")]
    public int RewardTrigger { get; set; }

    public List<RewardDataObject> Value { get; set; } = [];
}

/// <summary>A chest waiting to be opened.</summary>
public sealed class PlayerChestDto
{
    public string? Id { get; set; }
    public int Type { get; set; }
    public int RewardTrigger { get; set; }
}

public sealed class GetPlayerRestaurantV2Dto
{
    /// <summary>The number of the restaurant, from 1.</summary>
    public int Level { get; set; }
    public StructuresDto? Structures { get; set; }
    public bool IsLastRestaurant { get; set; }
    public bool IsRestaurantCompleted { get; set; }
}

/// <summary>The four items of a restaurant, each 0 when not built, else stars × 10 + condition (2 intact, 1 damaged, 0 crater).</summary>
public sealed class StructuresDto
{
    public int Building { get; set; }
    public int Farm { get; set; }
    public int Statue { get; set; }
    public int Vehicle { get; set; }
}

public enum PlayerArenaStatus
{
    Unknown, NotStarted, OnCurrentArena, OnPastArena, Completed,
}

/// <summary>Where the player stands in the arena: his restaurants, his score and his rank.</summary>
public sealed class ArenaGetV2Dto
{
    public int ArenaId { get; set; }
    public bool CanPick { get; set; }
    public PlayerArenaStatus Status { get; set; }
    public List<int> AvailableRestaurants { get; set; } = [];
    public List<int> CompletedRestaurants { get; set; } = [];
    public GetPlayerRestaurantV2Dto? Restaurant { get; set; }
    public int Score { get; set; }
    public int Rank { get; set; }
    public long NextSeason { get; set; }

    // These three are only in the reply to a request for the arena.
    public bool IsActive { get; set; }
    public EndRewards? ArenaRewards { get; set; }
    public int FloatingIconOrder { get; set; }
}

/// <summary>What another player has done to this one, or for him, since the last reply.</summary>
public sealed class NewsItemDto
{
    public RelevantPlayerData? RelevantPlayer { get; set; }

    /// <summary>What happened: 0 heist, 1 sabotage, 2 sabotage stopped by a shield, 3 team energy help, 4 team card help.</summary>
    public int Type { get; set; }
    public long ElapsedTime { get; set; }
    public List<long> Data { get; set; } = [];
}

public sealed class RelevantPlayerData
{
    public string? Name { get; set; }
    public string? Image { get; set; }
}
