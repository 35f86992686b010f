using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Social;
using Bistro.Game.Ui;

namespace Bistro.Game.Cards;

/// <summary>Lets the player choose which friend gets the card in SelectedCardId.</summary>
public sealed class PanelHandlerCardGiftsFriendSelection : CardPopup
{
    public FriendshipDatabase FriendshipDatabase = null!;
    public StringVariable GiftTargetPlayerId = null!, SelectedCardId = null!;
    public GameEvent RequestFriendshipList = null!, ResponseFriendshipList = null!, RequestSendCard = null!;

    private readonly UIPanelCollectibleCard card = new() { Object = { Position = new(-196, -374), Size = new(140, 190), Rotation = -8 } };
    private readonly Text noFriends = new() { Name = "NoFriends", Size = new(440, 240), FontSize = 34, Style = PanelColor.Plum.TextStyle };
    private readonly PushButton send = new() { Name = "SendCard", Costs = true, Position = new(0, 408), Size = new(360, 96) };

    private readonly RecyclableScrollRect list = new()
    {
        Name = "Friends", Size = new(556, 596), Radius = 20, PrototypeCell = static () => new FriendshipRowObject(),
    };

    public override void ShowPanel()
    {
        if (!AreCardsEnabled) return;
        ShowWhenReady(wait =>
        {
            wait.For(ResponseFriendshipList);
            RequestFriendshipList.Raise();
        }, ShowFriends);
    }

    [Hears("ToggleGiftSelectionRows")]
    public void ObserveFriendChosen() => send.IsInteractable = GiftTargetPlayerId.Value != "";

    [Hears("ResponseSendCard")]
    public void ObserveResponseSendCard() => HidePanel();

    protected override SceneObject CreatePanel()
    {
        send.Text = LocalizationManager.PopupGeneralSend();
        send.Clicked = OnButtonClickedSend;
        noFriends.Value = LocalizationManager.CardGiftNoFriends();
        return new PopupFrame
        {
            Title = LocalizationManager.CardGiftSendTitle(), Closed = HidePanel, Position = new(0, 60), Size = new(604, 970),
            Content =
            {
                Children =
                {
                    CardScreenParts.Well(new(0, 36), new(574, 614), RowLook.NewEmblem("MenuFriends", y: 40), list), card, noFriends, send,
                    new Text
                    {
                        Value = LocalizationManager.CardGiftChooseFriend(), Position = new(70, -372), Size = new(340, 130), FontSize = 34,
                        Style = CardScreenParts.Ink,
                    },
                },
            },
        };
    }

    /// <summary>Shows the friends. None is chosen at first, not even the one who got the last card.</summary>
    private void ShowFriends()
    {
        var friends = FriendshipDatabase.GetListForGiftSelection();
        GiftTargetPlayerId.Value = "";
        send.IsInteractable = false;
        noFriends.IsActive = friends.Count == 0;
        card.SetCardData(SelectedCardId.Value);
        list.Initialize(new ListSource<FriendshipRowObject>(() => friends.Count, (row, i) => row.UpdateContent(friends[i])));
    }

    private void OnButtonClickedSend()
    {
        send.IsInteractable = false;
        RequestSendCard.Raise();
    }
}
