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

    public static readonly string[] SmallTalk = All("SmallTalk"), Answers = All("Answer"), AnswersToQuestions = All("Shrug");
    public static readonly string[] Welcomes = All("Welcome"), Thanks = All("Thanks"), Mottos = All("Motto");

    /// <summary>None for a real player's words, whatever they are.</summary>
    public static string? KeyOf(string? text, string? speakerId) =>
        text != null && speakerId != null && SimulatedPlayers.IndexOf(speakerId) != null ? Keys.GetValueOrDefault(text) : null;

    /// <summary>None once somebody has written another one.</summary>
    public static string? KeyOfMotto(string description) => Keys.GetValueOrDefault(description);

    private static string[] All(string kind) => [.. Lines.Where(line => line.Key.StartsWith(kind)).Select(line => line.Value)];

    private static Dictionary<string, string> Read()
    {
        using var texts = typeof(TeamTalk).Assembly.GetManifestResourceStream("TeamTalk")!;
        return JsonSerializer.Deserialize<Dictionary<string, string>>(texts)!;
    }
}
