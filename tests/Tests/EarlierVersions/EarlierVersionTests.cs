using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using Bistro.Engine;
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
/// Reads what earlier versions of the game have written, so that nobody loses anything by an update. Each folder beside this file holds
/// what one version wrote: a whole saved game, an example of each member that was stored or sent for the first time, and the names of
/// requests and preferences. A member that was renamed since keeps its old name in the files by [JsonPropertyName]. With
/// KEEP_VERSION=2027-03, the tests add what is new today to the folder of that name.
/// </summary>
public partial class EarlierVersionTests
{
    private static readonly Assembly Server = typeof(GameApi).Assembly;

    private static readonly string? Kept = Environment.GetEnvironmentVariable("KEEP_VERSION");

    public static TheoryData<string> Versions => [.. VersionFolders()];

    [Theory]
    [MemberData(nameof(Versions))]
    public void WhatItStoredOrSentIsReadWithEveryValue(string version)
    {
        var lost = new List<string>();
        foreach (var (name, form) in FormsOf(version))
        {
            if (Examples.WrittenAgain(name, form!) is { } present) AddLost(lost, name, form, present);
            else lost.Add($"{name}: if the class has another name by now, give it that name in forms.json, too");
        }
        AssertNothingIsLost(lost);
    }

    /// <summary>
    /// Fails until everything that is stored or sent has an example. The example must be made before a member is renamed, because a later
    /// one would only know the new name.
    /// </summary>
    [Fact]
    public void AllThatIsStoredOrSentHasAnExample()
    {
        var examples = new Examples();
        foreach (string version in VersionFolders())
            foreach (var (name, form) in FormsOf(version)) examples.Show(name, form!);
        var forms = examples.ShowTheRest();
        string[] requests = NewIn("requests.txt", Rulebook.OfTheGame.Paths), preferences = NewIn("preferences.txt", PreferenceKeys());
        if (Kept != null) Keep(forms, requests, preferences);
        else Assert.True(forms.Count + requests.Length + preferences.Length == 0, $"""
            These are stored or sent, and later versions must know them by the same names. What has only been renamed keeps its old name by
            [JsonPropertyName]. What is new needs an example, which this makes:
            KEEP_VERSION={VersionFolders().Max()} dotnet test --filter EarlierVersions
            {string.Join('\n', [.. forms.Select(form => $"{form.Key}: {form.Value.ToJsonString()}"), .. requests, .. preferences])}
            """);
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
        // Leaves out "CopyMet", which is a note about the save's copies and no record of a class.
        command.CommandText =
            "SELECT 'PlayerRecord', record FROM players UNION ALL SELECT kind, record FROM records WHERE kind <> 'CopyMet'";
        using var records = command.ExecuteReader();
        while (records.Read())
        {
            var type = Array.Find(Server.GetTypes(), type => type.Name == records.GetString(0));
            if (type == null) lost.Add($"{records.GetString(0)}, whose name is a part of the save");
            else if (JsonNode.Parse(records.GetString(1)) is { } record) AddLost(lost, type.Name, record, Examples.WrittenAgain(type, record));
        }
        AssertNothingIsLost(lost);
    }

    [Theory]
    [MemberData(nameof(Versions))]
    public void ItsRequestsAreAnswered(string version) => Assert.Empty(ListOf(version, "requests.txt").Except(Rulebook.OfTheGame.Paths));

    /// <summary>
    /// The game must still read the preferences that this version has saved, so every word in their names must occur in today's code. Some
    /// are put together from parts, such as "PvP1" and "LastMatchWon", and some contain the names of events, boosters and popups.
    /// </summary>
    [Theory]
    [MemberData(nameof(Versions))]
    public void ItsPreferencesAreStillRead(string version)
    {
        string texts = string.Join('\n',
        [
            .. CompiledCode.Uses.Select(use => use.Value).OfType<string>().Distinct(),
            .. Enum.GetNames<EventKind>(), .. Enum.GetNames<BoosterKind>(), .. PopupQueues.Table.Select(popup => popup.Id),
        ]);
        var preferences = JsonNode.Parse(File.ReadAllText(Path.Combine(Folder(), version, "game", "preferences.json")))!.AsObject();
        var words = preferences.Select(preference => preference.Key).Concat(ListOf(version, "preferences.txt"))
            .SelectMany(key => Words().Matches(key)).Select(word => word.Value).Distinct();
        Assert.All(words, word => Assert.Contains(word, texts, StringComparison.Ordinal));
    }

