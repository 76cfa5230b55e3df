namespace Zimoweave;

/// <summary>Which tutorials are due in the level that begins: <see cref="Lessons"/> says when each is.</summary>
public sealed partial class TutorialSave
{
    private static EloSystemController Elo => EloSystemController.Instance;

    public void CheckAndSetupCurrentTutorials(LevelModel level)
    {
        Forget();
        List<LevelFeatures> shown = [.. BoardsOf(level).SelectMany(board => board.GetLevelFeatures())];
        // Who left a lesson before the board that they go on with would lose that.
        bool isResumed = SaveSystem.GetData<SnapshotSave>().RegularSnapshot is { snapshotUsed: true };
        foreach (var type in availableTutorialIds)
        {
            if (GetConfig().Find(row => row.tutorialType == type) is not { } tutorial) continue;
            var lesson = Lessons.Instance.Of(type);
            bool isLeftOut = isResumed && !lesson.IsInLevel
                || Elo.IsServingLevels && (lesson.IsExtra || Elo.IsExistingUserEloTest && !lesson.IsInLevel);
            if (isLeftOut || !lesson.IsDueIn(level, shown, tutorial) || !HasTemplate(type)) continue;
            (lesson.IsInLevel ? ingameCurrentTutorials! : currentTutorials!).Add(tutorial);
        }
        var alone = currentTutorials!.Find(tutorial => !Lessons.Instance.Of(tutorial.tutorialType).IsAboutObstacle);
        if (alone != null) currentTutorials = [alone];
        if (currentTutorials!.Count == 0) Game.TutorialModel = new LevelModel();
    }

    /// <summary>One that belongs to no level of the campaign: who begins it says so.</summary>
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
