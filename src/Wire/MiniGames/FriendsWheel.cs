using System.Text.Json.Serialization;

namespace Bistro.Wire;

public sealed partial class InitConfigV5
{
    public FriendsWheelConfigDto? CommunityWheel { get; set; }
}

public sealed class FriendsWheelConfigDto
{
    public bool IsFeatureAvailable { get; set; }
    public bool IsClaimable { get; set; }
    public bool HasEnoughFriends { get; set; }

    [JsonPropertyName("data")]
    public FriendsWheelDataDto? FriendsWheelData { get; set; }
    public long NextClaim { get; set; }
    public int CurrentSpin { get; set; }

    [JsonPropertyName("currentMult")]
    public int CurrentMultiplier { get; set; }
    public long CurrentCoin { get; set; }
    public int FloatingIconOrder { get; set; }
}

/// <summary>The cells and multipliers of the friends' wheel. MultRewards is the prize when the bar of multipliers is full.</summary>
public sealed record FriendsWheelDataDto(
    List<int>? Multipliers, List<FriendsWheelCellDto>? Cells, List<RewardDataObject>? MultRewards);

public enum FriendsWheelCellType { Empty, Friend }

public sealed record FriendsWheelCellDto(FriendsWheelCellType Type, FriendsWheelFriendDto? Friend);

public sealed record FriendsWheelFriendDto(string Id = "", string Name = "", string Image = "");

public sealed class FriendsWheelSpinDto
{
    public bool IsSuccess { get; set; }
    public int CurrentSpin { get; set; }
    public int CellIndex { get; set; }
    public long CurrentCoin { get; set; }
    public StateDto? State { get; set; }
}
