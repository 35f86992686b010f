namespace Bistro.GameServer.Calendar;

/// <summary>What one save has for itself. No two have the same seed.</summary>
internal sealed record WorldRecord(int Seed, WorldClock Clock)
{
    /// <summary>By it a game knows this world again, at whatever address.</summary>
    public string Id { get; init; } = Guid.NewGuid().ToString("N");
}
