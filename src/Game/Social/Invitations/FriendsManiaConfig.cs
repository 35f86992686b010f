using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.Social;

/// <summary>The missions that reward the player for bringing friends into the game.</summary>
public sealed class FriendsManiaConfig : ConfigWithMissions
{
    public bool CanProgress, CanClaimReward;

    /// <summary>The server has granted what was ready: it waits to be collected.</summary>
    public bool IsRewardClaimed;
    public string PlacementName = "";

    /// <summary>Missions that friends can still complete, with no points waiting for them.</summary>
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
