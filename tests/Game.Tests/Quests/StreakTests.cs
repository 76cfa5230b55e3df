/// <summary>
/// Checks the winning streak, the coins it pays, the bar that shows it and the record of each day's
/// longest streak. Levels end either through End, which only raises the event, or through a level
/// really started by RobotHand when payment matters. InjectValues sets the number of wins directly,
/// and DbData replaces the table of bonuses, so expected coins can be worked out by hand. The
/// controllers are shared instances, and the constructor calls Streak.Init with the clock already
/// fixed.
/// </summary>
public sealed class StreakTests : GameTestBase
{
    private static StreakController Streak => StreakController.Instance;
    private static HotStreakController Hot => HotStreakController.Instance;
    private static DailyWinStreakManager Days => Player.DailyWinStreak;

    public StreakTests()
    {
        Now = new(2026, 3, 10, 12, 0, 0, DateTimeKind.Utc);
        Streak.Init();
    }

    /// <summary>
    /// Stores the result as the game's current one before raising the event, so listeners find the
    /// same object in Game.levelStats and in the argument.
    /// </summary>
    private static void End(bool passed, int level = 40, GameMode mode = GameMode.Regular)
    {
        Game.levelStats = new() { passed = passed, levelNumber = level, gameMode = mode };
        GameManager.OnLevelOver.Raise(Game.levelStats);
    }

    [Fact]
    public void Wins_in_a_row_are_counted_and_signalled()
    {
        var told = new List<LevelOverContext>();
        App.Listen(StreakController.StreakChanged, told.Add);
        End(true);
        End(true);
        End(false, mode: GameMode.NonStopZimo);  // another kind of game, which doesn't count
        Assert.Equal(2, Streak.LevelsPassedCount);
        End(false);
        // the raffle brings an old level again
        End(true, HotStreakController.RequiredLevel - 1, GameMode.ChampionsLottery);
        Assert.Equal(1, Streak.LevelsPassedCount);
        // This win sends two signals: first that the level was passed, then that the feature was
        // unlocked, which puts the count back to 0. The lottery win of the same level above must
        // not do so.
        End(true, level: HotStreakController.RequiredLevel - 1);
        Assert.Equal(0, Streak.LevelsPassedCount);  // the streak that pays begins at 0, with the level that unlocks it
        const LevelOverContext won = LevelOverContext.LevelPassed;
        Assert.Equal([won, won, LevelOverContext.LevelFailed, won, won, LevelOverContext.UnlockedFeature], told);
    }

    /// <summary>
    /// With step 2, wins 0 and 1 give the base value 1, wins 2 and 3 the first factor 4, wins 4 and
    /// 5 the second factor 8, and so on. A step of 0 or an empty list gives no bonus at all.
    /// </summary>
    [Theory]
    [InlineData(2, "4,8,12,16,20", new[] { 1, 1, 4, 4, 8, 8, 12, 12, 16, 16, 20, 20 })]
    [InlineData(3, "2,5", new[] { 1, 1, 1, 2, 2, 2, 5, 5 })]
    // nobody can climb such steps, so the game's own streak holds, which pays no coins
    [InlineData(0, "2,5", new[] { 0, 0, 0 })]
    [InlineData(2, "", new[] { 0, 0, 0 })]
    public void The_coin_bonus_of_a_streak_grows_step_by_step(int step, string factors, int[] bonus)
    {
        // RemoveEmptyEntries turns the empty string into an empty list. Without it, int.Parse
        // would fail on that case.
        Hot.DbData = new()
        {
            streakBaseCoinValue = 1, streakLevelStep = step,
            streakLevelRewards = [.. factors.Split(',', StringSplitOptions.RemoveEmptyEntries).Select(int.Parse)],
        };
        // The index in the expected array serves as the number of wins, so a longer array tests a
        // longer streak. The values themselves are not used in the calculation.
        Assert.Equal(bonus, bonus.Select((_, wins) =>
        {
            Streak.InjectValues(wins);
            Assert.Equal(Hot.GetCurrentCoinBonus(), Hot.GetCoinBonusForSpecificLevel(wins));
            return Hot.GetCurrentCoinBonus();
        }));
    }

    /// <summary>Otherwise wins would end with an error before quests and events count them.</summary>
    [Fact]
    public void A_test_cannot_take_all_steps_from_the_streak()
    {
        ConfigVariables.streakLevelRewards = [3];
        ConfigVariables.streakLevelRewards = [];
        // The empty list was not taken over, and the last usable one, with the single factor 3,
        // still holds.
        Assert.Equal([3], HotStreakConfigData.GetLocalConfigData().streakLevelRewards);
    }

