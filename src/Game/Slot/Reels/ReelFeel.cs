using Bistro.Engine;

namespace Bistro.Game.Slot;

/// How a reel lands: it falls past its place and springs back.
public sealed record ReelBounce(float DownSeconds, Easing Down, float UpSeconds, Easing Up);

/// The weight of the reels, in numbers.
public static class ReelFeel
{
    /// Heights that the symbols rush by in a second. More than half a symbol a frame would look like turning back.
    public const float RollSpeed = 17, SpeedUpSeconds = 0.12f;

    public static readonly SlotMachineColumnConfig NormalSpeed = new();

    /// Half as many places: automatic spins run twice as fast.
    public static readonly SlotMachineColumnConfig FastSpeed = new(top: 4, middle: 13, bottom: 22, count: 27);

    public static readonly ReelBounce NormalBounce = new(0.07f, Ease.OutSine, 0.24f, Ease.OutBackBy(1.4f));

    /// After a near miss the last reel almost slips on to the next symbol.
    public static readonly ReelBounce LastColumnBounce = new(0.2f, Ease.InOutQuad, 0.3f, Ease.OutBackBy(2));
}
