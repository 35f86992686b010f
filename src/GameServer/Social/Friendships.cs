using Bistro.Wire;

namespace Bistro.GameServer.Social;

/// Friendships can't be made yet, so every player's list is empty.
public static class Friendships
{
    public static void Offer(Rulebook rules) => rules.Get("friends", 1, _ => new GetFriendsResponseDto { Friends = [] });
}
