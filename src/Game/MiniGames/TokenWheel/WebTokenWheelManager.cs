using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

/// <summary>Asks the server for the token wheel and its spins.</summary>
public sealed class WebTokenWheelManager : HttpClientBase
{
    private const int IconOrderAfterRefresh = 55;

    public TokenWheelConfig TokenWheelConfig = null!;
    public PlayerStateHandler PlayerStateHandler = null!;
    public GameEvent ResponseTokenWheelConfig = null!, ResponseTokenWheelSpin = null!;
    public GameEvent WheelTokenAchievementTrack = null!, DetermineEnabledFloatingIcons = null!;

    [Hears("RequestTokenWheelConfig")]
    public void RequestTokenWheelConfig() => SendGetRequest("token-wheel/get", 1, isSequential: true,
        LockUntilReply<TokenWheelConfigDto>(LockTypes.WebRequest, wheel =>
        {
            if (!wheel.IsFeatureAvailable) return;
            TakeConfig(wheel);
            ResponseTokenWheelConfig.Raise();
            DetermineEnabledFloatingIcons.Raise();
        }));

    /// <summary>Asks the server for a spin of the token wheel. If the reply is broken, the spin counts as refused.</summary>
    [Hears("RequestTokenWheelSpin")]
    public void RequestTokenWheelSpin()
    {
        TokenWheelConfig.IsClaimSuccess = false;
        SendPostRequest("token-wheel/spin", 1, WireJson.Write(""), isSequential: true,
            LockUntilReply<TokenWheelSpinResponse>(LockTypes.WebRequest, TakeSpin, ResponseTokenWheelSpin));
    }

    [Hears("CountdownTimerTicked")]
    public void WatchEnd() => TokenWheelConfig.RefreshAvailability();

    private void TakeConfig(TokenWheelConfigDto reply)
    {
        var wheel = TokenWheelConfig;
        if (reply is not { Config: { } config, Player: { } player })
        {
            wheel.IsEventActive = false;
            return;
        }
        // An event that has ended can't go on. If the server sends another one, that can be played.
        bool isOver = (config.EventId ?? wheel.ConfigId) == wheel.ConfigId && wheel.CountdownData.RemainingTimeCountdown == 0;
        wheel.IsAvailable = wheel.IsEventActive = config.IsEventActive && !isOver;
        wheel.ParseTokenWheelConfig(config, player);
        wheel.FloatingIconOrder = IconOrderAfterRefresh;
    }

    private void TakeSpin(TokenWheelSpinResponse reply)
    {
        if (!reply.IsEventActive) return;
        var wheel = TokenWheelConfig;
        wheel.IsAvailable = wheel.IsEventActive = reply.IsFeatureAvailable;
        wheel.RefreshAvailability();
        (wheel.IsClaimJackpot, wheel.ItemIndexToBeClaimed) = (false, reply.RewardIndex ?? 0);
        if (reply.IsSuccess) TakePrize(reply.Rewards?.FirstOrDefault());
        if (reply.Player != null)
        {
            wheel.ParsePlayer(reply.Player);
            wheel.ParseJackpotPosition(reply.Player);
        }
        wheel.IsClaimSuccess = reply.IsSuccess;
        if (reply.IsSuccess) WheelTokenAchievementTrack.Raise();
        PlayerStateHandler.Apply(reply.State);
    }

    /// <summary>Stores the prize of the spin. Call this before ParsePlayer, which replaces the jackpot that the player has won.</summary>
    private void TakePrize(RewardDataObject? prize)
    {
        var wheel = TokenWheelConfig;
        var slice = wheel.Levels[wheel.CurrentLevel - 1].Items[wheel.ItemIndexToBeClaimed];
        wheel.IsClaimJackpot = prize == null && slice.IsJackpot;
        if (wheel.IsClaimJackpot) prize = wheel.CurrentJackpotLevel.Reward;
        if (prize == null) Log.Write("Non-jackpot reward was empty.", "TokenWheel");
        else (wheel.ClaimedReward, wheel.ClaimedRewardAmount) = (prize.Name, prize.Value);
    }
}
