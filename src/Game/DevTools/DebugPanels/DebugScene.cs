using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.DevTools;

/// <summary>Starts the real game with the debug panels on top.</summary>
public sealed class DebugScene : Component
{
    public DevOptions DevOptions = null!;
    public SceneLoader SceneLoader = null!;

    protected override void Start()
    {
        DevOptions.ShowsDebugPanels = true;
        SceneLoader.LoadSplash();
    }
}

/// <summary>A tab at the lower edge that opens the debug panels. They are created anew each time, to show the current values.</summary>
public sealed class DebugPanels : Component
{
    public SceneLoader SceneLoader = null!;

    private readonly Panel plate = Controls.Plate(new(628, 900));
    private readonly SceneObject page = new() { Size = new(604, 740), Position = new(0, -70) };

    protected override void Layout()
    {
        var options = new DebugOptions();
        Object.Components.Add(options);
        var menu = Controls.Cells(
        [
            Controls.Button("Icons", ShowIcons), Controls.Button("Near miss", () => Show(new DebugMenuUINearMissDataSetter())),
            Controls.Button("Scenes", () => SceneList.ReturnTo(Game)), Controls.Button("Clear prefs", options.ClearPlayerPrefs),
            Controls.Button("Restart", options.StartFromInit),
        ]);
        var tab = Controls.Button("Debug", () => plate.IsActive = !plate.IsActive, new(120, 44));
        (Object.Size, Object.Layer) = (GameHost.CanvasSize, Layers.Toasts);
        menu.Position = new(0, 376);
        tab.Position = new(0, 664);
        plate.Position = new(0, 186);
        plate.IsActive = false;
        plate.Children.Add(page, menu);
        Object.Children.Add(plate, tab, new DebugMenuUIHandler(), new WebCheatManager());
    }

    /// <summary>Opens the developers' panel of the icons. There are no icons before the main scene.</summary>
    private void ShowIcons()
    {
        if (SceneLoader.IsActiveSceneMain) Show(new TestFloatingIconDebugController());
    }

    private void Show(Component panel)
    {
        page.Children.Clear();
        panel.Object.Size = page.Size;
        page.Children.Add(panel);
    }
}

public sealed class DebugOptions : Component
{
    public SceneLoader SceneLoader = null!;

    public void ClearPlayerPrefs() => Game.Preferences.DeleteAll();

    public void StartFromInit() => SceneLoader.LoadSplash();
}

/// <summary>The place for a debug menu. It removes itself, so no build shows one.</summary>
public sealed class DebugMenuUIHandler : Component
{
    protected override void Awake() => Object.Destroy();
}

/// <summary>Would send cheats to the server. It removes itself, because the server accepts none.</summary>
public sealed class WebCheatManager : HttpClientBase
{
    protected override void Awake() => Object.Destroy();
}
