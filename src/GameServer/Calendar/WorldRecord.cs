namespace Bistro.GameServer.Calendar;

/// <summary>The seed, clock and id of a saved world. No two worlds have the same seed.</summary>
internal sealed record WorldRecord(int Seed, WorldClock Clock)
{
    /// <summary>The id by which a game recognises this world, whatever its address is.</summary>
    public string Id { get; init; } = Guid.NewGuid().ToString("N");
}
