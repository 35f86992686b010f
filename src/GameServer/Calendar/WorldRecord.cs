namespace Bistro.GameServer.Calendar;

/// <summary>What one save has for itself. No two have the same seed.</summary>
internal sealed record WorldRecord(int Seed, WorldClock Clock);
