using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.Cards;

/// <summary>The collection: which cards the player has, as the server last said. It has an entry for every deck of the catalogue.</summary>
public sealed class CollectibleCardsPlayerConfig : Asset
{
    public OrderedDictionary<string, Deck> Decks { get; } = [];
    public OrderedDictionary<string, Album> Albums { get; } = [];

    /// <summary>What can be spent in the star shop.</summary>
    public int TotalCardExtraStars { get; set; }
    public bool HasCurrentlyActiveJokerCard { get; set; }

    public int GetCollectedCardNumberInDeckIndex(string deckKey) => Decks.GetValueOrDefault(deckKey)?.GetCollectedCardCount() ?? 0;

    public int GetCollectedCardNumberInDeckIndex(string albumKey, string deckKey) =>
        Albums.GetValueOrDefault(albumKey)?.Decks.GetValueOrDefault(deckKey)?.GetCollectedCardCount() ?? 0;

    public int GetCollectedUniqueCardCount() => Decks.Values.Sum(deck => deck.GetCollectedCardCount());
    public int GetCompletedSetCount() => Decks.Values.Count(deck => deck.IsCompleted);

    public bool CheckPlayerHasCard(long cardRewardValue) => GetCard(CardId.FromRewardValue(cardRewardValue))?.IsCollected ?? false;

    /// <summary>Of a regular deck or of an album.</summary>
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

    /// <summary>"ExtraCount" are the spare copies.</summary>
    public sealed record Card(string NameCard, string NameDeck, bool IsCollected = false, int ExtraCount = 0);

    public sealed class Album
    {
        public int Id { get; init; }
        public OrderedDictionary<string, Deck> Decks { get; } = [];

        public int GetCollectedCardAmount() => Decks.Values.Sum(deck => deck.GetCollectedCardCount());
    }
}

/// <summary>The card icon counts down while the player holds a joker.</summary>
public sealed class CollectibleCardsFloatingIconConfig : Config
{
    public CollectibleCardsPlayerConfig CollectibleCardsPlayerConfig = null!;

    public override bool IsCountdownEnabled() => CollectibleCardsPlayerConfig.HasCurrentlyActiveJokerCard;
}
