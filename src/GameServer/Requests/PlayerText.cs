using System.Globalization;
using Bistro.Wire;

namespace Bistro.GameServer;

/// <summary>Names and texts that a player has typed, before anybody else gets to see them.</summary>
public static class PlayerText
{
    /// <summary>
    /// The text without blanks at its ends; null when it is too long or holds a control character, or too little of it can be seen.
    /// </summary>
    public static string? Checked(string? text, int longest, int shortest = 1)
    {
        text = text?.Trim() ?? "";
        bool isLongEnough = PlayerNames.Visible(text).Trim().Length >= shortest;
        return isLongEnough && text.Length <= longest && !text.Any(char.IsControl) ? text : null;
    }

    /// <summary>For a player's or a team's name, in which others see every letter. Elsewhere emoji need some that nobody sees.</summary>
    public static string? CheckedName(string? text, int longest, int shortest = 1) =>
        Checked(text, longest, shortest) is { } name && PlayerNames.Visible(name) == name ? name : null;

    /// <summary>For a name where nothing can be refused: drops what nobody sees, and cuts off what is too long.</summary>
    public static string Fitted(string? text, int longest)
    {
        text = PlayerNames.Visible(string.Concat((text ?? "").Where(letter => !char.IsControl(letter)))).Trim();
        if (text.Length <= longest) return text;
        return text[..(char.IsHighSurrogate(text[longest - 1]) ? longest - 1 : longest)].TrimEnd();
    }

    /// <summary>Whether a name has these letters, without regard to case and accents: "izmir cafe" is in "İzmir Café".</summary>
    public static bool Has(string name, string letters) => CultureInfo.InvariantCulture.CompareInfo.IndexOf(
        WithDots(name), WithDots(letters), CompareOptions.IgnoreCase | CompareOptions.IgnoreNonSpace) >= 0;

    /// <summary>Outside of Turkey, the letter without a dot counts as one of its own.</summary>
    private static string WithDots(string text) => text.Replace('ı', 'i');
}
