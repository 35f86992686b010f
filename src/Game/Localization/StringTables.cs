using System.Text.Json;
using Bistro.Engine;

namespace Bistro.Game.Localization;

/// <summary>
/// All texts of one language: a folder with a file for each table, of the form { "Team_Leader": "Leader" }. What is missing there comes
/// from the English folder beside it.
/// </summary>
public sealed class StringTables(string folder, Action<string> loaded)
{
    private const string English = "en";

    private readonly Dictionary<(string Language, string Name), StringTable> tables = [];
    private readonly string ownLanguage = Path.GetFileName(folder);

    /// <summary>The table of that name, which is read when it is first asked for. It is empty if the language doesn't have it.</summary>
    public StringTable this[string name] => TableIn(ownLanguage, name);

    /// <summary>The last text that wasn't found, to explain a "NOT_FOUND" on the screen.</summary>
    public string LastMissing { get; private set; } = "";

    private StringTable TableIn(string language, string name)
    {
        if (tables.TryGetValue((language, name), out var table)) return table;
        return tables[(language, name)] = new StringTable(
            name, Read(language, name), language, missed => LastMissing = missed, language == English ? null : () => TableIn(English, name));
    }

    private Dictionary<string, string> Read(string language, string name)
    {
        string file = Path.Combine(folder, "..", language, $"{name}.json");
        if (language != English && !File.Exists(file)) return [];
        try
        {
            var texts = JsonSerializer.Deserialize<Dictionary<string, string>>(File.ReadAllBytes(file));
            loaded(name);
            return texts ?? [];
        }
        catch (Exception exception) when (exception is IOException or JsonException)
        {
            Log.Error(new InvalidDataException($"The texts in {Path.GetFullPath(file)} can't be read", exception), "Localization");
            return [];
        }
    }
}
