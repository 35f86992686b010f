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
    /// What simulated players have in place of a first name on a server for friends. A Ben there would be taken for the friend of that name,
    /// who may call himself otherwise in the game, or not have come yet.
    /// </summary>
    private static readonly string[] NamesAmongFriends =
    [
        "Almond", "Apricot", "Banana", "Brioche", "Brownie", "Burrito", "Caramel", "Carrot", "Cashew", "Chickpea", "Chili", "Cocoa",
        "Coconut", "Couscous", "Crouton", "Crumble", "Cupcake", "Curry", "Custard", "Donut", "Dumpling", "Falafel", "Fennel", "Fondue",
        "Gelato", "Gnocchi", "Granola", "Guava", "Hummus", "Ketchup", "Kimchi", "Kiwi", "Lasagna", "Lemon", "Lentil", "Lychee", "Macaron",
        "Miso", "Muesli", "Muffin", "Mustard", "Nougat", "Nutmeg", "Omelet", "Paella", "Pancake", "Peanut", "Pesto", "Pickle", "Polenta",
        "Popcorn", "Potato", "Praline", "Pretzel", "Pudding", "Pumpkin", "Quiche", "Radish", "Ramen", "Ravioli", "Risotto", "Sorbet",
        "Strudel", "Sundae", "Sushi", "Toffee", "Tofu", "Tomato", "Truffle", "Walnut",
    ];

    private static readonly string[] Titles = ["Chef", "Auntie", "Captain", "Little", "Big", "Lucky", "Spicy", "Sweet", "Salty", "Crispy"];

    private static readonly string[] Foods =
        ["Basil", "Bagel", "Biscuit", "Churro", "Cookie", "Fig", "Ginger", "Mango", "Mochi", "Noodle", "Olive", "Pepper", "Taco", "Waffle"];

    public static string HomeCountry => Countries[0];

    public static string DrawName(Random chance, bool isAmongFriends = false)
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
