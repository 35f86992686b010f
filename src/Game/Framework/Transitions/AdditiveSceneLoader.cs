using Bistro.Engine;

namespace Bistro.Game.Framework;

/// <summary>Loads the scenes of the mini-games and of the map on top of the main scene, and unloads them after use.</summary>
public sealed class AdditiveSceneLoader : Component
{
    public const string MapView = "MapView";

    public TransitionStateMachine TransitionStateMachine = null!;
    public Transitions Transitions = null!;
    public SceneLoader SceneLoader = null!;
    public FloatVariable LoadingProgressScene = null!;
    public GameEvent OnSceneLoadingCompletedForTransition = null!, OnLoadingCompletedMapView = null!;

    private readonly HashSet<string> loaded = [], loading = [];

    [Hears("AddressablesDownloadCompletedForTransition")]
    public void LoadScene()
    {
        if (TransitionStateMachine.Current?.Scene is { } scene) Load(scene, OnSceneLoadingCompletedForTransition);
    }

    [Hears("SceneTransitionReturnFromSide")]
    public void ObserveReturnFromSideSceneTransition()
    {
        if (Transitions.All.Any(there => there.WayBack?.Type == TransitionStateMachine.TransitionTypeIndex)) UnloadAllLoadedScenes();
    }

    [Hears("LoadMapViewScene")]
    public void LoadMapViewScene()
    {
        string dailySpin = Transitions[TransitionType.SceneTransitionToDisplayDailySpinScreenClosed].Scene!;
        if (loaded.Contains(dailySpin)) Invoke(() => Unload(dailySpin), 1);
        if (!loaded.Contains(MapView)) Load(MapView, OnLoadingCompletedMapView);
    }

    [Hears("UnloadMapViewScene")]
    public void UnloadMapViewScene() => Unload(MapView);

    public void UnloadAllLoadedScenes()
    {
        foreach (string scene in loaded.ToArray()) Unload(scene);
    }

    public void Unload(string scene)
    {
        if (loaded.Remove(scene)) Game.Scenes.Unload(scene);
    }

    /// <summary>Loads a scene and then raises "completed". If anything fails meanwhile, an error screen is shown instead.</summary>
    private void Load(string scene, GameEvent completed)
    {
        if (!loading.Add(scene)) return;
        LoadingProgressScene.Value = 0;
        bool hasFailed = false;
        void Fail(Exception _) => hasFailed = true;

        Game.Post(() => Game.Failed += Fail);
        Game.Scenes.Load(scene, SceneMode.Additive);
        Game.Post(() =>
        {
            Game.Failed -= Fail;
            loading.Remove(scene);
            if (hasFailed) SceneLoader.LoadTechnicalProblem();
            else Complete(scene, completed);
        });
    }

    private void Complete(string scene, GameEvent completed)
    {
        loaded.Add(scene);
        LoadingProgressScene.Value = 100;
        completed.Raise();
    }
}
