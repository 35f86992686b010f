using Bistro.Game.Analytics;

namespace Bistro.Game.Social;

/// <summary>Reports to analytics how many friends the player has, and each friend that he accepts.</summary>
public sealed class FriendAnalytics : AnalyticsEvents
{
    public FriendshipDatabase FriendshipDatabase = null!;

    private (string, EventValue) TotalFriends => ("total_friends", FriendshipDatabase.GetFriendCount());

    public void SendPlayerFriendsCount() => Send("player_friends", () => [TotalFriends]);

    public void AcceptFriendInvite(string referrerId) => Send("accept_friend_invite", () => [("referrer_id", referrerId), TotalFriends]);
}
