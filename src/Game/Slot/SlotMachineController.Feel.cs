using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Slot;

/// <summary>Sounds and small movements that make the slot machine feel like a real one.</summary>
public sealed partial class SlotMachineController
{
    public AudioSourceHolder AudioSourceHolder = null!;
    public AudioClip NearMiss = null!, TwoAlike = null!;

    private int landedReels;

    [Hears("SpinStartEvent")]
    public void CountReelsAnew() => landedReels = 0;

    /// <summary>Shakes the machine a little when a reel stops. If the first two reels show the same symbol, they light up.</summary>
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

    /// <summary>Plays a sound and lights up the first two reels, which show the same symbol, while the third one slows down.</summary>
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
