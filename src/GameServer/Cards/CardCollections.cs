using Bistro.GameServer.Rewards;
using Bistro.Wire;

namespace Bistro.GameServer.Cards;

public sealed class CardRecord
{
    /// <summary>How many copies of each regular card the player has, by the card's name. The first copy is never given away.</summary>
    public Dictionary<string, int> Copies { get; set; } = [];

    /// <summary>How many copies of each album card the player has, by season. An album starts empty when it returns.</summary>
    public Dictionary<int, Dictionary<string, int>> Seasons { get; set; } = [];

    /// <summary>The stars of spare copies that the player hasn't spent in the star shop yet.</summary>
    public int ExtraStars { get; set; }

    /// <summary>The times at which the player's jokers end, the earliest first. A joker that isn't used by then becomes a card.</summary>
    public List<long> Jokers { get; set; } = [];
}

/// <summary>Tells a reply which cards the player has got, and which decks they have completed.</summary>
public sealed class CardDelivery
{
    public List<CollectedCardDto> Cards { get; } = [];
    public List<CompletedDeckDto> CompletedDecks { get; } = [];
}

/// <summary>The cards that each player has. All new cards go through Give.</summary>
public static class CardCollections
{
    private const long JokerLife = Millis.Day;

    public static void Register(Rulebook rules)
    {
        rules.Get("cards/get", 1, Describe);
        rules.OnInit += (turn, init) => (init.Config.Cards, init.Player.Cards) = (CardCatalogue.Describe(turn), DescribePlayer(turn));
        rules.Reward("card", (turn, value, _) => Give(turn, value));
        rules.Reward("joker", (turn, count, _) =>
        {
            for (int i = 0; i < Math.Max(1, count); i++) GiveJoker(turn);
        });
    }

    public static CleanDeckConfig Describe(Turn turn) => new() { Config = CardCatalogue.Describe(turn), Player = DescribePlayer(turn) };

    public static int CopiesOf(Turn turn, CardId id) => ShelfOf(turn, id).GetValueOrDefault(id.Name);

    /// <summary>Gives the player a card or joker. Does nothing if the card doesn't exist or its season is over.</summary>
    public static void Give(Turn turn, long rewardValue)
    {
        var id = CardId.FromRewardValue(rewardValue);
        if (id.IsJoker) GiveJoker(turn);
        else if (CardCatalogue.Find(turn, id) is { } card) Give(turn, card);
    }

    /// <summary>Whether the player has completed the album of the running season.</summary>
    public static bool IsAlbumFull(Turn turn) =>
        turn.Player.Cards.Seasons.GetValueOrDefault(CardCatalogue.Season(turn)) is { } shelf
        && CardCatalogue.RunningAlbum(turn).Decks.All(recipe => IsComplete(recipe, shelf));

    /// <summary>
    /// Gives the player a card. If it is new, he gets its stars; otherwise they go to the star shop. Only new cards complete decks.
    /// </summary>
    public static void Give(Turn turn, Card card, CardDelivery? delivery = null)
    {
        int copies = ShelfOf(turn, card.Id)[card.Id.Name] = CopiesOf(turn, card.Id) + 1;
        delivery?.Cards.Add(new() { Name = card.Id.Name, Star = card.Star, Type = card.Type, IsNew = copies == 1 });
        turn.Count(PlayerAction.CollectCard);
        if (copies > 1)
        {
            turn.Player.Cards.ExtraStars += card.Star;
            return;
        }
        turn.Player.Wallet.Star += card.Star;
        GrantPrizes(turn, card.Id, delivery);
    }

    /// <summary>Takes a spare copy that the player gives to somebody else. False if the card can't be given away, or isn't spare.</summary>
    public static bool TakeSpare(Turn turn, CardId id)
    {
        if (CardCatalogue.Find(turn, id) is not { } card || !CardCatalogue.IsTradable(card) || CopiesOf(turn, id) < 2) return false;
        ShelfOf(turn, id)[id.Name]--;
        return true;
    }

    public static void GiveJoker(Turn turn, CardDelivery? delivery = null)
    {
        turn.Player.Cards.Jokers.Add(turn.Now + JokerLife);
        delivery?.Cards.Add(new() { Name = CardId.Joker, Type = CardType.Joker });
    }

    private static void GrantPrizes(Turn turn, CardId newCard, CardDelivery? delivery)
    {
        var shelf = ShelfOf(turn, newCard);
        var deck = CardCatalogue.FindDeck(turn, newCard)!;
        if (!IsComplete(deck, shelf)) return;
        PendingRewards.Grant(turn, Trigger.CardDeckComplete, deck.Prize(turn));
        delivery?.CompletedDecks.Add(new() { Name = deck.Key });

        if (CardCatalogue.IsSeasonal(newCard) && IsAlbumFull(turn))
            PendingRewards.Grant(turn, Trigger.SeasonalAlbumCompleted, CardCatalogue.RunningAlbum(turn).GrandPrize(turn));
    }

    private static bool IsComplete(Deck deck, Dictionary<string, int> shelf) => deck.Cards.All(card => shelf.ContainsKey(card.Id.Name));

    /// <summary>The player's copies for the group to which this card belongs: the regular cards, or the running album.</summary>
    private static Dictionary<string, int> ShelfOf(Turn turn, CardId id)
    {
        if (!CardCatalogue.IsSeasonal(id)) return turn.Player.Cards.Copies;
        var seasons = turn.Player.Cards.Seasons;
        int season = CardCatalogue.Season(turn);
        if (seasons.TryGetValue(season, out var shelf)) return shelf;
        foreach (int forgotten in seasons.Keys.Where(other => other < season - 1).ToList()) seasons.Remove(forgotten);
        return seasons[season] = [];
    }

    private static CleanPlayerDeckConfig DescribePlayer(Turn turn)
    {
        var record = turn.Player.Cards;
        int season = CardCatalogue.Season(turn);
        return new()
        {
            Decks = DescribeDecks(CardCatalogue.Decks, record.Copies),
            Albums = [DescribeAlbum(season), DescribeAlbum(season - 1)],
            Elo = CardCatalogue.Decks.SelectMany(deck => deck.Cards).Where(card => CopiesOf(turn, card.Id) > 0).Sum(card => card.Star),
            Jokers = record.Jokers.ConvertAll(end => new JokerCardDto { EndsAt = end }),
            TotalCardExtraStars = record.ExtraStars,
        };

        PlayerAlbumDto DescribeAlbum(int itsSeason) => new()
        {
            Id = CardCatalogue.AlbumId(itsSeason),
            Decks = DescribeDecks(CardCatalogue.AlbumOf(itsSeason).Decks, record.Seasons.GetValueOrDefault(itsSeason) ?? []),
        };
    }

    private static List<PlayerDeckDto> DescribeDecks(Deck[] decks, Dictionary<string, int> shelf) =>
    [
        .. decks.Select(deck => new PlayerDeckDto
        {
            Name = deck.Key,
            IsCompleted = IsComplete(deck, shelf),
            Cards = [.. deck.Cards.Select(card => DescribeCard(card.Id.Name, shelf.GetValueOrDefault(card.Id.Name)))],
        }),
    ];

    private static PlayerCardDto DescribeCard(string name, int copies) =>
        new() { Name = name, IsCollected = copies > 0, ExtraCount = Math.Max(0, copies - 1) };
}
