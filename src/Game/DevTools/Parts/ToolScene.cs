using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.DevTools;

/// <summary>The base of developer scenes: something to look at, and controls for it at the lower edge.</summary>
public abstract class ToolScene : Component
{
    /// <summary>Layers above the pages, but below the mini-games, the opening of chests and the popups.</summary>
    protected const int GroundLayer = Layers.OverPages + 1, ControlsLayer = Layers.OverPages + 3;

    /// <summary>A line of text above the controls.</summary>
    protected Text Status { get; } = new() { Name = "Status", FontSize = 22, IsRich = false, MaxLines = 1, Size = new(600, 30) };

    /// <summary>Covers the pages. The scene puts what it shows on this.</summary>
    protected SceneObject Ground { get; } = new()
    {
        Size = GameHost.CanvasSize, Layer = GroundLayer, IsOpaque = true, IsTouchable = true, Children = { new RayBackground() },
    };

    /// <summary>Adds the scene's scripts and views, and returns its controls.</summary>
    protected abstract SceneObject[] Compose();

    protected T Script<T>(T script) where T : Component
    {
        Object.Components.Add(script);
        return script;
    }

    protected Action Raises(string eventName) => Game.Assets.Get<GameEvent>(eventName).Raise;

    protected override void Layout()
    {
        Object.Size = GameHost.CanvasSize;
        Object.Children.Add(Ground);
        Game.Assets.Get<BoolVariable>("IsAudioEnabled").Value = true;
        var cells = Controls.Cells(Compose());
        var plate = Controls.Plate(new(628, cells.Size.Y + 46));
        cells.Name = nameof(Controls);
        plate.Layer = ControlsLayer;
        plate.Anchor = Place.Bottom;
        plate.Pivot = Place.Bottom;
        plate.Children.Add(new Column { RelativeSize = Vector2.One, Children = { Status, cells } });
        Object.Children.Add(plate);
    }
}
