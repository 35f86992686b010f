namespace Bistro.Game.Localization;

/// <summary>
/// Which form of a word goes with a number. Polish and Romanian have three of them, as in "1 karta|2 karty|5 kart" and
/// "1 carte|2 cărți|20 de cărți"; the other languages have two.
/// </summary>
public static class Plurals
{
    /// <summary>The fitting one of the forms, which "|" separates, with the number in the place of "#".</summary>
    public static string Choose(string language, string number, string forms)
    {
        string[] all = forms.Split('|');
        return all[Math.Min(FormFor(language, number), all.Length - 1)].Replace("#", number);
    }

    private static int FormFor(string language, string number)
    {
        // A short form such as "1.5K" is a large number, whatever its digits say.
        if (!char.IsAsciiDigit(number.LastOrDefault())) return 2;
        long count = number.Where(char.IsAsciiDigit).Aggregate(0L, static (sum, digit) => sum * 10 + digit - '0');
        return language switch
        {
            "fr" => count < 2 ? 0 : 1,
            "pl" => count == 1 ? 0 : count % 10 is >= 2 and <= 4 && count % 100 is not (>= 12 and <= 14) ? 1 : 2,
            "ro" => count == 1 ? 0 : count == 0 || count % 100 is >= 1 and <= 19 ? 1 : 2,
            _ => count == 1 ? 0 : 1,
        };
    }
}
