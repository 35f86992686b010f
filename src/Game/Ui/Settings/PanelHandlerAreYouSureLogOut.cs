using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Localization;

namespace Bistro.Game.Ui;

/// <summary>The popup that asks before the player is logged out. It then deletes everything that this device remembers of him.</summary>
public sealed class PanelHandlerAreYouSureLogOut : PanelHandler
{
    public const string Directory = "QXCache";
    public const string RewardHuntFileName = "RirodoDodi.qx", TreasureTombFileName = "EgyptTreasure.qx";
    public const string PearlGameFileName = "PearlGame.qx";

    public LocalizationManager LocalizationManager = null!;
    public DeviceLogins DeviceLogins = null!;
    public SceneLoader SceneLoader = null!;
    public BoolVariable IsFBLoggedIn = null!;

    public void OnButtonClickLogOut()
    {
        DeleteSavedGame(RewardHuntFileName);
        DeleteSavedGame(TreasureTombFileName);
        DeleteSavedGame(PearlGameFileName);
        DeviceLogins.LogOut();
        Game.Preferences.DeleteAll();
        Game.Preferences.Save();
        IsFBLoggedIn.Value = false;
        SceneLoader.LoadSplash();
    }

    protected override SceneObject CreatePanel() => new Notice
    {
        Title = LocalizationManager.LogOutTitle(), Info = LocalizationManager.LogOutInfo(), Closed = HidePanel,
        Picture = "Farm",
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
            Text = LocalizationManager.LogOutButton(), Color = ButtonColor.Red, Position = new(-132, 82), Size = new(248, 108),
            Clicked = OnButtonClickLogOut,
        },
    };

    private void DeleteSavedGame(string fileName) => Game.Files.Delete(Path.Combine(Game.Options.DataFolder, Directory, fileName));
}
