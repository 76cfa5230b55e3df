namespace Zimoweave;

/// <summary>Which category of an event's board a player belongs to, when no buckets are made by scores.</summary>
public static class PlayerCategory
{
    /// <summary>The first category that the player's strength exceeds, in the order of the lists.</summary>
    public static int? Of(IEnumerable<ZimoEventCategoryConditions>? conditions) =>
        (from condition in conditions ?? []
            let strength = StrengthBy(condition.CategoryCondition)
            from category in condition.CategoryRequirement ?? []
            where category.Value < strength
            select (int?)category.Key).FirstOrDefault();

    private static int? StrengthBy(string condition) => condition switch
    {
        "WinRateConditions" => Known.GetRecentWinRate(),
        "LevelSuccessD7" => Known.levelTracker.GetPassedLevelsLast7Days(),
        _ => null,
    };

    private static SegmentationSave Known => SaveSystem.GetData<SegmentationSave>();
}
