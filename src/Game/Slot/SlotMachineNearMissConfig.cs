using Bistro.Engine;

namespace Bistro.Game.Slot;

/// How a reel slows down in a near miss: its speed at the beginning and at the end, and how often each symbol comes by
/// before the reel stands.
public sealed record SlotMachineNearMissConfig(
    float StartValue, float EndValue, float Duration, Easing EaseType, int RestartLimitForNearMiss);
