/*
 * Finds the feature classes by reflection, lets each declare itself once, and keeps the factories
 * and readers that they register. DeclareAll must come first, since it fills the lists that the
 * other methods go through. AddToMainScene must then run before Read, because a reader that needs
 * a component of the main scene looks it up in mainScene.
 */
using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Wire;

namespace Bistro.Game;

/// <summary>All features of the game, sorted by name, and what they have declared.</summary>
public sealed class Features : Asset
{
    private static readonly Type[] Types =
    [
        .. typeof(Feature).Assembly.GetTypes()
            .Where(type => type.IsSubclassOf(typeof(Feature)) && !type.IsAbstract)
            .OrderBy(type => type.FullName, StringComparer.Ordinal),
    ];

    private SceneObject? mainScene;

    internal List<Func<Component>> MainSceneComponents { get; } = [];
    internal List<Func<SceneObject>> MainSceneObjects { get; } = [];
    internal List<Func<Component>> PersistentComponents { get; } = [];
    internal List<(InitStep Step, Action<InitV5Dto> Read)> InitReaders { get; private set; } = [];

    private bool IsDeclared { get; set; }

    public static Features Of(GameHost game) => game.Assets.Get<Features>();

    public void DeclareAll()
    {
        if (IsDeclared) return;
        IsDeclared = true;
        foreach (var type in Types) ((Feature)Game.Assets.Get(type, type.Name)).DeclareItself();
        // OrderBy is stable, so readers of the same step keep the order in which they were
        // declared, which follows the names of the features.
        InitReaders = [.. InitReaders.OrderBy(reader => reader.Step)];
    }

    /// <summary>The component of this class that a feature has added to the main scene.</summary>
    public T InMainScene<T>() where T : Component => mainScene?.Components.OfType<T>().FirstOrDefault()
        ?? throw new InvalidOperationException($"No feature has brought a {typeof(T).Name} to the main scene");

    /// <summary>Lets all features read their sections of the server's first reply.</summary>
    public void Read(InitV5Dto init)
    {
        foreach (var (_, read) in InitReaders) read(init);
    }

    /// <summary>
    /// Builds new objects and components at each call. mainScene is set last, so InMainScene can't
    /// find the components of this scene while they are still being added.
    /// </summary>
    internal SceneObject AddToMainScene(SceneObject scene)
    {
        foreach (var build in MainSceneObjects) scene.Children.Add(build());
        foreach (var create in MainSceneComponents) scene.Components.Add(create());
        return mainScene = scene;
    }

    internal void AddPersistentObjects()
    {
        foreach (var create in PersistentComponents) Game.Scenes.Persistent.Children.Add(create());
    }
}
