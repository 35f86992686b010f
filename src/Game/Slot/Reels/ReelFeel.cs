using Bistro.Engine;

namespace Bistro.Game.Slot;

/// <summary>How a reel lands: it falls past its place and springs back.</summary>
public sealed record ReelBounce(float DownSeconds, Easing Down, float UpSeconds, Easing Up);

/// <summary>The weight of the reels, in numbers.</summary>
public static class ReelFeel
{
    /// <summary>Heights that the symbols rush by in a second. More than half a symbol a frame would look like turning back.</summary>
    public const float RollSpeed = 17, SpeedUpSeconds = 0.12f;

    public static readonly SlotMachineColumnConfig NormalSpeed = new();

    /// <summary>Half as many places: automatic spins run twice as fast.</summary>
    public static readonly SlotMachineColumnConfig FastSpeed = new(top: 4, middle: 13, bottom: 22, count: 27);

    public static readonly ReelBounce NormalBounce = new(0.07f, Ease.OutSine, 0.24f, Ease.OutBackBy(1.4f));

    /// <summary>After a near miss the last reel almost slips on to the next symbol.</summary>
    public static readonly ReelBounce LastColumnBounce = new(0.2f, Ease.InOutQuad, 0.3f, Ease.OutBackBy(2));
}
