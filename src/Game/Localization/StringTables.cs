using System.Text.Json;
using Bistro.Engine;

namespace Bistro.Game.Localization;

/// <summary>All texts of one language: a folder with a file for each table, of the form { "Team_Leader": "Leader" }.</summary>
public sealed class StringTables(string folder, Action<string> loaded)
{
    private readonly string language = Path.GetFileName(folder);
    private readonly Dictionary<string, StringTable> tables = [];

    /// <summary>A table is read when it is first asked for. One that the language lacks is an empty one.</summary>
    public StringTable this[string name] =>
        tables.TryGetValue(name, out var table) ? table
            : tables[name] = new StringTable(name, Read(name), language, missed => LastMissing = missed);

    /// <summary>Which text was last asked for in vain, for whoever finds "NOT_FOUND" on the screen.</summary>
    public string LastMissing { get; private set; } = "";

    private Dictionary<string, string> Read(string name)
    {
        try
        {
            var texts = JsonSerializer.Deserialize<Dictionary<string, string>>(File.ReadAllBytes(Path.Combine(folder, $"{name}.json")));
            loaded(name);
            return texts ?? [];
        }
        catch (Exception exception) when (exception is IOException or JsonException)
        {
            Log.Error(exception, "Localization");
            return [];
        }
    }
}
