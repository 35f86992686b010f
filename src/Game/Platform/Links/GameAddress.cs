namespace Bistro.Game.Platform;

/// <summary>An address that leads into the game, such as bistro://open?deep_link_value=BONAPPETIT. Anybody can write one.</summary>
public sealed record GameAddress(string Kind, IReadOnlyDictionary<string, string> Parameters)
{
    /// <summary>The kinds of addresses: a link that was opened, a push message, and a tap on a local notification.</summary>
    public const string Open = "open", Push = "push", Local = "local";

    private const string Scheme = "bistro";
    private const int Longest = 2000;

    /// <summary>The id of the player who has sent an invitation. Null for other links.</summary>
    public string? Referrer => Parameters.GetValueOrDefault("deep_link_sub1") ?? Parameters.GetValueOrDefault("af_sub1");

    public static string Write(string kind, IEnumerable<(string Name, string Value)> parameters) =>
        $"{Scheme}://{kind}?{string.Join('&', parameters.Select(part => $"{part.Name}={Uri.EscapeDataString(part.Value)}"))}";

    /// <summary>Reads an address that leads into the game. Null if the text is no such address.</summary>
    public static GameAddress? Read(string text)
    {
        if (text.Length > Longest || !Uri.TryCreate(text.Trim(), UriKind.Absolute, out var uri)) return null;
        if (uri is not { Scheme: Scheme, Host: Open or Push or Local }) return null;
        var parameters = new Dictionary<string, string>();
        foreach (string pair in uri.Query.TrimStart('?').Split('&', StringSplitOptions.RemoveEmptyEntries))
        {
            string[] parts = pair.Split('=', 2);
            parameters.TryAdd(Uri.UnescapeDataString(parts[0]), parts.Length > 1 ? Uri.UnescapeDataString(parts[1]) : "");
        }
        return new GameAddress(uri.Host, parameters);
    }
}
