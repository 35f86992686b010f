using Bistro.GameServer.Rewards;
using Bistro.Wire;

namespace Bistro.GameServer.Cards;

/// <summary>A joker becomes any card that the player lacks and could have.</summary>
public static class Jokers
{
    public static void Register(Rulebook rules)
    {
        rules.Post<RequestSpendJokerCard>("cards/joker/use", 1, Use);
        rules.OnCatchUp += EndUnused;
    }

    private static SpendJokerCardResponse Use(Turn turn, RequestSpendJokerCard request)
    {
        var card = CardCatalogue.Find(turn, CardId.Parse(request.Card));
        if (card == null || !CanBecome(turn, card) || !TrySpend(turn)) return new() { State = States.Of(turn) };

        var delivery = new CardDelivery();
        CardCollections.Give(turn, card, delivery);
        return new() { IsSuccess = true, Cards = delivery.Cards, CompletedDecks = delivery.CompletedDecks, State = States.Of(turn) };
    }

    /// <summary>
    /// Takes one joker from the player. Returns false if he has none. A joker may have ended while its card was being chosen: then the card
    /// that came in its place is taken, as long as the player hasn't collected that card.
    /// </summary>
    private static bool TrySpend(Turn turn)
    {
        var (jokers, waiting) = (turn.Player.Cards.Jokers, turn.Player.Rewards.Pending);
        if (waiting.FindLast(bundle => bundle.RewardTrigger == (int)Trigger.UnusedJoker) is { } replaced) return waiting.Remove(replaced);
        if (jokers.Count == 0) return false;
        jokers.RemoveAt(0);
        return true;
    }

    private static bool CanBecome(Turn turn, Card card) =>
        CardCatalogue.IsUnlocked(turn, card) && CardCollections.CopiesOf(turn, card.Id) == 0;

    /// <summary>Whoever hasn't picked a card in time gets one that he could have picked.</summary>
    private static void EndUnused(Turn turn)
    {
        int ended = turn.Player.Cards.Jokers.RemoveAll(end => end <= turn.Now);
        if (ended == 0) return;
        var cards = CardCatalogue.Decks.Concat(CardCatalogue.RunningAlbum(turn).Decks).SelectMany(deck => deck.Cards)
            .Where(card => CanBecome(turn, card) && !IsWaiting(card)).ToArray();
        turn.Chance.Shuffle(cards);
        foreach (var card in cards.Take(ended))
            PendingRewards.Grant(turn, Trigger.UnusedJoker, new RewardDataObject("card", card.Id.RewardValue));

        // That of an earlier joker.
        bool IsWaiting(Card card) => turn.Player.Rewards.Pending.Exists(
            bundle => bundle.ContainedRewards.Exists(prize => prize.Name == "card" && prize.Value == card.Id.RewardValue));
    }
}
