namespace Bistro.Wire;

public sealed class DailySpinResponse
{
    public bool IsSuccess { get; set; }
    public DailySpinItemDto? Item { get; set; }
    public long NextDailySpin { get; set; }
    public StateDto? State { get; set; }
}

/// The slice on which the wheel stops, counted from 0.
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
