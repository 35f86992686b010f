using Bistro.GameServer.Rewards;
using Bistro.Wire;

namespace Bistro.GameServer.Cards;

/// <summary>The rules of the jokers. The player can exchange a joker for any card that he lacks and that his level has opened.</summary>
public static class Jokers
{
    public static void Register(Rulebook rules)
    {
        rules.Post<RequestSpendJokerCard>("cards/joker/use", 1, Use);
        rules.OnCatchUp += EndUnused;
    }

    /// <summary>The cards that a joker of the player could become now.</summary>
    public static IEnumerable<Card> Choices(Turn turn) =>
        CardCatalogue.Decks.Concat(CardCatalogue.RunningAlbum(turn).Decks).SelectMany(deck => deck.Cards)
            .Where(card => CanBecome(turn, card));

    private static SpendJokerCardResponse Use(Turn turn, RequestSpendJokerCard request)
    {
        var card = CardCatalogue.Find(turn, CardId.Parse(request.Card));
        if (card == null || !CanBecome(turn, card) || !TrySpend(turn)) return new() { State = States.Of(turn) };

        var delivery = new CardDelivery();
        CardCollections.Give(turn, card, delivery);
        return new() { IsSuccess = true, Cards = delivery.Cards, CompletedDecks = delivery.CompletedDecks, State = States.Of(turn) };
    }

    /// <summary>
    /// Takes one joker from the player. False if he has none. If the joker has just ended, the card that came instead is taken, unless the
    /// player has already collected that card.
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

    /// <summary>Replaces jokers that have ended by random cards that the player could have chosen.</summary>
    private static void EndUnused(Turn turn)
    {
        int ended = turn.Player.Cards.Jokers.RemoveAll(end => end <= turn.Now);
        if (ended == 0) return;
        var cards = Choices(turn).Where(card => !IsWaiting(card)).ToArray();
        turn.Chance.Shuffle(cards);
        foreach (var card in cards.Take(ended))
            PendingRewards.Grant(turn, Trigger.UnusedJoker, new RewardDataObject("card", card.Id.RewardValue));

        // The card may already wait for the player because of an earlier joker.
        bool IsWaiting(Card card) => turn.Player.Rewards.Pending.Exists(
            bundle => bundle.ContainedRewards.Exists(prize => prize.Name == "card" && prize.Value == card.Id.RewardValue));
    }
}
