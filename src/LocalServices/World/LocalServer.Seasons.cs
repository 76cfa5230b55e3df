using System.Globalization;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Zimoweave.LocalServices;

// The seasons for which the game is decorated: feasts, and the weeks between them that have a look of their own.
public sealed partial class LocalServer
{
    private static readonly ChineseLunisolarCalendar lunarCalendar = new();

    /// <summary>Returns the game's settings, with the current season.</summary>
    private static string ReadSettings(DateTime now)
    {
        var settings = (JObject)(Read("settings") ?? new JObject());
        settings["currentSeasonality"] = JsonConvert.SerializeObject(CurrentSeason(now));
        return settings.ToString(Formatting.None);
    }

    /// <summary>
    /// Returns the current season; if there are several, the one whose feast is nearest. If there is none, returns the
    /// next one, which hasn't begun yet.
    /// </summary>
    private static SeasonalitySave CurrentSeason(DateTime now)
    {
        var seasons =
            from entry in Read("seasons") ?? new JArray()
            from year in new[] { now.Year - 1, now.Year, now.Year + 1 }
            let onlyYear = (int?)entry["year"]
            where onlyYear == null || onlyYear == year
            let feast = FeastOf(entry, year)
            select (Feast: feast, Season: new SeasonalitySave
            {
                skin = Enum.Parse<ActiveSeasonality>((string)entry["season"]!),
                startDate = feast.AddDays(-(int)entry["before"]!), endDate = feast.AddDays(1 + (int)entry["after"]!),
            });
        return seasons.Where(item => now < item.Season.endDate)
            .OrderByDescending(item => item.Season.startDate < now)  // those that have begun come first
            .ThenBy(item => (item.Feast.AddHours(12) - now).Duration())
            .FirstOrDefault().Season ?? new();
    }

    private static DateTime FeastOf(JToken entry, int year) =>
        DayOf((string)(entry["feast"] ?? entry["day"])!, year).AddDays((int?)entry["plus"] ?? 0);

    /// <param name="day">The name of a feast whose date changes, or month and day (MM-dd).</param>
    private static DateTime DayOf(string day, int year) => day switch
    {
        "Easter" => Easter(year),
        "Thanksgiving" => Day(year, 11, 28 - (int)Day(year, 11, 3).DayOfWeek),  // the fourth Thursday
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
        int firstYear = lunarCalendar.MinSupportedDateTime.Year, lastYear = lunarCalendar.MaxSupportedDateTime.Year - 1;
        var day = lunarCalendar.ToDateTime(Math.Clamp(year, firstYear, lastYear), 1, 1, 0, 0, 0, 0);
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
