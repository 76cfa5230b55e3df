/*
 * Runs calendar, energy, level and event code with the process set to Berlin or Los Angeles time.
 * The constructor sets Berlin, a test may switch to another zone, and Dispose restores the zone
 * found at the start. Times are mostly given in UTC or with an offset, so that the hour which
 * occurs twice in October stays unambiguous.
 */
using System.Globalization;

/// <summary>
/// Tests of other time zones, and of the days on which summer time begins or ends. They run alone, because they set the
/// time zone of the whole process.
/// </summary>
[Collection("alone")]
public sealed class TimeZoneTests : WorldTestBase, IDisposable
{
    /// <summary>
    /// Field initialisers run before the constructor's body, so this still reads the zone from
    /// before the change. Null means that the variable was not set.
    /// </summary>
    private readonly string? oldTimeZone = Environment.GetEnvironmentVariable("TZ");

    public TimeZoneTests() => SetTimeZone("Europe/Berlin");

    /// <summary>
    /// The class names IDisposable again, so a call through the interface reaches this method
    /// instead of the base one. It must therefore call base.Dispose itself.
    /// </summary>
    public new void Dispose()
    {
        SetTimeZone(oldTimeZone);
        base.Dispose();
    }

    private static void SetTimeZone(string? name)
    {
        Environment.SetEnvironmentVariable("TZ", name);
        // .NET keeps the local zone in a cache and would go on using the old one.
        TimeZoneInfo.ClearCachedData();
    }

    /// <summary>
    /// Nights are changes of the local date, not spans of 24 hours. In the third case 20.5 hours
    /// pass within one date, which gives 0; in the second exactly 24 hours touch two midnights,
    /// which gives 2.
    /// </summary>
    [Theory]
    [InlineData("2030-03-30 23:30 +1", "2030-03-31 20:00 +2", 1)]
    [InlineData("2030-03-30 23:30 +1", "2030-04-01 00:30 +2", 2)]
    [InlineData("2030-10-27 00:30 +2", "2030-10-27 20:00 +1", 0)]
    [InlineData("2030-10-26 23:30 +2", "2030-10-28 00:30 +1", 2)]
    public void The_pet_counts_each_midnight_once(string from, string to, int nights)
    {
        DateTimeOffset first = ParseTime(from), second = ParseTime(to);
        Assert.Equal((nights, nights),
            (PetCalendar.CountNights(first, second), PetCalendar.CountMinNights(first, second)));

        static DateTimeOffset ParseTime(string text) =>
            DateTimeOffset.ParseExact(text, "yyyy-MM-dd HH:mm z", CultureInfo.InvariantCulture);
    }

    [Fact]
    public void Energy_goes_on_coming_back_when_the_clock_is_put_back_by_an_hour()
    {
        // This is 02:59 summer time in Berlin. One minute later the local clock goes back to
        // 02:00.
        Now = new(2030, 10, 27, 0, 59, 0, DateTimeKind.Utc);
        Wallet.InitializeEnergy();
        App.Root.Add(new EnergyUiIndicator());
        Wallet.Decrease(Consumable.Energy, 10, "test", "map");
        // The clock advances by about 1000 seconds in small steps and passes the change in the
        // second one. Energy that waited for the local time to catch up would stay below the
        // range.
        for (int i = 0; i < 20; i++)
        {
            Host.Run(.1f);
            Now = Now.AddSeconds(50);
        }
        Assert.InRange(Wallet.Get(Consumable.Energy), 94, 97);
    }

    /// <summary>Rush hour compares this time with the end of its round.</summary>
    [Theory, InlineData(0), InlineData(1)]
    public void The_start_of_a_level_is_known_in_both_hours_after_two_o_clock(int hour)
    {
        // 00:10 and 01:10 UTC are both 02:10 in Berlin on this day, so local ticks alone could not
        // tell the two starts apart.
        var start = new DateTime(2030, 10, 27, hour, 10, 0, DateTimeKind.Utc);
        Now = start;
        var level = new LevelStats { timeStarted = $"{Util.DateNow.Ticks}" };
        Now = start.AddMinutes(5);
        Assert.Equal(start, level.StartTime);
    }

    [Fact]
    public void In_America_the_map_shows_the_egg_before_the_event_begins()
    {
        SetTimeZone("America/Los_Angeles");
        // Lines logged during the setup are dropped, so any line found at the end comes from the
        // button.
        Log.RecentLines.Clear();
        App.Root.Add(new RavudadeButton());
        Host.Run(1);
        Assert.Empty(Log.RecentLines);
    }

    /// <summary>The game tells the server no end for an event that has been stopped.</summary>
    [Fact]
    public void In_America_the_leaderboard_of_a_stopped_event_can_be_seen()
    {
        SetTimeZone("America/Los_Angeles");
        // Stays null unless the reply arrives and is read, so the assertion covers the whole
        // request.
        string? rows = null;
        SendRequest(Web.GetLeaderboards("RaceEvent", 1, 1, endTime: default, maxPlayers: 5, "{}", null, null,
            reply => rows = reply["players"]));
        Assert.NotNull(rows);
    }
}
