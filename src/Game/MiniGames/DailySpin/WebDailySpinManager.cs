/*
 * Brings the server's answers about the daily wheel into DailySpinData and then tells the screen
 * by an event. The state of the wheel comes at startup or on request and ends in
 * ResponseConfigDailySpin. Free spins and spins for a video both end in ResponseDailySpinWheel,
 * and listeners read IsClaimSuccess to learn whether there is a prize.
 */
using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

/// <summary>Asks the server for the daily wheel and its free spin. The results of bought spins arrive through WebIAPManager.</summary>
public sealed class WebDailySpinManager : HttpClientBase
{
    private const int ApiVersion = 5;

    public PlayerStateHandler PlayerStateHandler = null!;
    public DailySpinData DailySpinData = null!;
    public DailySpinAdResult DailySpinAdResult = null!;
    public GameEvent ResponseConfigDailySpin = null!, ResponseDailySpinWheel = null!, DailyWheelAchievementTrack = null!;

    public void CheckAndParseDailySpinConfig(DailySpinConfigDto? config, DailySpinPlayerDto? player)
    {
        // Without either part, only the free spin is withdrawn. The prizes and the countdown keep
        // their earlier values, and the event is still raised.
        if (config == null || player == null) DailySpinData.IsAvailable = false;
        else
        {
            // Whether a spin is free comes from the player's own data, the prizes and the next
            // time from the shared config.
            DailySpinData.Parse(new(player.IsAvailable, config.Items, config.SuperItems, config.Next));
            DailySpinData.FloatingIconOrder = config.FloatingIconOrder;
        }
        ResponseConfigDailySpin.Raise();
    }

    [Hears("RequestDailySpinConfig")]
    public void RequestDailySpinConfig() => SendGetRequest("daily-spin/get", ApiVersion, isSequential: true,
        ThenRaise<GetDailySpinResponse>(ResponseHandlerDailySpinConfig, ResponseConfigDailySpin));

    [Hears("RequestDailySpinWheel")]
    public void RequestDailySpinWheel()
    {
        // Cleared before the request goes out, so a success from an earlier spin can't be taken
        // for the answer to this one.
        DailySpinData.IsClaimSuccess = false;
        SendGetRequest("daily-spin/spin", ApiVersion, isSequential: true,
            LockUntilReply<DailySpinResponse>(LockTypes.WebRequest, ResponseHandlerDailySpinWheel, ResponseDailySpinWheel));
    }

    [Hears("ResponseDailySpinAd")]
    public void ObserveDailySpinAd()
    {
        // The result of the video is already in DailySpinAdResult, so it is read without another
        // request.
        ParseDailySpinWheel(DailySpinAdResult.Value!);
        ResponseDailySpinWheel.Raise();
    }

    [Hears("FailedDailySpinAdWatch")]
    public void FailedDailySpinAdWatch()
    {
        // With the flag false, a screen that is waiting offers the spin again and asks for the ad
        // config.
        DailySpinData.IsClaimSuccess = false;
        ResponseDailySpinWheel.Raise();
    }

    /// <summary>Tells the missions that the player has spun the daily wheel.</summary>
    [Hears("ResponseDailySpinWheel"), Hears("ResponseDailySpinWheelPurchase")]
    public void TrackSpin() => DailyWheelAchievementTrack.Raise();

    private void ResponseHandlerDailySpinConfig(GetDailySpinResponse wheel) => DailySpinData.Parse(wheel);

    private void ResponseHandlerDailySpinWheel(DailySpinResponse reply) => ParseDailySpinWheel(reply);

    private void ParseDailySpinWheel(DailySpinResponse response)
    {
        if (response.State != null) PlayerStateHandler.Apply(response.State);
        // A reply that claims success but has no item counts as refused. TakeSpin is then skipped,
        // so the index and the item still hold the previous prize.
        DailySpinData.IsClaimSuccess = response is { IsSuccess: true, Item: not null };
        if (DailySpinData.IsClaimSuccess) DailySpinData.TakeSpin(response.Item!, response.NextDailySpin);
    }
}
