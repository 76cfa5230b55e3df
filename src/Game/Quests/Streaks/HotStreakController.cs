namespace Zimoweave;

/// <summary>Levels won in a row pay a growing bonus: coins, and points for the weekly leaderboard.</summary>
public sealed class HotStreakController : PersistentSingleton<HotStreakController>
{
    private HotStreakConfigData fallback = null!;

    /// <summary>True if the streak is unlocked and counts in the current level.</summary>
    public bool active { get; private set; }
    public bool IsActiveOnGameMode(LevelStats stats) => active && stats.IsMode(GameManager.CoinEarningModes);

    public static int RequiredLevel => ConfigVariables.streakRequiredLevel;

    protected override void OnInstanceSet()
    {
        fallback = HotStreakConfigData.GetLocalConfigData();
        Stakes.Instance.Add(StakeKind.HotStreak, MakeStake);
        Listen(StreakController.StreakIncrease, _ => UpdateAchievement());
        Listen(StreakController.StreakReset, _ => UpdateAchievement());
        Listen(GameManager.OnLevelContinued, _ => CheckActive());
        Listen(GameManager.OnEndGame, level => Player.AdsSave.CoinMultiplierAdData.IncreaseCurrentCoinGained(level));
    }

    /// <summary>
    /// Checks whether the streak counts now. When that changes, the achievement is updated too, because the support
    /// team may have changed the streak.
    /// </summary>
    public void CheckActive()
    {
        bool wasActive = active;
        active = Game.CurrentModel?.gameMode != GameMode.Timed && Game.currentLevel + 1 >= RequiredLevel;
        if (active != wasActive) UpdateAchievement();
    }

    private Stake? MakeStake()
    {
        bool isAtStake = IsActiveOnGameMode(Game.levelStats) && !Game.IsTutorial && LevelsPassedCount > 0;
        if (!isAtStake) return null;
        return new("fire", $"{LevelsPassedCount}") { MakeBar = () => HotStreakProgressBar.Make(LevelsPassedCount) };
    }

    // ---- what the streak is worth

    /// <summary>The values that the server sent last, or else the game's own.</summary>
    public HotStreakConfigData configData =>
        SaveSystem.GetData<HotStreakConfigData>() is { IsPlayable: true } remote ? remote : fallback;

    /// <summary>Stores the values that the server sends, unless the streak wouldn't work with them.</summary>
    public HotStreakConfigData DbData
    {
        set
        {
            if (value.IsPlayable) value.Save();
            else Log.Error("The server's hot streak has no steps");
        }
    }

    /// <summary>The number of wins that fill the whole bar.</summary>
    public int SegmentsCount => configData.streakLevelStep * configData.streakLevelRewards!.Count;
    public int LevelsPassedCount => StreakController.Instance.LevelsPassedCount;
    public int GetClampedLevelPassed() => Math.Clamp(LevelsPassedCount, 0, SegmentsCount);
    /// <summary>
    /// The factor of the current step. Before the first step is reached, this is already that step's factor, although
    /// the bonus isn't multiplied yet.
    /// </summary>
    public int CurrentFactor => configData.streakLevelRewards![StreakLevel(GetClampedLevelPassed())];

    private int StreakLevel(int wins) =>
        Math.Clamp(wins / configData.streakLevelStep - 1, 0, configData.streakLevelRewards!.Count - 1);

    /// <summary>Returns the factor by which a number of wins multiplies the bonus.</summary>
    internal int Factor(int wins) =>
        wins < configData.streakLevelStep ? 1 : configData.streakLevelRewards![StreakLevel(wins)];

    /// <summary>True if this win lights another flame of the bar.</summary>
    public bool LightsFlame(int wins) => wins <= SegmentsCount && wins % configData.streakLevelStep == 0;

    public int GetCurrentCoinBonusWithoutAdMultiplier() =>
        configData.streakBaseCoinValue * Factor(GetClampedLevelPassed());
    public int GetCurrentCoinBonus() => ApplyMultiplierIfActive(GetCurrentCoinBonusWithoutAdMultiplier());
    public int GetCurrentPointsBonusWithoutAdMultiplier() =>
        ConfigVariables.WeeklyLeaderboardStreakBaseScore * Factor(GetClampedLevelPassed());
    public int GetCurrentPointsBonus() => ApplyMultiplierIfActive(GetCurrentPointsBonusWithoutAdMultiplier());
    /// <summary>Returns the points that a level would bring for the streak if it is won.</summary>
    public int GetPointsBonusIfWon(LevelStats level) => ApplyMultiplierIfActive(
        ConfigVariables.WeeklyLeaderboardStreakBaseScore * Factor(StreakController.Instance.GetCountIfWon(level)));
    /// <summary>Returns the bonus in coins for a streak of this many wins.</summary>
    public int GetCoinBonusForSpecificLevel(int wins) => ApplyMultiplierIfActive(
        configData.streakBaseCoinValue * Factor(Math.Clamp(wins, 0, SegmentsCount)));

    /// <summary>True while the streak's bonus is multiplied because the player has watched a video.</summary>
    public bool BonusAdActivated => Player.AdsSave.CoinMultiplierAdData.IsMultiplierActive;
    public int ApplyMultiplierIfActive(int value) =>
        BonusAdActivated ? value * Player.AdsSave.CoinMultiplierAdData.MultiplierAmount : value;

    /// <summary>Reports the current streak to the achievement, which doesn't count all wins.</summary>
    public void UpdateAchievement() =>
        Player.Achievements.SetStat(CustomStat.HotStreakLevelsPassed, LevelsPassedCount);

    // ---- whether the player knows the streak

    /// <summary>True if the streak has been explained to the player.</summary>
    public bool StreakEncountered => Player.Settings.InfoPopupsData.IsEncountered(InfoPopupType.HotStreak);
    public void MarkEncountered() => Player.Settings.InfoPopupsData.PopupEncountered(InfoPopupType.HotStreak);
}
