using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.World;

/// <summary>Lets those who live in a place move one after the other, while nothing else happens on the screen.</summary>
public abstract class Breath : Component
{
    private const float Seconds = 3.2f, SecondsInAHurry = 0.6f;

    public IdleScreen IdleScreen = null!;

    /// <summary>The number of the present turn, which says who moves. It goes on for ever.</summary>
    protected int Turn { get; private set; }

    /// <summary>How far the present movement has come, from 0 to 1.</summary>
    protected float Phase { get; private set; }

    /// <summary>Shows the movement that belongs to Turn and Phase. Called in every frame.</summary>
    protected abstract void Move();

    protected override void Update()
    {
        bool isFree = IdleScreen.IsFree;
        // An interrupted movement doesn't jump back, but soon comes to its end.
        if (isFree || Phase > 0) Phase += Game.Time.Delta / (isFree ? Seconds : SecondsInAHurry);
        if (Phase >= 1) (Turn, Phase) = (Turn + 1, 0);
        Move();
    }
}
