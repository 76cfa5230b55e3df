namespace Zimoweave;

/// <summary>Which level comes next, and its file.</summary>
public sealed partial class GameManager
{
    private const string Levels = "Levels/Islands/Level", NewFirstLevels = "Levels/Islands/OnboardingTest/Level",
        FirstLevelsWithAds = "Levels/Islands/OnboardingIaa/Level";
    private const int FirstLevelOfOldSet = 143, LevelsWithAds = 50;

    /// <summary>The level being played or about to be played.</summary>
    public LevelModel? LevelModel;
    /// <summary>Takes its place while a tutorial of the map runs.</summary>
    public LevelModel? TutorialModel;
    public LevelModel? CurrentModel => IsTutorial ? TutorialModel : LevelModel;

    /// <summary>The number of the file in <see cref="LevelModel"/>.</summary>
    public int loadedModelNumber { get; private set; }
    public int LoadedLevelNumber => loadedModelNumber;
    public int CurrentContentLevel =>
        IsLotteryActive ? playerInfo.ChampionsLotteryPlayerData.CurrentLevel : loadedModelNumber;

    /// <summary>Levels passed; the next one to play has this number plus one.</summary>
    public int currentLevel => playerInfo.GetCurrentLevel();

    /// <summary>
    /// Where the file of a level lies: new players may get other first levels, if this version brings them along.
    /// </summary>
    public string GetRegularLevelPath(int level) =>
        level <= LevelsWithAds && ConfigVariables.OnboardingIaaLevels && IsShipped(FirstLevelsWithAds)
            ? FirstLevelsWithAds
            : level < FirstLevelOfOldSet && playerInfo.OnboardingNewLevels && IsShipped(NewFirstLevels)
            ? NewFirstLevels : Levels;

    private static bool IsShipped(string levels) => TextAsset.Load(levels + 1) != null;

    /// <summary>
    /// A board took away what was solved, or the layers: the next attempt needs the level as its file has it.
    /// </summary>
    public bool isLevelAltered;

    /// <summary>Loads a level of the campaign. Without a file, or with an unsound one, the old level stays.</summary>
    public void LoadLevel(int level)
    {
        (loadedModelNumber, isLevelAltered) = (level, false);
        if (TextAsset.Load(GetRegularLevelPath(level) + level) is not { } file) return;
        LevelModel ??= new LevelModel();
        try { LevelModel.Setup(file, GameMode.Regular); }
        catch (LevelFileException e) { Log.Error(e, this); }
    }

    /// <summary>A new day brings new hints.</summary>
    public void CheckResetHelper()
    {
        var last = playerInfo.LastDatePlayed;
        if (Util.PutRight(ref last)) playerInfo.LastDatePlayed = last;
        if (Util.Day <= last.Date) return;
        (playerInfo.Levels.HardLevelHelpersLeft, playerInfo.Levels.OtherLevelHelpersLeft) =
            (HelperRules.HardLevelDailyAmount, HelperRules.OtherLevelsDailyAmount);
        playerInfo.Levels.Save();
        playerInfo.LastDatePlayed = Util.Day;
    }

    /// <summary>Forgets the stored board: its level has ended or was given up.</summary>
    public void SnapshotReset()
    {
        var snapshots = SaveSystem.GetData<SnapshotSave>();
        snapshots.RegularSnapshot = new();
        snapshots.Save();
    }

    /// <summary>The file that a level of the campaign is played from: one chosen by skill, or its own.</summary>
    public int ResolveContentLevel(int level) =>
        Elo.GetServedLevel() is > 0 and var served ? served
            : Elo.GetSpikeLevel(level) is > 0 and var spike ? spike : level;

    /// <summary>The file that comes next. Whoever has played all levels plays the last one again.</summary>
    private int NextContentLevel => ResolveContentLevel(Math.Min(currentLevel + 1, maxLevel));

    public void LoadNextLevelModel()
    {
        if (IsLotteryActive)
        {
            DebugLogger.Log(LoggingTopic.GamePlay, "LOTTERY level LOADED");
            LoadLotteryLevelModel();
        }
        else if (NextContentLevel is var next && (LevelModel == null || loadedModelNumber != next || isLevelAltered))
            LoadLevel(next);
    }

    /// <summary>
    /// A stored board goes on only in the level that it was left in: meanwhile the player may have been put to another.
    /// </summary>
    public void DiscardSnapshotIfLevelChanged()
    {
        if (SaveSystem.GetData<SnapshotSave>().RegularSnapshot is not { canBeShown: true } snapshot) return;
        if (playerInfo.ContinueLevelKillSwitch != 0             // it would come back empty
            || snapshot.levelStats.IsMode(GameMode.ChampionsLottery) && !IsLotteryActive)   // the map has ended that
        {
            TakeBackOldBoard(snapshot.levelStats);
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
            if (HasChangedSince(snapshot, next)) TakeBackOldBoard(snapshot.levelStats);
            return;
        }
        Log.Warn($"[Snapshot] the saved board is from Level{level} but Level{next} " +
            "is the one being loaded now, so it cannot be restored. Dropping the snapshot.");
        SnapshotReset();
        ResetEventData.Raise();
    }

    /// <summary>An update brought another puzzle under the same number, or its layers were switched.</summary>
    private bool HasChangedSince(RegularSnapshot left, int level)
    {
        bool isLayered = left.levelStats.IsType(LevelType.Multilayered);
        if (isLayered && left.isWithoutLayers != playerInfo.PlaysWithoutLayers) return true;
        return TextAsset.Load(GetRegularLevelPath(level) + level) is { } file
            && LevelFile.VersionOf(file) is { } version && left.levelStats.levelVersion is { } played
            && version != played;
    }

    /// <summary>
    /// The player can't help it: the attempt is paid back with all that was used up in it, and no streak ends. Lives
    /// that cost nothing come, too: rather too much than too little.
    /// </summary>
    private void TakeBackOldBoard(LevelStats left)
    {
        using var hold = SaveSystem.Hold(this, "old board");
        Reward[] spent =
        [
            new(Consumable.Energy, GetLevelCost(new LevelModel { difficulty = left.difficulty })),
            new(Consumable.Coin, left.goldSpent - left.goldSpentOnBoosters),
            new(Consumable.BoosterShovel, left.shovelBoostersUsed),
            new(Consumable.BoosterRocket, left.rocketBoostersUsed), new(Consumable.BoosterPaint, left.paintBoosterUsed),
            new(Consumable.FreeExtraLives, left.extraLivesFree),
        ];
        playerInfo.Currencies.Increase([.. spent.Where(one => one.amount > 0)], "level_changed", "loading");
        SnapshotReset();
    }
}
