using Bistro.GameServer.Cards;
using Bistro.GameServer.LiveOps;
using Bistro.Wire;

namespace Bistro.GameServer.Rewards;

public sealed class ChestRecord
{
    public List<PlayerChestDto> Pending { get; set; } = [];

    /// <summary>The ids of the chests that came during a cards boom. They hold more cards, even if they are opened after it.</summary>
    public List<string> Boosted { get; set; } = [];
}

/// <summary>Chests wait until the player opens them. What they hold is drawn only then.</summary>
public static class Chests
{
    /// <summary>The share of album cards in a chest, for a player who collects albums.</summary>
    private const double SeasonalShare = 0.3;

    public static void Register(Rulebook rules)
    {
        rules.Get("pending-chests", 1, turn => turn.Player.Chests.Pending);
        rules.Get("pending-chests/{chestId}/open", 1, Open);
        rules.OnInit += (turn, init) => init.Config.Chests = ChestTypes.Describe(turn);
        rules.OnState += (turn, state) => state.PendingChests = turn.Player.Chests.Pending;
        rules.Reward("chest", Give);
    }

    public static void Give(Turn turn, long chestType, Trigger trigger)
    {
        string id = Guid.NewGuid().ToString("N");
        int type = ChestTypes.Find(chestType)?.Id ?? ChestTypes.Common;
        turn.Player.Chests.Pending.Add(new() { Id = id, Type = type, RewardTrigger = (int)trigger });
        if (Boosters.IsOn(turn, BoosterKind.CardsBoom)) turn.Player.Chests.Boosted.Add(id);
    }

    /// <summary>Opens a chest. It is empty if the player doesn't have it, for example because he has already opened it.</summary>
    private static ChestOpenResultV1Dto Open(Turn turn, string chestId)
    {
        var pending = turn.Player.Chests.Pending;
        if (pending.Find(chest => chest.Id == chestId) is not { } opened) return new() { State = States.Of(turn) };
        pending.Remove(opened);

        var type = ChestTypes.Find(opened.Type) ?? ChestTypes.All[0];
        var rewards = Prizes.Together(
        [
            Prizes.Coins(turn, double.Lerp(type.Spins.From, type.Spins.To, turn.Chance.NextDouble())),
            new("energy", turn.Chance.Next(type.Energy.From, type.Energy.To + 1)),
            .. Tokens(turn, type, (Trigger)opened.RewardTrigger),
        ]);
        Prizes.Credit(turn, (Trigger)opened.RewardTrigger, rewards);
        bool isBoosted = turn.Player.Chests.Boosted.Remove(chestId) || Boosters.IsOn(turn, BoosterKind.CardsBoom);
        var delivery = GiveCards(turn, type, isBoosted);
        if (type.DisplayType == DisplayType.Default) turn.Count(PlayerAction.OpenChest);
        return new() { Rewards = rewards, Cards = delivery.Cards, CompletedDecks = delivery.CompletedDecks, State = States.Of(turn) };
    }

    /// <summary>
    /// Returns tokens of a running game. On average, they are worth the chest's least energy. A bought chest holds none, because they win
    /// more coins than it costs, which would buy the next one.
    /// </summary>
    private static List<RewardDataObject> Tokens(Turn turn, ChestType type, Trigger origin)
    {
        if (origin is Trigger.CoinShopIAP or Trigger.CardExtraStars) return [];
        if (GameTokens.Running(turn) is not [_, ..] games) return GameTokens.Bonus(turn, type.Energy.From);
        var token = games[turn.Chance.Next(games.Count)];
        int count = (type.Energy.From + turn.Chance.Next(token.Energy)) / token.Energy;
        return count > 0 ? [new(token.Name, count)] : [];
    }

    private static CardDelivery GiveCards(Turn turn, ChestType type, bool isBoosted)
    {
        var delivery = new CardDelivery();
        int count = ChestTypes.CardsFor(turn, type, isBoosted);
        bool hasJoker = count > 0 && turn.Chance.NextDouble() < ChestTypes.JokerChanceFor(turn, type);
        if (hasJoker) count = Math.Min(count, ChestTypes.MostCardsOnStage - 1);
        for (int i = 0; i < count; i++) CardCollections.Give(turn, Draw(turn, type, delivery), delivery);
        if (hasJoker) CardCollections.GiveJoker(turn, delivery);
        return delivery;
    }

    /// <summary>
    /// Draws a card that isn't in the chest yet. A card pack that was kept beyond its season holds the cards of the new one.
    /// </summary>
    private static Card Draw(Turn turn, ChestType type, CardDelivery drawn)
    {
        bool isSeasonal = CardCatalogue.AreAlbumsOpen(turn) && (type.Album != null || turn.Chance.NextDouble() < SeasonalShare);
        var decks = isSeasonal ? CardCatalogue.RunningAlbum(turn).Decks : CardCatalogue.Decks;
        var cards = decks.SelectMany(deck => deck.Cards)
            .Where(card => CardCatalogue.IsUnlocked(turn, card) && !drawn.Cards.Exists(other => other.Name == card.Id.Name)).ToList();
        double left = turn.Chance.NextDouble() * cards.Sum(Weight);
        return cards.Find(card => (left -= Weight(card)) < 0) ?? cards[^1];

        double Weight(Card card) => Math.Pow(type.Luck, card.Star + (card.Type == CardType.Gold ? 2 : 0));
    }
}
