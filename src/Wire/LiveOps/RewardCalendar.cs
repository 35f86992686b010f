namespace Bistro.Wire;

public sealed partial class InitConfigV5
{
    public CalendarConfigDto? Calendar { get; set; }
}

public sealed partial class InitPlayerV5
{
    public CalendarDto? Calendar { get; set; }
}

/// <summary>The seven days of a streak, then the four milestones.</summary>
public sealed record CalendarConfigDto(List<CalendarRewardsV4Dto>? Rewards);

public sealed record CalendarRewardsV4Dto(int Day, List<RewardDataObject>? Rewards);

/// <summary>Streak counts the days claimed in a row, progress all of them. Both times are the moment of the next gift.</summary>
public sealed record CalendarDto(int Streak, int Progress, bool CanClaim, long EndTime, long ExpireTime);

/// <summary>Without rewards, those of the first reply still hold.</summary>
public sealed record GetCalendarResponseV4Dto(
    int Streak, int Progress, bool CanClaim, long ServerTime, long EndTime, List<CalendarRewardsV4Dto>? Rewards = null);

public sealed class ClaimV4ResponseDto
{
    public bool IsSuccess { get; set; }

    /// <summary>The claim has also reached a milestone.</summary>
    public bool IsProgressClaimed { get; set; }
    public int CurrentProgress { get; set; }
    public CalendarRewardsV4Dto? StreakReward { get; set; }
    public CalendarRewardsV4Dto? ProgressReward { get; set; }
    public StateDto? State { get; set; }
}
