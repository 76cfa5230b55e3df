/// <summary>The computer's clock was ahead or behind for a while, and was put right.</summary>
public sealed class WrongClockTests : WrongClockTestBase
{
    [Theory]
    [InlineData(-365 * 20), InlineData(-40), InlineData(-3), InlineData(-1), InlineData(-.25), InlineData(-.1)]
    [InlineData(.2), InlineData(.9), InlineData(1), InlineData(3), InlineData(25), InlineData(40), InlineData(365 * 20)]
    public void Nothing_is_lost_by_a_clock_that_was_wrong(double days)
    {
        foreach (int day in new[] { 10, 20 })
        {
            StartInDecember(day);
            string[] thingsBefore = DescribeOwnedThings();
            var today = Now;
            foreach (var (startsWrong, startsRight) in
                new[] { (false, false), (true, true), (true, false), (false, true) })
            {
                Now = today.AddDays(days);
                if (startsWrong) Restart();
                VisitMap();
                Now = today;
                if (startsRight) Restart();
                VisitMap();
                Assert.Equal((startsWrong, startsRight, ""),
                    (startsWrong, startsRight, string.Join(" + ", thingsBefore.Except(DescribeOwnedThings()))));
            }
        }
    }

    /// <summary>
    /// The game can't tell a long absence from a clock that was set forward, so neither may cost anything.
    /// </summary>
    [Theory, InlineData(365, 0), InlineData(365, 200), InlineData(30, 10), InlineData(21, 2)]
    public void Things_earned_after_a_long_absence_survive_a_wrong_clock(int daysAway, int daysBehind)
    {
        StartInDecember(10, daysAway);
        string[] thingsBefore = DescribeOwnedThings();
        var today = Now;
        Assert.Equal(today, Util.DateUtcNow);
        Now = today.AddDays(-daysBehind);
        Restart();
        VisitMap();
        SaveSystem.SaveAll(saveOnline: false);  // saves the records as they were read on that day
        Host.Run(1);
        Now = today;
        Restart();
        VisitMap();
        Assert.Equal((today, ""), (Util.DateUtcNow, string.Join(" + ", thingsBefore.Except(DescribeOwnedThings()))));
    }

    /// <summary>
    /// The clock was ahead when the game was new. A clock that runs on for a month is taken for the right one.
    /// </summary>
    [Fact]
    public void A_changed_clock_is_believed_after_a_month()
    {
        StartOnMap(120);
        Wait(3);
        Now = Now.AddDays(-30);
        Assert.NotEqual(Now, Util.DateUtcNow);
        Wait(31);
        Assert.Equal(Now, Util.DateUtcNow);
    }

    [Fact]
    public void The_server_time_decides_which_clock_is_right()
    {
        StartOnMap(120);
        Wait(3);
        Now = Now.AddDays(-30);
        Player.UpdateServerTime(Now.AddDays(31));
        Assert.Equal(Now.AddDays(31), Util.DateUtcNow);
        Player.UpdateServerTime(Now);
        Assert.Equal(Now, Util.DateUtcNow);
    }
}
