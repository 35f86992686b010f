using Bistro.Engine;
using Bistro.Game.Localization;

namespace Bistro.Game.Ui;

/// <summary>Tells who wants to play as a guest what that means, and offers the social login once more.</summary>
public sealed class PanelHandlerAreYouSure : PanelHandler
{
    public LocalizationManager LocalizationManager = null!;
    public GameEvent LoginFacebook = null!, GuestLoginConfirmed = null!;

    protected override SceneObject CreatePanel() => new Notice
    {
        Title = LocalizationManager.AreYouSureTitle(), Info = LocalizationManager.AreYouSureInfo(), Picture = "MenuFriends",
        Position = new(0, -70), Closed = HidePanel,
        Button =
        {
            Name = "ConfirmFacebook", Text = LocalizationManager.LoginFacebook(), Color = ButtonColor.Blue, Size = new(480, 108),
            Clicked = () => Choose(LoginFacebook),
        },
        Children =
        {
            new PushButton
            {
                Name = "ConfirmGuest", Text = LocalizationManager.LoginGuest(), Anchor = Place.Bottom, Position = new(0, 202),
                Size = new(400, 92), Clicked = () => Choose(GuestLoginConfirmed),
            },
        },
    };

    private void Choose(GameEvent login)
    {
        HidePanel();
        login.Raise();
    }
}
