/*
 * Checks how dates are computed, shifted and read from JSON. The constructor fixes the time to a
 * Monday evening in UTC, and the expected dates are counted from there.
 */
using Newtonsoft.Json;

public class DateTests : GameTestBase
{
    /// <summary>A Monday.</summary>
    public DateTests() => Now = new(2026, 3, 2, 21, 0, 0, DateTimeKind.Utc);

    [Fact]
    public void The_next_weekday_is_never_today()
    {
        Assert.Equal(new DateTime(2026, 3, 9), Util.GetUtcDateByDayOfWeek(DayOfWeek.Monday));
        Assert.Equal(new DateTime(2026, 3, 3), Util.GetUtcDateByDayOfWeek(DayOfWeek.Tuesday));
    }

    [Fact]
    public void Fractions_of_hours_are_converted_to_minutes() =>
        Assert.Equal(new TimeSpan(2, 30, 0), Util.ConvertToTimeSpan(2.5f));

    [Fact]
    public void Only_developers_can_shift_the_clock()
    {
        DebugLogger.DateOffsetDays = 3;
        // The offset alone changes nothing. It counts only once the debug settings are unlocked.
        Assert.Equal(Now, Util.DateUtcNow);
        DebugLogger.GetDebugSettings().Unlocked = true;
        Assert.Equal(Now.AddDays(3), Util.DateUtcNow);
    }

    [Theory, InlineData("2026-03-08T11:30:00+02:00"), InlineData("2026-03-08T09:30:00")]
    public void Dates_in_any_time_zone_are_read_as_UTC(string date)
    {
        DateTime[] dates =
        [
            Read<ZimoEventConditions>("DateEnd").DateEnd, Read<SeasonalitySave>("endDate").endDate,
            Read<Survey>("endTime").endTime, Read<SegmentationConditions>("CreatedAfterUtc").CreatedAfterUtc!.Value,
        ];
        // The Z appears only if the kind of the date is UTC, so a correct hour with a local or
        // unspecified kind fails as well.
        Assert.All(dates, moment => Assert.Equal("2026-03-08T09:30:00Z", $"{moment:yyyy-MM-ddTHH:mm:ssK}"));

        T Read<T>(string name) => JsonConvert.DeserializeObject<T>($$"""{"{{name}}": "{{date}}"}""")!;
    }
}
