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

    /// The next day to claim, from 0.
    public int MissionIndex { get; set; }

    /// A PremiumCalendarStatus.
    public int Status { get; set; }

    /// The end of the offer.
    public long EndAt { get; set; }

    /// The end of the calendar once it is bought.
    public long GameEndsAt { get; set; }

    /// From when the next day can be claimed.
    public long MissionEndsAt { get; set; }
    public List<PremiumCalendarMissionDTO>? Missions { get; set; }
}

public sealed record PremiumCalendarMissionDTO(List<RewardDataObject>? Rewards);

public sealed record PremiumCalendarClaimDTO(bool IsSuccess, StateDto? State);
