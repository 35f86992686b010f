using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Rewards;
using Bistro.Wire;
using static Bistro.Game.MiniGames.FriendsWheelConfig;

namespace Bistro.Game.MiniGames;

public sealed class WebFriendsWheelManager : HttpClientBase
{
    private const int ApiVersion = 1;

    public PlayerStateHandler PlayerStateHandler = null!;
    public FriendsWheelConfig FriendsWheelConfig = null!;
    public TransitionStateMachine TransitionStateMachine = null!;
    public PendingRewards PlayerPendingRewards = null!;
    public GameEvent ResponseConfigFriendsWheel = null!, ResponseSpinFriendsWheel = null!;
    public GameEvent RequestPlayerState = null!, CheckPendingRewardsFriendsWheel = null!;

    /// <summary>Whether the player may have an unfinished game on the server: from his first spin until the piggy bank breaks.</summary>
    private bool isGameOpen;

    /// <summary>Whether the player has left an unfinished game, and the coins of its piggy bank haven't arrived yet.</summary>
    private bool isPotDue;

    [Hears("RequestConfigFriendsWheel")]
    public void RequestConfigFriendsWheel() => SendGetRequest("community-wheel", ApiVersion, isSequential: true,
        LockUntilReply(LockTypes.WebRequest, FriendsWheelConfigResponseHandler, ResponseConfigFriendsWheel, showsCircle: true));

    [Hears("RequestSpinFriendsWheel")]
    public void RequestSpinFriendsWheel()
    {
        FriendsWheelConfig.IsSpinSuccess = false;
        isGameOpen = true;
        isPotDue = false;
        SendPostRequest("community-wheel/spin", ApiVersion, "\"\"", isSequential: true, LockUntilReply<FriendsWheelSpinDto>(
            LockTypes.WebRequest, FriendsWheelSpinResponseHandler, ResponseSpinFriendsWheel));
    }

    /// <summary>Asks for the friends wheel when the player leaves it. The server then ends an unfinished game and pays its coins.</summary>
    [Hears("SceneTransitionReturnFromSide")]
    public void ObserveSceneTransitionReturnFromSide()
    {
        if (!TransitionStateMachine.IsTransitionFriendsWheel) return;
        (isPotDue, isGameOpen) = (isGameOpen, false);
        RequestConfigFriendsWheel();
    }

    [Hears("ResponsePlayerState"), Hears("ResponsePlayerStateAfterPushNotificationReceived")]
    public void ShowDuePot()
    {
        if (!isPotDue || !PlayerPendingRewards.Has(Trigger.FriendsWheel)) return;
        isPotDue = false;
        CheckPendingRewardsFriendsWheel.Raise();
    }

    public void ParseFriendsWheelConfig(FriendsWheelConfigDto wheel)
    {
        var (config, data) = (FriendsWheelConfig, wheel.FriendsWheelData);
        (config.IsAvailable, config.IsClaimable) = (wheel.IsFeatureAvailable, wheel.IsClaimable);
        (config.HasEnoughFriends, config.CurrentCoin) = (wheel.HasEnoughFriends, wheel.CurrentCoin);
        (config.CurrentSpin, config.CurrentMultiplier) = (wheel.CurrentSpin, wheel.CurrentMultiplier);
        config.CountdownData.SetEndTime(wheel.NextClaim);
        config.FloatingIconOrder = wheel.FloatingIconOrder;
        config.Multipliers = data?.Multipliers ?? [];
        config.MultiplierRewardData = Bundles.Of("FriendsWheelEndReward", data?.MultRewards ?? []);
        config.Cells = data?.Cells?.ConvertAll(CellOf) ?? [];
        config.CurrentLimit = config.Cells.Count(static cell => cell.Type == CellType.Friend);
    }

    private static Cell CellOf(FriendsWheelCellDto cell) => new(
        cell.Type == FriendsWheelCellType.Friend ? CellType.Friend : CellType.Empty,
        cell.Friend is { } friend ? new(friend.Id, friend.Name, friend.Image) : null);

    private void FriendsWheelConfigResponseHandler(ServerReply reply)
    {
        if (isPotDue) RequestPlayerState.Raise();
        ParseFriendsWheelConfig(reply.Read<FriendsWheelConfigDto>());
    }

    private void FriendsWheelSpinResponseHandler(FriendsWheelSpinDto spin)
    {
        var config = FriendsWheelConfig;
        if (!spin.IsSuccess || spin.CellIndex < 0 || spin.CellIndex >= config.Cells.Count) return;
        (config.CurrentSpin, config.CurrentCoin, config.SelectedCellIndex) = (spin.CurrentSpin, spin.CurrentCoin, spin.CellIndex);
        config.IsSpinSuccess = true;
        if (!config.IsFriendSelected || config.IsBarFull) config.IsClaimable = isGameOpen = false;
        PlayerStateHandler.Apply(spin.State);
    }
}
