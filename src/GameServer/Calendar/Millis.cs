namespace Bistro.GameServer;

/// <summary>Spans of the server's clock.</summary>
public static class Millis
{
    public const long Second = 1000, Minute = 60 * Second, Hour = 60 * Minute, Day = 24 * Hour;

    /// <summary>The client ends most things so much earlier than the server tells it.</summary>
    public const long ClientBuffer = 5 * Minute;
}
