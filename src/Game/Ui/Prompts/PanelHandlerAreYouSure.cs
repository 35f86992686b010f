using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Localization;

namespace Bistro.Game.Ui;

/// <summary>
/// The popup for players who want to play as a guest. It explains what that means and offers the Facebook login once more. If a guest has
/// played on this device, the popup shows who he is, and lets other people look for their own saved game.
/// </summary>
public sealed class PanelHandlerAreYouSure : PanelHandler
{
    public LocalizationManager LocalizationManager = null!;
    public DeviceGuest DeviceGuest = null!;
    public PlayerPictures PlayerPictures = null!;
    public GameEvent LoginFacebook = null!, GuestLoginConfirmed = null!, GameChoiceWanted = null!;

    /// <summary>Builds the popup for a player who chose to be a guest. The larger button is the one that he probably wants.</summary>
    protected override SceneObject CreatePanel()
    {
        bool isKnown = DeviceGuest.IsKnown;
        var second = new PushButton { Anchor = Place.Bottom, Position = new(0, 202), Size = new(400, 92) };
        var notice = new Notice
        {
            Title = isKnown ? LocalizationManager.GuestWelcomeBack() : LocalizationManager.AreYouSureTitle(),
            Info = isKnown ? LocalizationManager.GuestWaiting() : LocalizationManager.AreYouSureInfo(),
            Picture = isKnown ? "" : "MenuFriends",
            Position = new(0, -70), Closed = HidePanel, Button = { Size = new(480, 108) }, Children = { second },
        };
        if (isKnown)
        {
            notice.Content.Children.Add(
                new PlayerCard(PlayerPictures, LocalizationManager, DeviceGuest.Player) { Anchor = Place.Top, Position = new(0, 180) });
            notice.Children.Add(new PushButton
            {
                Name = "OtherGame", Text = LocalizationManager.GameChoiceOther(), Color = ButtonColor.Purple, FontSize = 28,
                Anchor = Place.Bottom, Position = new(0, 300), Size = new(340, 72), Clicked = () => Choose(GameChoiceWanted),
            });
        }
        var (facebook, guest) = isKnown ? (second, notice.Button) : (notice.Button, second);
        (facebook.Name, facebook.Text, facebook.Color) = ("ConfirmFacebook", LocalizationManager.LoginFacebook(), ButtonColor.Blue);
        (guest.Name, guest.Text) = ("ConfirmGuest", isKnown ? LocalizationManager.KeepPlaying() : LocalizationManager.LoginGuest());
        (facebook.Clicked, guest.Clicked) = (() => Choose(LoginFacebook), () => Choose(GuestLoginConfirmed));
        return notice;
    }

    private void Choose(GameEvent login)
    {
        HidePanel();
        login.Raise();
    }
}
