using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Localization;

namespace Bistro.Game.Ui;

/// Asks before the player is logged out, and then makes this device forget all about them.
public sealed class PanelHandlerAreYouSureLogOut : PanelHandler
{
    public LocalizationManager LocalizationManager = null!;
    public DrovanelConstants DrovanelConstants = null!;
    public SceneLoader SceneLoader = null!;

    public void OnButtonClickLogOut()
    {
        DrovanelConstants.LogOut();
        Game.Preferences.DeleteAll();
        Game.Preferences.Save();
        SceneLoader.LoadSplash();
    }

    protected override SceneObject CreatePanel() => new Notice
    {
        Title = LocalizationManager.LogOutTitle(), Info = LocalizationManager.LogOutInfo(), Closed = HidePanel,
        Picture = "Farm",
        Button = { Text = LocalizationManager.LogOutButton(), Color = ButtonColor.Red, Clicked = OnButtonClickLogOut },
    };
}
