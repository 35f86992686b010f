using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.Social;

public sealed partial class PanelHandlerInviteFriends
{
    private const float ButtonsY = 448;

    private readonly InviteMissionSlot[] slots = [.. Enumerable.Range(1, 5).Select(number => new InviteMissionSlot(number))];
    private readonly UIProgressBarController ProgressBarController = new() { Object = { Position = new(-22, 276), Size = new(470, 52) } };
    private readonly Text message = new() { Position = new(0, -24), Size = new(530, 84), FontSize = 30, Style = RowLook.Ink };
    private readonly PushButton ClaimInviteButton = new()
    {
        Name = "InviteClaim", Size = new(290, 104), Components = { new BackTap() },
    };
    private readonly PushButton socialButton = new()
    {
        Name = "InviteSocial", Color = ButtonColor.Blue, Position = new(152, ButtonsY), Size = new(290, 104), FontSize = 28,
    };
    private PopupFrame frame = null!;
    private InviteInfoPanel InfoPanel = null!;

    protected override SceneObject CreatePanel()
    {
        ClaimInviteButton.Clicked = OnButtonClickedInviteClaim;
        (socialButton.Text, socialButton.Clicked) = (LocalizationManager.PopupInviteSendMessage(), MessengerShare);
        InfoPanel = new InviteInfoPanel(LocalizationManager);
        var missions = new Row { Position = new(0, 120), Size = new(560, 170), Spacing = 6 };
        missions.Children.Add(slots);
        return frame = new PopupFrame
        {
            Title = LocalizationManager.PopupInviteTitle(), Position = new(0, SpinPlace.Top - ButtonsY - 56), Size = new(596, 740),
            Content =
            {
                Children =
                {
                    Party(), message, missions, ProgressBarController, ClaimInviteButton, socialButton,
                    new FlatButton
                    {
                        Name = "InviteInfo", Position = new(-246, -318), Size = new(84), Clicked = InfoButtonClicked,
                        Children = { new Picture { Source = "Info", Size = new(58) } },
                    },
                    InfoPanel,
                },
            },
        };
    }

    private static Mask Party() => new()
    {
        Position = new(0, -214), Size = new(564, 280), Radius = 22,
        Children = { new Picture { Source = "social/InviteBackground", Size = new(564, 280) } },
    };
}
