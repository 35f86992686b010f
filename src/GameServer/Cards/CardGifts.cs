using Bistro.GameServer.Opponents;
using Bistro.GameServer.Social;
using Bistro.Wire;

namespace Bistro.GameServer.Cards;

public sealed class CardGiftRecord
{
    /// <summary>The cards that friends have sent and the player hasn't accepted yet, the oldest first.</summary>
    public List<ReceivedGift> Waiting { get; set; } = [];

    public int DayOfLastSend { get; set; }
    public int SendsOfThatDay { get; set; }

    /// <summary>When a simulated friend sends the next card. Null until the player's level has opened the cards.</summary>
    public long? NextGiftAt { get; set; }
}

/// <summary>The rules for cards as gifts between friends. Simulated friends send one or two cards a day.</summary>
public static class CardGifts
{
    public const int SendsADay = 5;

    /// <summary>How many gift cards may wait for the player before simulated friends send no more.</summary>
    private const int MostWaiting = 6;
    private const long FirstGiftAfter = 3 * Millis.Hour, LongestAbsence = 3 * Millis.Day;

    public static void Register(Rulebook rules)
    {
        rules.Get("gifts", 1, Describe);
        rules.Post<SendCardRequestDto>("gifts/send/cards", 1, Send);
        rules.Post<CollectCardsRequestDto>("gifts/collect/cards", 1, Collect);
        rules.OnInit += (turn, init) => init.Player.Gift = Describe(turn);
        rules.OnState += (turn, state) => state.CardGifts = turn.Player.CardGifts.Waiting.Count(gift => UnlockedCardOf(turn, gift) != null);
        rules.OnCatchUp += LetFriendsSend;
    }

    public static bool HasOneToAccept(Turn turn) => turn.Player.CardGifts.Waiting.Exists(gift => UnlockedCardOf(turn, gift) != null);

    private static PlayerGiftsConfig Describe(Turn turn) => new()
    {
        ReceivedCoinGifts = [], ReceivedEnergyGifts = [], ReceivedCardGifts = ShowWaiting(turn),
        CardTradesLeft = SendsADay - SendsOfToday(turn),
    };

    private static List<ReceivedGift> ShowWaiting(Turn turn)
    {
        var waiting = turn.Player.CardGifts.Waiting;
        foreach (var gift in waiting)
        {
            if (gift.Sender is { Id: { } id } sender)
                (sender.Name, sender.Image) = Rivals.Identify(turn.World, id, new(sender.Name, sender.Image));
        }
        return waiting;
    }

    private static int SendsOfToday(Turn turn) =>
        turn.Player.CardGifts.DayOfLastSend == turn.Today ? turn.Player.CardGifts.SendsOfThatDay : 0;

    private static SendCardResponseDto Send(Turn turn, SendCardRequestDto request) =>
        new() { IsSuccess = TrySend(turn, CardId.Parse(request.Card), request.ReceiverId ?? ""), Config = Describe(turn) };

    private static bool TrySend(Turn turn, CardId card, string receiverId)
    {
        int sends = SendsOfToday(turn);
        if (sends >= SendsADay || !Friendships.AreFriends(turn, receiverId) || !CardCollections.TakeSpare(turn, card)) return false;

        (turn.Player.CardGifts.DayOfLastSend, turn.Player.CardGifts.SendsOfThatDay) = (turn.Today, sends + 1);
        turn.Of(receiverId)?.Player.CardGifts.Waiting.Add(NewGift(Rivals.Describe(turn), card, turn.Now));
        return true;
    }

    /// <summary>Gives the player a waiting card. A card that his level hasn't opened yet stays in the list.</summary>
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
            Cards = delivery.Cards, CompletedDecks = delivery.CompletedDecks, ReceivedCardGifts = ShowWaiting(turn), State = States.Of(turn),
        };
    }

    private static Card? UnlockedCardOf(Turn turn, ReceivedGift gift) =>
        CardCatalogue.Find(turn, CardId.Parse(gift.CardName)) is { } card && CardCatalogue.IsUnlocked(turn, card) ? card : null;

    private static void LetFriendsSend(Turn turn)
    {
        if (turn.Level < OpensAt.Cards) return;
        var record = turn.Player.CardGifts;
        long due = Math.Max(record.NextGiftAt ?? turn.Now + FirstGiftAfter, turn.Now - LongestAbsence);
        while (due <= turn.Now)
        {
            var dice = turn.World.DiceFor("card gift", due);
            if (record.Waiting.Count < MostWaiting && DrawSimulatedFriend(turn, dice) is { } friend)
                record.Waiting.Add(NewGift(friend, DrawCard(turn, dice).Id, due));
            due += dice.NextInt64(12 * Millis.Hour, 24 * Millis.Hour);
        }
        record.NextGiftAt = due;
    }

    /// <summary>A random simulated friend of the player. Null if he has none. Real friends send cards themselves.</summary>
    private static Rival? DrawSimulatedFriend(Turn turn, Dice dice)
    {
        string[] ids = [.. Friendships.IdsOfFriends(turn).Where(id => turn.Shared.Sketch(id) == null)];
        return ids.Length == 0 ? null : Rivals.Find(turn, ids[dice.Next(ids.Length)]);
    }

    /// <summary>Chooses the card that a simulated friend sends. The player can accept it at once.</summary>
    private static Card DrawCard(Turn turn, Dice dice)
    {
        var cards = CardCatalogue.Decks.SelectMany(deck => deck.Cards)
            .Where(card => CardCatalogue.IsTradable(card) && CardCatalogue.IsUnlocked(turn, card)).ToArray();
        return cards[dice.Next(cards.Length)];
    }

    private static ReceivedGift NewGift(Rival sender, CardId card, long time) => new()
    {
        GiftId = Guid.NewGuid().ToString("N"), CardName = card.Name, CreatedAt = DateTimeOffset.FromUnixTimeMilliseconds(time),
        Sender = new() { Id = sender.Id, Name = sender.Name, Image = sender.Image },
    };
}
