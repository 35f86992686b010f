using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Rewards;

/// <summary>How each reward flies, and where to. Whoever shows a currency puts its counter into the locator that is named here.</summary>
public sealed class RewardFlights : Asset
{
    public StateVariableHolder CurrentGameState = null!;
    public GameObjectLocator MenuTarget = null!;

    public Dictionary<string, ParticleHandler> StringAnimationDataHolder { get; } = [];

    /// <summary>Where a reward goes on the slot machine's screen, and on every other that has no place of its own for it.</summary>
    public Dictionary<string, GameObjectLocator> Targets { get; } = [];
    public Dictionary<(string Key, EnumVariable State), GameObjectLocator> StringGameObjectLocatorHolder { get; } = [];

    /// <summary>Everything that such a trigger grants flies to one place.</summary>
    public Dictionary<int, GameObjectLocator> RewardTriggerToGameObjectLocatorDictionary { get; } = [];

    public void Add(string key, string targetName, ParticleHandler preset) =>
        (Targets[key], StringAnimationDataHolder[key]) = (Game.Assets.Get<GameObjectLocator>(targetName), preset);

    public void AddForState(string key, string stateName, string targetName) =>
        StringGameObjectLocatorHolder[(key, Game.Assets.Get<EnumVariable>(stateName))] = Game.Assets.Get<GameObjectLocator>(targetName);

    public SceneObject? TargetOf(string key) =>
        Shown(CurrentGameState.Value is { } state && StringGameObjectLocatorHolder.TryGetValue((key, state), out var own)
            ? own
            : Targets[key]);

    /// <summary>What has no counter on the screen goes into the menu.</summary>
    public SceneObject? Shown(GameObjectLocator locator) => OnScreen(locator) ?? OnScreen(MenuTarget);

    /// <summary>The pages beside the one that is shown are live too.</summary>
    private static SceneObject? OnScreen(GameObjectLocator locator) =>
        locator.ObjectHeld is { IsLive: true } target && target.CanvasPosition.X is >= 0 and var x && x <= GameHost.CanvasSize.X
            ? target
            : null;
}
