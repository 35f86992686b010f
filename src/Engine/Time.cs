namespace Bistro.Engine;

/// <summary>The one clock of a game. Everything that moves reads it, so a test that drives it drives the whole game.</summary>
public sealed class Time
{
    /// <summary>Seconds of game time since the start. Game time stands still in the background and follows Scale.</summary>
    public double Now { get; private set; }

    /// <summary>Seconds of real time since the start, with the time in the background.</summary>
    public double RealNow { get; private set; }

    /// <summary>Game seconds that this frame took.</summary>
    public float Delta { get; private set; }

    /// <summary>Real seconds that this frame took.</summary>
    public float RealDelta { get; private set; }

    public float Scale { get; set; } = 1;
    public int FrameCount { get; private set; }

    /// <summary>The device's calendar clock. Tests replace it by their own.</summary>
    public TimeProvider Calendar { get; init; } = TimeProvider.System;

    /// <summary>The longest time that one frame counts, in seconds. So nothing jumps after a debugger or a sleeping machine.</summary>
    private const float LongestFrame = 0.1f;

    internal void Advance(double realSeconds)
    {
        FrameCount++;
        RealNow += realSeconds;
        RealDelta = (float)Math.Min(realSeconds, LongestFrame);
        Delta = RealDelta * Scale;
        Now += Delta;
    }

    /// <summary>Adds real time that has passed while no frames ran.</summary>
    internal void Skip(double realSeconds) => RealNow += realSeconds;
}
