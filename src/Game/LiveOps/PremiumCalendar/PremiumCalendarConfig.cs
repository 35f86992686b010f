using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Shop;
using Bistro.Wire;

namespace Bistro.Game.LiveOps;

/// <summary>One kind of premium calendar. Each day is a mission with one milestone; the current mission is the next day to claim.</summary>
public sealed class PremiumCalendarConfig : ConfigWithMissions
{
    public LongVariable ServerTime = null!;

    /// <summary>The countdown to the moment when the premium calendar's next day can be claimed.</summary>
    [Own]
    public CountdownData MissionCountdown = null!;

    public int GameType;
    public PremiumCalendarStatus CurrentStatus;
    public bool IsCurrentMissionClaimable, IsClaimSuccess;

    public PlayerProduct PlayerProduct { get; set; } = null!;

    public bool IsPurchased => CurrentStatus == PremiumCalendarStatus.Purchased;

    public int NotificationAmount => IsCurrentMissionClaimable ? 1 : 0;

    public override long GetCountdownBuffer() => 0;

    public void ParseConfig(PremiumCalendarConfigDTO calendar)
    {
        CurrentStatus = (PremiumCalendarStatus)calendar.Status;
        IsAvailable = CurrentStatus is PremiumCalendarStatus.NotPurchased or PremiumCalendarStatus.Purchased;
        if (!IsAvailable) return;
        (ConfigId, CurrentMissionIndex) = (calendar.LiveEventId, calendar.MissionIndex);
        SetEndTime(IsPurchased ? calendar.GameEndsAt : calendar.EndAt);
        MissionCountdown.SetEndTime(calendar.MissionEndsAt);
        IsAvailable = CountdownData.EndTime >= ServerTime.Value;
        if (!IsAvailable) return;

        IsCurrentMissionClaimable = IsPurchased && MissionCountdown.RemainingTimeCountdown == 0;
        Missions.Clear();
        Missions.AddRange((calendar.Missions ?? []).Select((day, i) => new Mission
        {
            Milestones = [new() { Rewards = new($"PremiumCalendar_{GameType}_Cell_{i}", rewardTrigger: 0, day.Rewards) }],
        }));
    }
}
