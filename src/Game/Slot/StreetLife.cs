using Bistro.Engine;
using Bistro.Game.World;

namespace Bistro.Game.Slot;

/// <summary>Moves the animals and figures on the street behind the slot machine: they breathe and blink, and jump at a win.</summary>
public sealed class StreetLife : Breath
{
    private const float BlinkEnds = 0.05f, HopSeconds = 0.4f, CheerSeconds = 4 * HopSeconds, HighestHop = 3;

    public required Landscape Street;
    public required SkyTraveller Traveller;

    private float cheeringSeconds, cheerEnds;
    private bool isStill;

    /// <summary>Lets the figures behind the slot machine jump, at a win and when the player has entered the game.</summary>
    [Hears("SpinResultsAllSame"), Hears("QueuedTutorialsEnded")]
    public void Cheer() => (cheeringSeconds, cheerEnds) = (0, CheerSeconds);

    protected override void Move()
    {
        cheeringSeconds += Game.Time.Delta;
        // If an automatic spin follows at once, the figure ends its present jump and stands still.
        if (IdleScreen.IsSlotSpinning.Value) cheerEnds = Math.Min(cheerEnds, MathF.Ceiling(cheeringSeconds / HopSeconds) * HopSeconds);
        bool isCheering = cheeringSeconds < cheerEnds;
        if (isCheering || Phase == 0) isStill = isCheering || Traveller.IsOnItsWay;
        bool isBlinking = !isCheering && Turn % 2 == 0 && Phase is > 0 and < BlinkEnds;
        Street.Pose = new(Turn, isStill ? 0 : Phase, isCheering ? Leap() : 0, isBlinking);
    }

    /// <summary>How high the figures behind the slot machine jump at this moment. Each jump is lower than the one before.</summary>
    private float Leap() =>
        HighestHop * (1 - cheeringSeconds / CheerSeconds) * MathF.Abs(MathF.Sin(MathF.PI * cheeringSeconds / HopSeconds));
}
