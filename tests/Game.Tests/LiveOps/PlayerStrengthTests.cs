/// <summary>
/// Checks two measures of a player's strength, passed levels and win rate, both kept by
/// SegmentationSave. The tests move the clock or add tries, and restart the game in between to see
/// that the counts are stored.
/// </summary>
public sealed class PlayerStrengthTests : GameTestBase
{
    private static SegmentationSave Strength => Player.SegmentationSave;

    [Fact]
    public void Passed_levels_are_counted_over_the_last_seven_days_with_a_win()
    {
        var start = new DateTime(2027, 3, 1, 12, 0, 0, DateTimeKind.Utc);
        for (int day = 0; day < 8; day++)
        {
            // Wins come three days apart, so the eight of them span 21 days. Days without a win
            // must not push older ones out.
            Now = start.AddDays(day * 3);
            Strength.RecordLevelCompletion();
        }
        Strength.RecordLevelCompletion();
        // Nine wins on eight days were recorded. The oldest day drops out, which leaves six days
        // with one win and the last with two.
        Assert.Equal(8, Strength.GetPassedLevelsLast7Days());
        QuitAndRestart();
        Strength.RecordLevelCompletion();  // the stored day is still today
        Assert.Equal(9, Strength.GetPassedLevelsLast7Days());
        Assert.Equal(7, Strength.levelTracker.CompletionDict.Count);
    }

    [Fact]
    public void The_win_rate_is_computed_from_the_thirty_highest_levels()
    {
        // Without any tries the rate is 1, neither 0 nor 100.
        Assert.Equal(1, Strength.GetRecentWinRate());
        for (int level = 1; level <= 31; level++) Strength.AddWinRateLevelTry(level);
        Assert.Equal(100, Strength.GetRecentWinRate());
        Strength.AddWinRateLevelTry(1);  // level 1 had fallen out of the thirty, and does so again
        Strength.AddWinRateLevelTry(31);
        Strength.AddWinRateLevelTry(31);
        QuitAndRestart();
        // Level 31 now has three tries. With 29 levels at 100 and this one at a third, the average
        // is 97.8, cut to 97; 30 wins in 32 tries would give less than 94.
        Assert.Equal(97, Strength.GetRecentWinRate());
    }
}
