namespace Zimoweave;

using static TutorialType;

/// <summary>
/// Tells when a tutorial is due. <see cref="IsDue"/> gets the level that begins, and the tutorial's row of the
/// settings.
/// </summary>
public sealed record TutorialRule(Func<LevelModel, TutorialModel, bool>? IsDue = null)
{
    /// <summary>The tutorial is due with the first board that has this feature.</summary>
    public LevelFeatures Feature { get; init; }
    /// <summary>Returns the level at which the player gets the thing that the tutorial is about.</summary>
    public Func<int>? GetUnlockLevel { get; init; }
    /// <summary>
    /// True if the tutorial runs on the level's own board. Others come before the level, on boards of their own.
    /// </summary>
    public bool IsInLevel { get; init; }
    /// <summary>True if the tutorial is left out while levels are chosen by the player's skill.</summary>
    public bool IsOptional { get; init; }

    /// <summary>True for tutorials that may follow one another. Any other plays alone.</summary>
    public bool IsAboutObstacle => Feature != LevelFeatures.None && !IsInLevel;

    internal bool IsDueIn(LevelModel level, List<LevelFeatures> features, TutorialModel entry)
    {
        if (Feature != LevelFeatures.None) return features.Contains(Feature);
        if (GetUnlockLevel != null) return Game.currentLevel + 1 >= GetUnlockLevel();
        return IsDue!(level, entry);
    }
}

/// <summary>
/// The list of all tutorials. A new feature adds its own; the tutorial of a live event needs no entry.
/// </summary>
public sealed class TutorialRules
{
    public static TutorialRules Instance => App.Get<TutorialRules>();

    private readonly Dictionary<TutorialType, TutorialRule> rulesByType = new()
    {
        [Intro] = new((_, _) => true),
        [Cross] = new((_, _) => true),
        [IntroOld] = new((_, _) => true),
        [CrossOld] = new((_, entry) => HasReached(entry)),
        [MultipleNumbers] = new((level, entry) => HasReached(entry) && HasLineWithMultipleNumbers(level.levelPattern))
            { IsOptional = true },
        [First10X10] = new((level, entry) => HasReached(entry) && level.levelPattern.GetLength(0) >= 10)
            { IsOptional = true },

        [BoosterShovel] = new() { GetUnlockLevel = () => ConfigVariables.OnboardingShovelUnlock },
        [BoosterRockets] = new() { GetUnlockLevel = () => ConfigVariables.OnboardingRocketUnlock },
        [BoosterPaint] = new() { GetUnlockLevel = () => ConfigVariables.OnboardingRollerUnlock },
        [TurboCharger] = new() { GetUnlockLevel = () => ConfigVariables.ChargerBarUnlockLevel, IsOptional = true },
        [TutorialType.Lock] = new() { GetUnlockLevel = () => ConfigVariables.OnboardingLockUnlock, IsOptional = true },

        [NoMistake] = new() { Feature = LevelFeatures.Bomb, IsInLevel = true },
        [TwoLives] = new() { Feature = LevelFeatures.TwoLives, IsInLevel = true, IsOptional = true },
        [TutorialType.NonStop] = new((_, _) => Game.IsEndlessMode) { IsInLevel = true },
    };

    /// <summary>The tutorial of any live event. It has the same name as the event.</summary>
    private static readonly TutorialRule eventRule = new((_, entry) =>
        Enum.TryParse<EventName>($"{entry.tutorialType}", out var name)
        && EventsManager.Instance.Find(name)?.IsTutorialDue == true) { IsOptional = true };

    public TutorialRules()
    {
        foreach (var ingredient in Ingredient.All)
            if (ingredient.Tutorial != None) rulesByType[ingredient.Tutorial] = new() { Feature = ingredient.Feature };
    }

    public void Add(TutorialType type, TutorialRule rule) => rulesByType[type] = rule;
    public TutorialRule GetRule(TutorialType type) => rulesByType.GetValueOrDefault(type, eventRule);

    private static bool HasReached(TutorialModel entry) => Game.currentLevel + 1 >= entry.level;

    private static bool HasLineWithMultipleNumbers(int[,] pattern)
    {
        int rows = pattern.GetLength(0), columns = pattern.GetLength(1);
        return Enumerable.Range(0, rows).Any(row => CountRuns(columns, i => pattern[row, i]) > 1)
            || Enumerable.Range(0, columns).Any(column => CountRuns(rows, i => pattern[i, column]) > 1);
    }

    /// <summary>Returns how many runs of filled cells a line has. Each of them is a number in its clue.</summary>
    private static int CountRuns(int length, Func<int, int> getCell) =>
        Enumerable.Range(0, length).Count(i => getCell(i) != 0 && (i == 0 || getCell(i - 1) == 0));
}
