/*
 * Fills the shared FriendsManiaConfig by three ways: a config handed in by a caller, and the
 * replies to two GET requests started by game events. Each way writes its values first and raises
 * its Response event last, so that listeners find the new state already in place.
 */
using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Wire;

namespace Bistro.Game.Social;

/// <summary>Fetches the invitation missions, and claims those that are complete.</summary>
public sealed class WebInvitationManager : HttpClientBase
{
    private const int ApiVersion = 1;

    public PlayerStateHandler PlayerStateHandler = null!;
    public FriendsManiaConfig FriendsManiaConfig = null!;
    public GameEvent ResponseConfigFriendsMania = null!, ResponseFriendsManiaProgress = null!;

    public void ParseFriendsManiaConfig(FriendsManiaConfigDto? config, FriendsManiaDto? player)
    {
        // If either half is missing, the config keeps its old values and no event is raised.
        if (config == null || player == null) return;
        // The missions come from the config here, while the reply to friends-mania/get carries
        // them inside the player's own object.
        FriendsManiaConfig.Take(player, config.Missions);
        (FriendsManiaConfig.IsRewardClaimed, FriendsManiaConfig.PlacementName) = (false, AdPlacements.VideoMania);
        ResponseConfigFriendsMania.Raise();
    }

    [Hears("RequestFriendsManiaConfig")]
    public void RequestFriendsManiaConfig() => SendGetRequest("friends-mania/get", ApiVersion, isSequential: true, reply =>
    {
        var player = reply.Read<FriendsManiaDto>();
        FriendsManiaConfig.Take(player, player.Missions);
        ResponseConfigFriendsMania.Raise();
    });

    [Hears("RequestFriendsManiaProgress")]
    public void RequestFriendsManiaProgress() => SendGetRequest("friends-mania/progress", ApiVersion, isSequential: true, reply =>
    {
        var progress = reply.Read<ProgressFriendManiaResultDto>();
        FriendsManiaConfig.IsRewardClaimed = progress.IsRewardClaimed;
        (FriendsManiaConfig.CurrentMissionIndex, FriendsManiaConfig.CurrentPoint) = (progress.CurrentMissionIndex, progress.CurrentPoint);
        // The player's state is applied before the event, so a listener sees it together with the
        // new mission index and points.
        PlayerStateHandler.Apply(progress.State);
        ResponseFriendsManiaProgress.Raise();
    });
}
