namespace Zimoweave;

/// <summary>
/// Finds the tutorials that are due in the level that begins. <see cref="TutorialRules"/> tells when each of them is.
/// </summary>
public sealed partial class TutorialSave
{
    private static EloSystemController Elo => EloSystemController.Instance;

    public void CheckAndSetupCurrentTutorials(LevelModel level)
    {
        ResetCurrentTutorials();
        List<LevelFeatures> features = [.. GetBoards(level).SelectMany(board => board.GetLevelFeatures())];
        // No tutorial may come before a resumed board: a player who left the tutorial would lose that board.
        bool isResumed = SaveSystem.GetData<SnapshotSave>().RegularSnapshot is { snapshotUsed: true };
        foreach (var type in availableTutorialIds)
        {
            if (GetConfig().Find(entry => entry.tutorialType == type) is not { } tutorial) continue;
            var rule = TutorialRules.Instance.GetRule(type);
            if (isResumed && !rule.IsInLevel || IsLeftOutByElo(rule)) continue;
            if (!rule.IsDueIn(level, features, tutorial) || !HasTemplate(type)) continue;
            var dueTutorials = rule.IsInLevel ? ingameCurrentTutorials! : currentTutorials!;
            dueTutorials.Add(tutorial);
        }
        var exclusiveTutorial =
            currentTutorials!.Find(tutorial => !TutorialRules.Instance.GetRule(tutorial.tutorialType).IsAboutObstacle);
        if (exclusiveTutorial != null) currentTutorials = [exclusiveTutorial];
        // No tutorial comes first, so the board of an earlier one is forgotten.
        if (currentTutorials!.Count == 0) Game.TutorialModel = new LevelModel();
    }

    private static bool IsLeftOutByElo(TutorialRule rule) =>
        Elo.IsServingLevels && (rule.IsOptional || Elo.IsExistingUserEloTest && !rule.IsInLevel);

    /// <summary>
    /// Prepares a tutorial for a level outside the campaign, such as a duel. The code that starts the level calls this.
    /// </summary>
    public void SetupIngameTutorial(TutorialType type)
    {
        ResetCurrentTutorials();
        ingameCurrentTutorials = [new(type, TutorialPosition.LevelStart, level: 0)];
    }

    /// <summary>Returns the level's board, followed by the boards of its other layers.</summary>
    private static IEnumerable<LevelModel> GetBoards(LevelModel level) =>
        level.levelType == LevelType.Multilayered && !Player.PlaysWithoutLayers
            ? MultilayerComponent.LoadLayers(Game.CurrentContentLevel).Prepend(level) : [level];

    private static bool HasTemplate(TutorialType type)
    {
        if (Tutorial.Load(type) != null) return true;
        Log.Error($"[Tutorial] The settings list {type}, "
            + $"but there is no template at {Tutorial.GetPath(type)}: skipped");
        return false;
    }
}
