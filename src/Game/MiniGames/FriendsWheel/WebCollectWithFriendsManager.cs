using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Rewards;
using Bistro.Wire;
using static Bistro.Game.MiniGames.CollectWithFriendsConfig;
using Trigger = Bistro.Wire.EnumVariablesRewardTriggers.Enums;

namespace Bistro.Game.MiniGames;

public sealed class WebCollectWithFriendsManager : HttpClientBase
{
    private const int ApiVersion = 1;

    public PlayerStateHandler PlayerStateHandler = null!;
    public CollectWithFriendsConfig CollectWithFriendsConfig = null!;
    public TransitionStateMachine TransitionStateMachine = null!;
    public PendingRewards PlayerPendingRewards = null!;
    public GameEvent ResponseConfigCollectWithFriends = null!, ResponseSpinCollectWithFriends = null!;
    public GameEvent RequestPlayerState = null!, CheckPendingRewardsCollectWithFriends = null!;

    /// <summary>A spin was asked for, and the bank has not been seen to break. A damaged reply may hide that it did.</summary>
    private bool isGameOpen;

    /// <summary>A game was left half-way.</summary>
    private bool isPotDue;

    [Hears("RequestConfigCollectWithFriends")]
    public void RequestConfigCollectWithFriends() => SendGetRequest("community-wheel", ApiVersion, isSequential: true,
        LockUntilReply(LockTypes.WebRequest, CollectWithFriendsConfigResponseHandler, ResponseConfigCollectWithFriends, showsCircle: true));

    [Hears("RequestSpinCollectWithFriends")]
    public void RequestSpinCollectWithFriends()
    {
        (CollectWithFriendsConfig.IsSpinSuccess, isGameOpen, isPotDue) = (false, true, false);
        SendPostRequest("community-wheel/spin", ApiVersion, "\"\"", isSequential: true, LockUntilReply<CollectWithFriendsSpinDto>(
            LockTypes.WebRequest, CollectWithFriendsSpinResponseHandler, ResponseSpinCollectWithFriends));
    }

    /// <summary>Asking for the wheel ends a game that is still open on the server; the state that follows brings its pot.</summary>
    [Hears("SceneTransitionReturnFromSide")]
    public void ObserveSceneTransitionReturnFromSide()
    {
        if (!TransitionStateMachine.IsTransitionCollectWithFriends) return;
        (isPotDue, isGameOpen) = (isGameOpen, false);
        RequestConfigCollectWithFriends();
    }

    [Hears("ResponsePlayerState"), Hears("ResponsePlayerStateAfterPushNotificationReceived")]
    public void ShowDuePot()
    {
        if (!isPotDue || !PlayerPendingRewards.Has(Trigger.CollectWithFriends)) return;
        isPotDue = false;
        CheckPendingRewardsCollectWithFriends.Raise();
    }

    public void ParseCollectWithFriendsConfig(CollectWithFriendsConfigDto wheel)
    {
        var (config, data) = (CollectWithFriendsConfig, wheel.CollectWithFriendsData);
        (config.IsAvailable, config.IsClaimable) = (wheel.IsFeatureAvailable, wheel.IsClaimable);
        (config.HasEnoughFriends, config.CurrentCoin) = (wheel.HasEnoughFriends, wheel.CurrentCoin);
        (config.CurrentSpin, config.CurrentMultiplier) = (wheel.CurrentSpin, wheel.CurrentMultiplier);
        config.CountdownData.SetEndTime(wheel.NextClaim);
        config.FloatingIconOrder = wheel.FloatingIconOrder;
        config.Multipliers = data?.Multipliers ?? [];
        config.MultiplierRewardData = Bundles.Of("CollectWithFriendsEndReward", data?.MultRewards ?? []);
        config.Cells = data?.Cells?.ConvertAll(CellOf) ?? [];
        config.CurrentLimit = config.Cells.Count(static cell => cell.Type == CellType.Friend);
    }

    private static Cell CellOf(CollectWithFriendsCellDto cell) => new(
        cell.Type == CollectWithFriendsCellType.Friend ? CellType.Friend : CellType.Empty,
        cell.Friend is { } friend ? new(friend.Id, friend.Name, friend.Image) : null);

    private void CollectWithFriendsConfigResponseHandler(ServerReply reply)
    {
        if (isPotDue) RequestPlayerState.Raise();
        ParseCollectWithFriendsConfig(reply.Read<CollectWithFriendsConfigDto>());
    }

    private void CollectWithFriendsSpinResponseHandler(CollectWithFriendsSpinDto spin)
    {
        var config = CollectWithFriendsConfig;
        if (!spin.IsSuccess || spin.CellIndex < 0 || spin.CellIndex >= config.Cells.Count) return;
        (config.CurrentSpin, config.CurrentCoin, config.SelectedCellIndex) = (spin.CurrentSpin, spin.CurrentCoin, spin.CellIndex);
        config.IsSpinSuccess = true;
        if (!config.IsFriendSelected || config.IsBarFull) config.IsClaimable = isGameOpen = false;
        PlayerStateHandler.Apply(spin.State);
    }
}
