namespace Bistro.Engine;

/// <summary>Takes its object away after a time: for effects that are made where they are needed and then forgotten.</summary>
public sealed class ParticleDespawner : Component
{
    public float Lifetime { get; init; } = 1;

    protected override void Start()
    {
        if (Lifetime <= 0) Object.Destroy();
        else Invoke(Object.Destroy, Lifetime);
    }
}
