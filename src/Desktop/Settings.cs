using System.Collections;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;
using Bistro.Game;
using Bistro.Game.Connection;

namespace Bistro.Desktop;

/// <summary>
/// Reads the settings of this installation from settings.json in the data folder. An environment variable such as BISTRO_ApiBaseUrl
/// replaces the setting in the file. The names are those of GameSettings, in upper or lower case.
/// </summary>
internal static class Settings
{
    private const string VariablePrefix = "BISTRO_";

    private static readonly JsonSerializerOptions Json = new()
    {
        NumberHandling = JsonNumberHandling.AllowReadingFromString, PropertyNameCaseInsensitive = true,
    };

    /// <summary>Reads the settings. ApiBaseUrl is empty if it isn't set.</summary>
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
        // This is the usual case. Without the serializer, the game starts faster.
        if (entries.Count == 0) return new GameSettings { ApiBaseUrl = "" };
        // Values that were copied often contain a space at the end.
        foreach (var (name, value) in entries.ToArray())
            if (value?.GetValueKind() == JsonValueKind.String) entries[name] = value.GetValue<string>().Trim();
        entries[nameof(GameSettings.ApiBaseUrl)] ??= "";
        try { return entries.Deserialize<GameSettings>(Json)!; }
        catch (JsonException wrongKind) { throw new InvalidSettingException(wrongKind.Message); }
    }

    /// <summary>
    /// The folder for what the game remembers of the player. Each server has a folder of its own. So the player begins anew on another
    /// server, his keys aren't sent there, and he finds his game again when he comes back.
    /// </summary>
    public static string PlayerFolder(string dataFolder, GameSettings settings) =>
        settings.ApiBaseUrl == "" ? dataFolder : ServerFolders.Latest(dataFolder, settings);

    /// <summary>The folder that OnlyWindow uses. It is the same for everything that the game may remember of this server.</summary>
    public static string WindowFolder(string dataFolder, GameSettings settings) =>
        settings.ApiBaseUrl == "" ? dataFolder : ServerFolders.Oldest(dataFolder, settings);

    private static JsonObject Parse(string text) =>
        JsonNode.Parse(text, documentOptions: new() { AllowDuplicateProperties = false }) as JsonObject
        ?? throw new JsonException("They are no object.");
}
