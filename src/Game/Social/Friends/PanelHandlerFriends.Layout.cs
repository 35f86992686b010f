using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.Social;

public sealed partial class PanelHandlerFriends
{
    private readonly FriendshipInfoRowObject header = new() { Anchor = Place.Top, Position = new(0, 100) };
    private readonly RecyclableScrollRect RecyclableScrollRect = new()
    {
        Name = "FriendsList", Direction = DirectionType.UnevenVertical, BottomUp = false, PrototypeCell = () => new FriendshipRowObject(),
        Anchor = Place.Top, Pivot = Place.Top, Position = new(0, 156), Size = new(RowLook.Size.X, 752), Softness = new(0, 12),
    };
    private readonly SceneObject ContentBlocker = new() { Name = "ContentBlocker", IsTouchable = true, RelativeSize = Vector2.One };
    private readonly Text nobody = new() { Style = RowLook.FaintInk, FontSize = 30, Size = new(460, 200) };
    private readonly PushButton inviteButton = new()
    {
        Name = "InviteFriends", Icon = "MenuInvite", Anchor = Place.Bottom, Position = new(0, 72), Size = new(380, 104),
    };

    protected override SceneObject CreatePanel()
    {
        nobody.Value = LocalizationManager.PopupFriendsNobody();
        (inviteButton.Text, inviteButton.Clicked) =
            (LocalizationManager.PopupInviteButton(), () => PopupOpener.Open(ID_Popup_InviteFriends));
        return new PopupFrame
        {
            Title = LocalizationManager.PopupFriendsFriends(), Closed = HidePanel, Position = new(0, 10), Size = new(596, 940),
            Content =
            {
                Children =
                {
                    RowLook.NewEmblem("MenuFriends", y: 110), header, nobody, RecyclableScrollRect, inviteButton, ContentBlocker,
                },
            },
        };
    }
}
