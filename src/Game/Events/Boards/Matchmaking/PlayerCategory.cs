namespace Zimoweave;

/// <summary>Which category of an event's board a player belongs to, when no buckets are made by scores.</summary>
public static class PlayerCategory
{
    /// <summary>That of the first condition which has one for the player's strength.</summary>
    /// <param name="choose">Among what a condition asks for each category, by the strength.</param>
    public static int? Of(
        IEnumerable<ZimoEventCategoryConditions>? conditions, Func<Dictionary<int, int>, int, int?> choose) =>
        (conditions ?? []).Select(condition => StrengthBy(condition.CategoryCondition) is { } strength
            ? choose(condition.CategoryRequirement ?? [], strength) : null).FirstOrDefault(one => one != null);

    /// <summary>The first that is exceeded, in the order of the list.</summary>
    public static int? First(Dictionary<int, int> required, int strength) => required
        .Where(category => category.Value < strength).Select(category => (int?)category.Key).FirstOrDefault();

    private static int? StrengthBy(string condition) => condition switch
    {
        "WinRateConditions" => Known.GetRecentWinRate(),
        "LevelSuccessD7" => Known.levelTracker.GetPassedLevelsLast7Days(),
        _ => null,
    };

    private static SegmentationSave Known => SaveSystem.GetData<SegmentationSave>();
}
