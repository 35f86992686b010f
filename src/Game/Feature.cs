using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game;

/// <summary>
/// The one place in which a feature says what it brings to the game. Every class derived from this one is found: no list names it.
/// It is an asset, so its public asset fields are filled. Declare runs at every start of the game and builds nothing yet.
/// </summary>
public abstract partial class Feature : Asset
{
    protected AssetStore Assets => Game.Assets;

    private Features Features => Features.Of(Game);

    /// <summary>Says what the feature brings, and gives its shared assets their start values.</summary>
    protected abstract void Declare();

    /// <summary>
    /// A popup, by the variable that its openers name and the text that server and analytics use. One class can serve several.
    /// The result takes the config and the designs that stand behind it.
    /// </summary>
    protected PanelProperties Popup<T>(string variableName, string identifier) where T : PanelHandler, new() =>
        Assets.Get<IDToInstantiatorDictionary>().Add<T>(variableName, identifier);

    /// <summary>A component without a picture that works as long as the main scene lasts, such as a server manager.</summary>
    protected void InMainScene<T>() where T : Component, new() => Features.MainSceneComponents.Add(static () => new T());

    /// <summary>Something to see in the main scene, on an object of its own.</summary>
    protected void InMainScene(Func<SceneObject> build) => Features.MainSceneObjects.Add(build);

    /// <summary>A component that is there from the splash on, whatever scene is shown.</summary>
    protected void InEveryScene<T>() where T : Component, new() => Features.PersistentComponents.Add(static () => new T());

    protected void Scene(string name, Func<SceneObject> build) => Game.Scenes.Define(name, build);

    /// <summary>Reads the feature's section of the first reply. Runs for every such reply, also when the section is absent.</summary>
    protected void OnInit(InitStep step, Action<InitV5Dto> read) => Features.InitReaders.Add((step, read));

    /// <summary>The same, for a section that one of the main scene's components reads.</summary>
    protected void OnInit<T>(InitStep step, Action<T, InitV5Dto> read) where T : Component =>
        OnInit(step, init => read(Features.InMainScene<T>(), init));

    internal void DeclareItself() => Declare();
}
