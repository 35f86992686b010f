using Bistro.Wire;

namespace Bistro.Game.Cards;

/// <summary>Where the pictures of cards, decks and albums are. Their grey forms are made when they are shown.</summary>
public static class CardAddresses
{
    private const string Root = "cards";

    /// <summary>From album 1 on.</summary>
    private static readonly string[] SeasonNames = ["Baking", "ItalianKitchen", "HotelRestaurant", "Season004"];

    /// <summary>The decks of all albums by their numbers. They cook from one pantry, so an ingredient is drawn once.</summary>
    private static readonly (string Dish, string[] Ingredients)[] Recipes =
    [
        ("BlueberryPie", ["Flour", "Sugar", "Butter", "Egg", "Salt", "Vanilla", "Cream", "Blueberries"]),
        ("ChocolateCake", ["Flour", "Sugar", "Egg", "Milk", "Butter", "Cream", "Hazelnuts", "Chocolate"]),
        ("CinnamonRoll", ["Flour", "Milk", "Butter", "Egg", "Sugar", "Honey", "Vanilla", "Cinnamon"]),
        ("Pizza", ["Flour", "Salt", "Tomato", "OliveOil", "Onion", "Olives", "Basil", "Cheese"]),
        ("Spaghetti", ["Pasta", "Salt", "Tomato", "Onion", "Garlic", "Basil", "Cheese", "Beef"]),
        ("Risotto", ["Rice", "Butter", "Onion", "Garlic", "Pepper", "OliveOil", "Cheese", "Shrimp"]),
        ("SteakDinner", ["Salt", "Pepper", "Potato", "Butter", "Garlic", "Lettuce", "Tomato", "Beef"]),
        ("GrilledSalmon", ["Salt", "Potato", "OliveOil", "Basil", "Cream", "Honey", "Lime", "Salmon"]),
        ("ShrimpCocktail", ["Lettuce", "Tomato", "Egg", "Pepper", "Cream", "Lime", "Avocado", "Shrimp"]),
        ("Burger", ["Bread", "Lettuce", "Tomato", "Onion", "Pepper", "Egg", "Cheese", "Beef"]),
        ("Taco", ["Flour", "Onion", "Tomato", "Lettuce", "Lime", "Chili", "Avocado", "Beef"]),
        ("Sushi", ["Rice", "Salt", "Sugar", "Egg", "Chili", "Avocado", "Shrimp", "Salmon"]),
    ];

    public static string GetCollectibleCardResourceAddress(CardId card) => $"{Root}/Cards/{card.DeckKey}/{card.Number}";

    /// <summary>The deck's cover.</summary>
    public static string GetCollectibleCardDeckResourceAddress(int deck) => $"{Root}/Decks/{CardId.CreateDeckName(deck)}";

    public static string GetCollectibleCardSeasonalCardResourceAddress(CardId card) =>
        $"{Root}/Pantry/{RecipeOf(card.Deck).Ingredients?.ElementAtOrDefault(card.Number - 1)}";

    /// <summary>The dish.</summary>
    public static string GetCollectibleCardSeasonalDeckResourceAddress(int deck) => $"{Root}/Dishes/{RecipeOf(deck).Dish}";

    public static string GetAlbumCoverAddress(int albumId) => $"{Root}/Seasons/{SeasonNames.ElementAtOrDefault(albumId - 1)}Cover";

    public static string GetAlbumBackgroundAddress(int albumId) =>
        $"{Root}/Seasons/{SeasonNames.ElementAtOrDefault(albumId - 1)}Background";

    private static (string? Dish, string[]? Ingredients) RecipeOf(int deck) => Recipes.ElementAtOrDefault(deck - CardRules.FirstRecipe);
}
