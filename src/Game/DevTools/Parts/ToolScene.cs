using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.DevTools;

/// <summary>A developer scene: something to look at, and the controls that work on it along the lower edge.</summary>
public abstract class ToolScene : Component
{
    /// <summary>Over the pages, and below the mini-games, the chest stage and the popups.</summary>
    protected const int GroundLayer = Layers.OverPages + 1, ControlsLayer = Layers.OverPages + 3;

    /// <summary>One line above the controls.</summary>
    protected Text Status { get; } = new() { Name = "Status", FontSize = 22, IsRich = false, MaxLines = 1, Size = new(600, 30) };

    /// <summary>Covers the pages. What the scene shows goes on it.</summary>
    protected SceneObject Ground { get; } = new()
    {
        Size = GameHost.CanvasSize, Layer = GroundLayer, IsOpaque = true, IsTouchable = true, Children = { new RayBackground() },
    };

    /// <summary>Puts the scene's scripts and views in place, and returns its controls.</summary>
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
        (cells.Name, plate.Layer, plate.Anchor, plate.Pivot) = (nameof(Controls), ControlsLayer, Place.Bottom, Place.Bottom);
        plate.Children.Add(new Column { RelativeSize = Vector2.One, Children = { Status, cells } });
        Object.Children.Add(plate);
    }
}
