namespace Zimoweave;

/// <summary>Loads the raffle's levels.</summary>
public sealed partial class GameManager
{
    /// <summary>The path of the list from which levels are drawn. New players may have another one.</summary>
    private string LevelDifficultyListPathPrefix =>
        "Levels/LevelDifficultyList" + (Player.OnboardingNewLevels ? "Onboarding" : "");

    /// <summary>Loads the level that was drawn, or draws one if there is none.</summary>
    /// <param name="switchLevel">True to draw another level that is easier.</param>
    public void LoadLotteryLevelModel(bool switchLevel = false)
    {
        var raffle = ChampionsLotteryController.Instance;
        var data = Player.ChampionsLotteryPlayerData;
        raffle.CheckLevelValidity();
        // If the raffle began on another device, this one has no level yet.
        if (data.CurrentDifficultyIndex < 0) raffle.SetupForNewLevelGeneration();
        string difficulty = GameConstants.lotteryDifficulties[
            data.CurrentDifficultyIndex % GameConstants.lotteryDifficulties.Count];
        int replacedLevel = 0;
        if (switchLevel)
        {
            replacedLevel = data.CurrentLevel;
            data.CurrentLevel = 0;
            difficulty = EasierThan(difficulty);
        }
        if (data.CurrentLevel == 0)
        {
            if (LevelDifficultyList.Load(LevelDifficultyListPathPrefix)?[difficulty] is { Count: > 0 } levels)
            {
                if (levels.Count > 1) levels = levels.FindAll(level => level != replacedLevel);
                data.CurrentLevel = levels[App.Current.Random.Next(levels.Count)];
            }
            data.Save();
        }
        if (TextAsset.Load(GetRegularLevelPath(data.CurrentLevel) + data.CurrentLevel) is not { } file) return;
        var level = new LevelModel();
        level.Setup(file, GameMode.ChampionsLottery);
        level.RandomlyRotateElements(data.CurrentRotation);
        LevelModel = level;
        DebugLogger.Log(LoggingTopic.GamePlay, "Loaded lottery Level Model");
    }

    private static string EasierThan(string difficulty) => difficulty switch
    {
        "super hard" => "very hard",
        "very hard" => "hard",
        "hard" => "challenging",
        "challenging" => "fun",
        _ => "easy",
    };

    /// <summary>Loads the next level again, because another kind of level may be due now.</summary>
    public void ReloadNextLevel()
    {
        LevelModel = null;
        LoadNextLevelModel();
    }
}
