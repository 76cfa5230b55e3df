namespace Zimoweave;

/// <summary>Loads the raffle's levels.</summary>
public sealed partial class GameManager
{
    private string LevelDifficultyListPathPrefix =>
        "Levels/LevelDifficultyList" + (playerInfo.OnboardingNewLevels ? "Onboarding" : "");

    /// <summary>Loads the level that was drawn, or draws one if there is none.</summary>
    /// <param name="switchLevel">True to draw another level that is easier.</param>
    public void LoadLotteryLevelModel(bool switchLevel = false)
    {
        var raffle = ChampionsLotteryController.Instance;
        var drawn = playerInfo.ChampionsLotteryPlayerData;
        raffle.CheckLevelValidity();
        // the raffle began on another device
        if (drawn.CurrentDifficultyIndex < 0) raffle.SetupForNewLevelGeneration();
        string difficulty = GameConstants.lotteryDifficulties[
            drawn.CurrentDifficultyIndex % GameConstants.lotteryDifficulties.Count];
        if (switchLevel)
        {
            drawn.CurrentLevel = 0;
            difficulty = EasierThan(difficulty);
        }
        if (drawn.CurrentLevel == 0)
        {
            if (LevelDifficultyList.Load(LevelDifficultyListPathPrefix)?[difficulty] is { Count: > 0 } levels)
                drawn.CurrentLevel = levels[App.Current.Random.Next(levels.Count)];
            drawn.Save();
        }
        if (TextAsset.Load(GetRegularLevelPath(drawn.CurrentLevel) + drawn.CurrentLevel) is not { } file) return;
        var level = new LevelModel();
        level.Setup(file, GameMode.ChampionsLottery);
        level.RandomlyRotateElements(drawn.CurrentRotation);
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
