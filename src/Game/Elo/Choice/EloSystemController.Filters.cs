using static Zimoweave.EloLevelIngredients;

namespace Zimoweave;

/// <summary>
/// Builds the filters for the next level: content that suits the difficulty step, is known to the player and is not on
/// cooldown.
/// </summary>
public sealed partial class EloSystemController
{
    /// <summary>The board sizes that are banned for good players, and preferred on hard steps.</summary>
    private const int SmallGrid = 5, BigGrid = 15;
    private static readonly string[] BigGridDifficultyTags = ["hard", "veryhard", "superhard"];
    private static readonly (TutorialType Tutorial, Consumable Booster)[] BoosterTutorials =
    [
        (TutorialType.BoosterShovel, Consumable.BoosterShovel), (TutorialType.BoosterRockets, Consumable.BoosterRocket),
        (TutorialType.BoosterPaint, Consumable.BoosterPaint),
    ];

    /// <summary>Used again by each call of <see cref="ApplyMinimumCountGate"/>.</summary>
    private readonly int[] ingredientCountsInRange = new int[All.Count];

    private static TutorialSave Tutorials => Player.Tutorials;

    /// <summary>
    /// True if the tutorial about a booster or the charger comes with the next level. Then that level should have no
    /// obstacles.
    /// </summary>
    private bool ShouldServePlainLevelForTutorial => PlainIndex != null && !IsExistingUserVariant
        && (IsBoosterTutorialDue || IsDue(TutorialType.TurboCharger) && Player.IsTurboChargerUnlocked);

    private static bool IsBoosterTutorialDue => Array.Exists(BoosterTutorials, pair =>
        IsDue(pair.Tutorial) && Player.IsBoosterUnlocked(pair.Booster));
    private static bool IsDue(TutorialType tutorial) => Tutorials.IsTutorialAvailable(tutorial);

    // ---- difficulty
    private EloLevelFilter ResolveAllowedContent(EloSystemPlayerData data, bool usesPlainPool, EloDifficultyStep? step,
        int target, EloWindow window, EloLevelIndex pool)
    {
        if (usesPlainPool) return EloLevelFilter.RegularOnly;
        var allowed = ResolveDifficultyFilter(step, target, window, pool);
        if (!IsIngredientSpacingActive(data)) return allowed;
        int taught = ResolveTaughtIngredients();
        return new()
        {
            AllowedIngredients = allowed.AllowedIngredients & taught, AllowRegular = true, TaughtIngredients = taught,
        };
    }

    private EloLevelFilter ResolveDifficultyFilter(
        EloDifficultyStep? step, int target, EloWindow window, EloLevelIndex pool)
    {
        if (step?.DifficultyTag is not { } tag
            || Config?.DifficultyIngredients?.GetValueOrDefault(tag) is not { } names) return EloLevelFilter.Any;
        var ingredients = names.FindAll(name => !name.Trim().Equals("Regular", StringComparison.OrdinalIgnoreCase));
        int allowed = MaskForNames(ingredients, $"difficulty '{tag}'") | FormatMask;
        return new()
        {
            AllowedIngredients = ApplyMinimumCountGate(allowed, target, window, pool),
            AllowRegular = ingredients.Count < names.Count, TaughtIngredients = ResolveTaughtIngredients(),
        };
    }

    /// <summary>
    /// Removes ingredients that appear in too few levels of the window, because the same levels would repeat.
    /// </summary>
    private int ApplyMinimumCountGate(int allowed, int target, EloWindow window, EloLevelIndex pool)
    {
        if (Config is not { MinimumIngredientLevelsInRange: > 1 and var minimum }) return allowed;
        pool.CountIngredientsInRange(target, window, ingredientCountsInRange);
        for (int i = 0; i < ingredientCountsInRange.Length; i++)
            if (ingredientCountsInRange[i] < minimum) allowed &= ~(1 << i);
        return allowed;
    }

    /// <summary>After a loss, limits the choice to levels of the same kind.</summary>
    /// <param name="lostLevelType">The type of the lost level, or <see cref="NoRequirement"/>.</param>
    private static EloLevelFilter NarrowToRepeat(EloLevelFilter filter, int lostLevelType) => lostLevelType switch
    {
        NoRequirement => filter,
        RegularLevel => filter.AllowRegular ? EloLevelFilter.RegularOnly : new(),
        _ => filter.LimitedTo(lostLevelType),
    };

    // ---- ingredients that the player knows
    /// <summary>
    /// Returns the ingredients whose tutorials the player has had, and the formats that they have met.
    /// </summary>
    private int ResolveTaughtIngredients()
    {
        if (IsExistingUserVariant) return AllIngredientsMask;
        int taught = MaskOf(ingredient => !ingredient.IsFormat && IsTaught(ingredient));
        if (Player.PlaysWithoutLayers) taught |= FormatMask;
        return taught | PlayerData.SeenFormatIngredients;
    }

