using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Rewards;
using Bistro.Wire;

namespace Bistro.Game.Cards;

/// <summary>The catalogue of all decks, albums and cards that exist, as the server last sent it.</summary>
public sealed class CollectibleCardsDeckConfig : Asset
{
    public const int CardsInDeck = CardRules.CardsInDeck, CardsInAlbumDeck = CardRules.CardsInRecipe;

    /// <summary>The regular decks of cards. The keys are their numbers as text, such as "007".</summary>
    public OrderedDictionary<string, Deck> Decks { get; } = [];
    public List<StarShopItem> StarShopItems { get; } = [];

    /// <summary>The albums of cards, which last a season each. The keys are their ids as text.</summary>
    public OrderedDictionary<string, Album> Albums { get; } = [];

    public int GetTotalDeckCount() => Decks.Count;
    public int GetTotalUniqueCardCount() => Decks.Count * CardsInDeck;

    /// <summary>The id of the album that has this deck, or -1 for a regular deck.</summary>
    public int GetDeckAlbumId(int deckNumber) => AlbumOf(deckNumber)?.Id ?? -1;

    /// <summary>True for a deck of an album, even if that album has just begun and the catalogue doesn't hold it yet.</summary>
    public bool IsDeckSeasonal(int deckNumber) => deckNumber >= CardRules.FirstRecipe;

    public Card? GetCardWithName(string cardName) => GetCard(CardId.Parse(cardName));

    public Card? GetCard(CardId id) =>
        (AlbumOf(id.Deck)?.Decks ?? Decks).GetValueOrDefault(id.DeckKey)?.Cards.GetValueOrDefault(id.Name);

    public bool IsCardUnlocked(string cardName) => GetCardWithName(cardName)?.IsUnlockedCard ?? false;

    private Album? AlbumOf(int deckNumber)
    {
        foreach (var album in Albums.Values)
            if (deckNumber >= album.AlbumMinDeckNumber && deckNumber <= album.AlbumMaxDeckNumber) return album;
        return null;
    }

    public sealed class Deck
    {
        public bool IsUnlocked { get; init; }
        public int MinLevel { get; init; }
        public int Index { get; init; }
        public required string NameDeck { get; init; }
        public int NumberDeck => int.TryParse(NameDeck, out int number) ? number : Index;

        /// <summary>The cards of the deck. The keys are their names, such as "7_3".</summary>
        public OrderedDictionary<string, Card> Cards { get; } = [];

        /// <summary>What the player gets for completing the deck.</summary>
        public List<RewardDataObject> Rewards { get; init; } = [];
    }

    public sealed class Card
    {
        public int IndexDeck { get; init; }
        public int IndexCard { get; init; }
        public required string NameCard { get; init; }
        public int Star { get; init; }
        public CardType Type { get; init; }

        /// <summary>Whether the player can ask team mates for this card.</summary>
        public bool IsTradable { get; init; }
        public int MinLevelCard { get; init; }
        public bool IsUnlockedCard { get; init; }

        public CardId Id => CardId.Parse(NameCard);
        public string NameDeck => Id.DeckKey;
        public int NumberDeck => Id.Deck;
        public int NumberCard => Id.Number;
    }

    /// <summary>An album: decks that the player can complete only during one season.</summary>
    public sealed class Album(Preferences preferences)
    {
        private const long Day = 86_400;

        public int Id { get; init; }
        public int MinLevel => OpensAt.Arena;
        public long StartAt { get; init; }
        public long EndDate { get; init; }

        /// <summary>How many seconds were left when the catalogue came. This doesn't count down; see SecondsLeftAt.</summary>
        public long EndAt { get; init; }

        /// <summary>Whether the season of this album has started.</summary>
        public bool IsEnabled { get; init; }
        public bool IsExpired { get; init; }
        public required RewardData GrandPrize { get; init; }

        /// <summary>The decks of the album, in the order of their numbers. There is always at least one.</summary>
        public required OrderedDictionary<string, Deck> Decks { get; init; }
        public int AlbumMinDeckNumber => Decks.GetAt(0).Value.NumberDeck;
        public int AlbumMaxDeckNumber => Decks.GetAt(Decks.Count - 1).Value.NumberDeck;
        public int TotalNumberOfCards => Decks.Count * CardsInAlbumDeck;

        /// <summary>The decks of the album, with the most valuable prize first. Equal ones keep their order.</summary>
        public List<Deck> MostValuableDecks =>
            field ??= [.. Decks.Values.OrderByDescending(deck => RewardRules.GetMostValuableRewardValue(deck.Rewards))];

        /// <summary>Whether the player may use the album, because his level is high enough or he has reached the arena.</summary>
        public bool IsOpenTo(FeatureUnlockController player) => player.PlayerLevel.Value >= MinLevel || player.HasReachedArena();

        public long SecondsLeftAt(long serverTime) => Math.Max(0, (EndDate - serverTime) / 1000);

        public bool IsAlbumSeasonAboutToEnd() => EndAt < CardRules.EndingDays * Day;

        /// <summary>Whether to open the popup that warns of the season's end. True once on each of its last eight days.</summary>
        public bool GetQueueAvailabilitySeasonEnding() =>
            EndAt / Day is >= 0 and < CardRules.EndingDays && UseUp($"Album{Id}_Day{EndAt / Day}");

        /// <summary>Whether to open the popup that explains the album. True only the first time that this is asked.</summary>
        public bool GetQueueAvailabilitySeasonInfo() => UseUp($"Album{Id}");

        private bool UseUp(string flag)
        {
            bool wasSet = preferences.GetProtected(flag, true);
            preferences.SetProtected(flag, false);
            preferences.Save();
            return wasSet;
        }
    }

    /// <summary>An offer of the star shop. Star is the price; it is paid with the stars of spare cards.</summary>
    public sealed record StarShopItem(bool IsAvailable, int Tier, int Star, RewardData Rewards);
}
