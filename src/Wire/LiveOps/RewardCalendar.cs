namespace Bistro.Wire;

public sealed partial class InitConfigV5
{
    public CalendarConfigDto? Calendar { get; set; }
}

public sealed partial class InitPlayerV5
{
    public CalendarDto? Calendar { get; set; }
}

/// <summary>The rewards of the calendar: first those for the seven days of a streak, then those for the four milestones.</summary>
public sealed record CalendarConfigDto(List<CalendarRewardsV4Dto>? Rewards);

public sealed record CalendarRewardsV4Dto(int Day, List<RewardDataObject>? Rewards);

/// <summary>Streak counts the days claimed in a row, Progress all claimed days. Both times say when the next gift comes.</summary>
public sealed record CalendarDto(int Streak, int Progress, bool CanClaim, long EndTime, long ExpireTime);

/// <summary>The calendar after the first reply. If Rewards is missing, the rewards of the first reply still hold.</summary>
public sealed record GetCalendarResponseV4Dto(
    int Streak, int Progress, bool CanClaim, long ServerTime, long EndTime, List<CalendarRewardsV4Dto>? Rewards = null);

public sealed class ClaimV4ResponseDto
{
    public bool IsSuccess { get; set; }

    /// <summary>Whether the player has also reached a milestone of the reward calendar with this claim.</summary>
    public bool IsProgressClaimed { get; set; }
    public int CurrentProgress { get; set; }
    public CalendarRewardsV4Dto? StreakReward { get; set; }
    public CalendarRewardsV4Dto? ProgressReward { get; set; }
    public StateDto? State { get; set; }
}
