using Bistro.Engine;
using Bistro.Wire;
using Catalogue = Bistro.Game.Cards.CollectibleCardsDeckConfig;

namespace Bistro.Game.Cards;

/// <summary>A deck with the cards that the player can choose from it. Collected is how many cards of it he has.</summary>
public sealed record DeckChoice(Catalogue.Deck Deck, List<Catalogue.Card> Offered, int Collected, bool IsSeasonal);

/// <summary>The decks from which the player can choose a missing card. Those with the fewest to choose from come first.</summary>
public sealed class UncollectedCardsDatabase(CollectibleCardsPlayerConfig collection, Action picked) : IRecyclableScrollRectDataSource
{
    public List<DeckChoice> Rows { get; private set; } = [];

    public int GetItemCount() => Rows.Count;

    public void SetCell(ICell cell, int index) => (cell as UIPanelDeckCardSelection)?.SetPanelData(Rows[index], picked);

    /// <summary>Finds the cards to choose from. Without isForJoker, cards that a team can't give are left out, such as gold ones.</summary>
    public void Build(IEnumerable<Catalogue.Deck> decks, IEnumerable<Catalogue.Album> albums, int level, bool isForJoker)
    {
        var regular = decks.Where(deck => deck.IsUnlocked && deck.Cards.Values.Any(IsMissing));
        var seasonal = albums.SelectMany(album => album.Decks.Values).Where(deck => !deck.Cards.Values.All(IsCollected));
        var rows = regular.Select(deck => Row(deck, isSeasonal: false)).Concat(seasonal.Select(deck => Row(deck, isSeasonal: true)));
        Rows = [.. rows.OrderBy(row => row.Offered.Count)];

        bool IsMissing(Catalogue.Card card) => card.IsUnlockedCard && !IsCollected(card) && (isForJoker || card.IsTradable);

        bool IsOffered(Catalogue.Card card) =>
            IsMissing(card) && level >= card.MinLevelCard && (isForJoker || card.Type != CardType.Gold);

        DeckChoice Row(Catalogue.Deck deck, bool isSeasonal) =>
            new(deck, [.. deck.Cards.Values.Where(IsOffered)], deck.Cards.Values.Count(IsCollected), isSeasonal);
    }

    private bool IsCollected(Catalogue.Card card) => collection.GetCard(card.Id) is { IsCollected: true };
}
