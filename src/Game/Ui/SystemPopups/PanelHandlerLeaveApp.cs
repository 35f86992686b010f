using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;

namespace Bistro.Game.Ui;

/// <summary>Asks before the game ends.</summary>
public sealed class PanelHandlerLeaveApp : PanelHandler
{
    public LocalizationManager LocalizationManager = null!;

    /// <summary>True while the player swipes from one main screen to the next.</summary>
    public BoolVariable IsPanelsMovingBySwipe = null!;

    public override void ShowPanel()
    {
        if (!IsPanelsMovingBySwipe.Value) base.ShowPanel();
    }

    public void LeaveApp()
    {
        HidePanel();
        Game.Leave();
    }

    protected override void Layout()
    {
        // The back key asks during a lesson too.
        Object.Layer = Layers.Toasts;
        base.Layout();
    }

    protected override SceneObject CreatePanel() => new Notice
    {
        Title = LocalizationManager.LeaveAppTitle(), Info = LocalizationManager.LeaveAppInfo(), Closed = HidePanel,
        Content =
        {
            Children = { new Skeleton("Corgi") { Anchor = Place.Top, Position = new(0, 176), Size = new(240, 290), Animation = "Idle" } },
        },
        Button = { Text = LocalizationManager.LeaveAppButton(), Color = ButtonColor.Red, Clicked = LeaveApp },
    };
}
