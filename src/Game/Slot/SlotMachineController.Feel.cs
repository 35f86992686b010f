using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Slot;

/// <summary>What makes the machine a thing one can feel.</summary>
public sealed partial class SlotMachineController
{
    public AudioSourceHolder AudioSourceHolder = null!;
    public AudioClip NearMiss = null!, TwoAlike = null!;

    private int landedReels;

    [Hears("SpinStartEvent")]
    public void CountReelsAnew() => landedReels = 0;

    /// <summary>A reel has landed: the whole machine feels it. When the second shows what the first does, hope rises.</summary>
    [Hears("ColumnSpinEnd")]
    public void FeelReelLand()
    {
        Object.CompleteTweens();
        Object.PunchPosition(new(0, 5), 0.2f, swings: 1);
        if (++landedReels != 2 || SlotResults.Value[0] != SlotResults.Value[1]) return;
        AudioSourceHolder.PlaySFX(TwoAlike);
        ColumnsBase[0].ShowGlow();
        ColumnsBase[1].ShowGlow();
    }

    /// <summary>The first two reels agree, the third holds its breath: all eyes on them.</summary>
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
