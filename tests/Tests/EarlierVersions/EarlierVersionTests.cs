using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using Bistro.Game;
using Bistro.GameServer;
using Bistro.GameServer.Calendar;
using Bistro.GameServer.Shop;
using Bistro.GameServer.Ui;
using Bistro.Tests.WholeGame;
using Bistro.Tests.Wiring;
using Bistro.Wire;
using Microsoft.Data.Sqlite;

namespace Bistro.Tests.EarlierVersions;

/// <summary>
/// Each folder beside this file holds what one version wrote: a whole game, one filled example of all that is stored or sent,
/// and the requests that it sends. Members may have other names by now, and keep the old ones in the files by [JsonPropertyName].
/// KEEP_VERSION=2027-03 adds a folder of that name with what today's version writes.
/// </summary>
public partial class EarlierVersionTests
{
    private static readonly Assembly Server = typeof(GameApi).Assembly;

    private static readonly JsonSerializerOptions FilesOfClient = new() { IncludeFields = true };

    private static readonly string? Kept = Environment.GetEnvironmentVariable("KEEP_VERSION");

    public static TheoryData<string> Versions => [.. Directory.GetDirectories(Folder()).Select(path => Path.GetFileName(path)!)];

    [Theory]
    [MemberData(nameof(Versions))]
    public void WhatItStoredOrSentIsReadWithEveryValue(string version)
    {
        var lost = new List<string>();
        foreach (var (name, form) in FormsOf(version))
        {
            if (Present(name, form!) is { } present) AddLost(lost, name, form, present);
            else lost.Add($"{name}: if the class has another name by now, give it that name in forms.json, too");
        }
        Assert.Empty(lost);
    }

    [Theory]
    [MemberData(nameof(Versions))]
    public void ItsSavedRecordsAreReadWithEveryValue(string version)
    {
        var lost = new List<string>();
        string file = Path.Combine(Folder(), version, "game", "players.db");
        using var save = new SqliteConnection($"Data Source={file};Mode=ReadOnly;Pooling=False");
        save.Open();
        using var command = save.CreateCommand();
        command.CommandText = "SELECT 'PlayerRecord', record FROM players UNION ALL SELECT kind, record FROM records";
        using var records = command.ExecuteReader();
        while (records.Read())
        {
            var type = Array.Find(Server.GetTypes(), type => type.Name == records.GetString(0));
            if (type == null) lost.Add($"{records.GetString(0)}, whose name is a part of the save");
            else if (JsonNode.Parse(records.GetString(1)) is { } record) AddLost(lost, type.Name, record, WrittenAgain(type, record));
        }
        Assert.Empty(lost.Distinct());
    }

    [Theory]
    [MemberData(nameof(Versions))]
    public void ItsRequestsAreAnswered(string version) =>
        Assert.Empty(File.ReadAllLines(Path.Combine(Folder(), version, "requests.txt")).Except(Rulebook.OfTheGame.Paths));

    /// <summary>
    /// Their names stand in the code as texts, some of them in parts: "PvP1_LastMatchWon". The server names events, boosters and popups.
    /// </summary>
    [Fact]
    public void ThePreferencesOfDecember2026AreStillRead()
    {
        string texts = string.Join('\n',
        [
            .. CompiledCode.Uses.Select(use => use.Value).OfType<string>().Distinct(),
            .. Enum.GetNames<EventKind>(), .. Enum.GetNames<BoosterKind>(), .. PopupQueues.Table.Select(popup => popup.Id),
        ]);
        var preferences = JsonNode.Parse(File.ReadAllText(Path.Combine(Folder(), "2026-12", "game", "preferences.json")))!.AsObject();
        var words = preferences.SelectMany(preference => Words().Matches(preference.Key)).Select(word => word.Value).Distinct();
        Assert.All(words, word => Assert.Contains(word, texts, StringComparison.Ordinal));
    }

