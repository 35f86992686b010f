using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.World;

/// <summary>The quiet rhythm of a place: those who live there move one after the other, and only while nothing else is going on.</summary>
public abstract class Breath : Component
{
    private const float Seconds = 3.2f, SecondsInAHurry = 0.6f;

    public IdleScreen IdleScreen = null!;

    /// <summary>Whose turn it is, counted on for ever.</summary>
    protected int Turn { get; private set; }

    /// <summary>How far his movement has come, from 0 to 1.</summary>
    protected float Phase { get; private set; }

    /// <summary>Called in each frame.</summary>
    protected abstract void Move();

    protected override void Update()
    {
        bool isFree = IdleScreen.IsFree;
        // Nobody jumps back when something interrupts him: he comes to an end soon.
        if (isFree || Phase > 0) Phase += Game.Time.Delta / (isFree ? Seconds : SecondsInAHurry);
        if (Phase >= 1) (Turn, Phase) = (Turn + 1, 0);
        Move();
    }
}
