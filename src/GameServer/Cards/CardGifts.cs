using Bistro.GameServer.Opponents;
using Bistro.Wire;

namespace Bistro.GameServer.Cards;

public sealed class CardGiftRecord
{
    /// The oldest first.
    public List<ReceivedGift> Waiting { get; set; } = [];

    public int DayOfLastSend { get; set; }
    public int SendsOfThatDay { get; set; }
}

/// Friends give each other spare cards.
public static class CardGifts
{
    public const int SendsADay = 5;

    public static void Offer(Rulebook rules)
    {
        rules.Get("gifts", 1, Describe);
        rules.Post<SendCardRequestDto>("gifts/send/cards", 1, Send);
        rules.Post<CollectCardsRequestDto>("gifts/collect/cards", 1, Collect);
        rules.OnInit += (turn, init) => init.Player.Gift = Describe(turn);
    }

    public static bool HasOneToAccept(Turn turn) => turn.Player.CardGifts.Waiting.Exists(gift => UnlockedCardOf(turn, gift) != null);

    private static PlayerGiftsConfig Describe(Turn turn) => new()
    {
        ReceivedCoinGifts = [], ReceivedEnergyGifts = [], ReceivedCardGifts = turn.Player.CardGifts.Waiting,
        CardTradesLeft = SendsADay - SendsOfToday(turn),
    };

    private static int SendsOfToday(Turn turn) =>
        turn.Player.CardGifts.DayOfLastSend == turn.Today ? turn.Player.CardGifts.SendsOfThatDay : 0;

    private static SendCardResponseDto Send(Turn turn, SendCardRequestDto request) =>
        new() { IsSuccess = TrySend(turn, CardId.Parse(request.Card), request.ReceiverId ?? ""), Config = Describe(turn) };

    private static bool TrySend(Turn turn, CardId card, string receiverId)
    {
        int sends = SendsOfToday(turn);
        if (sends >= SendsADay || !turn.Rules.AreFriends(turn, receiverId) || !CardCollections.TakeSpare(turn, card)) return false;

        (turn.Player.CardGifts.DayOfLastSend, turn.Player.CardGifts.SendsOfThatDay) = (turn.Today, sends + 1);
        turn.Of(receiverId)?.Player.CardGifts.Waiting.Add(NewGift(Rivals.Describe(turn), card, turn.Now));
        return true;
    }

    /// A card that the player's level hasn't opened stays in the list.
    private static CollectCardsResponse Collect(Turn turn, CollectCardsRequestDto request)
    {
        var waiting = turn.Player.CardGifts.Waiting;
        var delivery = new CardDelivery();
        if (waiting.Find(gift => gift.GiftId == request.GiftId) is { } gift && UnlockedCardOf(turn, gift) is { } card)
        {
            waiting.Remove(gift);
            CardCollections.Give(turn, card, delivery);
        }
        return new()
        {
            Cards = delivery.Cards, CompletedDecks = delivery.CompletedDecks, ReceivedCardGifts = waiting, State = States.Of(turn),
        };
    }

    private static Card? UnlockedCardOf(Turn turn, ReceivedGift gift) =>
        CardCatalogue.Find(turn, CardId.Parse(gift.CardName)) is { } card && CardCatalogue.IsUnlocked(turn, card) ? card : null;

    private static ReceivedGift NewGift(Rival sender, CardId card, long time) => new()
    {
        GiftId = Guid.NewGuid().ToString("N"), CardName = card.Name, CreatedAt = DateTimeOffset.FromUnixTimeMilliseconds(time),
        Sender = new() { Id = sender.Id, Name = sender.Name, Image = sender.Image },
    };
}
