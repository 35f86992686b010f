using Bistro.Engine;

namespace Bistro.Game.DevTools;

/// <summary>
/// Runs the first actions of a scene, shortly after it has started. It needn't wait for the texts, which are loaded before any scene.
/// </summary>
public sealed class TestSceneBaseScript : Component
{
    public Action? Actions { get; init; }

    protected override void Start()
    {
        Log.Write("TestSceneBase Start()", "Test");
        Invoke(() =>
        {
            Log.Write("TestSceneBase 0.2f", "Test");
            Log.Write("InitializeTablesCompleted", "Test");
            Actions?.Invoke();
        }, 0.2f);
    }
}

// Empty places for future scenes about teams, texts and requests.

public sealed class TestSceneTeam : Component
{
    protected override void Start() => Invoke(static () => Log.Write("TestSceneTeam 0.2f", "Test"), 0.2f);
}

public sealed class TestLocalization : Component;

public sealed class TestWebRequests : Component;
