using static Zimoweave.EloLevelIngredients;

namespace Zimoweave;

/// <summary>Decides which levels of the pool suit the player at the moment. A new filter accepts none.</summary>
public readonly record struct EloLevelFilter()
{
    public static readonly int EverythingMask = AllIngredientsMask | UnknownType;

    public int AllowedIngredients { get; init; }
    /// <summary>True to allow levels without ingredients.</summary>
    public bool AllowRegular { get; init; }
    /// <summary>The ingredients that the player knows. Any other ingredient may only appear alone in a level.</summary>
    public int TaughtIngredients { get; init; }
    /// <summary>If not 0, only levels of exactly this type are accepted.</summary>
    public int RequiredType { get; init; }
    /// <summary>Content that is never served. For lives and grid sizes, bit n locks the number n.</summary>
    public int LockedIngredients { get; init; }
    public int LockedLives { get; init; }
    public int LockedGrids { get; init; }
    /// <summary>
    /// The range of level numbers that are never served. It is empty if its start is greater than its end.
    /// </summary>
    public int ExcludedIdsFrom { get; init; } = 1;
    public int ExcludedIdsTo { get; init; }

    public static EloLevelFilter Any => new()
    {
        AllowedIngredients = EverythingMask, TaughtIngredients = EverythingMask, AllowRegular = true,
    };
    public static EloLevelFilter RegularOnly => new() { AllowRegular = true };
    public static EloLevelFilter Exactly(int type, int taught) =>
        new() { AllowedIngredients = type, RequiredType = type, TaughtIngredients = taught, AllowRegular = true };

    public EloLevelFilter WithoutIngredients(int mask) =>
        this with { AllowedIngredients = AllowedIngredients & ~mask };
    public EloLevelFilter LimitedTo(int mask) => this with { AllowedIngredients = AllowedIngredients & mask };
    public EloLevelFilter Locking(int mask) => this with { LockedIngredients = LockedIngredients | mask };
    public EloLevelFilter LockingLives(int mask) => this with { LockedLives = LockedLives | mask };
    public EloLevelFilter LockingGrids(int mask) => this with { LockedGrids = LockedGrids | mask };
    public EloLevelFilter ExcludingIds(int from, int to) => this with { ExcludedIdsFrom = from, ExcludedIdsTo = to };

    /// <summary>
    /// True if levels with these ingredients suit the player. A level that has only a format, such as layers, counts as
    /// one without ingredients.
    /// </summary>
    public bool Accepts(int type)
    {
        if ((type & LockedIngredients) != 0) return false;
        if (RequiredType != 0 && type != RequiredType) return false;
        if (type == RegularLevel) return AllowRegular;
        int content = type & ~FormatMask;
        bool isAllowed = content != 0
            ? (content & ~AllowedIngredients) == 0
            : AllowRegular && (AllowedIngredients & type & FormatMask) != 0;
        return isAllowed && IsSingleOrFullyTaught(type);
    }

    public static bool HasSingleIngredient(int type) => int.PopCount(type & EverythingMask) == 1;
    public bool IsSingleOrFullyTaught(int type) => HasSingleIngredient(type) || (type & ~TaughtIngredients) == 0;

    public bool AcceptsLives(int lives) => (LockedLives & 1 << lives) == 0;
    /// <summary>True if boards of this size are unlocked. Sizes above 30 have no bit, and are never locked.</summary>
    public bool AcceptsGrid(int grid) => grid is < 0 or > 30 || (LockedGrids & 1 << grid) == 0;
    public bool AcceptsId(int level) => level < ExcludedIdsFrom || level > ExcludedIdsTo;
    public bool AcceptsNothing => AllowedIngredients == 0 && !AllowRegular;

    public string Describe()
    {
        string text = "exactly " + EloLevelIngredients.Describe(RequiredType);
        if (RequiredType == 0)
        {
            text = AllowedIngredients == 0 ? "none" : EloLevelIngredients.Describe(AllowedIngredients);
            if (AllowRegular) text += " + Regular";
            int singles = AllowedIngredients & EverythingMask & ~TaughtIngredients;
            if (singles != 0) text += ", singles only for " + EloLevelIngredients.Describe(singles);
        }
        if (LockedIngredients != 0) text += ", locked " + EloLevelIngredients.Describe(LockedIngredients);
        if (!AcceptsLives(1)) text += ", no 1-life";
        if (!AcceptsLives(2)) text += ", no 2-life";
        if (!AcceptsGrid(10)) text += ", no 10x10";
        if (!AcceptsGrid(15)) text += ", no 15x15";
        return text;
    }
}
