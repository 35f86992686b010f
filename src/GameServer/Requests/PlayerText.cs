using System.Globalization;
using Bistro.Wire;

namespace Bistro.GameServer;

/// <summary>Checks names and texts that a player has typed, before other players see them.</summary>
public static class PlayerText
{
    /// <summary>
    /// Returns the player's text without spaces at its ends. Null if it is too long or too short, or has control characters.
    /// </summary>
    public static string? Checked(string? text, int longest, int shortest = 1)
    {
        text = text?.Trim() ?? "";
        bool isLongEnough = PlayerNames.Visible(text).Trim().Length >= shortest;
        return isLongEnough && text.Length <= longest && !text.Any(char.IsControl) ? text : null;
    }

    /// <summary>Checks the name of a player or team, which may only contain visible letters. Null if the name isn't allowed.</summary>
    public static string? CheckedName(string? text, int longest, int shortest = 1) =>
        Checked(text, longest, shortest) is { } name && PlayerNames.Visible(name) == name ? name : null;

    /// <summary>Makes an allowed name of any text: removes invisible letters, and cuts off what is too long.</summary>
    public static string Fitted(string? text, int longest)
    {
        text = PlayerNames.Visible(string.Concat((text ?? "").Where(letter => !char.IsControl(letter)))).Trim();
        if (text.Length <= longest) return text;
        return text[..(char.IsHighSurrogate(text[longest - 1]) ? longest - 1 : longest)].TrimEnd();
    }

    /// <summary>Whether the name contains these letters. Case and accents don't matter: "izmir cafe" is in "İzmir Café".</summary>
    public static bool Has(string name, string letters) => CultureInfo.InvariantCulture.CompareInfo.IndexOf(
        WithDots(name), WithDots(letters), CompareOptions.IgnoreCase | CompareOptions.IgnoreNonSpace) >= 0;

    /// <summary>Replaces the Turkish letter without a dot by a normal "i", as comparisons treat them as different.</summary>
    private static string WithDots(string text) => text.Replace('ı', 'i');
}
