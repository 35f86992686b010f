namespace Bistro.Engine;

/// The one clock of a game. Everything that moves reads it, so a test that drives it drives the whole game.
public sealed class Time
{
    /// Seconds of game time since the start. Stands still in the background and follows Scale.
    public double Now { get; private set; }

    /// Seconds of real time since the start, the background included.
    public double RealNow { get; private set; }

    /// Game seconds that this frame took.
    public float Delta { get; private set; }

    /// Real seconds that this frame took.
    public float RealDelta { get; private set; }

    public float Scale { get; set; } = 1;
    public int FrameCount { get; private set; }

    /// The device's calendar clock. Tests put their own in its place.
    public TimeProvider Calendar { get; init; } = TimeProvider.System;

    /// Frames longer than this (a debugger, a sleeping machine) don't make everything jump.
    private const float LongestFrame = 0.1f;

    internal void Advance(double realSeconds)
    {
        FrameCount++;
        RealNow += realSeconds;
        RealDelta = (float)Math.Min(realSeconds, LongestFrame);
        Delta = RealDelta * Scale;
        Now += Delta;
    }

    /// Real time that passed while no frames ran.
    internal void Skip(double realSeconds) => RealNow += realSeconds;
}