    [Theory]
    [InlineData(26, 0)]
    [InlineData(27, 4)]  // the streak begins with this level
    [InlineData(40, 8, true)]
    public void Only_an_active_streak_pays_and_the_coin_doubler_counts_it(int level, int bonus, bool film = false)
    {
        Player.AdsSave.Init();
        if (film) Player.AdsSave.CoinMultiplierAdData.StartMultiplier();
        Hot.DbData = new() { streakBaseCoinValue = 1, streakLevelStep = 2, streakLevelRewards = [4, 8] };
        Player.SetLevelAndChapter(level, false);
        Hot.CheckActive();
        // The level about to be won makes this two wins, which reaches the first factor: 1 × 4 = 4
        // coins, or 8 with the doubler. At level 26 the streak isn't active, so the same wins pay
        // 0.
        Streak.InjectValues(1);
        RobotHand.StartLevel(Host, level);
        int before = Coins;
        Game.EndGame(true);
        Host.Run(2);
        Assert.Equal(bonus, Game.levelStats.hotStreakAmount);
        Assert.Equal(before + Game.levelStats.goldEarnedInLevel + bonus, Coins);
        // The doubler's record holds the whole gain, the level's gold and the bonus, even if the
        // doubler isn't running.
        Assert.Equal(Coins - before, Player.AdsSave.CoinMultiplierAdData.CurrentCoinGained);
        before = Coins;
        // pays the streak a second time, without what another video ad has added
        LevelPayment.Instance.RaiseStreakBonus();
        // Of the 8 coins with the doubler, 4 are the streak's own, and only these are added again.
        // Without the doubler, nothing is added.
        Assert.Equal(before + (film ? bonus / 2 : 0), Coins);
    }

    [Theory, InlineData(false), InlineData(true)]
    public void The_streak_bar_shows_how_long_the_coin_doubler_lasts(bool ranBefore)
    {
        Player.AdsSave.Init();
        Player.SetLevelAndChapter(60, false);
        Hot.CheckActive();
        var film = Player.AdsSave.CoinMultiplierAdData;
        if (ranBefore) film.StartMultiplier();
        var bar = App.Root.Add(HotStreakProgressBar.MakeForWin(3)!);
        var time = bar.Find<Badge>()!;
        Host.Run(.1f);
        Assert.Equal(ranBefore, time.IsVisible);
        // If the doubler already ran, nine of its minutes are gone. The new start must replace the
        // old remaining time on the badge, not leave it standing.
        Now = Now.AddMinutes(9);
        film.StartMultiplier();
        bar.Start(bar.DoubleStreakMultipliers(3));
        Host.Run(.1f);
        Assert.Equal((true, $"x2 · {Util.TimeSpanToString(film.GetRemainingTime)}"), (time.IsVisible, time.Text));
    }

    /// <summary>Before a level, the bar tells what it would pay. After a win, it tells what was paid.</summary>
    [Fact]
    public void When_the_coin_doubler_ends_only_what_was_paid_stays_doubled()
    {
        Player.AdsSave.Init();
        Player.SetLevelAndChapter(60, false);
        Hot.DbData = new() { streakBaseCoinValue = 1, streakLevelStep = 2, streakLevelRewards = [4, 8] };
        Hot.CheckActive();
        Player.AdsSave.CoinMultiplierAdData.StartMultiplier();
        // Streaks of 4 and 5 both lie on the second factor, 8, so the two bars begin with the same
        // doubled 16. A difference after the doubler ends comes only from the way they were made.
        HotStreakProgressBar[] bars =
            [App.Root.Add(HotStreakProgressBar.Make(4)!), App.Root.Add(HotStreakProgressBar.MakeForWin(5)!)];
        Host.Run(.1f);
        Assert.Equal(["<icon=coin>+16", "<icon=coin>+16"], GetCoins());
        Now = Now.AddDays(1);
        Host.Run(1.2f);
        Assert.Equal(["<icon=coin>+8", "<icon=coin>+16"], GetCoins());

        IEnumerable<string> GetCoins() => bars.Select(bar => ((Label)bar.Coins).Text);
    }

