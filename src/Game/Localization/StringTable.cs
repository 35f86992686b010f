using System.Text;
using Bistro.Engine;

namespace Bistro.Game.Localization;

/// <summary>
/// The texts of one part of the game in one language, by key. A text that isn't translated yet comes in English. One that doesn't exist at
/// all is logged and reads "NOT_FOUND", so that no screen fails because of it.
/// </summary>
public sealed class StringTable(
    string name, Dictionary<string, string> texts, string language = "en", Action<string>? missed = null, Func<StringTable>? english = null)
{
    public const string NotFound = "NOT_FOUND";

    public int Count => texts.Count > 0 || english == null ? texts.Count : english().Count;

    public bool Contains(string key) => texts.ContainsKey(key);

    /// <summary>The text as it is stored. Braces in it stay as they are.</summary>
    public string this[string? key] =>
        texts.TryGetValue(key ?? "", out string? text) ? text : english?.Invoke()[key] ?? Missing($"no text \"{key}\"");

    /// <summary>
    /// The text with every {NAME} replaced by the value of that name. Braces within a value stay as they are. {DAYS:one day|# days} becomes
    /// the form that fits the value of DAYS, with that value for "#"; see Plurals.
    /// </summary>
    public string Fill(string? key, params ReadOnlySpan<(string Name, string Value)> values)
    {
        if (!texts.TryGetValue(key ?? "", out string? text)) return english?.Invoke().Fill(key, values) ?? this[key];
        var filled = new StringBuilder(text.Length + 16);
        int next = 0;
        for (int open = text.IndexOf('{'); open >= 0; open = text.IndexOf('{', next))
        {
            int close = text.IndexOf('}', open);
            if (close < 0) break;
            var slot = text.AsSpan(open + 1, close - open - 1);
            int colon = slot.IndexOf(':');
            if (ValueOf(colon < 0 ? slot : slot[..colon], values) is not { } value)
                return Missing($"no value for {text[open..(close + 1)]} of \"{key}\"");
            filled.Append(text, next, open - next)
                .Append(colon < 0 ? value : Plurals.Choose(language, value, slot[(colon + 1)..].ToString()));
            next = close + 1;
        }
        return filled.Append(text, next, text.Length - next).ToString();
    }

    private static string? ValueOf(ReadOnlySpan<char> name, ReadOnlySpan<(string Name, string Value)> values)
    {
        foreach (var value in values)
            if (name.SequenceEqual(value.Name)) return value.Value ?? "";
        return null;
    }

    private string Missing(string what)
    {
        Log.Write($"{name}: {what}", "Localization");
        missed?.Invoke($"{name}: {what}");
        return NotFound;
    }
}
