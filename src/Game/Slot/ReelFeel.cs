using Bistro.Engine;

namespace Bistro.Game.Slot;

/// How a reel lands: it falls past its place and springs back.
public sealed record ReelBounce(SlotMachineNearMissConfig Down, SlotMachineNearMissConfig Up);

/// The weight of the reels, in numbers.
public static class ReelFeel
{
    public static readonly SlotMachineColumnConfig NormalSpeed = new();

    /// Half as many places: automatic spins run twice as fast.
    public static readonly SlotMachineColumnConfig FastSpeed = new(top: 4, middle: 13, bottom: 22, count: 27);

    public static readonly ReelBounce NormalBounce = new(Move(0.07f, Ease.OutSine), Move(0.24f, Ease.OutBackBy(1.4f)));

    /// After a near miss the last reel creeps in, and lands all the heavier.
    public static readonly ReelBounce LastColumnBounce = new(Move(0.1f, Ease.OutQuad), Move(0.34f, Ease.OutBackBy(2.2f)));

    /// Rushes on, then holds its breath before the last symbol.
    public static readonly SlotMachineNearMissConfig NearMiss = new()
    {
        IsEnabled = true, StartValue = 10, EndValue = 1, Duration = 0.6f, EaseType = Ease.InCirc, RestartLimitForNearMiss = 2,
    };

    private static SlotMachineNearMissConfig Move(float seconds, Easing ease) =>
        new() { IsEnabled = true, Duration = seconds, EaseType = ease };
}