    /// <summary>The doubler ends right after the level has paid.</summary>
    /// <param name="secondsAfterPay">At first the result isn't open yet; then it shows the streak before the
    /// win.</param>
    [Theory, InlineData(.5f), InlineData(1.7f)]
    public void The_result_of_a_level_shows_what_the_streak_has_paid(float secondsAfterPay)
    {
        Player.AdsSave.Init();
        Player.SetLevelAndChapter(76, false);
        Hot.DbData = new() { streakBaseCoinValue = 1, streakLevelStep = 2, streakLevelRewards = [4, 8] };
        Hot.CheckActive();
        // The win makes it five, which still pays the factor 8, doubled to 16.
        Streak.InjectValues(4);
        Player.AdsSave.CoinMultiplierAdData.StartMultiplier();
        RobotHand.StartLevel(Host, 76).Solve();
        // Waits for the payment itself, because the doubler must still run at that moment and end
        // only afterwards.
        Assert.True(Host.RunUntil(() => Game.levelStats.hotStreakAmount > 0, 10));
        Host.Run(secondsAfterPay);
        Now = Now.AddDays(1);
        Host.Run(4);
        var bar = App.Root.Find<HotStreakProgressBar>()!;
        Assert.Equal((16, "<icon=coin>+16"), (Game.levelStats.hotStreakAmount, ((Label)bar.Coins).Text));
    }

    [Fact]
    public void A_streak_set_by_support_counts_for_the_achievement_at_the_next_start()
    {
        Player.SetLevelAndChapter(60, false);
        Player.Achievements.Init();
        Streak.InjectValues(7);
        Hot.CheckActive();
        // No level is won in this test, so the score of 7 can only come from the injected count.
        Assert.Equal(7, Player.Achievements.GetScoreByType(AchievementType.HotStreakAchieved));
    }

    [Fact]
    public void The_longest_streak_of_each_day_is_recorded()
    {
        for (int i = 0; i < 4; i++) End(true);
        // The streak isn't broken here, yet the new day is recorded with 2 and not 6: each day
        // counts its own wins.
        Now = Now.AddDays(2);
        for (int i = 0; i < 2; i++) End(true);
        End(false);
        End(true);
        // A new manager starts empty and doesn't see the wins recorded by the player's own.
        Assert.False(new DailyWinStreakManager().HasAnyStreakInLastDays(5));
        Now = Now.AddDays(1);
        End(true);
        Assert.Equal(3, Days.GetAverageMaxStreak(3));  // 4 and 2; the day between has none, today isn't over
        // Two days back reach only the empty day and the one with 2, so the 4 drops out.
        Assert.Equal(2, Days.GetAverageMaxStreak(2));

        // The text is merged into the record. For 10 March the higher value stays, 4 and not 1,
        // and 11 March is added: (4 + 6 + 2) / 3 = 4. The January entry lies within the 90 days
        // asked for, so it must have been removed from the record itself.
        Days.DeserializeFromJson("""
            {"DailyMaxWinStreaks":[{"Date":"2026-03-10T00:00:00Z","MaxStreak":1},
            {"Date":"2026-03-11T00:00:00Z","MaxStreak":6},{"Date":"2026-01-11T00:00:00Z","MaxStreak":9}]}
            """);
        // Text that can't be read must neither throw nor erase what is already recorded.
        Days.DeserializeFromJson("{ not a record");
        Assert.Equal(4, Days.GetAverageMaxStreak(90));  // 4, 6, 2; what is older than a month is gone
    }

    /// <summary>A player who continues the level before that moment never sees the streak go out.</summary>
    [Theory, InlineData(.5f, false), InlineData(2, true)]
    public void A_streak_at_stake_goes_out_only_after_a_moment(float seconds, bool isLost)
    {
        Streak.InjectValues(8);
        Player.SetLevelAndChapter(60, false);
        Hot.DbData = new() { streakBaseCoinValue = 1, streakLevelStep = 2, streakLevelRewards = [4, 8] };
        Hot.CheckActive();
        // Eight wins with step 2 would be the fourth factor, but there are only two, so the last
        // one, 8, applies.
        var bar = App.Root.Add(HotStreakProgressBar.Make(8)!.WithLossWarning());
        Assert.Equal("<icon=coin>+8",
            bar.All<Label>().Single(label => label.IsVisible && label.Text.Contains('+')).Text);
        var tiers = App.Root.Add(new MultiplierTiers([1, 2, 3], tier: 2).WithLossWarning());
        Host.Run(seconds);
        // Both calls tell whether the streak had already gone out and had to be restored: not
        // after half a second, but after two.
        Assert.Equal((isLost, isLost), (bar.ShiftStreak(), tiers.PlayRestoreToOriginalRank()));
        // Gives a warning that was called off early the time to go out after all. The flame must
        // still burn, and a second restore finds nothing to do.
        Host.Run(2);
        Assert.True(bar.Find<HotStreakPoint>()!.IsBurning);
        Assert.False(tiers.PlayRestoreToOriginalRank());
    }
}
