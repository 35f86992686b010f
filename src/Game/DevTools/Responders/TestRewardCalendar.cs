using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.LiveOps;

namespace Bistro.Game.DevTools;

/// <summary>Every claim is a new day.</summary>
public sealed class TestRewardCalendar : Component
{
    [Asset(nameof(RewardCalendarConfig))]
    public RewardCalendarConfig rewardCalendarConfig = null!;
    public BoolVariable IsRewardCalendarProgressClaimed = null!;
    [Asset("ResponseConfigRewardCalendar")]
    public GameEvent ResponseRewardCalendarConfig = null!;
    public GameEvent ResponseRewardCalendarClaim = null!;

    [Hears("RequestRewardCalendarConfig")]
    public void RequestRewardCalendarConfig() => ResponseRewardCalendarConfig.Raise();

    [Hears("RequestRewardCalendarClaim")]
    public void RequestRewardCalendarClaim()
    {
        var config = rewardCalendarConfig;
        IsRewardCalendarProgressClaimed.Value = config.CurrentProgress == 7;
        (config.IsClaimSuccess, config.CurrentProgress) = (true, config.CurrentProgress + 1);
        ResponseRewardCalendarClaim.Raise();
        // Only now: the popup ticks off the day that the streak points at, and takes it for the last claim of today.
        (config.CanClaim, config.CurrentStreak) = (true, (config.CurrentStreak + 1) % RewardCalendarConfig.StreakDays);
    }

    protected override void Start() =>
        (rewardCalendarConfig.CanClaim, rewardCalendarConfig.CurrentStreak, rewardCalendarConfig.CurrentProgress) = (true, 0, 0);
}
