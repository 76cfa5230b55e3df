/// <summary>
/// The clock was wrong at the very first start, or at the first start of a new version. Nothing may be lost by that.
/// </summary>
public sealed class WrongAtTheStartTests : WrongClockTestBase
{
    /// <summary>
    /// The computer's battery is empty: the clock is wrong at every start, and put right a little later.
    /// </summary>
    [Theory, InlineData(1970), InlineData(2000), InlineData(2020), InlineData(2027)]
    public void Nothing_is_lost_if_the_clock_was_wrong_at_the_very_first_start(int year)
    {
        var wrongTime = new DateTime(year, 12, 4, 0, 1, 0, DateTimeKind.Utc);
        StartInDecember(10, firstClock: wrongTime);
        var (today, thingsBefore) = (Now, DescribeOwnedThings());
        for (int start = 1; start <= 3; start++)
        {
            Now = wrongTime;
            Restart();
            VisitMap();
            Now = today;
            VisitMap();
            Assert.Equal((start, ""), (start, string.Join(" + ", thingsBefore.Except(DescribeOwnedThings()))));
        }
        Assert.True(Player.DaysSinceInstall >= 0);
    }

    /// <summary>Earlier versions of the game kept no record of the clock.</summary>
    [Theory, InlineData(-365), InlineData(21)]
    public void Nothing_is_lost_if_the_clock_was_wrong_at_the_first_start_after_an_update(int days)
    {
        StartInDecember(10);
        var (today, thingsBefore) = (Now, DescribeOwnedThings());
        Preferences.Current.Delete(nameof(SteadyClock));
        StartUpdated(today, days);
        Assert.Equal("", string.Join(" + ", thingsBefore.Except(DescribeOwnedThings())));
    }

    /// <summary>
    /// Some earlier versions recorded other facts about the clock, which was behind, right, or ahead at that time.
    /// </summary>
    [Theory, InlineData(-300), InlineData(0), InlineData(21)]
    public void Nothing_is_lost_with_the_clock_record_of_an_earlier_version(int days)
    {
        StartInDecember(10);
        var (today, thingsBefore) = (Now, DescribeOwnedThings());
        Preferences.Current.Set(nameof(SteadyClock), $$"""
            {"Seen":"{{today.AddDays(Math.Max(0, days)):s}}Z","Leaps":["21.00:00:00"],
            "Behind":"{{-Math.Min(0, days)}}.00:00:00","BehindSince":"{{today.AddDays(-2):s}}Z"}
            """);
        StartUpdated(today, days);
        Assert.Equal((today, ""), (Util.DateUtcNow, string.Join(" + ", thingsBefore.Except(DescribeOwnedThings()))));
    }

    /// <summary>
    /// Starts the updated game, first with a clock that is wrong by so many days, then with the right one.
    /// </summary>
    private void StartUpdated(DateTime today, int days)
    {
        Preferences.Current.Commit();
        string folder = CopyFolder(App.DataFolder);
        Now = today.AddDays(days);
        StartFromFolder(folder);
        StartOnMap();
        VisitMap();
        Now = today;
        Restart();
        VisitMap();
    }
}
