using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.DevTools;

/// <summary>Chooses who answers the requests of a scene: the responders, or the managers that ask the real server.</summary>
public sealed class TestResponseGenerator : Component
{
    public BoolVariable IsTestResponseEnabled = null!;

    public bool EnableTestResponse { get; init; }

    public required Component[] WebRequestListeners { get; init; }

    public required SceneObject TestRequestListeners { get; init; }

    protected override void Awake()
    {
        TestRequestListeners.IsActive = IsTestResponseEnabled.Value = EnableTestResponse;
        foreach (var manager in WebRequestListeners) manager.Enabled = !EnableTestResponse;
    }
}

/// <summary>Answers an event by raising another.</summary>
public sealed class Echo(string request, string response) : Component
{
    protected override void Awake() => Hear(Game.Assets.Get<GameEvent>(request), Game.Assets.Get<GameEvent>(response).Raise);
}
