using System.Text.Json;
using Bistro.GameServer.Opponents;

namespace Bistro.GameServer.Social;

/// <summary>
/// What simulated team mates say, and how their teams introduce themselves: in English, with the key by which each client finds it in its
/// player's language.
/// </summary>
public static class TeamTalk
{
    private static readonly Dictionary<string, string> Lines = Read();
    private static readonly Dictionary<string, string> Keys = Lines.DistinctBy(line => line.Value).ToDictionary(line => line.Value, line => line.Key);

    /// <summary>Words that the texts no longer have, but teams in older saves.</summary>
    private static readonly Dictionary<string, string> FormerKeys = new()
    {
        ["A little mad about baking. New cooks welcome!"] = "Motto_04",
        ["For everybody who spins when the others sleep."] = "Motto_05",
        ["Long-serving chefs with albums to finish."] = "Motto_08",
        ["Well filled and close together."] = "Motto_37",
        ["Tip: spend your coins before you log off, or the raiders will."] = "SmallTalk_08",
        ["Back from holiday. What did I miss?"] = "SmallTalk_20",
        ["This team is the best one I've been in."] = "SmallTalk_25",
    };

    public static readonly string[] SmallTalk = All("SmallTalk"), Answers = All("Answer"), AnswersToQuestions = All("Shrug");
    public static readonly string[] Welcomes = All("Welcome"), Thanks = All("Thanks"), Mottos = All("Motto");

    /// <summary>None for a real player's words, whatever they are.</summary>
    public static string? KeyOf(string? text, string? speakerId) =>
        text != null && speakerId != null && SimulatedPlayers.IndexOf(speakerId) != null ? Find(text) : null;

    /// <summary>None once somebody has written another one.</summary>
    public static string? KeyOfMotto(string description) => Find(description);

    private static string? Find(string text) => Keys.GetValueOrDefault(text) ?? FormerKeys.GetValueOrDefault(text);

    private static string[] All(string kind) => [.. Lines.Where(line => line.Key.StartsWith(kind)).Select(line => line.Value)];

    private static Dictionary<string, string> Read()
    {
        using var texts = typeof(TeamTalk).Assembly.GetManifestResourceStream("TeamTalk")!;
        return JsonSerializer.Deserialize<Dictionary<string, string>>(texts)!;
    }
}
