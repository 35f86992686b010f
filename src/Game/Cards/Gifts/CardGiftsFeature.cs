using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.Cards;

/// <summary>Lets the player send spare cards to friends, and accept those that friends send.</summary>
public sealed class CardGiftsFeature : Feature
{
    public ReceivedGiftDatabase ReceivedGiftDatabase = null!;
    public MenuBadge MenuBadge = null!;
    public IntVariable CardGiftCount = null!;

    protected override void Declare()
    {
        Popup<PanelHandlerCardGiftsCollection>("ID_Popup_CardGiftsCollection", "card_gifts");
        Popup<PanelHandlerCardGiftsFriendSelection>("ID_Popup_GiftsSendCardFriendList", "card_gifts_friend_list");
        Popup<PanelHandlerConfirmGiftSend>("ID_Popup_ConfirmGiftSend", "confirm_gift_send");
        InMainScene<WebGiftManager>();
        OnInit(InitStep.Gifts, init => ReceivedGiftDatabase.ParseGifts(init.Player.Gift));
        Menu(MenuButton.Gifts, "ID_Popup_CardGiftsCollection").Count = () => CardGiftCount.Value;
        MenuBadge.Counts.Add(() => CardGiftCount.Value > 0 ? 1 : 0);
    }
}
