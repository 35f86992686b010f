using Bistro.Engine;

namespace Bistro.Game.Ui;

/// <summary>A light that runs over a row of cells: some fast rounds, and then slow steps to the cell that has won.</summary>
public sealed record RunningLight(int CellCount, int Laps, float StepSeconds, float SlowStepSeconds)
{
    /// <summary>
    /// Adds the light to the sequence. It calls "flash" for every cell on the way, with the cell's index and the number of slow steps so
    /// far, but not for the picked cell. Returns the second at which the light reaches the picked cell.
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
