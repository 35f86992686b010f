using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Wire;

namespace Bistro.Game.Framework;

/// <summary>Opens the scenes that a game goes through from its start to the slot machine.</summary>
public sealed class SceneLoader : Asset
{
    /// <summary>How far the main scene is loaded, 0 to 100.</summary>
    public FloatVariable LoadingProgressScene = null!;
    public GuestRestart GuestRestart = null!;
    public IntVariable LoginType = null!;

    /// <summary>Why the server has refused the last request. The player can do something about it.</summary>
    public bool IsDiskFull { get; set; }
    public bool IsPasswordWrong { get; set; }

    public bool IsActiveSceneMain => IsActiveScene(SceneNames.Main);

    public bool IsActiveScene(string sceneName) => Game.Scenes.Active?.Name == sceneName;

    /// <summary>
    /// Starts the game anew. Only what it keeps on this device is still there: nothing in memory reaches the next player.
    /// </summary>
    public void LoadSplash() => BistroGame.StartAnew(Game);

    /// <summary>The same with what the game keeps in another folder, as another world has answered than the one it knows from here.</summary>
    public void LoadSplashFrom(string dataFolder)
    {
        GuestRestart.IsExpected = false;
        BistroGame.StartAnew(Game, dataFolder: dataFolder);
    }

    /// <summary>The same in the middle of play: a guest comes back without being asked again who he is.</summary>
    public void Restart()
    {
        GuestRestart.IsExpected = IsActiveSceneMain && LoginType.Value == LoginTypes.Guest;
        LoadSplash();
    }

    /// <summary>The server has forgotten who plays, or he was long away, wherever in the game he is.</summary>
    public void LogInAgain()
    {
        GuestRestart.IsExpected = LoginType.Value == LoginTypes.Guest;
        LoadSplash();
    }

    /// <summary>A login from the menu may have made another player of him.</summary>
    public void ReloadSceneOnHamburgerMenuFacebookLogin()
    {
        if (IsActiveSceneMain) LoadSplash();
    }

    public void LoadInitialization() => Game.Scenes.Load(SceneNames.Initialization);

    public void LoadLoading() => Game.Scenes.Load(SceneNames.Loading, SceneMode.Additive);

    /// <summary>Opens the game below the loading screen, and says when it is there.</summary>
    public void LoadMain(Action callback)
    {
        LoadingProgressScene.Value = 0;
        Game.Scenes.Load(SceneNames.Main, SceneMode.Below).Then(() =>
        {
            LoadingProgressScene.Value = 100;
            callback();
        }, otherwise: LoadTechnicalProblem);
    }

    public void UnloadInitialization() => Game.Scenes.Unload(SceneNames.Initialization);

    public void UnloadLoading() => Game.Scenes.Unload(SceneNames.Loading);

    public void LoadTechnicalProblem() => Game.Scenes.Load(SceneNames.TechnicalProblem, SceneMode.Additive);
}
