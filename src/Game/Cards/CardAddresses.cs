using Bistro.Wire;

namespace Bistro.Game.Cards;

/// <summary>Gives the addresses of the pictures of cards, decks and albums.</summary>
public static class CardAddresses
{
    private const string Root = "cards";

    /// <summary>The names that the albums' pictures begin with. The first is for album 1.</summary>
    private static readonly string[] SeasonNames = ["Baking", "ItalianKitchen", "HotelRestaurant", "Season004"];

    /// <summary>The dishes of all albums, in the order of their decks. They share ingredients, so each is drawn only once.</summary>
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

    /// <summary>The picture on the cover of a regular deck.</summary>
    public static string GetCollectibleCardDeckResourceAddress(int deck) => $"{Root}/Decks/{CardId.CreateDeckName(deck)}";

    public static string GetCollectibleCardSeasonalCardResourceAddress(CardId card) =>
        $"{Root}/Pantry/{RecipeOf(card.Deck).Ingredients?.ElementAtOrDefault(card.Number - 1)}";

    /// <summary>The picture of the dish that a deck of an album cooks.</summary>
    public static string GetCollectibleCardSeasonalDeckResourceAddress(int deck) => $"{Root}/Dishes/{RecipeOf(deck).Dish}";

    public static string GetAlbumCoverAddress(int albumId) => $"{Root}/Seasons/{SeasonNames.ElementAtOrDefault(albumId - 1)}Cover";

    public static string GetAlbumBackgroundAddress(int albumId) =>
        $"{Root}/Seasons/{SeasonNames.ElementAtOrDefault(albumId - 1)}Background";

    private static (string? Dish, string[]? Ingredients) RecipeOf(int deck) => Recipes.ElementAtOrDefault(deck - CardRules.FirstRecipe);
}
