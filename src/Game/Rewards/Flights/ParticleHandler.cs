using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Rewards;

/// The settings of one flight of tokens. Distances are in world units, times in seconds. Vary one with "with".
public sealed record ParticleHandler
{
    /// The pictures of a token as it turns, from its front to its edge. One alone doesn't turn.
    public required string[] Views { get; init; }

    public int ParticleCount { get; init; } = 10;
    public float ParticleScale { get; init; } = 1;
    public float AnimationSpeed { get; init; } = 1;
    public bool HasTrailAnimation { get; init; }
    public bool HasFadeAwayAnimation { get; init; }
    public bool HasSound { get; init; } = true;

    /// The size that a token shrinks to on its way, if it does.
    public float? ScaleDownValue { get; init; }

    /// The tokens first burst outwards: between these directions, in degrees counter-clockwise, and so far.
    public bool HasExplosionAnimation { get; init; }
    public int MinAngle { get; init; }
    public int MaxAngle { get; init; } = 360;
    public Between ExplosionPower { get; init; } = new(0.5f, 1.5f);

    /// Raised when the token with that index arrives.
    public GameEvent? SpecialTriggerEvent { get; init; }
    public int ParticleIndexToTriggerSpecialEvent { get; init; }

    /// For custom flights: where and how the tokens appear, one after the other.
    public Vector2 StartOffset { get; init; }
    public float RandomOffsetRange { get; init; } = 1;
    public float ParticleAppearDuration { get; init; }
    public float ParticleAppearDelay { get; init; }

    /// For custom flights: each token flies so much longer than the one before.
    public float CoinParticlePathDelay { get; init; }

    /// For custom flights: with these two points of the canvas the way is a curve.
    public (Vector2 First, Vector2 Second)? ControlPoints { get; init; }
}

/// How each reward flies, and where to. Whoever shows a currency puts its counter into the locator that is named here.
public sealed class RewardFlights : Asset
{
    public StateVariableHolder CurrentGameState = null!;
    public GameObjectLocator MenuTarget = null!;

    public Dictionary<string, ParticleHandler> StringAnimationDataHolder { get; } = [];

    /// Where a reward goes on the slot machine's screen, and on every other that has no place of its own for it.
    public Dictionary<string, GameObjectLocator> Targets { get; } = [];
    public Dictionary<(string Key, EnumVariable State), GameObjectLocator> StringGameObjectLocatorHolder { get; } = [];

    /// Everything that such a trigger grants flies to one place.
    public Dictionary<int, GameObjectLocator> RewardTriggerToGameObjectLocatorDictionary { get; } = [];

    public void Add(string key, string targetName, ParticleHandler preset) =>
        (Targets[key], StringAnimationDataHolder[key]) = (Game.Assets.Get<GameObjectLocator>(targetName), preset);

    public void AddForState(string key, string stateName, string targetName) =>
        StringGameObjectLocatorHolder[(key, Game.Assets.Get<EnumVariable>(stateName))] = Game.Assets.Get<GameObjectLocator>(targetName);

    public SceneObject? TargetOf(string key) =>
        Shown(CurrentGameState.Value is { } state && StringGameObjectLocatorHolder.TryGetValue((key, state), out var own)
            ? own
            : Targets[key]);

    /// What has no counter on the screen goes into the menu.
    public SceneObject? Shown(GameObjectLocator locator) => OnScreen(locator) ?? OnScreen(MenuTarget);

    /// The pages beside the one that is shown are live too.
    private static SceneObject? OnScreen(GameObjectLocator locator) =>
        locator.ObjectHeld is { IsLive: true } target && target.CanvasPosition.X is >= 0 and var x && x <= GameHost.CanvasSize.X
            ? target
            : null;
}
