namespace Bistro.Wire;

/// The grid in which a cell can be opened from time to time.
public sealed class TamberlyPartyDto
{
    public bool IsAvailable { get; set; }

    /// 1 is the party, 2 the reward hunt.
    public int Type { get; set; }
    public string? EventId { get; set; }
    public long EventStartsAt { get; set; }
    public long EventEndsAt { get; set; }
    public bool CanClaim { get; set; }

    /// 2 is a claim that costs money.
    public int Variant { get; set; }
    public string? ProductIdGeneric { get; set; }
    public string? ProductId { get; set; }
    public long NextClaimAt { get; set; }
    public List<bool>? ItemsAvailable { get; set; }
}