    private static bool IsTaught(Ingredient ingredient) =>
        ingredient.Tutorial == TutorialType.None || Tutorials.IsTutorialFinished(ingredient.Tutorial);

    private bool AreAllIngredientTutorialsSeen => IsExistingUserVariant || All.All(IsTaught);

    /// <summary>
    /// True while no new ingredient may appear, because the player met another new one a few wins ago.
    /// </summary>
    private bool IsIngredientSpacingActive(EloSystemPlayerData data) => Config is { WinsBetweenNewIngredients: > 0 }
        && data.WinsUntilNextNewIngredient > 0 && !AreAllIngredientTutorialsSeen;

    private static int ResolveCoolingIngredients()
    {
        int cooling = 0;
        foreach (var (name, winsLeft) in PlayerData.IngredientCooldowns)
            if (winsLeft > 0) cooling |= BitForName(name);
        return cooling;
    }

    /// <summary>
    /// Returns how to search for a level of a format that the player has not seen yet (such as layers), or null if that
    /// can wait. If the player's rating has outgrown all such levels, one is shown at once, from a wider window.
    /// </summary>
    private (EloLevelFilter Filter, EloWindow Window)? ResolveFormatIntroduction(EloSystemPlayerData data,
        LevelSearch search)
    {
        int taught = ResolveTaughtIngredients();
        int untaught = FormatMask & ~taught & ~ResolveLockedIngredients();
        if (untaught == 0 || search.UsesPlainPool) return null;
        int highestElo = search.Pool.HighestEloOfExactType(untaught);
        if (highestElo < 0) return null;
        var filter = EloLevelFilter.Exactly(untaught, taught)
            .LockingLives(ResolveLockedLives()).LockingGrids(ResolveLockedGrids());
        if (highestElo < search.Target - search.Window.Below)
            return (filter, new(search.Target - highestElo, search.Window.Above));
        bool canWait = IsIngredientSpacingActive(data) || data.RepeatLevelType != NoRequirement;
        return canWait ? null : (filter, search.Window);
    }

    // ---- content that unlocks after a number of levels
    private int ResolveLockedIngredients()
    {
        int locked = 0;
        foreach (var unlock in Config?.IngredientUnlocks ?? [])
        {
            if (unlock == null || unlock.MinLevel <= PassedLevelsForPick) continue;
            locked |= MaskForNames(unlock.Ingredients, $"IngredientUnlocks {unlock.MinLevel}");
        }
        return locked;
    }

    private int ResolveLockedLives() =>
        BitBeforeLevel(Config?.OneLifeUnlockLevel, 1) | BitBeforeLevel(Config?.TwoLivesUnlockLevel, 2);
    private int ResolveLockedGrids() =>
        BitBeforeLevel(Config?.Unlock10x10, 10) | BitBeforeLevel(Config?.Unlock15x15, 15);
    private int BitBeforeLevel(int? unlockLevel, int bit) => PassedLevelsForPick < unlockLevel ? 1 << bit : 0;

    private EloLevelFilter Lock(EloLevelFilter filter) => filter.Locking(ResolveLockedIngredients())
        .LockingLives(ResolveLockedLives()).LockingGrids(ResolveLockedGrids());

    // ---- board sizes
    /// <summary>
    /// Returns the board size that must not come. For new players, that is 5x5 once their rating exceeds the starting
    /// rating of a beginner.
    /// </summary>
    private int ResolveBannedGrid(int pickElo)
    {
        if (!IsNewUserVariant) return EloLevelIndex.AnyGrid;
        int beginnerElo = Config?.StartingPlayerEloBeginner ?? 0;
        return beginnerElo > 0 && pickElo > beginnerElo ? SmallGrid : EloLevelIndex.AnyGrid;
    }

    /// <summary>
    /// Returns the board size to look for first: after a loss the same again, and on hard steps sometimes 15x15.
    /// </summary>
    private int ResolvePreferredGrid(EloDifficultyStep? step, EloSystemPlayerData data)
    {
        if (data.RepeatGridSize > 0) return data.RepeatGridSize;
        string tag = (step?.DifficultyTag ?? "").Replace(" ", "").Replace("_", "").ToLowerInvariant();
        if (Config is not { BigGridChanceOnHardDifficulty: > 0 and var chance } || !BigGridDifficultyTags.Contains(tag))
            return EloLevelIndex.AnyGrid;
        int roll = App.Current.Random.Next(100);
        DebugLogger.Log(LoggingTopic.GamePlay, $"{roll} RANDOM NUMBER FOR GRID");
        return roll < chance ? BigGrid : EloLevelIndex.AnyGrid;
    }
}
