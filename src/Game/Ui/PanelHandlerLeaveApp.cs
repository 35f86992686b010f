using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;

namespace Bistro.Game.Ui;

/// Asks before the game goes to the background.
public sealed class PanelHandlerLeaveApp : PanelHandler
{
    public LocalizationManager LocalizationManager = null!;

    /// True while the player swipes from one main screen to the next.
    public BoolVariable IsPanelsMovingBySwipe = null!;

    public override void ShowPanel()
    {
        if (!IsPanelsMovingBySwipe.Value) base.ShowPanel();
    }

    public void LeaveApp()
    {
        HidePanel();
        Game.Minimize();
    }

    protected override SceneObject CreatePanel() => new MessageFrame
    {
        Title = LocalizationManager.LeaveAppTitle(), Info = LocalizationManager.LeaveAppInfo(), Closed = HidePanel,
        Illustration = new Skeleton("Corgi") { Size = new(190, 230), Animation = "Idle" },
        Button = { Text = LocalizationManager.LeaveAppButton(), Color = ButtonColor.Red, Clicked = LeaveApp },
    };
}
