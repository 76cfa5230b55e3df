namespace Zimoweave;

/// <summary>
/// Counts days in the player's local time. Moments are saved together with their time zone, so that a journey to
/// another zone never takes a day from a pet.
/// </summary>
internal static class PetCalendar
{
    public static DateTimeOffset Now => new(Util.DateNow);

    /// <summary>Returns the number of midnights between two moments, in the time zone of the second one.</summary>
    public static int CountNights(DateTimeOffset from, DateTimeOffset to) => (to.Date - GetDate(from, to)).Days;

    /// <summary>Returns the number of midnights between two moments, in the time zone that has fewer of them.</summary>
    public static int CountMinNights(DateTimeOffset from, DateTimeOffset to) =>
        Math.Min(CountNights(from, to), -CountNights(to, from));

    /// <summary>Returns the midnight with which a later day begins, in the player's current time zone.</summary>
    public static DateTime GetMidnight(DateTimeOffset day, int daysLater) =>
        GetDate(day, Now).AddDays(daysLater).ToUniversalTime();

    /// <summary>Returns the date of a moment in the time zone of another one.</summary>
    private static DateTime GetDate(DateTimeOffset moment, DateTimeOffset other)
    {
        if (moment == default) return default;  // never recorded: in America this would be a date before the year 1
        // If summer time has begun or ended between them, the offsets differ although the player is still at home.
        bool isSameZone = IsMeasuredHere(moment) && IsMeasuredHere(other);
        return (isSameZone ? moment : moment.ToOffset(other.Offset)).Date;
    }

    private static bool IsMeasuredHere(DateTimeOffset moment) =>
        moment.Offset == TimeZoneInfo.Local.GetUtcOffset(moment);
}
