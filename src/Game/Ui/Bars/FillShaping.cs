namespace Bistro.Game.Ui;

/// <summary>Changes the true ratio of a progress bar into the part that is filled, so that the first steps can be seen.</summary>
public static class FillShaping
{
    public static float ConvergeValue(float input, float exponent) => MathF.Pow(input, 1 / exponent);

    /// <summary>Enlarges the filled part of a bar below the threshold, but never beyond it; more with a larger exponent.</summary>
    public static float ConvergeValue(float input, float exponent, float threshold) =>
        input > threshold ? input : Math.Min(threshold, ConvergeValue(input, exponent));

    public static float ConvergeValueLog(float input, float logBase, float threshold) =>
        input > threshold ? input : Math.Min(threshold, MathF.Log(Math.Max(input, 0.0001f) * (logBase - 1) + 1, logBase));

    /// <summary>The filled part of a bar that is never emptier than "buffer".</summary>
    public static float BufferValue(float input, float buffer) => input < buffer ? buffer : (1 - buffer) * input + buffer;

    /// <summary>The share of the goal that the points reach, from 0 to 1. Without a goal, the share is 1.</summary>
    public static float Ratio(long points, long goal) => goal <= 0 ? 1 : Math.Clamp((float)points / goal, 0, 1);
}
