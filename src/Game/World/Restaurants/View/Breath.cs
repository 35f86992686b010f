using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.World;

/// <summary>The base of components that let the inhabitants of a scene move a little, one after the other, while nothing happens.</summary>
public abstract class Breath : Component
{
    private const float Seconds = 3.2f, SecondsInAHurry = 0.6f;

    public IdleScreen IdleScreen = null!;

    /// <summary>The number of the present movement, counted from 0. It decides which of the inhabitants moves.</summary>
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
