namespace Bistro.Engine;

/// <summary>Finds where the Tab key leads, among all objects that a finger could press now, in the order of reading.</summary>
internal static class TabOrder
{
    /// <summary>The height of one line of objects, in units. Objects side by side seldom stand at exactly the same height.</summary>
    private const float LineHeight = 60;

    /// <summary>The object that the Tab key chooses after "stop". If that is null, the one nearest to the middle of the screen.</summary>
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

    /// <summary>Whether the Tab key may lead to this object: a press on its middle hits it, and spends nothing.</summary>
    public static bool IsTabStop(this Scenes scenes, SceneObject stop) =>
        stop is Button { Costs: false, IsMerePlay: false } or TextField && scenes.Pick(MiddleOf(stop)) == stop;

    private static System.Numerics.Vector2 MiddleOf(SceneObject stop) => stop.ToCanvas(stop.Size / 2);

    private static IEnumerable<SceneObject> StopsIn(SceneObject parent) => !parent.IsLive ? [] : parent.Children.SelectMany(
        child => child is Button { IsInteractable: true, Costs: false } or TextField ? StopsIn(child).Prepend(child) : StopsIn(child));
}
