/*
 * Tests the index of rated levels and the small types around it: filter, ingredient names, report
 * and pricing tiers. The pools are built in memory from a few ratings; where the file format
 * matters, they are written with ToBytes and read back with Load. No game is started for the
 * calculations, so each expected number follows from the values in the test itself.
 */
using static Zimoweave.EloLevelIngredients;

public class EloPoolTests : GameTestBase
{
    /// <summary>
    /// These are single bits, so a level with several ingredients has them joined with a bitwise
    /// or. Layered is the bit of the format mask; the other two are obstacles.
    /// </summary>
    private const int Hedge = 0x8, Frost = 0x20, Layered = 0x1000;

    /// <summary>Makes a pool of levels with these ratings and types, numbered from 1.</summary>
    private static EloLevelIndex MakePool(params (int Elo, int Type, int Grid)[] levels)
    {
        // Turns the list of levels into eleven columns with one entry for each level. For the
        // ratings 5, 3, 5, column 0 is [1, 2, 3] and column 3 is [5, 3, 5]. Column 4 holds the
        // lives, which are 3 for all levels, and the columns after it are zero.
        int[][] columns = [.. Enumerable.Range(0, 11).Select(column => levels.Select((level, i) => column switch
        {
            0 => i + 1, 1 => level.Type, 2 => level.Grid, 3 => level.Elo, 4 => 3, _ => 0,
        }).ToArray())];
        // The ratings are passed twice, as column 3 and as a separate list, and must be in the
        // same order in both.
        return EloLevelIndex.FromColumns(columns, [.. levels.Select(level => level.Elo)]);
    }

    /// <summary>
    /// Type 0 has no ingredients, and all levels get the same grid, so that these levels differ by
    /// rating and number only.
    /// </summary>
    private static EloLevelIndex MakePlainPool(params int[] elos) => MakePool([.. elos.Select(elo => (elo, 0, 10))]);

    [Fact]
    public void A_pool_is_ordered_by_rating_and_read_back_as_it_was_written()
    {
        // Levels 1, 2 and 3 are given with the ratings 5, 3 and 5. Sorted by rating they are 2, 1,
        // 3: the two with equal ratings keep the order in which they were given.
        var pool = EloLevelIndex.Load(MakePlainPool(5, 3, 5).ToBytes());
        Assert.Equal([2, 1, 3], Enumerable.Range(0, 3).Select(pool.LevelIdAt));
        Assert.Equal((3, 5, 3, 5), (pool.MinElo, pool.MaxElo, pool.EloAtPosition(0), pool.EloAtPosition(2)));
        Assert.Equal((true, 3), (pool.TryGetElo(2, out int elo), elo));
        Assert.Equal(0, EloLevelIndex.Load(MakePlainPool().ToBytes()).PoolSize);
        // Both ends of the window count. From rating 3, a window of 0 below and 1 above covers 3
        // to 4 and finds one level; with 2 above it reaches 5 and finds all three.
        Assert.Equal((1, 3), (pool.CountInRange(3, new(0, 1)), pool.CountInRange(3, new(0, 2))));
    }

    /// <summary>
    /// The positions follow from the format for three levels. Four integers (magic number, version,
    /// highest rating, count) take 16 bytes, and each of the eleven columns takes 12. So 16 + 48 is
    /// the first entry of column 4, which belongs to Level2, since it has the lowest rating. After
    /// 132 bytes of columns comes a table by rating, and 16 bytes further is its entry for rating
    /// 4.
    /// </summary>
    [Theory]
    [InlineData(0, 1, "bad magic number 0x00000001, expected 0x454C4F58")]
    [InlineData(4, 5, "format version 5, expected 6")]
    [InlineData(8, -1, "maxElo is -1")]
    [InlineData(12, -1, "pool count is -1")]
    // if this size were computed in 32 bits, it would seem to fit
    [InlineData(12, 1073741827, "expected 47244640432 for maxElo 5")]
    [InlineData(16, 0, "levelIds[0] is 0")]
    [InlineData(16 + 48, 4, "Level2 has 4 lives")]
    [InlineData(16 + 36, -7, "Level2 has a negative pricing field (baseElo = -7)")]
    [InlineData(16 + 132 + 16, 9, "not monotonic at elo 5 (1 < 9)")]
    public void A_damaged_file_is_refused_with_the_reason(int position, int value, string reason)
    {
        // One integer of a good file is overwritten in each case, so the message must name exactly
        // that damage.
        byte[] file = MakePlainPool(5, 3, 5).ToBytes();
        BitConverter.GetBytes(value).CopyTo(file, position);
        var exception = Assert.Throws<EloLevelIndexFormatException>(() => EloLevelIndex.Load(file));
        Assert.Contains(reason, exception.Message);
        // A single byte too many at the end is refused, too: the size must match exactly.
        Assert.Throws<EloLevelIndexFormatException>(() => EloLevelIndex.Load([.. MakePlainPool(1).ToBytes(), 0]));
    }

