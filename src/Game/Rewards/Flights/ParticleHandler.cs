using System.Numerics;
using Bistro.Engine;

namespace Bistro.Game.Rewards;

/// <summary>The settings for a flight of tokens, small pictures of a won reward. Distances are in world units, times in seconds.</summary>
public sealed record ParticleHandler
{
    /// <summary>The pictures of a turning token, from its front to its edge. With only one picture it doesn't turn.</summary>
    public required string[] Views { get; init; }

    public int ParticleCount { get; init; } = 10;
    public float ParticleScale { get; init; } = 1;
    public float AnimationSpeed { get; init; } = 1;
    public bool HasTrailAnimation { get; init; }
    public bool HasFadeAwayAnimation { get; init; }
    public bool HasSound { get; init; } = true;

    /// <summary>The scale to which a token shrinks on its way. Null if it doesn't shrink.</summary>
    public float? ScaleDownValue { get; init; }

    /// <summary>Whether the tokens first burst outwards. The angles limit the direction, in degrees counter-clockwise.</summary>
    public bool HasExplosionAnimation { get; init; }
    public int MinAngle { get; init; }
    public int MaxAngle { get; init; } = 360;
    public Between ExplosionPower { get; init; } = new(0.5f, 1.5f);

    /// <summary>Raised when a certain token arrives: the one with the index ParticleIndexToTriggerSpecialEvent.</summary>
    public GameEvent? SpecialTriggerEvent { get; init; }
    public int ParticleIndexToTriggerSpecialEvent { get; init; }

    /// <summary>For custom flights: the distance from the start of the flight to the place around which the tokens appear.</summary>
    public Vector2 StartOffset { get; init; }
    public float RandomOffsetRange { get; init; } = 1;
    public float ParticleAppearDuration { get; init; }
    public float ParticleAppearDelay { get; init; }

    /// <summary>For custom flights: how many seconds longer each token flies than the one before.</summary>
    public float CoinParticlePathDelay { get; init; }

    /// <summary>For custom flights: the two control points of a curved way, on the canvas. Null for a straight way.</summary>
    public (Vector2 First, Vector2 Second)? ControlPoints { get; init; }
}
