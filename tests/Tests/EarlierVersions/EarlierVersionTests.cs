using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text.Json;
using System.Text.Json.Nodes;
using Bistro.Game;
using Bistro.GameServer;
using Bistro.GameServer.Calendar;
using Bistro.GameServer.Shop;
using Bistro.Tests.WholeGame;
using Bistro.Wire;
using Microsoft.Data.Sqlite;

namespace Bistro.Tests.EarlierVersions;

/// <summary>
/// Each folder beside this file holds what one version wrote: a whole game, one filled example of all that is stored or sent,
/// and the requests that it sends. Members may have other names by now, and keep the old ones in the files by [JsonPropertyName].
/// </summary>
public class EarlierVersionTests
{
    private static readonly Assembly Server = typeof(GameApi).Assembly;

    private static readonly JsonSerializerOptions FilesOfClient = new() { IncludeFields = true };

    public static TheoryData<string> Versions => [.. Directory.GetDirectories(Folder()).Select(path => Path.GetFileName(path)!)];

    [Theory]
    [MemberData(nameof(Versions))]
    public void WhatItStoredOrSentIsReadWithEveryValue(string version)
    {
        var lost = new List<string>();
        var forms = JsonNode.Parse(File.ReadAllText(Path.Combine(Folder(), version, "forms.json")))!.AsObject();
        foreach (var (name, form) in forms)
        {
            string className = name.Split(' ')[0];
            var type = new[] { typeof(WireJson).Assembly, Server, typeof(BistroGame).Assembly }
                .Select(assembly => assembly.GetType($"Bistro.{className}")).FirstOrDefault(type => type != null);
            if (type == null) lost.Add($"{className}: if it has another name by now, give it that name in forms.json, too");
            else if (name != className) AddLost(lost, name, form, ConstantsOf(type));
            else AddLost(lost, name, form, WrittenAgain(type, form!));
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

    private static string Folder([CallerFilePath] string thisFile = "") => Path.GetDirectoryName(thisFile)!;
}
