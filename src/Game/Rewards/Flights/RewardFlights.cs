using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Rewards;

/// <summary>Knows for each reward how its small pictures fly over the screen when it is collected, and to which counter.</summary>
public sealed class RewardFlights : Asset
{
    public StateVariableHolder CurrentGameState = null!;
    public GameObjectLocator MenuTarget = null!;

    public Dictionary<string, ParticleHandler> StringAnimationDataHolder { get; } = [];

    /// <summary>The counter to which each reward flies, on all screens that don't have their own for it.</summary>
    public Dictionary<string, GameObjectLocator> Targets { get; } = [];
    public Dictionary<(string Key, EnumVariable State), GameObjectLocator> StringGameObjectLocatorHolder { get; } = [];

    /// <summary>The counters for rewards with certain triggers (reasons why the player got them). All of these fly there.</summary>
    public Dictionary<int, GameObjectLocator> RewardTriggerToGameObjectLocatorDictionary { get; } = [];

    public void Add(string key, string targetName, ParticleHandler preset) =>
        (Targets[key], StringAnimationDataHolder[key]) = (Game.Assets.Get<GameObjectLocator>(targetName), preset);

    public void AddForState(string key, string stateName, string targetName) =>
        StringGameObjectLocatorHolder[(key, Game.Assets.Get<EnumVariable>(stateName))] = Game.Assets.Get<GameObjectLocator>(targetName);

    public SceneObject? TargetOf(string key) =>
        Shown(CurrentGameState.Value is { } state && StringGameObjectLocatorHolder.TryGetValue((key, state), out var own)
            ? own
            : Targets[key]);

    /// <summary>The counter to which a reward flies. If it isn't on the screen, the reward flies into the menu.</summary>
    public SceneObject? Shown(GameObjectLocator locator) => OnScreen(locator) ?? OnScreen(MenuTarget);

    /// <summary>Returns the counter if the player can see it, else null. It can be on the page beside the current one.</summary>
    private static SceneObject? OnScreen(GameObjectLocator locator) =>
        locator.ObjectHeld is { IsLive: true } target && target.CanvasPosition.X is >= 0 and var x && x <= GameHost.CanvasSize.X
            ? target
            : null;
}
