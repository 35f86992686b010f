using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.Cards;

/// <summary>The cards that the player has, as the server last sent them. There is an entry for every deck of the catalogue.</summary>
public sealed class CollectibleCardsPlayerConfig : Asset
{
    public OrderedDictionary<string, Deck> Decks { get; } = [];
    public OrderedDictionary<string, Album> Albums { get; } = [];

    /// <summary>How many stars the player can spend in the star shop.</summary>
    public int TotalCardExtraStars { get; set; }
    public bool HasCurrentlyActiveJokerCard { get; set; }

    public int GetCollectedCardNumberInDeckIndex(string deckKey) => Decks.GetValueOrDefault(deckKey)?.GetCollectedCardCount() ?? 0;

    public int GetCollectedCardNumberInDeckIndex(string albumKey, string deckKey) =>
        Albums.GetValueOrDefault(albumKey)?.Decks.GetValueOrDefault(deckKey)?.GetCollectedCardCount() ?? 0;

    public int GetCollectedUniqueCardCount() => Decks.Values.Sum(deck => deck.GetCollectedCardCount());
    public int GetCompletedSetCount() => Decks.Values.Count(deck => deck.IsCompleted);

    public bool CheckPlayerHasCard(long cardRewardValue) => GetCard(CardId.FromRewardValue(cardRewardValue))?.IsCollected ?? false;

    /// <summary>The player's entry for a card, of a regular deck or of an album. Null for an unknown card.</summary>
    public Card? GetCard(CardId id)
    {
        string key = id.DeckKey;
        var deck = Decks.GetValueOrDefault(key);
        foreach (var album in Albums.Values) deck ??= album.Decks.GetValueOrDefault(key);
        return deck?.Cards.GetValueOrDefault(id.Name);
    }

    public sealed class Deck
    {
        public required string NameDeck { get; init; }
        public bool IsCompleted { get; init; }
        public OrderedDictionary<string, Card> Cards { get; } = [];

        public int GetCollectedCardCount() => Cards.Values.Count(card => card.IsCollected);
    }

    /// <summary>The player's entry for a card. ExtraCount is how many spare copies he has.</summary>
    public sealed record Card(string NameCard, string NameDeck, bool IsCollected = false, int ExtraCount = 0);

    public sealed class Album
    {
        public int Id { get; init; }
        public OrderedDictionary<string, Deck> Decks { get; } = [];

        public int GetCollectedCardAmount() => Decks.Values.Sum(deck => deck.GetCollectedCardCount());
    }
}

/// <summary>The settings of the card icon, which shows a countdown while the player has a joker.</summary>
public sealed class CollectibleCardsFloatingIconConfig : Config
{
    public CollectibleCardsPlayerConfig CollectibleCardsPlayerConfig = null!;

    public override bool IsCountdownEnabled() => CollectibleCardsPlayerConfig.HasCurrentlyActiveJokerCard;
}
