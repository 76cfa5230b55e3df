namespace Zimoweave;

/// <summary>
/// Finds the player's category on the leaderboard of an event, if matchmaking doesn't choose it by scores.
/// </summary>
public static class PlayerCategory
{
    /// <summary>Returns the category from the first condition that has one for the player's strength.</summary>
    /// <param name="choose">Picks a category, given the strength that each category requires, and the player's
    /// strength.</param>
    public static int? Find(
        IEnumerable<ZimoEventCategoryConditions>? conditions, Func<Dictionary<int, int>, int, int?> choose)
    {
        foreach (var condition in conditions ?? [])
        {
            if (StrengthBy(condition.CategoryCondition) is not { } strength) continue;
            if (choose(condition.CategoryRequirement ?? [], strength) is { } category) return category;
        }
        return null;
    }

    /// <summary>Returns the first category, in the order of the list, whose requirement the player exceeds.</summary>
    public static int? FindFirst(Dictionary<int, int> required, int strength) => required
        .Where(category => category.Value < strength).Select(category => (int?)category.Key).FirstOrDefault();

    private static int? StrengthBy(string condition) => condition switch
    {
        "WinRateConditions" => Segmentation.GetRecentWinRate(),
        "LevelSuccessD7" => Segmentation.levelTracker.GetPassedLevelsLast7Days(),
        _ => null,
    };

    private static SegmentationSave Segmentation => SaveSystem.GetData<SegmentationSave>();
}
