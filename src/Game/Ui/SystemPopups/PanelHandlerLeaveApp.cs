using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.World;

namespace Bistro.Game.Ui;

/// <summary>The popup that asks whether the player wants to leave the game.</summary>
public sealed class PanelHandlerLeaveApp : PanelHandler
{
    public LocalizationManager LocalizationManager = null!;
    public ChefSkinPlayer ChefSkinPlayer = null!;

    /// <summary>Whether the player is swiping from one page to the next.</summary>
    public BoolVariable IsPanelsMovingBySwipe = null!;

    private readonly ChefView chef = new() { Anchor = Place.Top, Position = new(0, 176), Size = new(240, 290) };

    public override void ShowPanel()
    {
        if (IsPanelsMovingBySwipe.Value) return;
        chef.Show(ChefSkinPlayer.CurrentChefId, ChefSkinPlayer.CurrentSkinId);
        base.ShowPanel();
    }

    public void LeaveApp()
    {
        HidePanel();
        Game.Leave();
    }

    protected override void Layout()
    {
        // The back key can also open this question during the tutorial, so it must lie above the tutorial.
        Object.Layer = Layers.Toasts;
        base.Layout();
    }

    protected override SceneObject CreatePanel() => new Notice
    {
        Title = LocalizationManager.LeaveAppTitle(), Info = LocalizationManager.LeaveAppInfo(), Closed = HidePanel,
        Content = { Children = { chef } },
        Children =
        {
            new PushButton
            {
                Name = "Stay", Text = LocalizationManager.LeaveAppStay(), Anchor = Place.Bottom, Position = new(132, 82),
                Size = new(248, 108), Clicked = HidePanel,
            },
        },
        Button =
        {
            Text = LocalizationManager.LeaveAppButton(), Color = ButtonColor.Red, Position = new(-132, 82), Size = new(248, 108),
            Clicked = LeaveApp,
        },
    };
}
