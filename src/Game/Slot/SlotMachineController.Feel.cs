using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Slot;

/// What makes the machine a thing one can feel.
public sealed partial class SlotMachineController
{
    public AudioSourceHolder AudioSourceHolder = null!;
    public AudioClip NearMiss = null!;

    /// A reel has landed: the whole machine feels it.
    [Hears("ColumnSpinEnd")]
    public void Shake()
    {
        Object.CompleteTweens();
        Object.PunchPosition(new(0, 5), 0.2f, swings: 1);
    }

    /// The first two reels agree, the third holds its breath: all eyes on them.
    [Hears("NearMissStarted")]
    public void TeaseNearMiss()
    {
        AudioSourceHolder.PlaySFX(NearMiss);
        ColumnsBase[0].ShowGlow();
        ColumnsBase[1].ShowGlow();
    }

    [Hears("SpinResultsAllSame")]
    public void CelebrateAllSame()
    {
        foreach (var column in ColumnsBase) column.ShowGlow();
    }
}
