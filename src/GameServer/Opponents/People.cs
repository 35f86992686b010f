using Bistro.GameServer.World;

namespace Bistro.GameServer.Opponents;

/// <summary>
/// Draws the names, pictures and outfits of simulated players. If a list of names gets longer, other names are drawn, but the pictures and
/// outfits that are drawn after them stay the same.
/// </summary>
public static class People
{
    /// <summary>The countries of simulated players. Real players count as from the first, as the server doesn't know theirs.</summary>
    public static readonly string[] Countries = ["US", "DE", "FR", "GB", "IT", "ES", "TR", "BR", "MX", "JP", "KR", "CA"];

    private static readonly string[] FirstNames =
    [
        "Ada", "Aiko", "Alba", "Amir", "Ana", "Arda", "Ben", "Bianca", "Bruno", "Carla", "Chloe", "Dario", "Defne", "Diego", "Elif",
        "Ella", "Emil", "Emre", "Enzo", "Eva", "Felix", "Finn", "Gaia", "Greta", "Hana", "Hugo", "Ines", "Iris", "Ivan", "Jade",
        "Jin", "Jonas", "Jules", "Kai", "Kenji", "Lara", "Lena", "Leo", "Lucia", "Luis", "Marco", "Marta", "Mateo", "Maya", "Mila",
        "Mina", "Nico", "Nina", "Noah", "Nora", "Omar", "Oscar", "Pablo", "Paula", "Pia", "Rafa", "Remy", "Rosa", "Ruby", "Sam",
        "Selin", "Sofia", "Sora", "Theo", "Tess", "Tiago", "Tom", "Vera", "Yuna", "Zoe",
    ];

    /// <summary>
    /// What simulated players have in place of a first name on a server for friends. A Ben there would be taken for the friend of that
    /// name, who may call himself otherwise in the game, or not have come yet. These words for food are known in all languages of the game.
    /// </summary>
    private static readonly string[] NamesAmongFriends =
    [
        "Avocado", "Baguette", "Baklava", "Banana", "Brioche", "Broccoli", "Brownie", "Bulgur", "Burger", "Burrito", "Caramel", "Cheddar",
        "Chili", "Ciabatta", "Couscous", "Cupcake", "Curry", "Donut", "Falafel", "Focaccia", "Fondue", "Gelato", "Gnocchi", "Gouda",
        "Granola", "Hotdog", "Hummus", "Ketchup", "Kimchi", "Kiwi", "Lasagna", "Macaron", "Marzipan", "Melon", "Miso", "Mousse", "Muesli",
        "Muffin", "Nachos", "Nougat", "Omelet", "Paella", "Pancake", "Panini", "Papaya", "Paprika", "Pesto", "Pizza", "Polenta", "Popcorn",
        "Praline", "Pretzel", "Pudding", "Quiche", "Ramen", "Ravioli", "Ricotta", "Risotto", "Salami", "Salsa", "Sandwich", "Sorbet",
        "Strudel", "Sushi", "Tapas", "Tiramisu", "Tofu", "Tomato", "Tortilla", "Yogurt",
    ];

    private static readonly string[] Titles = ["Chef", "Auntie", "Captain", "Little", "Big", "Lucky", "Spicy", "Sweet", "Salty", "Crispy"];

    private static readonly string[] Foods =
        ["Basil", "Bagel", "Biscuit", "Churro", "Cookie", "Fig", "Ginger", "Mango", "Mochi", "Noodle", "Olive", "Pepper", "Taco", "Waffle"];

    public static string HomeCountry => Countries[0];

    public static string DrawName(Random chance, bool isAmongFriends)
    {
        string[] names = isAmongFriends ? NamesAmongFriends : FirstNames;
        string first = names[chance.Next(names.Length)];
        return chance.Next(10) switch
        {
            < 6 => $"{first} {(char)('A' + chance.Next(26))}.",
            < 8 => $"{first}{chance.Next(10, 100)}",
            8 => $"{first} {Foods[chance.Next(Foods.Length)]}",
            _ => Nickname(chance.Next(Titles.Length * Foods.Length)),
        };
    }

    public static string DrawImage(Random chance) => $"a:{chance.Next(Wire.ProfileLimits.AvatarCount)}";

    public static int DrawOutfit(Random chance, int chefId)
    {
        var outfits = Chefs.Catalogue.Chefs.Find(chef => chef.ChefId == chefId)!.Skins;
        return outfits[chance.Next(outfits.Count)].SkinId;
    }

    private static string Nickname(int number) => $"{Titles[number % Titles.Length]} {Foods[number / Titles.Length]}";
}
