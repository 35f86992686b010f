using Bistro.Game.Connection;
using Bistro.Game.Platform;
using Bistro.Game.Ui;

namespace Bistro.Game.Social;

/// <summary>Inviting people into the game, and the prizes for those who come.</summary>
public sealed class InvitationsFeature : Feature
{
    protected override void Declare()
    {
        Popup<PanelHandlerInviteFriends>("ID_Popup_InviteFriends", "invite_friends");
        Popup<PanelHandlerInviteFriends>("ID_Popup_InviteFriendsOutOfEnergy", "invite_friends_out_of_energy");
        InMainScene<WebInvitationManager>();
        InMainScene<InviteLinkReporter>();
        OnInit<WebInvitationManager>(InitStep.FriendsMania,
            (manager, init) => manager.ParseFriendsManiaConfig(init.Config.FriendsMania, init.Player.FriendsMania));
        Menu(MenuButton.Invite, "ID_Popup_InviteFriends");
    }
}
