using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Analytics;

/// <summary>Measures the frame rate, which is reported with every screen.</summary>
public sealed class FPSCalculator : Component
{
    /// <summary>How many seconds each measurement takes.</summary>
    private const float Frequency = 1;

    public FloatVariable CurrentFPS = null!;

    protected override void Start() => StartRoutine(Measure());

    private IEnumerator<Wait> Measure()
    {
        while (true)
        {
            var (frames, start) = (Game.Time.FrameCount, Game.Time.RealNow);
            yield return Wait.Seconds(Frequency);
            CurrentFPS.Value = (float)((Game.Time.FrameCount - frames) / (Game.Time.RealNow - start));
        }
    }
}