    /// <summary>He had paid for energy, and the server hadn't answered yet.</summary>
    [Fact]
    public void AGameOfDecember2026GoesOn()
    {
        string folder = CopyOf("2026-12");
        var events = Enum.GetValues<EventKind>().Where(kind => kind != EventKind.TreasureGame);
        using var player = new SensiblePlayer(new() { Events = [.. events], HasTeams = true, HasFriends = true }, folder);
        player.Calendar.Advance(new DateTimeOffset(2027, 1, 17, 4, 0, 0, TimeSpan.Zero) - player.Calendar.GetUtcNow());
        player.Settle();
        Assert.Equal((34, 825, 645, 5, "club8"), player.Server.Act(turn =>
            (turn.Level, turn.Player.Wallet.Star, turn.Player.Trail.Step, turn.Player.CoinSlot.Mission, turn.Player.Team.TeamId)));
        Assert.False(player.IsOn("IsMusicEnabled"));
        player.Sit();
        player.AssertWalletIsTrue();
        Assert.Equal([StoreOrderState.Finished], player.Server.Act(turn => Store.OrdersOf(turn).Select(order => order.State)));
        if (Kept != null) Keep(player.Server.Api, Path.Combine(folder, "copies"));
    }

    /// <summary>The examples are those of December 2026, with what their classes have got since.</summary>
    private static void Keep(GameApi server, string copies)
    {
        string version = Path.Combine(Folder(), Kept!), game = Directory.CreateDirectory(Path.Combine(version, "game")).FullName;
        server.KeepCopy();
        File.Copy(Directory.GetFiles(copies, "players.db", SearchOption.AllDirectories).Max()!, Path.Combine(game, "players.db"), true);
        File.WriteAllLines(Path.Combine(version, "requests.txt"), Rulebook.OfTheGame.Paths.Order(StringComparer.Ordinal));
        var forms = FormsOf("2026-12").Select(form => $"  {JsonSerializer.Serialize(form.Key)}: {Present(form.Key, form.Value!)?.ToJsonString()}");
        File.WriteAllText(Path.Combine(version, "forms.json"), $"{{\n{string.Join(",\n", forms)}\n}}\n");
    }

    private static JsonObject FormsOf(string version) =>
        JsonNode.Parse(File.ReadAllText(Path.Combine(Folder(), version, "forms.json")))!.AsObject();

    /// <summary>What the class of that name reads of it and writes by now, or the "constants" of that class. Null without the class.</summary>
    private static JsonNode? Present(string name, JsonNode form)
    {
        string className = name.Split(' ')[0];
        var type = new[] { typeof(WireJson).Assembly, Server, typeof(BistroGame).Assembly }
            .Select(assembly => assembly.GetType($"Bistro.{className}")).FirstOrDefault(type => type != null);
        return type == null ? null : name == className ? WrittenAgain(type, form) : ConstantsOf(type);
    }

    private static JsonNode? WrittenAgain(Type type, JsonNode form)
    {
        var format = type.Assembly == typeof(BistroGame).Assembly ? FilesOfClient : WireJson.Options;
        if (!type.IsEnum) return JsonSerializer.SerializeToNode(form.Deserialize(type, format), type, format);
        return new JsonObject(Enum.GetNames(type)
            .Select(name => KeyValuePair.Create(name, JsonSerializer.SerializeToNode(Enum.Parse(type, name), type, format))));
    }

    private static JsonObject ConstantsOf(Type type) => new(type.GetFields().Where(field => field.IsLiteral)
        .Select(field => KeyValuePair.Create(field.Name, (JsonNode?)field.GetRawConstantValue()?.ToString())));

    /// <summary>What was left out later has a null or nothing in its place.</summary>
    private static void AddLost(List<string> lost, string path, JsonNode? old, JsonNode? present)
    {
        if (old is JsonObject members)
            foreach (var (name, value) in members) AddLost(lost, $"{path}.{name}", value, (present as JsonObject)?[name]);
        else if (old is JsonArray list)
            for (int i = 0; i < list.Count; i++) AddLost(lost, $"{path}[]", list[i], (present as JsonArray)?.ElementAtOrDefault(i));
        else if (!JsonNode.DeepEquals(old, present)) lost.Add($"{path}: {old} is {present?.ToJsonString() ?? "lost"}");
    }

    private static string CopyOf(string version)
    {
        string game = Path.Combine(Folder(), version, "game"), copy = Directory.CreateTempSubdirectory("bistro-test-").FullName;
        foreach (string file in Directory.GetFiles(game, "*", SearchOption.AllDirectories))
        {
            string target = Path.Combine(copy, Path.GetRelativePath(game, file));
            Directory.CreateDirectory(Path.GetDirectoryName(target)!);
            File.Copy(file, target);
        }
        return copy;
    }

    [GeneratedRegex("[A-Za-z]{2,}")]
    private static partial Regex Words();

    private static string Folder([CallerFilePath] string thisFile = "") => Path.GetDirectoryName(thisFile)!;
}
