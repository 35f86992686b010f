using Bistro.Engine;

namespace Bistro.Game.Slot;

/// How a reel slows down in a near miss.
public sealed class SlotMachineNearMissConfig : Asset
{
    public bool IsEnabled;

    /// The reel's speed at the beginning and after Duration seconds, in world units a second.
    public float StartValue = 10, EndValue = 5, Duration = 0.5f;
    public Easing EaseType = Ease.InCirc;

    /// How often each symbol comes by before the reel stands.
    public int RestartLimitForNearMiss = 2;
}
