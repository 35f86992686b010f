namespace Bistro.Wire;

public sealed partial class InitConfigV5
{
    public DailySpinConfigDto? DailySpin { get; set; }
}

public sealed partial class InitPlayerV5
{
    public DailySpinPlayerDto? DailySpin { get; set; }
}

public sealed record DailySpinConfigDto(List<DailySpinItemDto>? Items, List<DailySpinItemDto>? SuperItems, long Next,
    int FloatingIconOrder);

public sealed record DailySpinPlayerDto(bool IsAvailable);

/// <summary>The prizes of the daily wheel. SuperItems are those of the gold wheel.</summary>
public sealed record GetDailySpinResponse(
    bool IsAvailable, List<DailySpinItemDto>? Items, List<DailySpinItemDto>? SuperItems, long NextDailySpin);

public sealed class DailySpinResponse
{
    public bool IsSuccess { get; set; }
    public DailySpinItemDto? Item { get; set; }
    public long NextDailySpin { get; set; }
    public StateDto? State { get; set; }
}

/// <summary>One slice of the daily wheel, with its prize. Index is its position on the wheel, from 0.</summary>
public sealed class DailySpinItemDto
{
    public string? Name { get; set; }
    public long Value { get; set; }
    public int Index { get; set; }
}

public sealed class DailySpinAdResponse : AdWatchResponse
{
    public DailySpinResponse? DailySpin { get; set; }
}