    [Fact]
    public void The_level_search_prefers_harder_levels_and_widens_only_without_filters()
    {
        var pool = MakePlainPool(48, 53);
        // Both levels lie in the window from 48 to 53. The one at 53 is taken although 48 is
        // nearer, and the window of the result tells how far the level lies from the rating.
        Assert.True(pool.TryPickLevel(50, new(2, 3), new(EloLevelFilter.Any, null), out var level));
        Assert.Equal((53, "-0/+3"), (level.Elo, $"{level.Window}"));
        // Nothing lies between 49 and 51. With a filter the search gives up, returns level number
        // 0 and reports the window it was asked for.
        Assert.False(pool.TryPickLevel(50, new(1, 1), new(EloLevelFilter.RegularOnly, null), out level));
        Assert.Equal((0, "+/-1"), (level.Number, $"{level.Window}"));
        // Without a filter the window grows until it meets a level. It reaches 48 at a distance of
        // 2 before it would reach 53 at 3.
        Assert.True(pool.TryPickLevel(50, new(1, 1), new(EloLevelFilter.Any, null), out level));
        Assert.Equal((48, "-2/+0"), (level.Elo, $"{level.Window}"));
        // All levels were played lately: any of them will do, except those of a banned size.
        Assert.True(pool.TryPickLevel(50, new(1, 1), new(EloLevelFilter.Any, [1, 2]), out _));
        Assert.False(pool.TryPickLevel(50, new(1, 1), new(EloLevelFilter.Any, [1, 2], BannedGrid: 5), out _));
    }

    /// <summary>
    /// A layered level without obstacles is treated like a regular one: it passes or fails with
    /// AllowRegular. Once it has an obstacle, that one decides, as in the sixth case, where regular
    /// levels are off and Layered isn't among the allowed bits.
    /// </summary>
    [Theory]
    [InlineData(Hedge, Hedge | Frost, 0, true, true)]
    [InlineData(Hedge | Frost, Hedge | Frost, Hedge, true, false)]  // two obstacles, one of them new to the player
    [InlineData(Hedge | Frost, Hedge | Frost, Hedge | Frost, true, true)]
    [InlineData(Layered, Layered, 0, true, true)]
    [InlineData(Layered, Layered, 0, false, false)]
    [InlineData(Layered | Hedge, Hedge, Hedge | Layered, false, true)]
    [InlineData(0, Hedge, Hedge, false, false)]
    public void A_level_filter_accepts_allowed_ingredients_and_new_ones_only_alone(
        int type, int allowed, int taught, bool regular, bool isAccepted)
    {
        var filter = new EloLevelFilter
        {
            AllowedIngredients = allowed, TaughtIngredients = taught, AllowRegular = regular,
        };
        Assert.Equal(isAccepted, filter.Accepts(type));
        // Locking the ingredients of a level must make the filter refuse it. Type 0 is left out,
        // as it has no ingredient to lock.
        Assert.False(filter.Locking(type).Accepts(type) && type != 0);
    }

    [Fact]
    public void Ingredients_have_names()
    {
        // Names are found regardless of case and surrounding spaces, but only in their exact form:
        // "Bees" gives 0. Describe lists the names from the lowest bit up.
        Assert.Equal((0x200, 0, "HedgeBoss+Bee+Unknown", "Regular", "Any"),
            (BitForName(" bee "), BitForName("Bees"), Describe(0x201 | UnknownType), Describe(0), Describe(-1)));
        Assert.Equal((0x1FFF, Layered), (AllIngredientsMask, FormatMask));
    }

    [Fact]
    public void A_report_tells_how_a_result_was_graded()
    {
        var report = new EloLevelResultReport
        {
            LevelNumber = 7, Won = true, ChangeFactor = 32, ResultScore = 1, ExpectedWinRate = .5, EloBefore = 1000,
            EloAfter = 1024, RawDelta = 24, PerfectMatchMultiplier = 1.5, PerfectMatchLimit = 3,
            PerfectMatchesCount = 3, SearchWindowBelow = 100, SearchWindowAbove = 50, LoseStreakMultiplier = 1.00005,
        };
        string[] lines = report.Format().Split('\n');
        // The lines are picked by their position, so a line added to the report above them shifts
        // these numbers. The lose multiplier differs from 1 by so little that it counts as none.
        Assert.Equal(["Level: 7 - ", "Search window: -100/+50", "Elo formula: 32 * (1.000 - 0.500) * 1.500 = +24.0",
            "Perfect streak: 3 of 3 (reached)", "Lose multiplier: none", "Next level: none picked", "Regular flow: no"],
            new[] { 0, 7, 22, 18, 21, 25, 30 }.Select(i => lines[i]));
        Assert.False(report.WasClamped);
        // A change of 2.5 is rounded to the even number 2, so going from 1000 to 1002 is no
        // clamping, while 1003 is.
        report.RawDelta = 2.5;
        report.EloAfter = 1002;
        Assert.False(report.WasClamped);
        report.EloAfter = 1003;
        Assert.True(report.WasClamped);
    }

    [Fact]
    public void A_pricing_tier_is_chosen_by_progress_and_rates_levels_by_their_obstacles()
    {
        var level = new EloLevelPricing(1000, Lives: 1, Bubbles: 0, 0, 0, HedgeThrows: 2, 0, 0);
        Assert.Equal(1291, EloTierParams.Default.Price(level, 0, 10));
        Assert.Equal(0, EloTierParams.Default.Price(level with { Bubbles = 71 }, 0, 10));
        var tiers = new EloTierParams[] { new() { MaxLevel = 10 }, new() { MinLevel = 5 } };
        // The tiers overlap from 5 to 10. At 7 both fit and the first in the list wins; at 12 only
        // the second is left. An empty list gives the default tier.
        Assert.Equal([tiers[0], tiers[1]], new[] { 7, 12 }.Select(passed => EloTierParams.ForLevel(tiers, passed)));
        Assert.Same(EloTierParams.Default, EloTierParams.ForLevel([], 7));
    }
}
