using Bistro.Engine;

namespace Bistro.Game.DevTools;

/// <summary>
/// Runs a scene's first actions once it has settled. The text tables are there before any scene, so it doesn't wait for them.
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

// Where scenes for teams, texts and requests would begin.

public sealed class TestSceneTeam : Component
{
    protected override void Start() => Invoke(static () => Log.Write("TestSceneTeam 0.2f", "Test"), 0.2f);
}

public sealed class TestLocalization : Component;

public sealed class TestWebRequests : Component;
