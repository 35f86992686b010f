using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.LiveOps;

/// <summary>The calendar with a gift for every day: a streak of seven, and four milestones on the way to the thirtieth claim.</summary>
public sealed class RewardCalendarConfig : Config
{
    public const int StreakDays = 7;

    /// <summary>How many days of the reward calendar the player has claimed: of the present streak, and of all thirty.</summary>
    public int CurrentStreak, CurrentProgress;
    public bool CanClaim;

    /// <summary>Whether the server has granted the last claim in the reward calendar.</summary>
    public bool IsClaimSuccess;

    /// <summary>When the reward calendar's next gift comes. The ids of the reward bundles contain this time.</summary>
    public long ExpireTime;

    /// <summary>The gifts for the days of the streak, then those for the milestones.</summary>
    public List<(int Day, RewardData Rewards)> RewardDates { get; private set; } = [];

    /// <summary>The index of the milestone that the last claimed day has reached, or -1.</summary>
    public int IndexOfCurrentMilestone => GetMilestoneRewardDates().FindIndex(date => date.Day == CurrentProgress);

    public List<(int Day, RewardData Rewards)> GetMilestoneRewardDates() => [.. RewardDates.Skip(StreakDays).Take(4)];

    public override long GetCountdownBuffer() => 0;

    public void CheckAndParseRewardCalendarConfig(CalendarConfigDto? config, CalendarDto? player)
    {
        IsAvailable = config != null && player != null;
        if (config == null || player == null) return;
        CurrentStreak = player.Streak;
        CurrentProgress = player.Progress;
        CanClaim = player.CanClaim;
        ExpireTime = player.ExpireTime;
        SetEndTime(player.EndTime);
        SetRewardDates(config.Rewards ?? []);
    }

    public void SetRewardDates(List<CalendarRewardsV4Dto> dates)
    {
        const int trigger = (int)Trigger.Calendar;
        RewardDates = [.. dates.OrderBy(date => date.Day)
            .Select(date => (date.Day, new RewardData($"RewardCalendar_{ExpireTime}", trigger, date.Rewards)))];
    }

    /// <summary>
    /// How full the calendar's progress bar is, from 0 to 1. Beside the milestones it grows faster, so that each day shows.
    /// </summary>
    public float GetProgressBarRatio() => CurrentProgress switch
    {
        <= 0 or > 30 => 0,
        <= 6 and var day => 0.11333333f + (day - 1) * 0.0122f,
        <= 9 and var day => 0.26666668f + (day - 8) * 0.08f,
        <= 13 and var day => 0.34666669f + (day - 9) * 0.01466f,
        <= 16 and var day => 0.5f + (day - 15) * 0.08f,
        <= 20 and var day => 0.58f + (day - 16) * 0.01466f,
        <= 23 and var day => 0.73333335f + (day - 22) * 0.08f,
        <= 28 and var day => 0.81333333f + (day - 23) * 0.0177f,
        29 => 0.92f,
        30 => 1,
    };
}
