namespace Bistro.GameServer.Calendar;

/// <summary>The seed, clock and id of a saved world. No two worlds have the same seed.</summary>
internal sealed record WorldRecord(int Seed, WorldClock Clock)
{
    /// <summary>The id of this saved world. The game recognises the world by it, even if the server's address has changed.</summary>
    public string Id { get; init; } = Guid.NewGuid().ToString("N");
}
