namespace Bistro.GameServer.Calendar;

/// <summary>What one save has for itself. No two have the same seed.</summary>
internal sealed record WorldRecord(int Seed, WorldClock Clock)
{
    /// <summary>Of a save in which nobody has played yet.</summary>
    public static readonly WorldRecord None = new(0, new());

    /// <summary>Whether the other save is an earlier state of this one. An empty one may be, if it has lost everything.</summary>
    public bool Continues(WorldRecord other) => Clock.Time > other.Clock.Time && (Seed == other.Seed || other == None);
}
