using Bistro.Engine;

namespace Bistro.Game.Framework;

/// Amounts that count up or down to their new value before the player's eyes.
public static class CountingText
{
    /// Shows the old value at once and counts to the new one. Easing, delay and what follows are set on the motion.
    public static Tween UpdateTextFieldWithIncrementalScrambleEffect(
        this Text text, long oldValue, long newValue, float seconds, string prefix = "", string suffix = "")
    {
        Show(oldValue);
        return text.Count(oldValue, newValue, seconds, Show);

        void Show(long value) => text.Value = $"{prefix}{value.ToPrice()}{suffix}";
    }
}
