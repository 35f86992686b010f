using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.DevTools;

/// <summary>A list with a button for each developer scene.</summary>
public sealed class SceneList : Component
{
    public DevOptions DevOptions = null!;

    /// <summary>Opens this list by restarting the game, so that no lock, late answer or made-up value gets into the next scene.</summary>
    public static void ReturnTo(GameHost game)
    {
        game.Assets.Get<DevOptions>().ShowsDebugPanels = false;
        BistroGame.StartAnew(game, DevScenes.List);
    }

    protected override void Layout()
    {
        var grid = new Grid { Size = new(620, 1060), Position = new(0, 10), Columns = 3, CellSize = new(196, 74), Spacing = 12 };
        foreach (var (name, _) in DevScenes.All) grid.Children.Add(Controls.Button(name, () => Game.Scenes.Load(name), grid.CellSize));
        var canned = new ToggleSwitch { Name = "CannedAnswers", IsOn = DevOptions.EnableTestResponse, Position = new(-150, 610) };
        canned.Clicked = () => DevOptions.EnableTestResponse = !DevOptions.EnableTestResponse;
        Object.Size = GameHost.CanvasSize;
        Object.Children.Add(
            new RayBackground(), new Title { Value = "Developer scenes", FontSize = 52, Size = new(600, 70), Position = new(0, -600) },
            grid, canned,
            new Title { Value = "Canned answers", FontSize = 34, Size = new(320, 50), Position = new(80, 610) });
    }
}

/// <summary>Makes the back key work in developer scenes: it closes the popup on top, or returns to the list.</summary>
public sealed class BackToList : Component
{
    public VisiblePanels VisiblePanels = null!;

    protected override void OnEnable() => SwitchGamesOwn(false);

    protected override void OnDisable() => SwitchGamesOwn(true);

    protected override void Update()
    {
        if (!Game.Input.IsPressed(Key.Back)) return;
        if (VisiblePanels.Top is { ClosesOnBack: true } top) top.OnBackKey();
        else SceneList.ReturnTo(Game);
    }

    private void SwitchGamesOwn(bool isOn)
    {
        foreach (var handler in Game.Scenes.Persistent.GetAll<BackButtonHandler>()) handler.Enabled = isOn;
    }
}
