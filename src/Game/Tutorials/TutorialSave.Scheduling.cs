namespace Zimoweave;

/// <summary>Which tutorials are due: by what the level shows, its mode, and what the player has unlocked.</summary>
public sealed partial class TutorialSave
{
    private const int BigGridSize = 10;

    /// <summary>Beside those of the mechanics, what is taught while levels are chosen by skill.</summary>
    private static readonly HashSet<TutorialType> EloTestAllowedExtraTutorials =
    [
        TutorialType.Intro, TutorialType.Cross, TutorialType.IntroOld, TutorialType.CrossOld,
        TutorialType.BoosterShovel, TutorialType.BoosterRockets, TutorialType.BoosterPaint,
    ];

    private static readonly List<LevelModel> NoLayers = [];
    private List<LevelModel> cachedLayers = NoLayers;
    private int cachedLayersLevelNumber = -1;

    private static EloSystemController Elo => EloSystemController.Instance;

    /// <summary>One that teaches a mechanic of the board. Others stand for themselves, and play alone.</summary>
    public static bool IsIngredientTutorial(TutorialType type) => type is TutorialType.Hedge or TutorialType.Worm
        or TutorialType.Slime or TutorialType.Frost or TutorialType.Bubble or TutorialType.Shell or TutorialType.Soap
        or TutorialType.SaveTheBee or TutorialType.HedgeBoss or TutorialType.SpiderBoss or TutorialType.IceBoss;

    /// <summary>Finds what is due in this level.</summary>
    public void CheckAndSetupCurrentTutorials(LevelModel level)
    {
        Forget();
        foreach (var type in availableTutorialIds)
        {
            if (GetConfig().Find(row => row.tutorialType == type) is not { } tutorial) continue;
            if (IsDueAtStart(tutorial, level)) currentTutorials!.Add(tutorial);
            else if (IsDueInLevel(type, level)) ingameCurrentTutorials!.Add(tutorial);
        }
        RemoveTutorialsWithoutTemplate(currentTutorials!);
        RemoveTutorialsWithoutTemplate(ingameCurrentTutorials!);
        if (Elo.IsServingLevels) RemoveTutorialsSuppressedForEloTest();
        KeepStandaloneTutorialAlone();
        if (currentTutorials!.Count == 0) Game.TutorialModel = new LevelModel();
    }

    private bool IsDueAtStart(TutorialModel tutorial, LevelModel level) => tutorial.tutorialType switch
    {
        TutorialType.Intro or TutorialType.Cross or TutorialType.IntroOld => true,
        TutorialType.CrossOld => Game.currentLevel + 1 >= tutorial.level,
        TutorialType.BoosterShovel => Player.IsBoosterUnlocked(Consumable.BoosterShovel),
        TutorialType.BoosterRockets => Player.IsBoosterUnlocked(Consumable.BoosterRocket),
        TutorialType.BoosterPaint => Player.IsBoosterUnlocked(Consumable.BoosterPaint),
        TutorialType.TurboCharger => Player.IsTurboChargerUnlocked,
        TutorialType.Lock => !Elo.IsServingLevels && Game.currentLevel + 1 >= ConfigVariables.OnboardingLockUnlock,
        TutorialType.MultipleNumbers or TutorialType.First10X10 => ShouldShowBoardTutorial(level, tutorial),
        TutorialType.RadizIvadure or TutorialType.TrialCosmetics or TutorialType.ZodedeDariduri
            or TutorialType.ZodedeDariduriRework => IsLiveEventDue(tutorial.tutorialType),
        var type => IsIngredientTutorial(type) && ContainsFeatureInAnyLayer(level, type),
    };

    /// <summary>Those that run over the level itself.</summary>
    private static bool IsDueInLevel(TutorialType type, LevelModel level) => type switch
    {
        TutorialType.NoMistake => level.ContainsFeature(type),
        TutorialType.TwoLives => level.ContainsFeature(type) && !Elo.IsServingLevels,
        TutorialType.NonStop => Game.IsEndlessMode,
        TutorialType.Zimodoku => Game.IsZimodokuMode,
        TutorialType.ZimoClash => Game.IsZimoClashMode,
        _ => false,
    };

    /// <summary>A lesson about an event is called like it.</summary>
    private static bool IsLiveEventDue(TutorialType type) => Enum.TryParse<EventName>($"{type}", out var name)
        && EventsManager.Instance.Find(name)?.IsLessonDue == true
        && SaveSystem.GetData<SnapshotSave>().RegularSnapshot?.snapshotUsed != true;

    // ---- what a level shows
    private bool ContainsFeatureInAnyLayer(LevelModel level, TutorialType type) =>
        level.ContainsFeature(type) || GetLevelLayers(level).Any(layer => layer.ContainsFeature(type));

    private List<LevelModel> GetLevelLayers(LevelModel level)
    {
        if (level.levelType != LevelType.Multilayered || Player.MultilayeredKillSwitch == 1) return NoLayers;
        if (cachedLayersLevelNumber == Game.CurrentContentLevel) return cachedLayers;
        cachedLayersLevelNumber = Game.CurrentContentLevel;
        return cachedLayers = MultilayerComponent.LoadLayers(cachedLayersLevelNumber);
    }

    private static bool ShouldShowBoardTutorial(LevelModel level, TutorialModel tutorial) =>
        BoardShowsMechanic(level, tutorial.tutorialType)
        && (Elo.IsServingLevels || Game.currentLevel + 1 >= tutorial.level);

    private static bool BoardShowsMechanic(LevelModel level, TutorialType type) => type == TutorialType.First10X10
        ? level.levelPattern.GetLength(0) >= BigGridSize
        : HasLineWithMultipleNumbers(level.levelPattern);

    private static bool HasLineWithMultipleNumbers(int[,] pattern)
    {
        var (rows, columns) = (pattern.GetLength(0), pattern.GetLength(1));
        return Enumerable.Range(0, rows).Any(row => CountRuns(columns, k => pattern[row, k]) > 1)
            || Enumerable.Range(0, columns).Any(column => CountRuns(rows, k => pattern[k, column]) > 1);
    }

    private static int CountRuns(int length, Func<int, int> cell) =>
        Enumerable.Range(0, length).Count(k => cell(k) != 0 && (k == 0 || cell(k - 1) == 0));

    // ---- what is taken out again
    private static void RemoveTutorialsWithoutTemplate(List<TutorialModel> queue) => queue.RemoveAll(tutorial =>
    {
        var type = tutorial.tutorialType;
        if (Tutorial.Load(type) != null) return false;
        Log.Error($"[Tutorial] The settings list {type}, but there is no template at {Tutorial.PathOf(type)}: skipped");
        return true;
    });

    private void RemoveTutorialsSuppressedForEloTest() => currentTutorials!.RemoveAll(tutorial =>
        Elo.IsExistingUserEloTest || !(IsIngredientTutorial(tutorial.tutorialType)
            || EloTestAllowedExtraTutorials.Contains(tutorial.tutorialType)));

    private void KeepStandaloneTutorialAlone()
    {
        var alone = currentTutorials!.Find(tutorial => !IsIngredientTutorial(tutorial.tutorialType));
        if (alone != null) currentTutorials = [alone];
    }
}
