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

    /// <summary>Asks for the reward calendar when a new day begins, because its popup may be open then.</summary>
    [Hears("DayEnded")]
    public void ObserveNewDay()
    {
        if (RewardCalendarConfig.IsAvailable) RequestRewardCalendarConfig();
    }

    [Hears("RequestRewardCalendarConfig")]
    public void RequestRewardCalendarConfig() => SendGetRequest("calendar", 2, isSequential: true,
        LockUntilTaken<GetCalendarResponseV4Dto>(
            LockTypes.WebRequest, ResponseHandlerRewardCalendarConfig, ResponseConfigRewardCalendar));

    [Hears("RequestRewardCalendarClaim")]
    public void RequestRewardCalendarClaim()
    {
        RewardCalendarConfig.IsClaimSuccess = false;
        SendGetRequest("calendar/claim", 4, isSequential: true,
            LockUntilTaken<ClaimV4ResponseDto>(LockTypes.WebRequest, ResponseHandlerRewardCalendarClaim, ResponseRewardCalendarClaim));
    }

    private void ResponseHandlerRewardCalendarConfig(GetCalendarResponseV4Dto calendar)
    {
        var config = RewardCalendarConfig;
        (config.CurrentStreak, config.CurrentProgress, config.CanClaim) = (calendar.Streak, calendar.Progress, calendar.CanClaim);
        // In the day's last second the reply may have the same end again. Setting it would stop the countdown before the new day is
        // announced.
        if (config.ExpireTime != calendar.EndTime) config.SetEndTime(config.ExpireTime = calendar.EndTime);
        if (calendar.Rewards != null) config.SetRewardDates(calendar.Rewards);
    }

    private void ResponseHandlerRewardCalendarClaim(ClaimV4ResponseDto claim)
    {
        if (!claim.IsSuccess) return;
        (RewardCalendarConfig.IsClaimSuccess, RewardCalendarConfig.CurrentProgress) = (true, claim.CurrentProgress);
        var milestone = claim.IsProgressClaimed ? claim.ProgressReward : null;
        RewardDataObject[] won = [.. claim.StreakReward?.Rewards ?? [], .. milestone?.Rewards ?? []];
        PendingRewardTypeListToPlayAnimation.Value = [.. won.Select(reward => reward.Name ?? "").Distinct()];
        PlayerStateHandler.Apply(claim.State);
    }
}
