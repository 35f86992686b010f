using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Wire;
using Catalogue = Bistro.Game.Cards.CollectibleCardsDeckConfig;
using Collection = Bistro.Game.Cards.CollectibleCardsPlayerConfig;

namespace Bistro.Game.Cards;

/// <summary>Fills the catalogue and the player's collection with what the server sends.</summary>
public sealed class CardConfigReader : Asset
{
    [Asset(nameof(CollectibleCardsDeckConfig))]
    public Catalogue Catalogue = null!;

    [Asset(nameof(CollectibleCardsPlayerConfig))]
    public Collection Collection = null!;

    public CardNews CardNews = null!;
    public LongVariable ServerTime = null!;
    public IntVariable PlayerTotalElo = null!, CurrentActiveJokerCardCount = null!;
    public CountdownData CountdownDataJokerCard = null!;

    /// <summary>Reads the card catalogue and the player's cards from a reply. If one of them is missing, nothing changes.</summary>
    public void ParseCardConfig(CleanDataDeckConfig? config, CleanPlayerDeckConfig? player)
    {
        if (config == null || player == null) return;
        ReadCatalogue(config);
        ReadCollection(player);
        ReadJokers(player.Jokers ?? []);
        var decks = Collection.Decks.Values.Concat(Collection.Albums.Values.SelectMany(album => album.Decks.Values));
        CardNews.NoteCompletedDecks([.. decks.Where(deck => deck.IsCompleted).Select(deck => deck.NameDeck)]);
    }

    private void ReadCatalogue(CleanDataDeckConfig config)
    {
        Catalogue.Albums.Clear();
        foreach (var album in config.Albums ?? [])
            if (album.Decks.Count > 0) Catalogue.Albums[$"{album.Id}"] = ReadAlbum(album);
        Catalogue.Decks.Clear();
        AddDecks(Catalogue.Decks, config.Decks ?? []);
        Catalogue.StarShopItems.Clear();
        Catalogue.StarShopItems.AddRange((config.StarShop ?? []).Select(ReadOffer));
    }

    private Catalogue.Album ReadAlbum(AlbumDtoExternal album) => new(Game.Preferences)
    {
        Id = album.Id,
        StartAt = album.StartAt,
        EndDate = album.EndAt,
        EndAt = (album.EndAt - ServerTime.Value) / 1000,
        IsEnabled = album.StartAt < ServerTime.Value,
        IsExpired = album.EndAt < ServerTime.Value,
        GrandPrize = new RewardData($"Album_{album.Id}", (int)Trigger.SeasonalAlbumCompleted, album.Rewards),
        Decks = AddDecks([], album.Decks),
    };

    private static OrderedDictionary<string, Catalogue.Deck> AddDecks(
        OrderedDictionary<string, Catalogue.Deck> decks, List<DeckDtoExternal> sent)
    {
        foreach (var deck in sent.Select(ReadDeck)) decks[deck.NameDeck] = deck;
        return decks;
    }

    /// <summary>Reads a deck of the card catalogue. Its key comes from its first card's name, as cards are looked up by name.</summary>
    private static Catalogue.Deck ReadDeck(DeckDtoExternal sent)
    {
        var deck = new Catalogue.Deck
        {
            NameDeck = sent.Cards is [var first, ..] ? CardId.Parse(first.Name).DeckKey : sent.Name,
            Index = sent.Index, MinLevel = sent.MinLevel, IsUnlocked = sent.IsUnlocked, Rewards = sent.Rewards,
        };
        foreach (var card in sent.Cards)
            deck.Cards[card.Name] = new Catalogue.Card
            {
                NameCard = card.Name, IndexDeck = sent.Index, IndexCard = card.Index, Star = card.Star, Type = card.Type,
                MinLevelCard = card.MinLevel, IsTradable = card.IsTradable, IsUnlockedCard = card.IsUnlocked,
            };
        return deck;
    }

    /// <summary>Reads an offer of the star shop. The id of its rewards changes with them, so that the screen notices a change.</summary>
    private static Catalogue.StarShopItem ReadOffer(CardStarRewardConfigDto offer)
    {
        var items = offer.Rewards;
        string? id = items is [.., var last] ? $"StarShopItem_{items.Count - 1}_{offer.Tier}_{offer.Star}_{last.Name}_{last.Value}" : null;
        return new(offer.IsAvailable, offer.Tier, offer.Star, new RewardData { Id = id, ContainedRewards = items });
    }

    private void ReadCollection(CleanPlayerDeckConfig player)
    {
        Collection.Decks.Clear();
        AddPlayerDecks(Collection.Decks, Catalogue.Decks.Values, player.Decks);
        Collection.Albums.Clear();
        foreach (var (key, album) in Catalogue.Albums)
        {
            var own = Collection.Albums[key] = new Collection.Album { Id = album.Id };
            AddPlayerDecks(own.Decks, album.Decks.Values, player.Albums?.FindLast(sent => sent.Id == album.Id)?.Decks);
        }
        Collection.TotalCardExtraStars = player.TotalCardExtraStars;
        PlayerTotalElo.Value = player.Elo;
    }

    /// <summary>Adds an entry for every deck of the catalogue. Of a deck that the server doesn't name, the player has no cards.</summary>
    private static void AddPlayerDecks(
        OrderedDictionary<string, Collection.Deck> decks, IEnumerable<Catalogue.Deck> catalogue, List<PlayerDeckDto>? sentDecks)
    {
        foreach (var known in catalogue)
        {
            var sent = sentDecks?.FindLast(deck => deck.Name == known.NameDeck);
            var deck = decks[known.NameDeck] = new Collection.Deck { NameDeck = known.NameDeck, IsCompleted = sent?.IsCompleted ?? false };
            foreach (string name in known.Cards.Keys) deck.Cards[name] = new(name, known.NameDeck);
            foreach (var card in sent?.Cards ?? [])
                deck.Cards[card.Name] = new(card.Name, known.NameDeck, card.IsCollected, card.ExtraCount);
        }
    }

    private void ReadJokers(List<JokerCardDto> jokers)
    {
        Collection.HasCurrentlyActiveJokerCard = jokers.Count > 0;
        CurrentActiveJokerCardCount.Value = jokers.Count > 0 ? jokers.Count : -1;
        if (jokers.Count > 0) CountdownDataJokerCard.SetEndTime(jokers[0].EndsAt);
    }
}
