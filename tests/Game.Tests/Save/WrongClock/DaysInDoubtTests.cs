/// <summary>Prizes and quests of the day, while it isn't certain which day it is.</summary>
public sealed class DaysInDoubtTests : WrongClockTestBase
{
    /// <param name="hour">When the player comes each day.</param>
    [Theory, InlineData(-365), InlineData(-20), InlineData(-1.1), InlineData(-1.1, 2), InlineData(2)]
    public void The_daily_prize_streak_survives_a_day_with_a_wrong_clock(double clockError, int hour = 12)
    {
        var today = Now = Util.Today.AddDays(1).AddHours(hour).ToUniversalTime();
        StartOnMap(120);
        for (int day = 0; day <= 6; day++)
        {
            Now = today.AddDays(day == 5 ? day + clockError : day);
            Restart();
            VisitMap();
            Player.DailyPrize.Claim();
            Host.Run(1);
        }
        Assert.InRange(Player.DailyPrize.streak, 6, 7);
    }

    /// <summary>
    /// A time server corrects the clock by minutes, and the player stays away for days. Neither raises a doubt about
    /// the date.
    /// </summary>
    [Theory, InlineData(1), InlineData(3), InlineData(30), InlineData(182)]
    public void Small_clock_corrections_and_long_absences_do_not_put_the_date_in_doubt(int daysAway)
    {
        StartOnMap(120);
        for (int day = 1; day <= 4; day++)
        {
            Player.DailyPrize.Claim();
            Host.Run(1);
            Now = Now.AddMinutes(-3);
            Host.Run(1);
            Now = Now.AddDays(day < 4 ? 1 : daysAway);
            Restart();
            VisitMap();
        }
        Assert.Equal((Now, daysAway == 1 ? 5 : 1), (Util.DateUtcNow, Player.DailyPrize.streak));
    }

    /// <summary>
    /// The computer has two operating systems, of which one takes the local time for that of Greenwich. The player uses
    /// both.
    /// </summary>
    [Theory, InlineData(7), InlineData(-7), InlineData(12)]
    public void Two_operating_systems_with_different_clocks_lose_nothing(int clockDifference)
    {
        StartInDecember(20);
        var (today, streak, solvedDays) = (Now, 29, new HashSet<DateTime> { Util.Day });
        for (int start = 1; start <= 12; start++)
        {
            today = today.AddHours(start % 2 == 0 ? 14 : 10);
            Now = today.AddHours(start % 2 * clockDifference);
            Restart();
            VisitMap();
            Player.DailyPrize.Claim();
            Assert.True(Player.DailyPrize.streak >= streak, $"{start}: {streak} {Player.DailyPrize.streak}");
            streak = Player.DailyPrize.streak;
            var quests = Player.DailyQuests;
            Assert.Equal((start, solvedDays.Contains(Util.Day)), (start, quests.GetSolvedQuests == 3));
            quests.Quests!.ForEach(quest => quest.RaiseScoreTo(quest.requiredScore));
            solvedDays.Add(quests.lastDailyQuest);
            quests.Save();
            Host.Run(1);
            Assert.True(Season is { SeasonPassPurchased: true, ended: false });
            Assert.True(Ticket.IsBundleActive);
            Assert.InRange((Util.DateUtcNow - Now).TotalHours, -.1, .1);
        }
        Assert.InRange(streak, 35, 36);
    }

    /// <summary>The days go on all the same, and so does the row of daily prizes.</summary>
    [Theory, InlineData(-365 * 20), InlineData(-40)]
    public void Daily_prizes_go_on_while_the_clock_is_behind_for_weeks(int days)
    {
        StartOnMap(120);
        Wait(30);
        GiveTimedThings();
        var ticketEnd = Ticket.BundleResetDate;
        Now = Now.AddDays(days);
        VisitMap();
        for (int day = 30; day < 50; day++)
        {
            Now = Now.AddDays(1);
            Player.DailyPrize.Init();
            Assert.Equal((day, true), (Player.DailyPrize.streak, Player.DailyPrize.Claim() != null));
            Host.Run(1);
        }
        Now = Now.AddDays(-days);
        Player.DailyPrize.Init();
        Assert.Equal((49, ticketEnd), (Player.DailyPrize.streak, Ticket.BundleResetDate));
        Assert.Equal(Now, Util.DateUtcNow);
    }
}
