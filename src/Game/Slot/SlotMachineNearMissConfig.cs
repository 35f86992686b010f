using Bistro.Engine;

namespace Bistro.Game.Slot;

/// A motion of a reel that is about to stand: the slow-down of a near miss, or one half of the bounce.
public sealed record SlotMachineNearMissConfig
{
    public bool IsEnabled { get; init; }

    /// Speed at the beginning and at the end, for a near miss.
    public float StartValue { get; init; } = 10;
    public float EndValue { get; init; } = 5;

    public float Duration { get; init; } = 0.5f;
    public Easing EaseType { get; init; } = Ease.InCirc;

    /// How often each symbol comes by before the reel stands.
    public int RestartLimitForNearMiss { get; init; } = 2;
}
