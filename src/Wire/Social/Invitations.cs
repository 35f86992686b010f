namespace Bistro.Wire;

public sealed partial class InitConfigV5
{
    public FriendsManiaConfigDto? FriendsMania { get; set; }
}

public sealed partial class InitPlayerV5
{
    public FriendsManiaDto? FriendsMania { get; set; }
}

/// <summary>The missions that reward the player for bringing friends into the game.</summary>
public sealed class FriendsManiaConfigDto
{
    public List<FriendManiaMission> Missions { get; set; } = [];
}

public sealed class FriendManiaMission
{
    public int PointGoal { get; set; }
    public List<RewardDataObject> Rewards { get; set; } = [];
}

public sealed class FriendsManiaDto
{
    public bool CanProgress { get; set; }
    public bool CanClaimReward { get; set; }
    public int CurrentMissionIndex { get; set; }
    public int CurrentPoint { get; set; }
    public List<FriendManiaMission> Missions { get; set; } = [];
}

public sealed class ProgressFriendManiaResultDto
{
    public bool IsRewardClaimed { get; set; }
    public int CurrentMissionIndex { get; set; }
    public int CurrentPoint { get; set; }
    public StateDto? State { get; set; }
}
