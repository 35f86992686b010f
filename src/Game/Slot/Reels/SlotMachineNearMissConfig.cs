using Bistro.Engine;

namespace Bistro.Game.Slot;

/// <summary>How a reel slows down in a near miss, in which the first two reels show the same symbol.</summary>
public sealed class SlotMachineNearMissConfig : Asset
{
    public bool IsEnabled;

    /// <summary>The reel's speed at the beginning and after Duration seconds, in world units a second.</summary>
    public float StartValue = 10, EndValue = 5, Duration = 0.5f;
    public Easing EaseType = Ease.InCirc;

    /// <summary>How often each symbol passes before the reel stops.</summary>
    public int RestartLimitForNearMiss = 2;
}
