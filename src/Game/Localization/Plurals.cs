namespace Bistro.Game.Localization;

/// <summary>
/// Chooses the form of a word that goes with a number. Most languages of Europe have two forms, "card|cards". Polish has three, as in "1
/// karta|2 karty|5 kart", and so has Romanian: "1 carte|2 cărți|20 de cărți".
/// </summary>
public static class Plurals
{
    /// <summary>Returns the form that fits the number. The forms are separated by "|", and "#" in them becomes the number.</summary>
    public static string Choose(string language, string number, string forms)
    {
        string[] all = forms.Split('|');
        return all[Math.Min(FormFor(language, number), all.Length - 1)].Replace("#", number);
    }

    private static int FormFor(string language, string number)
    {
        // A short form such as "1.5K" is a large number, whatever its digits say.
        if (!char.IsAsciiDigit(number.LastOrDefault())) return int.MaxValue;
        long count = number.Where(char.IsAsciiDigit).Aggregate(0L, static (sum, digit) => sum * 10 + digit - '0');
        long ending = count % 100, digit = ending is >= 11 and <= 19 ? 0 : count % 10;
        return language switch
        {
            "fr" => count < 2 ? 0 : 1,
            "pl" => count == 1 ? 0 : digit is >= 2 and <= 4 ? 1 : 2,
            "ru" or "uk" or "be" or "hr" or "sr" or "bs" => digit == 1 ? 0 : digit is >= 2 and <= 4 ? 1 : 2,
            "cs" or "sk" => count == 1 ? 0 : count is >= 2 and <= 4 ? 1 : 2,
            "sl" => ending == 1 ? 0 : ending == 2 ? 1 : ending is 3 or 4 ? 2 : 3,
            "lt" or "lv" => digit == 1 ? 0 : digit >= 2 ? 1 : 2,
            "mk" or "is" => digit == 1 ? 0 : 1,
            "ro" => count == 1 ? 0 : count == 0 || ending is >= 1 and <= 19 ? 1 : 2,
            "ga" => count is 1 or 2 ? (int)count - 1 : count is >= 3 and <= 6 ? 2 : count is >= 7 and <= 10 ? 3 : 4,
            "mt" => count is 1 or 2 ? (int)count - 1 : count == 0 || ending is >= 3 and <= 10 ? 2 : ending is >= 11 and <= 19 ? 3 : 4,
            _ => count == 1 ? 0 : 1,
        };
    }
}
