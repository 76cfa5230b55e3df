namespace Zimoweave;

/// <summary>Chooses the next level and loads its file.</summary>
public sealed partial class GameManager
{
    private const string Levels = "Levels/Islands/Level", NewOnboardingLevels = "Levels/Islands/OnboardingTest/Level",
        AdsOnboardingLevels = "Levels/Islands/OnboardingIaa/Level";
    private const int FirstLevelOfOldSet = 143, AdsOnboardingCount = 50;

    /// <summary>The level being played or about to be played.</summary>
    public LevelModel? LevelModel;
    /// <summary>
    /// The board of the current tutorial. It replaces <see cref="LevelModel"/> while <see cref="IsTutorial"/> is true.
    /// </summary>
    public LevelModel? TutorialModel;
    public LevelModel? CurrentModel => IsTutorial ? TutorialModel : LevelModel;

    /// <summary>The number of the file from which <see cref="LevelModel"/> was loaded.</summary>
    public int loadedModelNumber { get; private set; }
    public int LoadedLevelNumber => loadedModelNumber;
    public int CurrentContentLevel =>
        IsLotteryActive ? playerInfo.ChampionsLotteryPlayerData.CurrentLevel : loadedModelNumber;

    /// <summary>The number of passed levels. The next level to play is one higher.</summary>
    public int currentLevel => playerInfo.GetCurrentLevel();

    /// <summary>
    /// Returns the path of a level's file, without the number at its end. New players may get other first levels, if
    /// this version contains them.
    /// </summary>
    public string GetRegularLevelPath(int level)
    {
        if (level <= AdsOnboardingCount && ConfigVariables.OnboardingIaaLevels && IsShipped(AdsOnboardingLevels))
            return AdsOnboardingLevels;
        if (level < FirstLevelOfOldSet && playerInfo.OnboardingNewLevels && IsShipped(NewOnboardingLevels))
            return NewOnboardingLevels;
        return Levels;
    }

    private static bool IsShipped(string levels) => TextAsset.Load(levels + 1) != null;

    /// <summary>True if the loaded level was changed for a board. The next attempt must load its file again.</summary>
    public bool isLevelAltered;

    /// <summary>Loads a level of the campaign. If its file is missing or has errors, the old level stays.</summary>
    public void LoadLevel(int level)
    {
        loadedModelNumber = level;
        isLevelAltered = false;
        if (TextAsset.Load(GetRegularLevelPath(level) + level) is not { } file) return;
        LevelModel ??= new LevelModel();
        try { LevelModel.Setup(file, GameMode.Regular); }
        catch (LevelFileException e) { Log.Error(e, this); }
    }

    /// <summary>Gives the player new hints on each new day.</summary>
    public void CheckResetHelper()
    {
        var last = playerInfo.LastDatePlayed;
        if (Util.CorrectFutureDay(ref last)) playerInfo.LastDatePlayed = last;
        if (Util.Day <= last.Date) return;
        playerInfo.Levels.HardLevelHelpersLeft = HelperRules.HardLevelDailyAmount;
        playerInfo.Levels.OtherLevelHelpersLeft = HelperRules.OtherLevelsDailyAmount;
        playerInfo.Levels.Save();
        playerInfo.LastDatePlayed = Util.Day;
    }

    /// <summary>Deletes the saved board, because its level has ended or was given up.</summary>
    public void SnapshotReset()
    {
        var snapshots = SaveSystem.GetData<SnapshotSave>();
        snapshots.RegularSnapshot = new();
        snapshots.Save();
    }

    /// <summary>
    /// Returns the number of the file for a level of the campaign: one chosen by the player's skill, or the level's
    /// own.
    /// </summary>
    public int ResolveContentLevel(int level)
    {
        if (Elo.GetServedLevel() is > 0 and var served) return served;
        return Elo.GetSpikeLevel(level) is > 0 and var spike ? spike : level;
    }

    /// <summary>The number of the next file. After the last level, that one is repeated.</summary>
    private int NextContentLevel => ResolveContentLevel(Math.Min(currentLevel + 1, maxLevel));

    public void LoadNextLevelModel()
    {
        if (IsLotteryActive)
        {
            DebugLogger.Log(LoggingTopic.GamePlay, "LOTTERY level LOADED");
            LoadLotteryLevelModel();
            return;
        }
        int next = NextContentLevel;
        if (LevelModel == null || loadedModelNumber != next || isLevelAltered) LoadLevel(next);
    }

    /// <summary>
    /// Deletes the saved board if it doesn't belong to the level that comes next, because the player may have been
    /// given another level meanwhile.
    /// </summary>
    public void DiscardSnapshotIfLevelChanged()
    {
        if (SaveSystem.GetData<SnapshotSave>().RegularSnapshot is not { canBeShown: true } snapshot) return;
        if (playerInfo.ContinueLevelKillSwitch != 0             // the board would come back empty
            || snapshot.levelStats.IsMode(GameMode.ChampionsLottery) && !IsLotteryActive)   // the raffle has ended
        {
            RefundOldBoard(snapshot.levelStats);
            return;
        }
        int level = snapshot.snapshotContentLevel;
        if (level <= 0)
        {
            if (Elo is not { HasBeenServedLevels: true, IsServingLevels: false }) return;
            Log.Warn("[Snapshot] the saved board predates the played level being recorded on the snapshot, and the " +
                "elo system has stopped serving, so the level it belongs to cannot be identified. " +
                "Dropping the snapshot.");
            SnapshotReset();
            ResetEventData.Raise();
            return;
        }
        int next = IsLotteryActive ? CurrentContentLevel : NextContentLevel;
        if (level == next)
        {
            if (HasChangedSince(snapshot, next)) RefundOldBoard(snapshot.levelStats);
            return;
        }
        Log.Warn($"[Snapshot] the saved board is from Level{level} but Level{next} " +
            "is the one being loaded now, so it cannot be restored. Dropping the snapshot.");
        SnapshotReset();
        ResetEventData.Raise();
    }

    /// <summary>
    /// True if an update has changed the puzzle with this number, or if levels with several boards were switched on or
    /// off.
    /// </summary>
    private bool HasChangedSince(RegularSnapshot left, int level)
    {
        bool isLayered = left.levelStats.IsType(LevelType.Multilayered);
        if (isLayered && left.isWithoutLayers != playerInfo.PlaysWithoutLayers) return true;
        return TextAsset.Load(GetRegularLevelPath(level) + level) is { } file
            && LevelFile.VersionOf(file) is { } version && left.levelStats.levelVersion is { } played
            && version != played;
    }

    /// <summary>
    /// Deletes a saved board that was changed by an update, and gives back everything that was spent on the attempt,
    /// because the player isn't to blame. Streaks continue. Free lives are given back, too, even if they cost nothing.
    /// </summary>
    private void RefundOldBoard(LevelStats left)
    {
        using var hold = SaveSystem.DelaySaving(this, "old board");
        Reward[] spent =
        [
            new(Consumable.Energy, GetLevelCost(new LevelModel { difficulty = left.difficulty })),
            new(Consumable.Coin, left.goldSpent - left.goldSpentOnBoosters),
            new(Consumable.BoosterShovel, left.shovelBoostersUsed),
            new(Consumable.BoosterRocket, left.rocketBoostersUsed), new(Consumable.BoosterPaint, left.paintBoosterUsed),
            new(Consumable.FreeExtraLives, left.extraLivesFree),
        ];
        playerInfo.Currencies.Increase([.. spent.Where(reward => reward.amount > 0)], "level_changed", "loading");
        SnapshotReset();
    }
}
