using System.Text.Json.Serialization;

namespace Bistro.Wire;

public sealed partial class InitConfigV5
{
    public CollectWithFriendsConfigDto? CommunityWheel { get; set; }
}

public sealed class CollectWithFriendsConfigDto
{
    public bool IsFeatureAvailable { get; set; }
    public bool IsClaimable { get; set; }
    public bool HasEnoughFriends { get; set; }

    [JsonPropertyName("data")]
    public CollectWithFriendsDataDto? CollectWithFriendsData { get; set; }
    public long NextClaim { get; set; }
    public int CurrentSpin { get; set; }

    [JsonPropertyName("currentMult")]
    public int CurrentMultiplier { get; set; }
    public long CurrentCoin { get; set; }
    public int FloatingIconOrder { get; set; }
}

/// <summary>MultRewards is the prize for a full bar.</summary>
public sealed record CollectWithFriendsDataDto(
    List<int>? Multipliers, List<CollectWithFriendsCellDto>? Cells, List<RewardDataObject>? MultRewards);

public enum CollectWithFriendsCellType { Empty, Friend }

public sealed record CollectWithFriendsCellDto(CollectWithFriendsCellType Type, CollectWithFriendsFriendDto? Friend);

public sealed record CollectWithFriendsFriendDto(string Id = "", string Name = "", string Image = "");

public sealed class CollectWithFriendsSpinDto
{
    public bool IsSuccess { get; set; }
    public int CurrentSpin { get; set; }
    public int CellIndex { get; set; }
    public long CurrentCoin { get; set; }
    public StateDto? State { get; set; }
}
