using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.Social;

/// <summary>The missions that reward the player for bringing friends into the game.</summary>
public sealed class FriendsManiaConfig : ConfigWithMissions
{
    public bool CanProgress, CanClaimReward;

    /// <summary>Whether the server has granted the rewards of completed missions, which now wait to be collected.</summary>
    public bool IsRewardClaimed;
    public string PlacementName = "";

    /// <summary>Whether missions are left for which not enough friends have come.</summary>
    public bool NeedsMoreFriends => CurrentMissionIndex < Missions.Count && CurrentPoint < Missions[^1].PointGoal;

    public void Take(FriendsManiaDto player, List<FriendManiaMission> missions)
    {
        (CanProgress, CanClaimReward) = (player.CanProgress, player.CanClaimReward);
        (CurrentMissionIndex, CurrentPoint) = (player.CurrentMissionIndex, player.CurrentPoint);
        Missions.Clear();
        Missions.AddRange(missions.Select(mission => new Mission
        {
            PointGoal = mission.PointGoal,
            Milestones = [new() { Rewards = new() { ContainedRewards = mission.Rewards } }],
        }));
    }
}
