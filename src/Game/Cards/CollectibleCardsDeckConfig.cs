using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Rewards;
using Bistro.Wire;

namespace Bistro.Game.Cards;

/// The catalogue: which decks, albums and cards there are, as the server last said.
public sealed class CollectibleCardsDeckConfig : Asset
{
    public const int CardsInDeck = 9, CardsInAlbumDeck = 8;

    /// The regular decks, by their key: "007".
    public OrderedDictionary<string, Deck> Decks { get; } = [];
    public List<StarShopItem> StarShopItems { get; } = [];

    /// By their id as text.
    public OrderedDictionary<string, Album> Albums { get; } = [];

    public int GetTotalDeckCount() => Decks.Count;
    public int GetTotalUniqueCardCount() => Decks.Count * CardsInDeck;

    /// -1 for a regular deck.
    public int GetDeckAlbumId(int deckNumber) => AlbumOf(deckNumber)?.Id ?? -1;

    public bool IsDeckSeasonal(int deckNumber) => AlbumOf(deckNumber) != null;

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

        /// By their name: "7_3".
        public OrderedDictionary<string, Card> Cards { get; } = [];

        /// The prize for completing it.
        public List<RewardDataObject> Rewards { get; init; } = [];
    }

    public sealed class Card
    {
        public int IndexDeck { get; init; }
        public int IndexCard { get; init; }
        public required string NameCard { get; init; }
        public int Star { get; init; }
        public CardType Type { get; init; }

        /// Team mates may be asked for it.
        public bool IsTradable { get; init; }
        public int MinLevelCard { get; init; }
        public bool IsUnlockedCard { get; init; }

        public CardId Id => CardId.Parse(NameCard);
        public string NameDeck => Id.DeckKey;
        public int NumberDeck => Id.Deck;
        public int NumberCard => Id.Number;
    }

    /// Decks that can be filled for one season only.
    public sealed class Album(Preferences preferences)
    {
        private const long Day = 86_400, EndingDays = 8;

        public int Id { get; init; }
        public int MinLevel => 81;
        public long StartAt { get; init; }
        public long EndDate { get; init; }

        /// The seconds that were left when the catalogue came. It doesn't count down.
        public long EndAt { get; init; }

        /// It has started.
        public bool IsEnabled { get; init; }
        public bool IsExpired { get; init; }
        public required RewardData GrandPrize { get; init; }

        /// Ascending, and never empty.
        public required OrderedDictionary<string, Deck> Decks { get; init; }
        public int AlbumMinDeckNumber => Decks.GetAt(0).Value.NumberDeck;
        public int AlbumMaxDeckNumber => Decks.GetAt(Decks.Count - 1).Value.NumberDeck;
        public int TotalNumberOfCards => Decks.Count * CardsInAlbumDeck;

        /// The deck with the best prize first; equal ones keep their order.
        public List<Deck> MostValuableDecks =>
            field ??= [.. Decks.Values.OrderByDescending(deck => RewardRules.GetMostValuableRewardValue(deck.Rewards))];

        /// Its cards come between two seasons of the arena too.
        public bool IsOpenTo(FeatureUnlockController player) => player.PlayerLevel.Value >= MinLevel || player.HasReachedArena();

        public long SecondsLeftAt(long serverTime) => Math.Max(0, (EndDate - serverTime) / 1000);

        public bool IsAlbumSeasonAboutToEnd() => EndAt < EndingDays * Day;

        /// True once on each of the last eight days: asking uses it up.
        public bool GetQueueAvailabilitySeasonEnding() => EndAt / Day is >= 0 and < EndingDays && UseUp($"Album{Id}_Day{EndAt / Day}");

        /// True the first time only.
        public bool GetQueueAvailabilitySeasonInfo() => UseUp($"Album{Id}");

        private bool UseUp(string flag)
        {
            bool wasSet = preferences.GetProtected(flag, true);
            preferences.SetProtected(flag, false);
            preferences.Save();
            return wasSet;
        }
    }

    /// "Star" is the price, in the stars of spare cards.
    public sealed record StarShopItem(bool IsAvailable, int Tier, int Star, RewardData Rewards);
}
