namespace Bistro.Engine;

/// <summary>The way of the Tab key through all that a finger could press now, in the order in which one reads.</summary>
internal static class TabOrder
{
    /// <summary>What stands side by side seldom stands at quite the same height.</summary>
    private const float LineHeight = 60;

    /// <summary>The first one is the nearest to the middle of the screen, where the game is played.</summary>
    public static SceneObject? TabStopBeside(this Scenes scenes, SceneObject? stop, bool isBackwards)
    {
        List<SceneObject> stops =
        [
            .. scenes.Loaded.Append(scenes.Persistent).SelectMany(StopsIn).Where(scenes.IsTabStop)
                .OrderBy(static stop => (int)(MiddleOf(stop).Y / LineHeight)).ThenBy(static stop => MiddleOf(stop).X),
        ];
        if (stop == null) return stops.MinBy(static stop => (MiddleOf(stop) - GameHost.CanvasSize / 2).LengthSquared());
        int next = stops.IndexOf(stop) + (isBackwards ? -1 : 1);
        return stops.Count == 0 ? null : stops[(next + stops.Count) % stops.Count];
    }

    /// <summary>A press on its middle meets nothing else that lies there, and costs nothing yet: prices come and go.</summary>
    public static bool IsTabStop(this Scenes scenes, SceneObject stop) =>
        stop is Button { Costs: false, IsMerePlay: false } or TextField && scenes.Pick(MiddleOf(stop)) == stop;

    private static System.Numerics.Vector2 MiddleOf(SceneObject stop) => stop.ToCanvas(stop.Size / 2);

    private static IEnumerable<SceneObject> StopsIn(SceneObject parent) => !parent.IsLive ? [] : parent.Children.SelectMany(
        child => child is Button { IsInteractable: true, Costs: false } or TextField ? StopsIn(child).Prepend(child) : StopsIn(child));
}
