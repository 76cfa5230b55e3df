using System.Globalization;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Zimoweave.LocalServices;

// The seasons for which the game is decorated: feasts, and the weeks between them that have a look of their own.
public sealed partial class LocalServer
{
    private static readonly ChineseLunisolarCalendar lunarCalendar = new();

    /// <summary>Returns the game's settings, with the current season.</summary>
    private static string Settings(DateTime now)
    {
        var settings = (JObject)(Read("settings") ?? new JObject());
        settings["currentSeasonality"] = JsonConvert.SerializeObject(CurrentSeason(now));
        return settings.ToString(Formatting.None);
    }

    /// <summary>
    /// Returns the current season; if there are several, the one whose feast is nearest. If there is none, returns the
    /// next one, which hasn't begun yet.
    /// </summary>
    private static SeasonalitySave CurrentSeason(DateTime now) => (
        from line in Read("seasons") ?? new JArray()
        from year in new[] { now.Year - 1, now.Year, now.Year + 1 }
        where (int?)line["year"] is not { } only || only == year
        let day = DayOf(line, year)
        let season = new SeasonalitySave
        {
            skin = Enum.Parse<ActiveSeasonality>((string)line["season"]!),
            startDate = day.AddDays(-(int)line["before"]!), endDate = day.AddDays(1 + (int)line["after"]!),
        }
        where now < season.endDate
        orderby now <= season.startDate, (day.AddHours(12) - now).Duration()
        select season).FirstOrDefault() ?? new();

    private static DateTime DayOf(JToken line, int year) =>
        DayOf((string)(line["feast"] ?? line["day"])!, year).AddDays((int?)line["plus"] ?? 0);

    /// <param name="day">The name of a feast whose date changes, or month and day (MM-dd).</param>
    private static DateTime DayOf(string day, int year) => day switch
    {
        "Easter" => Easter(year),
        "Thanksgiving" => Day(year, 11, 28 - ((int)Day(year, 11, 3).DayOfWeek)),          // the fourth Thursday
        "LunarNewYear" => LunarNewYear(year),
        _ => DateTime.ParseExact($"{year}-{day}", "yyyy-MM-dd", CultureInfo.InvariantCulture,
            DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal),
    };

    /// <summary>
    /// Returns the lunar New Year. The computer's clock may show any year, so years outside the calendar's tables are
    /// replaced by the nearest one inside.
    /// </summary>
    private static DateTime LunarNewYear(int year)
    {
        var (first, last) = (lunarCalendar.MinSupportedDateTime.Year, lunarCalendar.MaxSupportedDateTime.Year - 1);
        var day = lunarCalendar.ToDateTime(Math.Clamp(year, first, last), 1, 1, 0, 0, 0, 0);
        return Day(year, day.Month, day.Day);
    }

    /// <summary>
    /// Returns Easter: the Sunday after the first full moon of spring, as the Gregorian calendar computes the moon.
    /// </summary>
    private static DateTime Easter(int year)
    {
        int century = year / 100, golden = year % 19;
        int moon = (century - century / 4 - (8 * century + 13) / 25 + 19 * golden + 15) % 30;
        moon -= moon / 28 * (1 - 29 / (moon + 1) * ((21 - golden) / 11));
        int weekday = (year + year / 4 + moon + 2 - century + century / 4) % 7;
        return Day(year, 3, 28).AddDays(moon - weekday);
    }

    private static DateTime Day(int year, int month, int day) => new(year, month, day, 0, 0, 0, DateTimeKind.Utc);
}
