using Bistro.GameServer.Raids;
using Bistro.GameServer.Rewards;
using Bistro.Wire;

namespace Bistro.GameServer.Cards;

public sealed record Card(CardId Id, int Star, CardType Type, int MinLevel);

/// <summary>A deck of cards. The prize for collecting all its cards is this much energy, and coins worth a fifth as many spins.</summary>
public sealed record Deck(int Number, int MinLevel, int Energy, Card[] Cards)
{
    public string Key => CardId.CreateDeckName(Number);

    public List<RewardDataObject> Prize(Turn turn) => [new("energy", Energy), Prizes.Coins(turn, Energy / 5.0)];
}

/// <summary>An album that can be filled during one season. Its decks are recipes, and their cards are the ingredients.</summary>
public sealed record Album(int Number, Deck[] Decks)
{
    public List<RewardDataObject> GrandPrize(Turn turn) => [new("energy", 1500), Prizes.Coins(turn, 300), new("chest", ChestTypes.Magical)];
}

/// <summary>All cards of the game, and from when on a player can get them.</summary>
public static class CardCatalogue
{
    public const int SeasonDays = 28;

    private const int RecipesInAlbum = 3;

    public static readonly Deck[] Decks =
    [
        NewDeck(1, OpensAt.Cards, lastCardAt: 4, energy: 50),
        NewDeck(2, OpensAt.Cards, lastCardAt: 6, energy: 75),
        NewDeck(3, opensAt: 6, lastCardAt: 10, energy: 100),
        NewDeck(4, opensAt: 9, lastCardAt: 14, energy: 150),
        NewDeck(5, opensAt: 13, lastCardAt: 19, energy: 200),
        NewDeck(6, opensAt: 19, lastCardAt: 27, energy: 300),
        NewDeck(7, opensAt: 27, lastCardAt: 37, energy: 450),
        NewDeck(8, opensAt: 37, lastCardAt: 48, energy: 700),
        NewDeck(9, opensAt: 48, lastCardAt: 60, energy: 1000),
    ];

    public static readonly Album[] Albums = [NewAlbum(1), NewAlbum(2), NewAlbum(3), NewAlbum(4)];

    /// <summary>The number of the present season. The world's first season is 0.</summary>
    public static int Season(Turn turn) => turn.Today / SeasonDays;

    /// <summary>The album of a season. The albums take turns; the season before the first one had the last album.</summary>
    public static Album AlbumOf(int season) => Albums[(season + Albums.Length) % Albums.Length];

    /// <summary>The album's id for this season. An album that returns gets a new id, so that the game introduces it again.</summary>
    public static int AlbumId(int season) => season < 0 ? AlbumOf(season).Number : season + 1;

    public static long SeasonStart(Turn turn) => turn.World.StartOf(Season(turn) * SeasonDays);

    public static Album RunningAlbum(Turn turn) => AlbumOf(Season(turn));

    /// <summary>
    /// Whether the albums are open to the player. On the arena they are open on any level, even between two of its seasons.
    /// </summary>
    public static bool AreAlbumsOpen(Turn turn) => turn.Level >= OpensAt.Arena || Arena.HasJoined(turn);

    /// <summary>Whether the running album is open to the player and ends within eight days.</summary>
    public static bool IsSeasonEnding(Turn turn) => AreAlbumsOpen(turn) && turn.Today % SeasonDays >= SeasonDays - CardRules.EndingDays;

    /// <summary>Whether the game can open the popup that introduces the album. It can't if the album ends soon.</summary>
    public static bool CanIntroduceAlbum(Turn turn) =>
        (turn.Level >= OpensAt.Arena || turn.Player.Restaurant.IsOnArena) && !IsSeasonEnding(turn);

    public static bool IsSeasonal(CardId id) => id.Deck >= CardRules.FirstRecipe;

    /// <summary>Finds the card's deck, among the regular decks and those of the running album. Null if there is none.</summary>
    public static Deck? FindDeck(Turn turn, CardId id) =>
        Array.Find(IsSeasonal(id) ? RunningAlbum(turn).Decks : Decks, deck => deck.Number == id.Deck);

    public static Card? Find(Turn turn, CardId id) => FindDeck(turn, id)?.Cards.ElementAtOrDefault(id.Number - 1);

    public static bool IsUnlocked(Turn turn, Card card) => IsSeasonal(card.Id) ? AreAlbumsOpen(turn) : turn.Level >= card.MinLevel;

    public static bool IsTradable(Card card) => card.Type == CardType.Common && !IsSeasonal(card.Id);

    /// <summary>Describes the decks, the running album, and for players who could collect it, also the album before.</summary>
    public static CleanDataDeckConfig Describe(Turn turn) => new()
    {
        Decks = [.. Decks.Select(deck => Describe(turn, deck))],
        Albums = [.. Enumerable.Range(0, AreAlbumsOpen(turn) ? 2 : 1).Select(back => DescribeAlbum(turn, Season(turn) - back))],
        StarShop = StarShop.Describe(turn),
    };

    private static AlbumDtoExternal DescribeAlbum(Turn turn, int season) => new()
    {
        Id = AlbumId(season),
        StartAt = turn.World.StartOf(season * SeasonDays),
        EndAt = turn.World.StartOf((season + 1) * SeasonDays),
        Rewards = AlbumOf(season).GrandPrize(turn),
        Decks = [.. AlbumOf(season).Decks.Select(deck => Describe(turn, deck))],
    };

    private static DeckDtoExternal Describe(Turn turn, Deck deck) => new()
    {
        Index = deck.Number,
        Name = deck.Key,
        MinLevel = deck.MinLevel,
        IsUnlocked = IsUnlocked(turn, deck.Cards[0]),
        Rewards = deck.Prize(turn),
        Cards = [.. deck.Cards.Select(card => new CardDtoExternal
        {
            Index = card.Id.Number, Name = card.Id.Name, Star = card.Star, Type = card.Type, MinLevel = card.MinLevel,
            IsTradable = IsTradable(card), IsUnlocked = IsUnlocked(turn, card),
        })],
    };

    /// <summary>Creates a regular deck. The stars rise from card to card. The last two cards open later, and may be golden.</summary>
    private static Deck NewDeck(int deck, int opensAt, int lastCardAt, int energy) => new(deck, opensAt, energy,
    [
        .. Enumerable.Range(1, CardRules.CardsInDeck).Select(number => new Card(
            new CardId(deck, number),
            Star: 1 + (deck + number - 2) * 2 / 7,
            Type: (number, deck) is (9, >= 2) or (8, >= 6) ? CardType.Gold : CardType.Common,
            MinLevel: number switch { 9 => lastCardAt, 8 => (opensAt + lastCardAt) / 2, _ => opensAt })),
    ]);

    private static Album NewAlbum(int number) => new(number,
    [
        .. Enumerable.Range(0, RecipesInAlbum).Select(
            place => NewRecipe(CardRules.FirstRecipe + (number - 1) * RecipesInAlbum + place, place)),
    ]);

    /// <summary>Creates a deck of an album. Its cards need no higher level, as the arena opens the album on any level.</summary>
    private static Deck NewRecipe(int deck, int place) => new(deck, OpensAt.Arena, Energy: 200 + 150 * place,
    [
        .. Enumerable.Range(1, CardRules.CardsInRecipe).Select(number => new Card(
            new CardId(deck, number), Star: 1 + place + (number - 1) / 3, CardType.Common, OpensAt.Cards)),
    ]);
}
