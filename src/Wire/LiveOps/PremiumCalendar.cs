namespace Bistro.Wire;

public sealed partial class InitPlayerV5
{
    public List<PremiumCalendarConfigDTO>? PCalendarGames { get; set; }
}

public enum PremiumCalendarStatus { NotPurchased = 1, Purchased = 2, TimeIsUp = 3, Completed = 4 }

public sealed record PremiumCalendars(List<PremiumCalendarConfigDTO>? PCalendarGames);

public sealed class PremiumCalendarConfigDTO
{
    public string LiveEventId { get; set; } = "";
    public int GameType { get; set; }

    /// <summary>The next day of the premium calendar to claim, from 0.</summary>
    public int MissionIndex { get; set; }

    /// <summary>The state of the premium calendar, as a value of PremiumCalendarStatus.</summary>
    public int Status { get; set; }

    /// <summary>Until when the player can buy the premium calendar.</summary>
    public long EndAt { get; set; }

    /// <summary>When the premium calendar ends after it was bought.</summary>
    public long GameEndsAt { get; set; }

    /// <summary>When the player can claim the next day of the premium calendar.</summary>
    public long MissionEndsAt { get; set; }
    public List<PremiumCalendarMissionDTO>? Missions { get; set; }
}

public sealed record PremiumCalendarMissionDTO(List<RewardDataObject>? Rewards);

public sealed record PremiumCalendarClaimDTO(bool IsSuccess, StateDto? State);
