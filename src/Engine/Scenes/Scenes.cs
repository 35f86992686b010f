using System.Numerics;
using SkiaSharp;

namespace Bistro.Engine;

public enum SceneMode
{
    /// <summary>The new scene replaces all others.</summary>
    Single,

    /// <summary>The new scene comes on top of the others.</summary>
    Additive,

    /// <summary>The new scene comes directly below the topmost one, which covers the screen while the new one loads.</summary>
    Below,
}

/// <summary>The scenes of a game. Each is a tree of objects with a name. Later ones are drawn over earlier ones within a Layer.</summary>
public sealed class Scenes
{
    private const long LargeArea = 700_000;

    private readonly GameHost game;
    private readonly Dictionary<string, Func<SceneObject>> builders = [];
    private readonly List<SceneObject> loaded = [];
    private readonly Painter painter = new();
    private readonly LayerOrder order = new();
    private readonly Changes changes = new();
    private readonly SKRegion covered = new();

    internal Scenes(GameHost game)
    {
        this.game = game;
        Persistent = new SceneObject { Name = "Persistent", Size = GameHost.CanvasSize };
        Persistent.EnterGame(game);
    }

    /// <summary>The parent of all objects that survive a change of scenes. They are drawn after all scenes.</summary>
    public SceneObject Persistent { get; }

    /// <summary>The scene that was loaded first. When it is unloaded, the next one takes its place. Null if there is none.</summary>
    public SceneObject? Active => loaded.Count == 0 ? null : loaded[0];

    public IReadOnlyList<SceneObject> Loaded => loaded;

    /// <summary>The names of all scenes that can be loaded.</summary>
    public IEnumerable<string> Names => builders.Keys;

    public void Define(string name, Func<SceneObject> build) => builders[name] = build;

    public SceneObject? Find(string name) => loaded.Find(scene => scene.Name == name);

    /// <summary>
    /// Loads a scene before the next frame, so that the caller can finish its work first. A scene that is loaded already isn't added a
    /// second time.
    /// </summary>
    public SceneLoad Load(string name, SceneMode mode = SceneMode.Single)
    {
        var load = new SceneLoad();
        game.Post(() => game.RunInSteps(
            Open(name, mode).Append(() =>
            {
                if (Find(name) != null) load.Finish(hasFailed: false);
            }),
            failed: () => load.Finish(hasFailed: true)));
        return load;
    }

    public void Unload(string name) => game.Post(() =>
    {
        if (Find(name) is { } scene) Close(scene);
    });

    internal void Clear()
    {
        UnloadAll();
        Persistent.Children.Clear();
    }

    internal void Draw(SKCanvas canvas, Viewport viewport)
    {
        order.Sort(loaded, Persistent);
        painter.Draw(canvas, viewport, order);
        Late = painter.Late;
    }

    /// <summary>The area that the last Refresh has drawn, in pixels.</summary>
    public SKRectI RefreshedArea { get; private set; }

    /// <summary>Draws the parts of the surface that have changed since the last frame. Returns false if there are none.</summary>
    internal bool Refresh(SKSurface surface, Viewport viewport, bool isLastFrameLost)
    {
        order.Sort(loaded, Persistent);
        if (isLastFrameLost) changes.AddEverywhere();
        painter.Look(changes, viewport, order);
        Late = painter.Late;
        var changed = changes.Take(surface.Canvas.DeviceClipBounds.Size);
        RefreshedArea = changed?.Bounds ?? surface.Canvas.DeviceClipBounds;
        if (RefreshedArea.IsEmpty) return false;

        // Where much has changed, the processors share the work.
        using var pixels = changes.Area > LargeArea && Bands.CanShare ? surface.PeekPixels() : null;
        if (pixels == null)
        {
            DrawInParts(surface.Canvas, viewport, changed);
            return true;
        }
        using var recorder = new SKPictureRecorder();
        DrawChanged(recorder.BeginRecording(SKRect.Create(pixels.Width, pixels.Height)), viewport, changed: null);
        using var picture = recorder.EndRecording();
        Bands.Draw(pixels, picture, changed);
        return true;
    }

