namespace Bistro.Wire;

/// <summary>What client and server both know of the album. A recipe is a deck of a season, which ends with some days of warning.</summary>
public static class CardRules
{
    public const int CardsInDeck = 9, CardsInRecipe = 8, FirstRecipe = 21, EndingDays = 8;
}
