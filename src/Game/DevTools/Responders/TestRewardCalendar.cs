using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.LiveOps;

namespace Bistro.Game.DevTools;

/// <summary>Answers requests of the reward calendar in place of the server. After every claim, a new day begins.</summary>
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
        // This comes last, because the popup marks the day of the current streak as claimed, and takes it for today's last claim.
        (config.CanClaim, config.CurrentStreak) = (true, (config.CurrentStreak + 1) % RewardCalendarConfig.StreakDays);
    }

    protected override void Start() =>
        (rewardCalendarConfig.CanClaim, rewardCalendarConfig.CurrentStreak, rewardCalendarConfig.CurrentProgress) = (true, 0, 0);
}
