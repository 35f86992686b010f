using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Tests.Framework;

public sealed class SceneLoaderTests : IDisposable
{
    private readonly TestGame game = new();

    public void Dispose() => game.Dispose();

    [Fact]
    public void TheGameOpensUnderItsLoadingScreen()
    {
        foreach (string name in new[] { SceneNames.Initialization, SceneNames.Loading, SceneNames.Main })
            game.Host.Scenes.Define(name, () => new SceneObject());
        var loader = game.Asset<SceneLoader>();
        loader.LoadInitialization();
        loader.LoadLoading();
        game.Advance(0.1);

        float progress = -1;
        loader.LoadMain(() => progress = loader.LoadingProgressScene.Value);
        Assert.Equal(0, loader.LoadingProgressScene.Value);
        game.Advance(0.1);
        loader.UnloadInitialization();
        game.Advance(0.1);

        Assert.Equal(100, progress);
        Assert.Equal([SceneNames.Main, SceneNames.Loading], game.Host.Scenes.Loaded.Select(scene => scene.Name));
        Assert.True(loader.IsActiveSceneMain);
    }
}