    /// <summary>
    /// Opens a whole game that was saved in December 2026, and plays on. Its player had paid for energy and had no answer from the server
    /// yet, so he must get it now.
    /// </summary>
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
        if (Kept != null) KeepGame(player, folder);
    }

    /// <summary>
    /// Adds the new examples and names to the folder of the version that is being kept. What its files contain already isn't changed, so
    /// that a name which gets lost is still noticed.
    /// </summary>
    private static void Keep(SortedDictionary<string, JsonObject> forms, string[] requests, string[] preferences)
    {
        string version = Directory.CreateDirectory(Path.Combine(Folder(), Kept!)).FullName;
        foreach (var (name, known) in FormsOf(Kept!))
        {
            var form = known!.DeepClone().AsObject();
            foreach (var (member, value) in forms.GetValueOrDefault(name) ?? []) form.TryAdd(member, value?.DeepClone());
            forms[name] = form;
        }
        var lines = forms.Select(form => $"  {JsonSerializer.Serialize(form.Key)}: {form.Value.ToJsonString()}");
        File.WriteAllText(Path.Combine(version, "forms.json"), $"{{\n{string.Join(",\n", lines)}\n}}\n");
        foreach (var (file, added) in new[] { ("requests.txt", requests), ("preferences.txt", preferences) })
            File.WriteAllLines(Path.Combine(version, file), ListOf(Kept!, file).Concat(added).Order(StringComparer.Ordinal));
    }

    private static void KeepGame(SensiblePlayer player, string folder)
    {
        string game = Path.Combine(Folder(), Kept!, "game");
        if (Directory.Exists(game)) return;
        player.Server.Api.Keeper.KeepCopy();
        player.Host.Preferences.Save();
        player.Host.Files.Finish();
        Copy(Directory.GetDirectories(Path.Combine(folder, "copies")).Max()!, game, "players.db");
        Copy(folder, game, "preferences.json", "secrets.json");
        Copy(Path.Combine(folder, "QXCache"), Path.Combine(game, "QXCache"), "*");
    }

    private static IEnumerable<string> VersionFolders() => Directory.GetDirectories(Folder()).Select(path => Path.GetFileName(path)!);

    private static JsonObject FormsOf(string version) => Path.Combine(Folder(), version, "forms.json") is var file && File.Exists(file)
        ? JsonNode.Parse(File.ReadAllText(file))!.AsObject()
        : [];

    private static string[] ListOf(string version, string list) =>
        Path.Combine(Folder(), version, list) is var file && File.Exists(file) ? File.ReadAllLines(file) : [];

    private static string[] NewIn(string list, IEnumerable<string> present) =>
        [.. present.Except(VersionFolders().SelectMany(version => ListOf(version, list)))];

    private static IEnumerable<string> PreferenceKeys() => CompiledCode.Uses
        .Where(use => use.Taker?.DeclaringType == typeof(Preferences) && use.Parameter == "key").Select(use => use.Value).OfType<string>();

    private static void AssertNothingIsLost(List<string> lost) => Assert.True(lost.Count == 0, $"""
        Whoever comes from that version would lose these. What has been renamed keeps its old name by [JsonPropertyName].
        {string.Join('\n', lost.Distinct())}
        """);

    /// <summary>
    /// Compares an old example with its present form and lists what was lost or changed. A value that was null may also be missing.
    /// </summary>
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
        Copy(game, copy, "*");
        Copy(Path.Combine(game, "QXCache"), Path.Combine(copy, "QXCache"), "*");
        return copy;
    }

    private static void Copy(string from, string to, params string[] files)
    {
        Directory.CreateDirectory(to);
        foreach (string file in files.SelectMany(name => Directory.GetFiles(from, name))) File.Copy(file, Path.Combine(to, Path.GetFileName(file)));
    }

    [GeneratedRegex("[A-Za-z]{2,}")]
    private static partial Regex Words();

    private static string Folder([CallerFilePath] string thisFile = "") => Path.GetDirectoryName(thisFile)!;
}
