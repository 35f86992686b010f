using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game;

/// <summary>
/// The base of all features. In Declare, a feature says what it adds to the game: popups, icons, scenes, components. All classes derived
/// from Feature are found automatically, and their public asset fields are filled.
/// </summary>
public abstract partial class Feature : Asset
{
    protected AssetStore Assets => Game.Assets;

    private Features Features => Features.Of(Game);

    /// <summary>Declares what the feature adds to the game, and sets the start values of its assets. Runs at every start.</summary>
    protected abstract void Declare();

    /// <summary>
    /// Declares a popup. variableName is the variable that opens it, identifier its name for server and analytics. One class can be
    /// declared several times. The config and the designs are set on the result.
    /// </summary>
    protected PanelProperties Popup<T>(string variableName, string identifier) where T : PanelHandler, new() =>
        Assets.Get<IDToInstantiatorDictionary>().Add<T>(variableName, identifier);

    /// <summary>Adds a component to the main scene that shows nothing, such as one that sends requests.</summary>
    protected void InMainScene<T>() where T : Component, new() => Features.MainSceneComponents.Add(static () => new T());

    /// <summary>Adds a visible object to the main scene.</summary>
    protected void InMainScene(Func<SceneObject> build) => Features.MainSceneObjects.Add(build);

    /// <summary>Adds a component that exists in every scene, from the start of the game.</summary>
    protected void InEveryScene<T>() where T : Component, new() => Features.PersistentComponents.Add(static () => new T());

    protected void Scene(string name, Func<SceneObject> build) => Game.Scenes.Define(name, build);

    /// <summary>Reads the feature's section of the server's first reply. "read" is called even if the section is missing.</summary>
    protected void OnInit(InitStep step, Action<InitV5Dto> read) => Features.InitReaders.Add((step, read));

    /// <summary>Reads a section of the server's first reply with a component of the main scene.</summary>
    protected void OnInit<T>(InitStep step, Action<T, InitV5Dto> read) where T : Component =>
        OnInit(step, init => read(Features.InMainScene<T>(), init));

    internal void DeclareItself() => Declare();
}
