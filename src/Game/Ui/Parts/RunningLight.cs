using Bistro.Engine;

namespace Bistro.Game.Ui;

/// <summary>A light that makes some fast laps over a row of cells, then walks up to the one that has won.</summary>
public sealed record RunningLight(int CellCount, int Laps, float StepSeconds, float SlowStepSeconds)
{
    /// <summary>
    /// Has every cell on the way flashed, the picked one left out, and tells how many slow steps the light has made by then.
    /// Returns the second at which it reaches the picked one.
    /// </summary>
    public double AddTo(Sequence sequence, double start, int picked, Action<int, int> flash)
    {
        int fastSteps = CellCount * Laps;
        for (int step = 0; step < fastSteps + picked; step++)
        {
            int cell = step % CellCount, slowStep = Math.Max(0, step - fastSteps + 1);
            sequence.Call(TimeOf(step), () => flash(cell, slowStep));
        }
        return TimeOf(fastSteps + picked);

        double TimeOf(int step) => start + StepSeconds * Math.Min(step, fastSteps) + SlowStepSeconds * Math.Max(0, step - fastSteps);
    }
}
