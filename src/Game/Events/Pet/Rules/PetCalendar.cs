namespace Zimoweave;

/// <summary>
/// Counts days in the player's local time. Moments are saved together with their time zone, so that a journey to
/// another zone never takes a day from a pet.
/// </summary>
internal static class PetCalendar
{
    public static DateTimeOffset Now => new(Util.DateNow);

    /// <summary>Returns the number of midnights between two moments, in the time zone of the second one.</summary>
    public static int CountNights(DateTimeOffset from, DateTimeOffset to) =>
        (to.Date - from.ToOffset(to.Offset).Date).Days;

    /// <summary>Returns the number of midnights between two moments, in the time zone that has fewer of them.</summary>
    public static int CountMinNights(DateTimeOffset from, DateTimeOffset to) =>
        Math.Min(CountNights(from, to), -CountNights(to, from));

    /// <summary>Returns the midnight with which a later day begins, in the player's current time zone.</summary>
    public static DateTime GetMidnight(DateTimeOffset day, int daysLater) =>
        new DateTimeOffset(day.ToOffset(Now.Offset).Date.AddDays(daysLater), Now.Offset).UtcDateTime;
}
