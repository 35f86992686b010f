using Bistro.Engine;

namespace Bistro.Game.Slot;

/// <summary>How a reel stops: it moves a little too far down and springs back.</summary>
public sealed record ReelBounce(float DownSeconds, Easing Down, float UpSeconds, Easing Up);

/// <summary>Numbers that make the reels look heavy and real when they start, turn and stop.</summary>
public static class ReelFeel
{
    /// <summary>How many symbols pass in a second, roughly, and the seconds until the reels turn that fast.</summary>
    public const float RollSpeed = 17, SpeedUpSeconds = 0.12f;

    public static readonly SlotMachineColumnConfig NormalSpeed = new();

    /// <summary>
    /// The speed of automatic spins. A symbol passes only half as many heights on its way, so the reels turn twice as fast.
    /// </summary>
    public static readonly SlotMachineColumnConfig FastSpeed = new(top: 4, middle: 13, bottom: 22, count: 27);

    public static readonly ReelBounce NormalBounce = new(0.07f, Ease.OutSine, 0.24f, Ease.OutBackBy(1.4f));

    /// <summary>How the last reel stops after a near miss: it almost moves on to the next symbol.</summary>
    public static readonly ReelBounce LastColumnBounce = new(0.2f, Ease.InOutQuad, 0.3f, Ease.OutBackBy(2));
}
