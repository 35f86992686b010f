using Bistro.Game.Localization;

namespace Bistro.Game.Framework;

/// <summary>
/// How times left and times ago read, in whole seconds unless said otherwise. The languages that part days from hours
/// have a blank after each, which the last one loses.
/// </summary>
public static class TimeFormat
{
    private const long Minute = 60, Hour = 3600, Day = 86_400;

    /// <summary>A clock with the parts it needs: 05, 01:00, 24:00:00.</summary>
    public static string ToHMS(long seconds, bool shouldAlwaysDisplayMinutes = false)
    {
        seconds = Math.Max(0, seconds);
        string hours = seconds >= Hour ? $"{seconds / Hour:D2}:" : "";
        string minutes = seconds >= Minute || shouldAlwaysDisplayMinutes ? $"{seconds % Hour / Minute:D2}:" : "";
        return $"{hours}{minutes}{seconds % Minute:D2}";
    }

    /// <summary>Days from two days on, a clock below.</summary>
    public static string ToDH(this LocalizationManager texts, long seconds) =>
        seconds >= 2 * Day ? texts.PopupGeneralXDays($"{seconds / Day}").TrimEnd() : ToHMS(seconds, shouldAlwaysDisplayMinutes: true);

    /// <summary>Days, hours, minutes and seconds, without those that are 0.</summary>
    public static string ToDHMS(this LocalizationManager texts, long seconds) =>
        (DaysHoursMinutes(texts, seconds) + (seconds % Minute > 0 ? texts.PopupGeneralXSec($"{seconds % Minute}") : "")).TrimEnd();

    /// <summary>Days, hours and minutes; seconds only when there is nothing else.</summary>
    public static string ToDHM(this LocalizationManager texts, long seconds) =>
        seconds < Minute ? texts.PopupGeneralXSec($"{seconds}") : DaysHoursMinutes(texts, seconds).TrimEnd();

    /// <summary>How long ago that was.</summary>
    public static string ElapsedTime(this LocalizationManager texts, long milliseconds) => (milliseconds / 1000) switch
    {
        >= Day and var seconds => texts.PopupGeneralDayAgo($"{seconds / Day}"),
        >= Hour and var seconds => texts.PopupGeneralHourAgo($"{seconds / Hour}"),
        >= Minute and var seconds => texts.PopupGeneralMinAgo($"{seconds / Minute}"),
        _ => texts.PopupGeneralMinAgo("< 1"),
    };

    /// <summary>Midnights between two times, 0 when from is the later one.</summary>
    public static int DaysBetweenTime(DateTime from, DateTime to) => Math.Max(0, (to.Date - from.Date).Days);

    private static string DaysHoursMinutes(LocalizationManager texts, long seconds)
    {
        string days = seconds >= Day ? texts.PopupGeneralXDays($"{seconds / Day}") : "";
        string hours = seconds % Day >= Hour ? texts.PopupGeneralXHour($"{seconds % Day / Hour}") : "";
        string minutes = seconds % Hour >= Minute ? texts.PopupGeneralXMin($"{seconds % Hour / Minute}") : "";
        return days + hours + minutes;
    }
}
