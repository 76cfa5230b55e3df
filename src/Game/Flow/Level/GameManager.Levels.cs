namespace Zimoweave;

/// <summary>Chooses the next level and loads its file.</summary>
public sealed partial class GameManager
{
    private const string LevelPath = "Levels/Islands/Level";
    private const string NewOnboardingPath = "Levels/Islands/OnboardingTest/Level";
    private const string AdsOnboardingPath = "Levels/Islands/OnboardingIaa/Level";
    /// <summary>The first level that the new set of first levels doesn't replace.</summary>
    private const int FirstLevelOfOldSet = 143;
    /// <summary>The number of levels in the set at <see cref="AdsOnboardingPath"/>.</summary>
    private const int AdsOnboardingCount = 50;
    /// <summary>How many of the coming levels are searched for a new obstacle.</summary>
    private const int MaxLevelsAhead = 20;

    /// <summary>The level being played or about to be played.</summary>
    public LevelModel? LevelModel;
    /// <summary>
    /// The board of the current tutorial. It replaces <see cref="LevelModel"/> while <see cref="IsTutorial"/> is true.
    /// </summary>
    public LevelModel? TutorialModel;
    public LevelModel? CurrentModel => IsTutorial ? TutorialModel : LevelModel;
    /// <summary>True if the loaded level was changed for a board. The next attempt must load its file again.</summary>
    public bool isLevelAltered;

    /// <summary>The number of the file from which <see cref="LevelModel"/> was loaded.</summary>
    public int loadedModelNumber { get; private set; }
    /// <summary>Another name for <see cref="loadedModelNumber"/>.</summary>
    public int LoadedLevelNumber => loadedModelNumber;
    /// <summary>The number of the current level's file, also during the raffle.</summary>
    public int CurrentContentLevel =>
        IsLotteryActive ? Player.ChampionsLotteryPlayerData.CurrentLevel : loadedModelNumber;

    /// <summary>The number of passed levels. The next level to play is one higher.</summary>
    public int currentLevel => Player.GetCurrentLevel();

    /// <summary>
    /// Returns the path of a level's file, without the number at its end. New players may get other first levels, if
    /// this version contains them.
    /// </summary>
    public string GetRegularLevelPath(int level)
    {
        if (level <= AdsOnboardingCount && ConfigVariables.OnboardingIaaLevels && IsShipped(AdsOnboardingPath))
            return AdsOnboardingPath;
        if (level < FirstLevelOfOldSet && Player.OnboardingNewLevels && IsShipped(NewOnboardingPath))
            return NewOnboardingPath;
        return LevelPath;
    }

    private static bool IsShipped(string path) => TextAsset.Load(path + 1) != null;
    private TextAsset? LoadLevelFile(int level) => TextAsset.Load(GetRegularLevelPath(level) + level);

    /// <summary>Loads a level of the campaign. If its file is missing or has errors, the old level stays.</summary>
    public void LoadLevel(int level)
    {
        loadedModelNumber = level;
        isLevelAltered = false;
        if (LoadLevelFile(level) is not { } file) return;
        LevelModel ??= new LevelModel();
        try { LevelModel.Setup(file, GameMode.Regular); }
        catch (LevelFileException e) { Log.Error(e, this); }
    }

    /// <summary>
    /// Returns the number of the file for a level of the campaign: one chosen by the player's skill, or the level's
    /// own.
    /// </summary>
    public int ResolveContentLevel(int level)
    {
        int servedLevel = Elo.GetServedLevel();
        if (servedLevel > 0) return servedLevel;
        int spikeLevel = Elo.GetSpikeLevel(level);
        return spikeLevel > 0 ? spikeLevel : level;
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

    // ---- coming levels, read without loading them for play
    /// <summary>Returns what makes the next level special. Empty after the last level.</summary>
    public List<LevelFeatures> GetNextLevelFeatures() =>
        currentLevel < maxLevel ? ReadLevel(currentLevel + 1)?.GetLevelFeatures() ?? [] : [];

    /// <summary>
    /// Returns the next kind of obstacle that the player will meet, or None if the coming levels have none. Worms and
    /// bosses are left out.
    /// </summary>
    public LevelFeatures FindFirstNextIngredient()
    {
        int next = ResolveContentLevel(currentLevel + 1);
        bool isChosenBySkill = next != currentLevel + 1;  // then it isn't known which levels follow
        int count = isChosenBySkill ? 1 : Math.Min(MaxLevelsAhead, maxLevel - currentLevel);
        var boards = Enumerable.Range(next, Math.Max(0, count)).SelectMany(BoardsOf);
        return boards.SelectMany(board => board.GetIngredients()).FirstOrDefault();
    }

    private IEnumerable<LevelModel> BoardsOf(int level)
    {
        if (ReadLevel(level) is not { } model) yield break;
        yield return model;
        if (model.levelType != LevelType.Multilayered) yield break;
        foreach (var layer in MultilayerComponent.LoadLayers(level)) yield return layer;
    }

    internal LevelModel? ReadLevel(int level)
    {
        if (LoadLevelFile(level) is not { } file) return null;
        var model = new LevelModel();
        try { model.Setup(file, GameMode.Regular); }
        catch (LevelFileException e)
        {
            Log.Error(e, this);
            return null;
        }
        return model;
    }

    // ---- what was played last
    public GameMode LastGameModePlayedInSession { get; private set; } = GameMode.Regular;
    public bool IsLastGameModePlayedInSessionEnergyBased => LevelMode.Of(LastGameModePlayedInSession).CostsEnergy;

    /// <summary>The campaign level that was won last on this device, also in an earlier run of the game.</summary>
    public int LastLevelCompleted
    {
        get => (int)Preferences.Current.GetInt("lastLevelCompletedCheck", currentLevel);
        set => Preferences.Current.Set("lastLevelCompletedCheck", value);
    }

    public int LastLevelPlayed => (int)Preferences.Current.GetInt("lastLevelPlayed", currentLevel);
    public string LastGameModePlayed => Preferences.Current.GetString("lastGameModePlayed", "Regular");

    public void SetLastLevelPlayed(int level, GameMode mode)
    {
        Preferences.Current.Set("lastLevelPlayed", level);
        Preferences.Current.Set("lastGameModePlayed", mode.ToString());
        LastGameModePlayedInSession = mode;
    }
}
