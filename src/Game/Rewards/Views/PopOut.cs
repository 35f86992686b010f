using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.Rewards;

/// <summary>
/// A panel that grows out of whatever was tapped, points at it, and disappears after two seconds. It goes at once when the player does
/// anything else, because most panels keep him from it while they are open.
/// </summary>
public sealed class PopOut : SceneObject
{
    private const float MoveSeconds = 0.3f, OpenSeconds = 2, ArrowInset = 56, TopMargin = 40, SideMargin = 16;

    private readonly Picture panelArrow = new() { Source = "PopOutArrow", Size = new(52, 31), Pivot = Place.Top };
    private Sequence? motion;
    private SceneObject? target;

    public PopOut()
    {
        Children.Add(PanelBackground, panelArrow);
        Components.Add(new Watch(this));
        IsActive = false;
    }

    /// <summary>The panel that holds the content. Set its size before you call PointAt.</summary>
    public Panel PanelBackground { get; } = new() { Radius = 26, EdgeDepth = 8, HasHighlight = false };

    /// <summary>Whether any part of the panel can be seen, also while it opens or closes.</summary>
    public bool IsVisible => IsActive;
    public bool IsAnimationPlaying { get; private set; }
    public bool IsClosing { get; private set; }

    public Action? Closed { get; set; }

    /// <summary>
    /// The layer for something that covers the object and all around it. For an object on a popup, this layer is above the popups. For all
    /// others it is under the curtain, which then covers what is still open when the screen changes.
    /// </summary>
    public static int LayerOver(SceneObject sceneObject)
    {
        for (var holder = sceneObject; holder != null; holder = holder.Parent)
            if (holder.Layer >= Layers.Popups) return Layers.Popups + 3;
        return Layers.Curtain - 1;
    }

    /// <summary>
    /// Points at an object. The panel is that far above its middle or, without room there, below it, and always on the screen.
    /// </summary>
    public void PointAt(SceneObject target, float above, float below)
    {
        this.target = target;
        var canvasPoint = target.ToCanvas(target.Size / 2);
        (Layer, CanvasPosition) = (LayerOver(target), canvasPoint);
        var half = PanelBackground.Size / 2;
        bool isBelow = canvasPoint.Y - above - half.Y < TopMargin;
        float inset = half.X + SideMargin;
        float x = Math.Max(inset, Math.Min(canvasPoint.X, GameHost.CanvasSize.X - inset)) - canvasPoint.X;
        PanelBackground.Position = new Vector2(x, isBelow ? below : -above);
        float reach = Math.Max(0, half.X - ArrowInset);
        panelArrow.Position = PanelBackground.Position
            + new Vector2(Math.Clamp(-x, -reach, reach), isBelow ? 3 - half.Y : half.Y - PanelBackground.EdgeDepth - 1);
        panelArrow.Scale = new Vector2(1, isBelow ? -1 : 1);
    }

    /// <summary>Opens the panel. If it is already open, it doesn't stay any longer.</summary>
    public void Open()
    {
        if (IsVisible && !IsClosing) return;
        if (!IsVisible) Scale = Vector2.Zero;
        motion?.Kill();
        IsActive = true;
        IsAnimationPlaying = true;
        IsClosing = false;
        motion = this.NewSequence()
            .Append(this.ScaleTo(1, MoveSeconds).Ease(Ease.OutBack))
            .AppendCall(() => IsAnimationPlaying = false)
            .Call(OpenSeconds, Close);
    }

    public void Close()
    {
        if (!IsVisible || IsClosing) return;
        motion?.Kill();
        IsAnimationPlaying = IsClosing = true;
        motion = this.NewSequence().Append(this.ScaleTo(0, MoveSeconds).Ease(Ease.InBack)).AppendCall(() =>
        {
            IsActive = IsAnimationPlaying = IsClosing = false;
            Closed?.Invoke();
        });
    }

    private bool IsPressed(Pointer pointer) =>
        pointer.WentDown && (PanelBackground.Contains(pointer.Start) || target?.Contains(pointer.Start) == true);

    /// <summary>Closes the open panel when the player does something else.</summary>
    private sealed class Watch(PopOut panel) : Component
    {
        protected override void Update()
        {
            if (!panel.IsAnimationPlaying && Game.Input.HasActed && !panel.IsPressed(Game.Input.Pointer)) panel.Close();
        }
    }
}
