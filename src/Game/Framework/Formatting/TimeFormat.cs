using Bistro.Game.Localization;

namespace Bistro.Game.Framework;

/// <summary>
/// Writes times left and times ago as texts. Durations are in whole seconds, unless a method says otherwise. Some languages have a space
/// after each part, such as the days; it is removed at the end.
/// </summary>
public static class TimeFormat
{
    private const long Minute = 60, Hour = 3600, Day = 86_400;

    /// <summary>Writes a duration as a clock, with only the parts that it needs: 05, 01:00, 24:00:00.</summary>
    public static string ToHMS(long seconds, bool shouldAlwaysDisplayMinutes = false)
    {
        seconds = Math.Max(0, seconds);
        string hours = seconds >= Hour ? $"{seconds / Hour:D2}:" : "";
        string minutes = seconds >= Minute || shouldAlwaysDisplayMinutes ? $"{seconds % Hour / Minute:D2}:" : "";
        return $"{hours}{minutes}{seconds % Minute:D2}";
    }

    /// <summary>Writes a duration as days if it lasts at least two days, else as a clock.</summary>
    public static string ToDH(this LocalizationManager texts, long seconds) =>
        seconds >= 2 * Day ? texts.PopupGeneralXDays($"{seconds / Day}").TrimEnd() : ToHMS(seconds, shouldAlwaysDisplayMinutes: true);

    /// <summary>Writes days, hours, minutes and seconds, without the parts that are 0.</summary>
    public static string ToDHMS(this LocalizationManager texts, long seconds) =>
        (DaysHoursMinutes(texts, seconds) + (seconds % Minute > 0 ? texts.PopupGeneralXSec($"{seconds % Minute}") : "")).TrimEnd();

    /// <summary>Writes days, hours and minutes. Below a minute, it writes the seconds.</summary>
    public static string ToDHM(this LocalizationManager texts, long seconds) =>
        seconds < Minute ? texts.PopupGeneralXSec($"{seconds}") : DaysHoursMinutes(texts, seconds).TrimEnd();

    /// <summary>Writes how long ago something was, such as "5 min ago", for a time in milliseconds.</summary>
    public static string ElapsedTime(this LocalizationManager texts, long milliseconds) => (milliseconds / 1000) switch
    {
        >= Day and var seconds => texts.PopupGeneralDayAgo($"{seconds / Day}"),
        >= Hour and var seconds => texts.PopupGeneralHourAgo($"{seconds / Hour}"),
        >= Minute and var seconds => texts.PopupGeneralMinAgo($"{seconds / Minute}"),
        _ => texts.PopupGeneralMinAgo("< 1"),
    };

    /// <summary>The number of midnights between two times; 0 if "from" is later than "to".</summary>
    public static int DaysBetweenTime(DateTime from, DateTime to) => Math.Max(0, (to.Date - from.Date).Days);

    private static string DaysHoursMinutes(LocalizationManager texts, long seconds)
    {
        string days = seconds >= Day ? texts.PopupGeneralXDays($"{seconds / Day}") : "";
        string hours = seconds % Day >= Hour ? texts.PopupGeneralXHour($"{seconds % Day / Hour}") : "";
        string minutes = seconds % Hour >= Minute ? texts.PopupGeneralXMin($"{seconds % Hour / Minute}") : "";
        return days + hours + minutes;
    }
}
