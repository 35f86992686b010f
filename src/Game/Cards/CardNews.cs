using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.Cards;

/// <summary>Remembers what the card screens have yet to point out: new cards, and the deck that was completed last.</summary>
public sealed class CardNews : Asset
{
    public const string CompletedDeckKey = "CompletedDeckName";

    private const string KnownCompletedDecksKey = "KnownCompletedDecks";

    public StringIntDictionary NewCardNamesForNotificationDictionary = null!;

    /// <summary>Remembers the new cards and the completed deck of a reply, so that the card screens can point them out.</summary>
    public void Note(IEnumerable<CollectedCardDto> cards, List<CompletedDeckDto>? completedDecks)
    {
        var marks = NewCardNamesForNotificationDictionary.Elements;
        foreach (var card in cards)
            if (card.IsNew) marks[card.Name] = marks.GetValueOrDefault(card.Name) + 1;
        if (completedDecks is not [.., var last]) return;
        Game.Preferences.Set(CompletedDeckKey, last.Name);
        Game.Preferences.Save();
    }

    /// <summary>Stores which deck was completed last: the one of these completed decks that wasn't among them at the last call.</summary>
    public void NoteCompletedDecks(string[] deckKeys)
    {
        string known = Game.Preferences.Get(KnownCompletedDecksKey, ""), now = string.Join(' ', deckKeys);
        if (now == known) return;
        if (deckKeys.Except(known.Split(' ')).LastOrDefault() is { } added) Game.Preferences.Set(CompletedDeckKey, added);
        Game.Preferences.Set(KnownCompletedDecksKey, now);
        Game.Preferences.Save();
    }

    public bool IsNew(string cardName) => NewCardNamesForNotificationDictionary.Elements.ContainsKey(cardName);

    public bool HasNewCards(int deck) => NewCardNamesForNotificationDictionary.Elements.Keys.Any(name => CardId.Parse(name).Deck == deck);

    public void ForgetNewCardsOf(string deckKey)
    {
        var marks = NewCardNamesForNotificationDictionary.Elements;
        foreach (string name in marks.Keys.Where(name => CardId.Parse(name).DeckKey == deckKey).ToList()) marks.Remove(name);
    }

    public void ForgetNewCards() => NewCardNamesForNotificationDictionary.Elements.Clear();
}
