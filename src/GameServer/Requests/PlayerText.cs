using Bistro.Wire;

namespace Bistro.GameServer;

/// <summary>Names and texts that a player has typed, before anybody else gets to see them.</summary>
public static class PlayerText
{
    /// <summary>The text without blanks at its ends; null when it is too short, too long or holds a control character.</summary>
    public static string? Checked(string? text, int longest, int shortest = 1)
    {
        text = text?.Trim() ?? "";
        return text.Length >= shortest && text.Length <= longest && !text.Any(char.IsControl) ? text : null;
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
}
