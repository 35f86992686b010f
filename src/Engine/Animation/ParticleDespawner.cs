namespace Bistro.Engine;

/// <summary>Destroys its object after Lifetime seconds. This is for effects that nobody keeps track of.</summary>
public sealed class ParticleDespawner : Component
{
    public float Lifetime { get; init; } = 1;

    protected override void Start()
    {
        if (Lifetime <= 0) Object.Destroy();
        else Invoke(Object.Destroy, Lifetime);
    }
}
