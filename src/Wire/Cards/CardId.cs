using System.Globalization;

namespace Bistro.Wire;

public enum CardType { Common, Gold, Joker }

/// <summary>One card of one deck, in its three spellings: the name "7_3", the deck's key "007" and the reward value 703.</summary>
public readonly record struct CardId(int Deck, int Number)
{
    /// <summary>The word that a message has for a joker, where other cards have their name.</summary>
    public const string Joker = "joker";

    public string Name => $"{Deck}_{Number}";
    public string DeckKey => CreateDeckName(Deck);
    public int RewardValue => Deck * 100 + Number;

    /// <summary>Whether this is a joker, which belongs to no deck. A reward value below 100 stands for a joker.</summary>
    public bool IsJoker => Deck <= 0;

    public static string CreateDeckName(int deck) => deck.ToString("000", CultureInfo.InvariantCulture);

    public static CardId FromRewardValue(long value) => new((int)(value / 100), (int)(value % 100));

    /// <summary>Reads a card's name, such as "7_3". Any other text, also "joker", gives card 0 of deck 0.</summary>
    public static CardId Parse(ReadOnlySpan<char> name)
    {
        int cut = name.IndexOf('_');
        return cut > 0 && int.TryParse(name[..cut], out int deck) && int.TryParse(name[(cut + 1)..], out int number)
            ? new CardId(deck, number)
            : default;
    }
}
