namespace Bistro.Game.Ui;

/// <summary>Turns a true ratio into the fill that a bar shows, so that first steps can be seen.</summary>
public static class FillShaping
{
    public static float ConvergeValue(float input, float exponent) => MathF.Pow(input, 1 / exponent);

    /// <summary>Only below the threshold, and never beyond it.</summary>
    public static float ConvergeValue(float input, float exponent, float threshold) =>
        input > threshold ? input : Math.Min(threshold, ConvergeValue(input, exponent));

    public static float ConvergeValueLog(float input, float logBase, float threshold) =>
        input > threshold ? input : Math.Min(threshold, MathF.Log(Math.Max(input, 0.0001f) * (logBase - 1) + 1, logBase));

    /// <summary>The bar is never emptier than the buffer.</summary>
    public static float BufferValue(float input, float buffer) => input < buffer ? buffer : (1 - buffer) * input + buffer;

    /// <summary>Where nothing is asked for, all is done.</summary>
    public static float Ratio(long points, long goal) => goal <= 0 ? 1 : Math.Clamp((float)points / goal, 0, 1);
}
