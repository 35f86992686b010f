using Bistro.Engine;

namespace Bistro.Game.Framework;

/// <summary>Amounts that count up or down to their new value before the player's eyes.</summary>
public static class CountingText
{
    /// <summary>Shows the old value at once and counts to the new one. Easing, delay and what follows are set on the motion.</summary>
    public static Tween UpdateTextFieldWithIncrementalScrambleEffect(
        this Text text, long oldValue, long newValue, float seconds, string prefix = "", string suffix = "")
    {
        Show(oldValue);
        return text.Count(oldValue, newValue, seconds, Show);

        void Show(long value) => text.Value = $"{prefix}{value.ToPrice()}{suffix}";
    }

    /// <summary>The same for two amounts at once, in the places of "V1" and "V2" in the template.</summary>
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
