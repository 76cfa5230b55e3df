namespace Zimoweave;

/// <summary>
/// The player's own days. A moment is kept with the place on Earth where it was: so no journey takes a day from a pet.
/// </summary>
internal static class PetCalendar
{
    public static DateTimeOffset Now => new(Util.DateNow);

    /// <summary>Midnights since then, where the player is now.</summary>
    public static int Nights(DateTimeOffset from, DateTimeOffset to) =>
        (to.Date - from.ToOffset(to.Offset).Date).Days;

    /// <summary>Only as many as there would have been at the other place, too.</summary>
    public static int SureNights(DateTimeOffset from, DateTimeOffset to) =>
        Math.Min(Nights(from, to), -Nights(to, from));

    /// <summary>The first moment of the day that comes so many days later, where the player is now.</summary>
    public static DateTime Midnight(DateTimeOffset day, int later) =>
        new DateTimeOffset(day.ToOffset(Now.Offset).Date.AddDays(later), Now.Offset).UtcDateTime;
}
