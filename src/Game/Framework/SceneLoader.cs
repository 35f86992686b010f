using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Wire;

namespace Bistro.Game.Framework;

/// <summary>Opens the scenes that a game goes through from its start to the slot machine.</summary>
public sealed class SceneLoader : Asset
{
    /// <summary>How far the main scene is loaded, in percent.</summary>
    public FloatVariable LoadingProgressScene = null!;
    public GuestRestart GuestRestart = null!;
    public IntVariable LoginType = null!;

    /// <summary>Whether the server refused the last request because its disk is full.</summary>
    public bool IsDiskFull { get; set; }
    public bool IsPasswordWrong { get; set; }

    public bool IsActiveSceneMain => IsActiveScene(SceneNames.Main);

    public bool IsActiveScene(string sceneName) => Game.Scenes.Active?.Name == sceneName;

    /// <summary>Starts the game anew. Everything in memory is dropped, so that nothing of it reaches the next player.</summary>
    public void LoadSplash() => BistroGame.StartAnew(Game);

    /// <summary>Starts the game anew with another data folder, as the present one belongs to another server.</summary>
    public void LoadSplashFrom(string dataFolder)
    {
        GuestRestart.IsExpected = false;
        BistroGame.StartAnew(Game, dataFolder: dataFolder);
    }

    /// <summary>Starts the game anew in the middle of play. A guest is logged in again without being asked.</summary>
    public void Restart()
    {
        GuestRestart.IsExpected = IsActiveSceneMain && LoginType.Value == LoginTypes.Guest;
        LoadSplash();
    }

    /// <summary>Starts the game anew because the login has ended or the player was away for long. A guest isn't asked again.</summary>
    public void LogInAgain()
    {
        GuestRestart.IsExpected = LoginType.Value == LoginTypes.Guest;
        LoadSplash();
    }

    /// <summary>Starts the game anew after a login from the menu, as the player may now be another one.</summary>
    public void ReloadSceneOnHamburgerMenuFacebookLogin()
    {
        if (IsActiveSceneMain) LoadSplash();
    }

    public void LoadInitialization() => Game.Scenes.Load(SceneNames.Initialization);

    public void LoadLoading() => Game.Scenes.Load(SceneNames.Loading, SceneMode.Additive);

    /// <summary>Loads the main scene behind the loading screen, and calls back when it is there.</summary>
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
