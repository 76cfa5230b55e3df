using System.Globalization;

namespace Zimoweave;

/// <summary>The clock that the whole game shares, and its calendar.</summary>
public static partial class Util
{
    /// <summary>The local time, for everything that depends on the player's day.</summary>
    public static DateTime DateNow => AddDebugOffset(App.Current.UtcNow.ToLocalTime());
    /// <summary>The time in UTC, for everything that has a fixed date: live events, offers, leaderboards.</summary>
    public static DateTime DateUtcNow => AddDebugOffset(App.Current.UtcNow);
    /// <summary>Local midnight of today.</summary>
    public static DateTime Today => AddDebugOffset(App.Current.UtcNow.ToLocalTime().Date);

    /// <summary>
    /// The player's date without a time zone. When it is stored, it stays the same day wherever the player travels.
    /// </summary>
    public static DateTime Day => DateTime.SpecifyKind(DateNow.Date, DateTimeKind.Unspecified);

    /// <summary>
    /// Replaces a stored day by today if it lies more than one day ahead, because the clock was ahead when it was
    /// stored. Returns true in that case.
    /// </summary>
    public static bool CorrectFutureDay(ref DateTime day)
    {
        if (day <= Day.AddDays(1)) return false;
        day = Day;
        return true;
    }

    /// <summary>Returns the date in a JSON text, as it was at the place where the text was written.</summary>
    public static DateTime ReadDay(string json) =>
        DateTime.ParseExact(json.Trim('"')[..10], "yyyy-MM-dd", CultureInfo.InvariantCulture);

    private static DateTime AddDebugOffset(DateTime time)
    {
        if (!DebugLogger.IsDebugActive) return time;
        return time.AddDays(DebugLogger.DateOffsetDays)
            .AddHours(DebugLogger.DateOffsetHours)
            .AddMinutes(DebugLogger.DateOffsetMinutes);
    }

    /// <summary>Returns midnight of the next such weekday after today.</summary>
    public static DateTime GetDateByDayOfWeek(DayOfWeek day) => GetNextWeekday(day, DateNow);
    public static DateTime GetUtcDateByDayOfWeek(DayOfWeek day) => GetNextWeekday(day, DateUtcNow);
    /// <summary>Returns midnight of the next Monday after the date.</summary>
    public static DateTime GetFirstMondayAfterDate(DateTime date) => GetNextWeekday(DayOfWeek.Monday, date);

    private static DateTime GetNextWeekday(DayOfWeek day, DateTime date)
    {
        int daysSinceLast = (date.DayOfWeek - day + 7) % 7;
        return date.Date.AddDays(7 - daysSinceLast);
    }

    /// <summary>
    /// Returns the time until so many hours after today's midnight. If <paramref name="offset"/> isn't 0 and the
    /// current hour is larger, counts from tomorrow's midnight.
    /// </summary>
    public static TimeSpan TimeUntilHours(int hours, int offset = 0)
    {
        var now = DateNow;
        var midnight = offset > 0 && now.Hour > offset ? now.Date.AddDays(1) : now.Date;
        return midnight.AddHours(hours) - now;
    }

    /// <summary>Converts hours to a time span of whole minutes.</summary>
    public static TimeSpan ConvertToTimeSpan(float hours) => new((int)hours, (int)((hours - (int)hours) * 60), 0);

    // Timestamps count seconds on the date's own clock: no time zone is converted.
    public static DateTime GetDateLocalFromTimestamp(long seconds) =>
        DateTime.SpecifyKind(DateTime.UnixEpoch, DateTimeKind.Local).AddSeconds(seconds);
    public static DateTime GetDateUTCFromTimestamp(long seconds) => DateTime.UnixEpoch.AddSeconds(seconds);
    public static long GetTimestampFromDateLocal(DateTime date) =>
        (date - DateTime.UnixEpoch).Ticks / TimeSpan.TicksPerSecond;
    public static long GetTimestampFromDateUTC(DateTime date) => GetTimestampFromDateLocal(date);

    /// <summary>
    /// Returns the date so many hours later. The result stays within the dates that exist, because the number may come
    /// from outside.
    /// </summary>
    public static DateTime Later(this DateTime date, double hours)
    {
        if (hours >= (DateTime.MaxValue - date).TotalHours) return DateTime.MaxValue;
        if (hours <= (DateTime.MinValue - date).TotalHours) return DateTime.MinValue;
        return date.AddHours(hours);
    }

    /// <summary>Returns a duration as text, such as 90 min.</summary>
    public static string MinutesToString(int minutes) => Text.Misc("minutes", ("number", minutes));

    /// <summary>Returns the time left as most countdowns show it: in its two largest units.</summary>
    public static string TimeSpanToString(TimeSpan span)
    {
        if (span.TotalDays >= 1) return $"{TimeUnit(span.Days, "day")} {TimeUnit(span.Hours, "hour")}";
        if (span.TotalHours >= 1) return $"{TimeUnit(span.Hours, "hour")} {TimeUnit(span.Minutes, "minute")}";
        if (span.TotalMinutes >= 1) return $"{TimeUnit(span.Minutes, "minute")} {TimeUnit(span.Seconds, "secunde")}";
        return TimeUnit(span.Seconds, "secunde");
    }

    /// <summary>Returns a part of a duration in the player's language, such as 3h.</summary>
    /// <param name="unit">day, hour, minute or secunde.</param>
    public static string TimeUnit(int number, string unit) => Math.Abs(number) + Text.Misc("date_format_" + unit);
}
