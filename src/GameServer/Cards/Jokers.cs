using Bistro.Wire;

namespace Bistro.GameServer.Cards;

/// <summary>A joker becomes any card that the player lacks and could have.</summary>
public static class Jokers
{
    public static void Offer(Rulebook rules) => rules.Post<RequestSpendJokerCard>("cards/joker/use", 1, Use);

    private static SpendJokerCardResponse Use(Turn turn, RequestSpendJokerCard request)
    {
        var jokers = turn.Player.Cards.Jokers;
        var card = CardCatalogue.Find(turn, CardId.Parse(request.Card));
        if (jokers.Count == 0 || card == null || !CardCatalogue.IsUnlocked(turn, card) || CardCollections.CopiesOf(turn, card.Id) > 0)
            return new() { State = States.Of(turn) };

        jokers.RemoveAt(0);
        var delivery = new CardDelivery();
        CardCollections.Give(turn, card, delivery);
        return new() { IsSuccess = true, Cards = delivery.Cards, CompletedDecks = delivery.CompletedDecks, State = States.Of(turn) };
    }
}
