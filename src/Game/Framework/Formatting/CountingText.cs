using Bistro.Engine;

namespace Bistro.Game.Framework;

/// <summary>Texts in which a number visibly counts up or down to its new value.</summary>
public static class CountingText
{
    /// <summary>Shows the old value at once and then counts to the new one. Easing and delay can be set on the returned tween.</summary>
    public static Tween UpdateTextFieldWithIncrementalScrambleEffect(
        this Text text, long oldValue, long newValue, float seconds, string prefix = "", string suffix = "")
    {
        Show(oldValue);
        return text.Count(oldValue, newValue, seconds, Show);

        void Show(long value) => text.Value = $"{prefix}{value.ToPrice()}{suffix}";
    }

    /// <summary>Counts two numbers at once. They take the places of "V1" and "V2" in the template.</summary>
    public static Tween UpdateTextField2ValueWithIncrementalScrambleEffect(
        this Text text, string template, long oldFirst, long newFirst, long oldSecond, long newSecond, float seconds)
    {
        Show(0);
        return text.Animate(seconds, Show);

        void Show(float share) => text.Value = template
            .Replace("V1", $"{Between(oldFirst, newFirst, share)}").Replace("V2", $"{Between(oldSecond, newSecond, share)}");
    }

    private static long Between(long from, long to, float share) => share == 1 ? to : from + (long)((to - from) * (double)share);
}
