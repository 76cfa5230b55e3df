namespace Zimoweave;

/// <summary>
/// Finds the tutorials that are due in the level that begins. <see cref="TutorialRules"/> tells when each of them is.
/// </summary>
public sealed partial class TutorialSave
{
    private static EloSystemController Elo => EloSystemController.Instance;

    public void CheckAndSetupCurrentTutorials(LevelModel level)
    {
        Forget();
        List<LevelFeatures> shown = [.. BoardsOf(level).SelectMany(board => board.GetLevelFeatures())];
        // No tutorial may come before a resumed board: a player who left the tutorial would lose that board.
        bool isResumed = SaveSystem.GetData<SnapshotSave>().RegularSnapshot is { snapshotUsed: true };
        foreach (var type in availableTutorialIds)
        {
            if (GetConfig().Find(row => row.tutorialType == type) is not { } tutorial) continue;
            var lesson = TutorialRules.Instance.Of(type);
            if (isResumed && !lesson.IsInLevel || IsLeftOutByElo(lesson)) continue;
            if (!lesson.IsDueIn(level, shown, tutorial) || !HasTemplate(type)) continue;
            (lesson.IsInLevel ? ingameCurrentTutorials! : currentTutorials!).Add(tutorial);
        }
        var alone =
            currentTutorials!.Find(tutorial => !TutorialRules.Instance.Of(tutorial.tutorialType).IsAboutObstacle);
        if (alone != null) currentTutorials = [alone];
        if (currentTutorials!.Count == 0) Game.TutorialModel = new LevelModel();
    }

    private static bool IsLeftOutByElo(TutorialRule lesson) =>
        Elo.IsServingLevels && (lesson.IsOptional || Elo.IsExistingUserEloTest && !lesson.IsInLevel);

    /// <summary>
    /// Prepares a tutorial for a level outside the campaign, such as a duel. The code that starts the level calls this.
    /// </summary>
    public void SetupIngameTutorial(TutorialType type)
    {
        Forget();
        ingameCurrentTutorials = [new(type, TutorialPosition.LevelStart, level: 0)];
    }

    private static IEnumerable<LevelModel> BoardsOf(LevelModel level) =>
        level.levelType == LevelType.Multilayered && !Player.PlaysWithoutLayers
            ? MultilayerComponent.LoadLayers(Game.CurrentContentLevel).Prepend(level) : [level];

    private static bool HasTemplate(TutorialType type)
    {
        if (Tutorial.Load(type) != null) return true;
        Log.Error($"[Tutorial] The settings list {type}, but there is no template at {Tutorial.PathOf(type)}: skipped");
        return false;
    }
}
