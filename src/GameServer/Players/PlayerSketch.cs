using Bistro.GameServer.Opponents;
using Bistro.GameServer.Rewards;
using Bistro.GameServer.Social;

namespace Bistro.GameServer.Players;

/// <summary>
/// A short description of a player, for requests of other players. The descriptions of all players stay in memory, because reading all
/// their records would take a second for each thousand.
/// </summary>
public sealed class PlayerSketch(PlayerRecord player)
{
    public string Id { get; } = player.Id;

    /// <summary>What other players see of this one. Don't change it: Rivals.Find returns one that may be changed.</summary>
    public Rival Looks { get; } = Rivals.Describe(player);

    public RealRaidRecord RealRaids { get; } = player.RealRaids with { };

    public string[] Friends { get; } = [.. Friendships.IdsOfFriends(player)];
    public long CreatedAt { get; } = player.Profile.CreatedAt;
    public long LastDay { get; } = player.Profile.LastDay;

    /// <summary>The day of the player's last spin. Null before the first one. Unlike LastDay, it changes without a new login.</summary>
    public int? LastSpinDay { get; } = WelcomeBack.LastDayOf(player);
    public string? Device { get; } = player.Profile.Device;
    public bool HasAccount { get; } = player.Profile.FacebookId != null;
    public bool IsDeletionRequested { get; } = player.Profile.IsDeletionRequested;
}
