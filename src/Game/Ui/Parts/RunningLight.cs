using Bistro.Engine;

namespace Bistro.Game.Ui;

/// <summary>A light that makes some fast laps over a row of cells, then walks up to the one that has won.</summary>
public sealed record RunningLight(int CellCount, int Laps, float StepSeconds, float SlowStepSeconds)
{
    /// <summary>Has every cell on the way flashed, the picked one left out. Returns the second at which the light reaches that.</summary>
    public double AddTo(Sequence sequence, double start, int picked, Action<int> flash)
    {
        int fastSteps = CellCount * Laps;
        for (int step = 0; step < fastSteps + picked; step++)
        {
            int cell = step % CellCount;
            sequence.Call(TimeOf(step), () => flash(cell));
        }
        return TimeOf(fastSteps + picked);

        double TimeOf(int step) => start + StepSeconds * Math.Min(step, fastSteps) + SlowStepSeconds * Math.Max(0, step - fastSteps);
    }
}
