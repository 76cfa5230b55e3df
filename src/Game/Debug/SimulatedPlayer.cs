namespace Zimoweave;

/// <summary>
/// Simulates a player of a given strength, without a board. It wins half of the levels that are rated as high as its
/// strength, and more of the easier ones. This shows in a second how levels are chosen for a player over a month.
/// </summary>
public sealed class SimulatedPlayer(int strength)
{
    /// <summary>While one of these tutorials is due, only levels without obstacles are chosen.</summary>
    private static readonly TutorialType[] boosterTutorials =
        [TutorialType.BoosterShovel, TutorialType.BoosterRockets, TutorialType.BoosterPaint, TutorialType.TurboCharger];

    private static EloSystemController Elo => EloSystemController.Instance;

    public int LevelsPlayed { get; private set; }
    public int LevelsWon { get; private set; }
    public double WinRate => LevelsWon / (double)LevelsPlayed;

    /// <summary>
    /// Begins as a new player for whom levels are chosen by skill, and who answers the question about their skill
    /// correctly.
    /// </summary>
    public void Begin()
    {
        ConfigVariables.EloSystemNewUsersEnabled = true;
        Elo.LoadLevelIndex();
        Elo.CheckActivateEloSystem();
        Elo.SetStartingSkill(strength switch
        {
            < 750 => EloStartingSkill.Beginner,
            < 1100 => EloStartingSkill.Intermediate,
            _ => EloStartingSkill.Expert,
        });
        foreach (var tutorial in boosterTutorials) Player.Tutorials.Complete(tutorial);
    }

    public void Play(int levelCount)
    {
        for (int i = 0; i < levelCount; i++)
        {
            int level = Elo.GetServedLevel();
            int elo = 0;
            if (Elo.Index?.TryGetElo(level, out elo) != true)
                throw new InvalidOperationException($"Level {level} is not in the pool");
            CompleteTutorialsOfLevel();
            double winRate = EloSystemController.CalculateExpectedWinRate(strength, elo);
            bool hasWon = App.Current.Random.NextDouble() < winRate;
            Elo.SubmitLevelResult(hasWon, new LevelStats
            {
                levelNumber = Game.currentLevel + 1, passed = hasWon,
                mistakesMade = hasWon ? App.Current.Random.Next(3) / 2 : 3,  // a third of the wins have a mistake
            });
            LevelsPlayed++;
            if (!hasWon) continue;
            LevelsWon++;
            Player.Levels.currentLevel++;
        }
    }

    private static void CompleteTutorialsOfLevel()
    {
        int type = SaveSystem.GetData<EloSystemPlayerData>().ServedLevelType;
        foreach (var (i, ingredient) in EloLevelIngredients.All.Index())
            if ((type & 1 << i) != 0) Player.Tutorials.Complete(ingredient.Tutorial);
    }
}
