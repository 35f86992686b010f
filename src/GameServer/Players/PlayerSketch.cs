using Bistro.GameServer.Opponents;
using Bistro.GameServer.Rewards;
using Bistro.GameServer.Social;

namespace Bistro.GameServer.Players;

/// <summary>
/// What others ask of a player without having to do with him. Everybody's stays in memory, however long ago he played: reading all
/// records would take a second for each thousand of them.
/// </summary>
public sealed class PlayerSketch(PlayerRecord player)
{
    public string Id { get; } = player.Id;

    /// <summary>Only to look at. Rivals.Find gives one that may be changed.</summary>
    public Rival Looks { get; } = Rivals.Describe(player);

    public RealRaidRecord RealRaids { get; } = player.RealRaids with { };

    public string[] Friends { get; } = [.. Friendships.IdsOfFriends(player)];
    public long CreatedAt { get; } = player.Profile.CreatedAt;
    public long LastDay { get; } = player.Profile.LastDay;

    /// <summary>Unlike LastDay it also follows who never closes the game. Null before his first spin.</summary>
    public int? LastSpinDay { get; } = WelcomeBack.LastDayOf(player);
    public string? Device { get; } = player.Profile.Device;
    public bool HasAccount { get; } = player.Profile.FacebookId != null;
    public bool IsDeletionRequested { get; } = player.Profile.IsDeletionRequested;
}
