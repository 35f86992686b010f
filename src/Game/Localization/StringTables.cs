using System.Text.Json;

namespace Bistro.Game.Localization;

/// All texts of one language, as its file holds them.
public sealed class StringTables
{
    private readonly Dictionary<string, StringTable> tables = [];

    /// Reads a file of the form { "TableTeam": { "Team_Leader": "Leader" } }.
    public static StringTables Read(Stream json)
    {
        var read = JsonSerializer.Deserialize<Dictionary<string, Dictionary<string, string>>>(json) ?? [];
        var result = new StringTables();
        foreach (var (name, texts) in read) result.tables.Add(name, new StringTable(name, texts));
        return result;
    }

    /// A table that the language lacks is an empty one.
    public StringTable this[string name] =>
        tables.TryGetValue(name, out var table) ? table : tables[name] = new StringTable(name, []);
}
