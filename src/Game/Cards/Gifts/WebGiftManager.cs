using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.Cards;

/// <summary>Asks the server for gifts, sends cards and accepts them. SelectedCardId has the name of the card that goes or comes.</summary>
public sealed class WebGiftManager : HttpClientBase
{
    private const int ApiVersion = 1;

    public PlayerStateHandler PlayerStateHandler = null!;
    public ReceivedGiftDatabase ReceivedGiftDatabase = null!;
    public CardNews CardNews = null!;
    public CardAnalytics CardAnalytics = null!;
    public PopupOpener PopupOpener = null!;
    public NotificationControllerLocator NotificationControllerLocator = null!;
    public LocalizationManager LocalizationManager = null!;
    public StringVariable GiftTargetPlayerId = null!, GiftSenderPlayerId = null!, GiftId = null!;
    public StringVariable SelectedCardId = null!, ID_Popup_ConfirmGiftSend = null!;
    public IntVariable CardTradeLeft = null!;
    public GameEvent ResponseGiftsConfig = null!, ResponseSendCard = null!, ResponseCollectGiftCard = null!, CardAchievementTrack = null!;

    [Hears("RequestGiftsConfig")]
    public void RequestGiftsConfig() =>
        SendGetRequest("gifts", ApiVersion, isSequential: true, LockedUntil<PlayerGiftsConfig>(ReceivedGiftDatabase.ParseGifts,
            ResponseGiftsConfig));

    [Hears("RequestSendCard")]
    public void RequestSendGiftCard()
    {
        string body = WireJson.Write(new SendCardRequestDto { ReceiverId = GiftTargetPlayerId.Value, Card = SelectedCardId.Value });
        SendPostRequest("gifts/send/cards", ApiVersion, body, isSequential: true,
            LockedUntil<SendCardResponseDto>(TakeReceipt, ResponseSendCard));
    }

    /// <summary>Accepts a gift. If the server sends no card, SelectedCardId stays empty.</summary>
    [Hears("RequestCollectGiftCard")]
    public void RequestCollectGiftCard()
    {
        SelectedCardId.Value = "";
        string body = WireJson.Write(new CollectCardsRequestDto { GiftId = GiftId.Value });
        SendPostRequest("gifts/collect/cards", ApiVersion, body, isSequential: true,
            LockedUntil<CollectCardsResponse>(TakeCards, ResponseCollectGiftCard));
    }

    private Action<ServerReply> LockedUntil<T>(Action<T> take, GameEvent response) =>
        LockUntilReply(LockTypes.WebRequest, take, response, showsCircle: true);

    private void TakeReceipt(SendCardResponseDto reply)
    {
        if (reply.Config != null) CardTradeLeft.Value = reply.Config.CardTradesLeft;
        if (!reply.IsSuccess)
        {
            NotificationControllerLocator.ObjectHeld?.DisplayNotification(LocalizationManager.CardGiftRefused());
            return;
        }
        PopupOpener.Open(ID_Popup_ConfirmGiftSend);
        CardAnalytics.SendCard(CardTradeLeft.Value);
    }

    private void TakeCards(CollectCardsResponse reply)
    {
        foreach (var card in reply.Cards)
        {
            SelectedCardId.Value = card.Name;
            CardAnalytics.ReceiveCard(card, GiftSenderPlayerId.Value);
            CardAchievementTrack.Raise();
        }
        CardNews.Note(reply.Cards, reply.CompletedDecks);
        if (reply.ReceivedCardGifts != null) ReceivedGiftDatabase.Set(reply.ReceivedCardGifts);
        PlayerStateHandler.Apply(reply.State);
    }
}
