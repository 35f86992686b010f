namespace Bistro.Wire;

/// <summary>Fixed numbers of the card albums, for client and server. A recipe is a deck of the season's album.</summary>
public static class CardRules
{
    public const int CardsInDeck = 9, CardsInRecipe = 8, FirstRecipe = 21, EndingDays = 8;
}
