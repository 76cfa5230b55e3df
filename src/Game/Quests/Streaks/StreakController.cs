namespace Zimoweave;

/// <summary>Why a streak has changed.</summary>
public enum LevelOverContext { Unknown = 0, LevelPassed = 1, LevelFailed = 2, Reinstall = 3, UnlockedFeature = 4 }

/// <summary>Counts the levels that the player has won in a row, and tells whenever that changes.</summary>
public sealed class StreakController : PersistentSingleton<StreakController>
{
    public static Signal<LevelOverContext> StreakIncrease => App.Get<Signals>().Increase;
    public static Signal<LevelOverContext> StreakReset => App.Get<Signals>().Reset;
    public static Signal<LevelOverContext> StreakChanged => App.Get<Signals>().Changed;

    private sealed class Signals
    {
        public readonly Signal<LevelOverContext> Increase = new(), Reset = new(), Changed = new();
    }

    public int LevelsPassedCount
    {
        get => Player.Levels.hotStreakLevelsPassedCount;
        set
        {
            Player.Levels.hotStreakLevelsPassedCount = value;
            Player.Levels.Save();
        }
    }

    protected override void OnInstanceSet()
    {
        Listen(GameManager.OnLevelOver, OnLevelOver);
        Listen(GameManager.OnLevelOver, stats => Player.DailyWinStreak.OnBeforeEndGameFeatures(stats));
        _ = HotStreakController.Instance;  // created here, so that it hears of the streak before all others
    }

    /// <summary>
    /// Does nothing itself: the first use of Instance has already created the controller, which then listens.
    /// </summary>
    public void Init() { }

    /// <summary>Resets the streak if the player has just installed the game.</summary>
    public void CheckReinstall()
    {
        if (Player.Settings.firstInstallTriggered) ForceResetStreak(LevelOverContext.Reinstall);
    }

    private void OnLevelOver(LevelStats stats)
    {
        if (!stats.IsMode(GameManager.CoinEarningModes)) return;
        if (stats.passed) ForceIncreaseStreak(LevelOverContext.LevelPassed);
        else ForceResetStreak(LevelOverContext.LevelFailed);
        if (HotStreakJustUnlocked(stats)) ForceResetStreak(LevelOverContext.UnlockedFeature);
    }

    /// <summary>Returns how long the streak is after this level if the player wins it.</summary>
    public int GetCountIfWon(LevelStats stats)
    {
        if (!stats.IsMode(GameManager.CoinEarningModes)) return LevelsPassedCount;
        return HotStreakJustUnlocked(stats) ? 0 : LevelsPassedCount + 1;
    }

    /// <summary>
    /// True if this level has unlocked the hot streak. Levels of the raffle don't count, because they carry old level
    /// numbers.
    /// </summary>
    private static bool HotStreakJustUnlocked(LevelStats stats) =>
        stats.Mode.AdvancesMap && HotStreakController.RequiredLevel == stats.levelNumber + 1;

    public void ForceIncreaseStreak(LevelOverContext context)
    {
        LevelsPassedCount++;
        StreakIncrease.Raise(context);
        StreakChanged.Raise(context);
    }

    public void ForceResetStreak(LevelOverContext context)
    {
        LevelsPassedCount = 0;
        StreakReset.Raise(context);
        StreakChanged.Raise(context);
    }

    public void ForceSetStreak(int count, LevelOverContext context)
    {
        LevelsPassedCount = count;
        StreakChanged.Raise(context);
    }

    /// <summary>Restores the streak that belongs to an interrupted level, when that level is continued.</summary>
    public void InjectValues(int count) => LevelsPassedCount = count;
}
