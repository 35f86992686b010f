using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.Cards;

/// <summary>
/// Lists the cards that friends have sent. When the player accepts one, the list closes to show the card and the prize of its deck. Then it
/// opens again, until there is no gift left that he can accept.
/// </summary>
public sealed class PanelHandlerCardGiftsCollection : CardPopup
{
    public ReceivedGiftDatabase ReceivedGiftDatabase = null!;
    public StringVariable GiftId = null!, GiftSenderPlayerId = null!;
    public GameEvent RequestGiftsConfig = null!, ResponseGiftsConfig = null!, RequestCollectGiftCard = null!;

    private readonly Scroll list = new() { Name = "Gifts", Size = new(544, 570), Radius = 20 };

    private readonly Picture emblem = RowLook.NewEmblem("MenuGifts", y: 30);
    private readonly SceneObject noGifts = new() { Name = "NoGifts" };

    private readonly List<PanelGiftsAcceptCardRow> listGiftsAcceptCardRows = [];
    private bool waitingForCollectCardGiftResponse, waitingForRewardPopupToClose;

    /// <summary>How far the list of gifts was scrolled when it closed to show a card. It opens again at this place.</summary>
    private float place;

    /// <summary>Whether the queue of popups may open this one. The server puts it there only while a gift waits for the player.</summary>
    public override bool CheckQueueAvailability() => AreCardsEnabled;

    /// <summary>Fetches gifts and collection again, as gifts may have come since the login and a new level may unlock cards.</summary>
    public override void ShowPanel()
    {
        if (!AreCardsEnabled) return;
        ShowWhenReady(wait =>
        {
            wait.For(ResponseGiftsConfig);
            wait.For(ResponseCardCollectionConfig);
            RequestGiftsConfig.Raise();
            RequestCardCollectionConfig.Raise();
        }, InstantiateGiftAcceptRows);
    }

    public override void HidePanel()
    {
        if (!waitingForRewardPopupToClose) base.HidePanel();
    }

    [Hears("ResponseCollectGiftCard")]
    public void ReceivedCollectGiftCardResponse()
    {
        if (!waitingForCollectCardGiftResponse) return;
        waitingForCollectCardGiftResponse = false;
        AllClosingAnimations();
        CanHidePanelAfterCollection();
    }

    [Hears("RewardBatchEnded", Always = true)]
    public void ReceivedOnClosedPendingRewardsRelatedPopupAnimation()
    {
        if (!waitingForRewardPopupToClose) return;
        waitingForRewardPopupToClose = false;
        CanHidePanelAfterCollection();
    }

    protected override SceneObject CreatePanel()
    {
        ((Column)list.Content).Padding = new(0, 8);
        noGifts.Children.Add(
            new Skeleton("Corgi") { Animation = "Boring", Position = new(0, 30), Size = new(290, 360) },
            new Text
            {
                Value = LocalizationManager.CardGiftsNone(), Position = new(0, 290), Size = new(440, 110), FontSize = 34,
                Style = PanelColor.Plum.TextStyle,
            });
        return new PopupFrame
        {
            Title = LocalizationManager.CardGiftsTitle(), Closed = HidePanel, Position = new(0, 40), Size = new(584, 840),
            Content =
            {
                Children =
                {
                    Card(side: -1), Card(side: 1),
                    new Picture { Source = "MenuGifts", Position = new(0, -300), Size = new(200) },
                    CardScreenParts.Well(new(0, 100), new(550, 576), emblem, list), noGifts,
                },
            },
        };

        static Picture Card(int side) =>
            new() { Source = "cards/CardBack", Position = new(side * 104, -304), Size = new(110, 150), Rotation = side * 18 };
    }

    private void InstantiateGiftAcceptRows()
    {
        var gifts = ReceivedGiftDatabase.ReceivedGiftList;
        while (listGiftsAcceptCardRows.Count < gifts.Count)
        {
            listGiftsAcceptCardRows.Add(new PanelGiftsAcceptCardRow { Accepted = Accept });
            list.Content.Children.Add(listGiftsAcceptCardRows[^1]);
        }
        foreach (var (i, row) in listGiftsAcceptCardRows.Index())
        {
            row.Object.IsActive = i < gifts.Count;
            if (i < gifts.Count) row.SetCardData(gifts[i], CollectibleCardsDeckConfig.GetCardWithName(gifts[i].CardName));
        }
        (noGifts.IsActive, emblem.IsActive) = (gifts.Count == 0, gifts.Count > 0);
        list.ScrollTo(place, 0);
        place = 0;
    }

    private void Accept(ReceivedGiftDataObject gift)
    {
        if (waitingForCollectCardGiftResponse || waitingForRewardPopupToClose) return;
        waitingForCollectCardGiftResponse = waitingForRewardPopupToClose = true;
        (GiftId.Value, GiftSenderPlayerId.Value) = (gift.GiftId, gift.SenderID);
        RequestCollectGiftCard.Raise();
    }

    private void CanHidePanelAfterCollection()
    {
        if (waitingForCollectCardGiftResponse || waitingForRewardPopupToClose) return;
        if (!ReceivedGiftDatabase.HasOneToAccept)
        {
            HidePanelInstant();
            return;
        }
        place = list.Offset;
        ShowAgain();
    }
}
