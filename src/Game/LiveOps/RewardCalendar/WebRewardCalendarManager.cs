using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.LiveOps;

public sealed class WebRewardCalendarManager : HttpClientBase
{
    public PlayerStateHandler PlayerStateHandler = null!;
    public RewardCalendarConfig RewardCalendarConfig = null!;
    public StringArrayVariable PendingRewardTypeListToPlayAnimation = null!;
    public GameEvent ResponseConfigRewardCalendar = null!, ResponseRewardCalendarClaim = null!;

    [Hears("RequestRewardCalendarConfig"), Hears("DayEnded")]
    public void RequestRewardCalendarConfig()
    {
        LockStateController.PreserveCurrentLockStates(this, LockTypes.WebRequest);
        SendGetRequest("calendar", 2, isSequential: true, ResponseHandlerRewardCalendarConfig);
    }

    [Hears("RequestRewardCalendarClaim")]
    public void RequestRewardCalendarClaim()
    {
        LockStateController.PreserveCurrentLockStates(this, LockTypes.WebRequest);
        RewardCalendarConfig.IsClaimSuccess = false;
        SendGetRequest("calendar/claim", 4, isSequential: true, ResponseHandlerRewardCalendarClaim);
    }

    private void ResponseHandlerRewardCalendarConfig(ServerReply reply)
    {
        var (calendar, config) = (reply.Read<GetCalendarResponseV4Dto>(), RewardCalendarConfig);
        (config.CurrentStreak, config.CurrentProgress, config.CanClaim) = (calendar.Streak, calendar.Progress, calendar.CanClaim);
        config.ExpireTime = calendar.EndTime - calendar.ServerTime;
        config.SetEndTime(calendar.EndTime);
        LockStateController.RestorePreservedLockStates(this);
        ResponseConfigRewardCalendar.Raise();
    }

    /// The popup can't be closed before the response, so that comes even after a reply that makes no sense.
    private void ResponseHandlerRewardCalendarClaim(ServerReply reply)
    {
        try
        {
            ParseRewardCalendarClaim(reply.Read<ClaimV4ResponseDto>());
        }
        finally
        {
            ResponseRewardCalendarClaim.Raise();
            LockStateController.RestorePreservedLockStates(this);
        }
    }

    private void ParseRewardCalendarClaim(ClaimV4ResponseDto claim)
    {
        if (!claim.IsSuccess) return;
        (RewardCalendarConfig.IsClaimSuccess, RewardCalendarConfig.CurrentProgress) = (true, claim.CurrentProgress);
        var milestone = claim.IsProgressClaimed ? claim.ProgressReward : null;
        RewardDataObject[] won = [.. claim.StreakReward?.Rewards ?? [], .. milestone?.Rewards ?? []];
        PendingRewardTypeListToPlayAnimation.Value = [.. won.Select(reward => reward.Name ?? "").Distinct()];
        PlayerStateHandler.Apply(claim.State);
    }
}
