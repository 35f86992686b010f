using System.Collections;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;
using Bistro.Game;
using Bistro.Game.Connection;

namespace Bistro.Desktop;

/// <summary>
/// What one installation sets: the entries of settings.json in the data folder, and before them
/// environment variables such as BISTRO_ApiBaseUrl. The names are those of GameSettings, in capitals or not.
/// </summary>
internal static class Settings
{
    private const string VariablePrefix = "BISTRO_";

    private static readonly JsonSerializerOptions Json = new()
    {
        NumberHandling = JsonNumberHandling.AllowReadingFromString, PropertyNameCaseInsensitive = true,
    };

    /// <summary>ApiBaseUrl is empty when nothing sets it.</summary>
    public static GameSettings Read(string dataFolder)
    {
        string path = GameSettings.FileIn(dataFolder);
        var entries = new JsonObject(new() { PropertyNameCaseInsensitive = true });
        if (File.Exists(path))
            foreach (var (name, value) in Parse(File.ReadAllText(path))) entries[name] = value?.DeepClone();
        foreach (DictionaryEntry variable in Environment.GetEnvironmentVariables())
        {
            string name = (string)variable.Key;
            if (name.StartsWith(VariablePrefix, StringComparison.Ordinal)) entries[name[VariablePrefix.Length..]] = (string?)variable.Value;
        }
        // The usual case, in which the start needn't wait for the serializer to get ready.
        if (entries.Count == 0) return new GameSettings { ApiBaseUrl = "" };
        // One that was copied has often brought a blank along.
        foreach (var (name, value) in entries.ToArray())
            if (value?.GetValueKind() == JsonValueKind.String) entries[name] = value.GetValue<string>().Trim();
        entries[nameof(GameSettings.ApiBaseUrl)] ??= "";
        try { return entries.Deserialize<GameSettings>(Json)!; }
        catch (JsonException wrongKind) { throw new InvalidSettingException(wrongKind.Message); }
    }

    /// <summary>
    /// What the game remembers of the player belongs to one server. On another he begins anew, under keys that no other server learns,
    /// and finds his own game as it was when he comes back.
    /// </summary>
    public static string PlayerFolder(string dataFolder, GameSettings settings) =>
        settings.ApiBaseUrl == "" ? dataFolder : ServerFolders.Latest(dataFolder, settings);

    /// <summary>Where one window stands for all that the game may remember of the server.</summary>
    public static string WindowFolder(string dataFolder, GameSettings settings) =>
        settings.ApiBaseUrl == "" ? dataFolder : ServerFolders.Oldest(dataFolder, settings);

    private static JsonObject Parse(string text) =>
        JsonNode.Parse(text, documentOptions: new() { AllowDuplicateProperties = false }) as JsonObject
        ?? throw new JsonException("They are no object.");
}
