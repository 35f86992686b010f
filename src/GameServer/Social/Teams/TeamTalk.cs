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
        ["Long-serving chefs with albums to finish."] = "Motto_08",
        ["Well filled and close together."] = "Motto_37",
        ["Tip: spend your coins before you log off, or the raiders will."] = "SmallTalk_08",
        ["Back from holiday. What did I miss?"] = "SmallTalk_20",
        ["Back from vacation. What did I miss?"] = "SmallTalk_20",
        ["Quiet in here. Is everybody spinning?"] = "SmallTalk_24",
        ["This team is the best one I've been in."] = "SmallTalk_25",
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

    /// <summary>How simulated members say that they are invented: to the only real one, and where several are in the team.</summary>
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