    /// <summary>Draws the changed region. Where an open popup covers the screen, what lies behind isn't drawn.</summary>
    private void DrawInParts(SKCanvas canvas, Viewport viewport, SKRegion? changed)
    {
        if (changed != null && changes.Cover is { } cover)
        {
            covered.SetRegion(changed);
            if (covered.Op(cover.Area, SKRegionOperation.Intersect)) DrawChanged(canvas, viewport, covered, cover.Owner);
            if (!changed.Op(cover.Area, SKRegionOperation.Difference)) return;
        }
        DrawChanged(canvas, viewport, changed);
    }

    private void DrawChanged(SKCanvas canvas, Viewport viewport, SKRegion? changed, SceneObject? cover = null)
    {
        canvas.Save();
        if (changed != null) canvas.ClipRegion(changed);
        canvas.Clear(SKColors.Black);
        game.Wallpaper.Draw(canvas);
        painter.DrawSeen(canvas, viewport, order, cover);
        canvas.Restore();
    }

    /// <summary>An object that still lacked its picture in the last frame. Null if there was none.</summary>
    public SceneObject? Late { get; private set; }

    /// <summary>Whether all pictures are ready that will be seen once the objects on this layer and above are gone.</summary>
    public bool IsDrawnBelow(int layer)
    {
        if (!game.Pictures.LoadsInBackground) return true;
        order.Sort(loaded, Persistent, layer);
        painter.DrawUnseen(order, game.Input.Viewport);
        return painter.Late == null;
    }

    internal void DrawAhead(SceneObject sceneObject) =>
        painter.DrawUnseen(sceneObject, game.Input.Viewport, frames: Sharpness.RestAfterFrames + 1);

    internal bool IsDrawn(SceneObject sceneObject)
    {
        painter.DrawUnseen(sceneObject, game.Input.Viewport, frames: 1);
        return painter.Late == null;
    }

    /// <summary>The children of an object as they look by themselves, with this share of the pixels that they take in the window.</summary>
    internal SKImage Photograph(SceneObject sceneObject, float sharpness) =>
        painter.Photograph(sceneObject, game.Input.Viewport.Scale, sharpness);

    /// <summary>The topmost touchable object at this point of the canvas. Null if there is none.</summary>
    public SceneObject? Pick(Vector2 point)
    {
        order.Sort(loaded, Persistent);
        return order.Pick(point);
    }

    /// <summary>Whether a finger could press the object now: it is on the screen, and nothing lies over its middle.</summary>
    public bool IsWithinReach(SceneObject sceneObject) =>
        Pick(sceneObject.ToCanvas(sceneObject.Size / 2)) is { } touched && (touched == sceneObject || touched.IsBelow(sceneObject));

    /// <summary>Opens a scene. If another scene covers it, it is opened in steps, so that no frame takes long.</summary>
    private IEnumerable<Action> Open(string name, SceneMode mode)
    {
        if (!builders.TryGetValue(name, out var build)) throw new ArgumentException($"There is no scene {name}");
        if (mode != SceneMode.Single && Find(name) != null) yield break;
        // The scene is built first: if that fails, the screen stays as it is.
        var scene = build();
        if (mode == SceneMode.Single) UnloadAll();
        scene.Name = name;
        if (scene.Size == default) scene.Size = GameHost.CanvasSize;
        loaded.Insert(mode == SceneMode.Below ? Math.Max(0, loaded.Count - 1) : loaded.Count, scene);
        if (mode != SceneMode.Below) scene.EnterGame(game);
        else
            foreach (var step in game.Lifecycle.BringInSteps(scene, game)) yield return step;
    }

    private void UnloadAll()
    {
        for (int i = loaded.Count - 1; i >= 0; i--) Close(loaded[i]);
    }

    private void Close(SceneObject scene)
    {
        loaded.Remove(scene);
        scene.Destroy();
    }
}

/// <summary>A scene that is being loaded.</summary>
public sealed class SceneLoad
{
    private Action? completed, failed;

    /// <summary>Whether loading has ended, with or without success.</summary>
    public bool IsDone { get; private set; }
    public bool HasFailed { get; private set; }
    public float Progress => IsDone ? 1 : 0;

    /// <summary>Calls the first action when the scene is loaded, or the second if it couldn't be loaded.</summary>
    public void Then(Action action, Action? otherwise = null)
    {
        completed += action;
        failed += otherwise;
        if (IsDone) Finish(HasFailed);
    }

    internal void Finish(bool hasFailed)
    {
        (IsDone, HasFailed) = (true, hasFailed);
        var due = hasFailed ? failed : completed;
        completed = failed = null;
        due?.Invoke();
    }
}
