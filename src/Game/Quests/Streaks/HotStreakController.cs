namespace Zimoweave;

/// <summary>Levels won in a row pay more and more: coins, and points on the weekly board.</summary>
public sealed class HotStreakController : PersistentSingleton<HotStreakController>
{
    private HotStreakConfigData fallback = null!;

    /// <summary>The streak is unlocked, and the level on the board counts for it.</summary>
    public bool active { get; private set; }
    public bool IsActiveOnGameMode(LevelStats stats) => active && stats.IsMode(GameManager.CoinEarningModes);

    public static int RequiredLevel => ConfigVariables.streakRequiredLevel;

    protected override void OnInstanceSet()
    {
        fallback = HotStreakConfigData.GetLocalConfigData();
        Stakes.Instance.Add(StakeKind.HotStreak,
            () => IsActiveOnGameMode(Game.levelStats) && !Game.IsTutorial && LevelsPassedCount > 0
                ? new("fire", $"{LevelsPassedCount}") { Bar = () => HotStreakProgressBar.Make(LevelsPassedCount) }
                : null);
        Listen(StreakController.StreakIncrease, _ => UpdateAchievement());
        Listen(StreakController.StreakReset, _ => UpdateAchievement());
        Listen(GameManager.OnLevelContinued, _ => CheckActive());
        Listen(GameManager.OnEndGame, level => Player.AdsSave.CoinMultiplierAdData.IncreaseCurrentCoinGained(level));
    }

    /// <summary>The support team may have changed the streak since: the achievement hears of it now.</summary>
    public void CheckActive()
    {
        bool was = active;
        active = Game.CurrentModel?.gameMode != GameMode.Timed && Game.currentLevel + 1 >= RequiredLevel;
        if (active != was) UpdateAchievement();
    }

    // ---- what the streak is worth
    /// <summary>What the server has sent last; before that, what the game brings along.</summary>
    public HotStreakConfigData configData =>
        SaveSystem.GetData<HotStreakConfigData>() is { IsPlayable: true } sent ? sent : fallback;

    /// <summary>Takes over what the server sends; what can't be played changes nothing.</summary>
    public HotStreakConfigData DbData
    {
        set
        {
            if (value.IsPlayable) value.Save();
            else Log.Error("The server's hot streak has no steps");
        }
    }

    /// <summary>Wins up to the top of the bar.</summary>
    public int SegmentsCount => configData.streakLevelStep * configData.streakLevelRewards!.Count;
    public int LevelsPassedCount => StreakController.Instance.LevelsPassedCount;
    public int GetClampedLevelPassed() => Math.Clamp(LevelsPassedCount, 0, SegmentsCount);
    public int CurrentFactor => configData.streakLevelRewards![StreakLevel(GetClampedLevelPassed())];

    private int StreakLevel(int wins) =>
        Math.Clamp(wins / configData.streakLevelStep - 1, 0, configData.streakLevelRewards!.Count - 1);

    /// <summary>By how much so many wins multiply the bonus.</summary>
    private int Factor(int wins) =>
        wins < configData.streakLevelStep ? 1 : configData.streakLevelRewards![StreakLevel(wins)];

    /// <summary>The way of the streak comes to another flame with this win.</summary>
    public bool LightsFlame(int wins) => wins <= SegmentsCount && wins % configData.streakLevelStep == 0;

    public int GetCurrentCoinBonusWithoutAdMultiplier() =>
        configData.streakBaseCoinValue * Factor(GetClampedLevelPassed());
    public int GetCurrentCoinBonus() => ApplyMultiplierIfActive(GetCurrentCoinBonusWithoutAdMultiplier());
    public int GetCurrentPointsBonusWithoutAdMultiplier() =>
        ConfigVariables.WeeklyLeaderboardStreakBaseScore * Factor(GetClampedLevelPassed());
    public int GetCurrentPointsBonus() => ApplyMultiplierIfActive(GetCurrentPointsBonusWithoutAdMultiplier());
    public int GetCoinBonusForSpecificLevel(int wins) => ApplyMultiplierIfActive(
        configData.streakBaseCoinValue * Factor(Math.Clamp(wins, 0, SegmentsCount)));

    public int GetPointsBonusForSpecificLevel(int wins) => ApplyMultiplierIfActive(
        ConfigVariables.WeeklyLeaderboardStreakBaseScore * Factor(Math.Clamp(wins, 0, SegmentsCount)));

    /// <summary>A film was watched, and each level pays its streak more than once for a while.</summary>
    public bool BonusAdActivated => Player.AdsSave.CoinMultiplierAdData.IsMultiplierActive;
    public int ApplyMultiplierIfActive(int value) =>
        BonusAdActivated ? value * Player.AdsSave.CoinMultiplierAdData.MultiplierAmount : value;

    /// <summary>It counts the streak that runs, not all wins.</summary>
    public void UpdateAchievement() =>
        Player.Achievements.SetStat(CustomStat.HotStreakLevelsPassed, LevelsPassedCount);

    // ---- what the player knows of it
    /// <summary>The player has been told what a streak is.</summary>
    public bool StreakEncountered => Player.Settings.InfoPopupsData.IsEncountered(InfoPopupType.HotStreak);
    public void MarkEncountered() => Player.Settings.InfoPopupsData.PopupEncountered(InfoPopupType.HotStreak);
}
