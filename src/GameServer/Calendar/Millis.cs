namespace Bistro.GameServer;

/// <summary>Lengths of time in milliseconds, as the server's clock counts them.</summary>
public static class Millis
{
    public const long Second = 1000, Minute = 60 * Second, Hour = 60 * Minute, Day = 24 * Hour;

    /// <summary>How much earlier than the server the client ends most events, in milliseconds.</summary>
    public const long ClientBuffer = 5 * Minute;
}
