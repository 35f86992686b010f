namespace Bistro.Game.Framework;

/// <summary>Writes amounts for buttons, bars and price tags, in the number style of the player's language.</summary>
public static class NumberFormat
{
    private const long Thousand = 999, Million = 999_999, Billion = 999_999_999;

    /// <summary>Shortens a number: 999, 1.1K, 1.23M, 1.235B.</summary>
    public static string ToKMB(this long number) => Shorten(number, "0,,,.###B", "0,,.##M");

    public static string ToKMB(this int number) => ToKMB((long)number);

    /// <summary>Shortens a number to one decimal place: 999, 1.1K, 1.2M, 1.2B.</summary>
    public static string ToKMBOneFraction(this long number) => Shorten(number, "0,,,.#B", "0,,.#M");

    /// <summary>Writes the whole number with separators: 1,234,567.</summary>
    public static string ToPrice(this long amount) => amount.ToString("N0");

    public static string ToPrice(this int amount) => ToPrice((long)amount);

    /// <summary>Writes a percentage as the player's language does: 300%, 300 % or %300. The text never breaks into two lines.</summary>
    public static string ToPercent(this float percent) =>
        (percent / 100).ToString(percent % 1 == 0 ? "P0" : "P1").Replace(' ', '\u00A0');

    public static string ToPercent(this long percent) => ToPercent((float)percent);

    public static string ToPercent(this int percent) => ToPercent((float)percent);

    private static string Shorten(long number, string billions, string millions) => number switch
    {
        > Billion or < -Billion => number.ToString(billions),
        > Million or < -Million => number.ToString(millions),
        > Thousand or < -Thousand => number.ToString("0,.#K"),
        _ => number.ToString(),
    };
}
