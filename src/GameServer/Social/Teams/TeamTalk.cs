using System.Globalization;
using System.Text.Json;
using Bistro.GameServer.Opponents;

namespace Bistro.GameServer.Social;

/// <summary>
/// The texts of simulated players and their teams. They are sent in English, with a key by which the game finds them in the player's
/// language.
/// </summary>
public static class TeamTalk
{
    private static readonly Dictionary<string, string> Lines = Read();
    private static readonly Dictionary<string, string> Keys = Lines.DistinctBy(line => line.Value).ToDictionary(line => line.Value, line => line.Key);

    /// <summary>The keys of texts that have been changed since. Older saves still contain them.</summary>
    private static readonly Dictionary<string, string> FormerKeys = new()
    {
        ["A little mad about baking. New cooks welcome!"] = "Motto_04",
        ["For everybody who spins when the others sleep."] = "Motto_05",
        ["For everybody who spins while others sleep."] = "Motto_05",
        ["Daily players only. We go for every tournament."] = "Motto_07",
        ["Long-serving chefs with albums to finish."] = "Motto_08",
        ["Bring your own tongs. Tournaments are a must."] = "Motto_15",
        ["Cooks from all over the world, awake at all hours."] = "Motto_21",
        ["Easy to join, hard to leave."] = "Motto_29",
        ["We raid by day and bake by night."] = "Motto_35",
        ["Well filled and close together."] = "Motto_37",
        ["Out of energy again. Story of my life."] = "SmallTalk_07",
        ["Tip: spend your coins before you log off, or the raiders will."] = "SmallTalk_08",
        ["I said five more spins. That was an hour ago."] = "SmallTalk_09",
        ["Lunch break = spin break."] = "SmallTalk_14",
        ["Somebody robbed me while I was making real soup."] = "SmallTalk_15",
        ["Back from holiday. What did I miss?"] = "SmallTalk_20",
        ["Back from vacation. What did I miss?"] = "SmallTalk_20",
        ["A few spins to relax. That was the plan."] = "SmallTalk_20",
        ["Raised my bet and hit the big one!"] = "SmallTalk_22",
        ["Quiet in here. Is everybody spinning?"] = "SmallTalk_24",
        ["This team is the best one I've been in."] = "SmallTalk_25",
        ["Dinner can wait, I'm on a roll."] = "SmallTalk_27",
        ["I only wanted to collect my free energy. Yeah, right."] = "SmallTalk_32",
        ["I hear coins in my sleep."] = "SmallTalk_40",
        ["I need a bigger kitchen. In real life, too."] = "SmallTalk_44",
        ["Just one more spin, and now my rice is burnt."] = "SmallTalk_45",
        ["Cooking with one hand, spinning with the other."] = "SmallTalk_57",
    };

    /// <summary>The words of greetings in the game's languages, and of those whom one greets.</summary>
    private static readonly HashSet<string> GreetingWords = new(
    [
        .. "hi hiya hello hey good morning afternoon evening night all everyone everybody team guys folks there 👋 🙂 😊 ❤️ :) :-)".Split(' '),
        .. "hallo moin servus guten gute morgen tag abend nacht zusammen leute ihr lieben".Split(' '),
        .. "bonjour bonsoir bonne nuit salut coucou à tous toutes tout le monde".Split(' '),
        .. "hola buenos buenas días tardes noches a todos todas equipo".Split(' '),
        .. "ciao buongiorno buonasera buonanotte salve tutti tutte ragazzi".Split(' '),
        .. "cześć hej siema witam witajcie dzień dobry wieczór dobranoc wszystkim".Split(' '),
        .. "oi olá bom boa dia tarde noite pessoal gente galera".Split(' '),
        .. "bună ziua dimineața seara noapte tuturor".Split(' '),
        .. "merhaba merhabalar selam günaydın iyi günler akşamlar geceler herkese arkadaşlar".Split(' '),
    ], StringComparer.Create(CultureInfo.InvariantCulture, CompareOptions.IgnoreCase | CompareOptions.IgnoreNonSpace));

    /// <summary>How simulated members say that they are invented. On a server for friends, they also say how to know them.</summary>
    public static readonly string Introduction = Lines["Introduction"], IntroductionAmongFriends = Lines["IntroductionAmongFriends"];

    public static readonly string[] SmallTalk = All("SmallTalk"), Welcomes = All("Welcome"), Thanks = All("Thanks"), Mottos = All("Motto");

    /// <summary>Returns the key of a simulated player's text. It is null for anything that a real player says.</summary>
    public static string? KeyOf(string? text, string? speakerId) =>
        text != null && speakerId != null && SimulatedPlayers.Include(speakerId) ? Find(text) : null;

    /// <summary>Returns the key of a team's motto, or null if a player has changed it.</summary>
    public static string? KeyOfMotto(string description) => Find(description);

    /// <summary>
    /// Whether a message is nothing but a greeting. One in other words isn't recognised, but nothing else is taken for one. A question mark
    /// or a sad face belongs to no greeting.
    /// </summary>
    public static bool IsGreeting(string message) =>
        message.Split([' ', '\n', ',', '.', '!', '¡'], StringSplitOptions.RemoveEmptyEntries) is { Length: > 0 } words
        && Array.TrueForAll(words, GreetingWords.Contains);

    private static string? Find(string text) => Keys.GetValueOrDefault(text) ?? FormerKeys.GetValueOrDefault(text);

    private static string[] All(string kind) => [.. Lines.Where(line => line.Key.StartsWith(kind)).Select(line => line.Value)];

    private static Dictionary<string, string> Read()
    {
        using var texts = typeof(TeamTalk).Assembly.GetManifestResourceStream("TeamTalk")!;
        return JsonSerializer.Deserialize<Dictionary<string, string>>(texts)!;
    }
}
