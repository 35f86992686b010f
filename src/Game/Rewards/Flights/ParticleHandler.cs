using System.Numerics;
using Bistro.Engine;

namespace Bistro.Game.Rewards;

/// <summary>The settings of one flight of tokens. Distances are in world units, times in seconds. Vary one with "with".</summary>
public sealed record ParticleHandler
{
    /// <summary>The pictures of a token as it turns, from its front to its edge. One alone doesn't turn.</summary>
    public required string[] Views { get; init; }

    public int ParticleCount { get; init; } = 10;
    public float ParticleScale { get; init; } = 1;
    public float AnimationSpeed { get; init; } = 1;
    public bool HasTrailAnimation { get; init; }
    public bool HasFadeAwayAnimation { get; init; }
    public bool HasSound { get; init; } = true;

    /// <summary>The size that a token shrinks to on its way, if it does.</summary>
    public float? ScaleDownValue { get; init; }

    /// <summary>The tokens first burst outwards: between these directions, in degrees counter-clockwise, and so far.</summary>
    public bool HasExplosionAnimation { get; init; }
    public int MinAngle { get; init; }
    public int MaxAngle { get; init; } = 360;
    public Between ExplosionPower { get; init; } = new(0.5f, 1.5f);

    /// <summary>Raised when the token with that index arrives.</summary>
    public GameEvent? SpecialTriggerEvent { get; init; }
    public int ParticleIndexToTriggerSpecialEvent { get; init; }

    /// <summary>For custom flights: where and how the tokens appear, one after the other.</summary>
    public Vector2 StartOffset { get; init; }
    public float RandomOffsetRange { get; init; } = 1;
    public float ParticleAppearDuration { get; init; }
    public float ParticleAppearDelay { get; init; }

    /// <summary>For custom flights: each token flies so much longer than the one before.</summary>
    public float CoinParticlePathDelay { get; init; }

    /// <summary>For custom flights: with these two points of the canvas the way is a curve.</summary>
    public (Vector2 First, Vector2 Second)? ControlPoints { get; init; }
}
