namespace Bistro.GameServer;

/// <summary>Spans of the server's clock.</summary>
public static class Millis
{
    public const long Second = 1000, Minute = 60 * Second, Hour = 60 * Minute, Day = 24 * Hour;
}
