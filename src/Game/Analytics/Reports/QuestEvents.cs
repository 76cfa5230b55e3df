/*
 * Reports quests, daily gifts and achievements, when they become available and when they are
 * completed or claimed. Completions and claims set GroupUsage in the constructor body to start a
 * new group, while the "available" events leave it as the base class has it. Quest events share
 * the Describe methods, so both stages carry the same keys and can be matched.
 */
namespace Zimoweave;

/// <summary>A daily quest is available. Reports its name (such as "Level_7"), its type and its day.</summary>
public sealed class QuestAvailableEvent(DailyQuestState quest, int questDay)
    : BaseAnalitycsEvent("quest_available", "1-0-2", 0, Describe(quest, questDay))
{
    /// <summary>
    /// The type keeps its case in the name but is lower-cased as a value: Level with a required
    /// score of 7 gives "Level_7" and "level".
    /// </summary>
    internal static NamedValues Describe(DailyQuestState quest, int day) => Describe(
        $"{quest.type}_{quest.requiredScore}", $"{quest.type}".ToLowerInvariant(), quest.difficulty, day, quest.name);

    /// <summary>
    /// Takes plain values because the report for a whole day has no DailyQuestState. For day 3 that
    /// one has the name "master_day_3" and the id "master_0", which is the same on all days, so
    /// only name and quest_day tell them apart.
    /// </summary>
    internal static NamedValues Describe(string name, string type, int difficulty, int day, string id) =>
    [
        ("name", name), ("type", type), ("difficulty", difficulty), ("quest_day", day), ("cluster", "-1"),
        ("quest_id", id),
    ];
}

/// <summary>The player took the prize of a quest. The events that follow belong to the same group.</summary>
public sealed class QuestCompletedEvent : BaseAnalitycsEvent
{
    /// <summary>
    /// Both public constructors end here, so a single quest and a completed day start a group in
    /// the same way.
    /// </summary>
    private QuestCompletedEvent(NamedValues quest) : base("quest_completed", "1-0-1", 100, quest) =>
        GroupUsage = AnalyticGroupUsageType.CreateNewGroup;

    public QuestCompletedEvent(DailyQuestState quest, int day) : this(QuestAvailableEvent.Describe(quest, day)) { }
    /// <summary>Reports that all quests of the day are completed.</summary>
    public QuestCompletedEvent(int day)
        : this(QuestAvailableEvent.Describe("master_day_" + day, "master", 4, day, "master_0")) { }
}

public sealed class DailyGiftClaimedEvent : BaseAnalitycsEvent
{
    public DailyGiftClaimedEvent(int streak, int highest)
        : base("daily_gift_claimed", "1-0-0", 100, ("streak_current", streak), ("streak_maximum", highest)) =>
        GroupUsage = AnalyticGroupUsageType.CreateNewGroup;
}

/// <summary>
/// The achievement is sent by its enum name and the tier by its number, so renaming the one or
/// renumbering the other changes the reported data.
/// </summary>
public sealed class AchievementAvailableEvent(AchievementType achievement, AchievementRank tier)
    : BaseAnalitycsEvent("achievement_available", "1-0-0", 100,
        ("achievement_name", $"{achievement}"), ("tier", (int)tier), ("current_level", Game.currentLevel));

public sealed class AchievementCompletedEvent : BaseAnalitycsEvent
{
    public AchievementCompletedEvent(AchievementType achievement, AchievementRank tier)
        : base("achievement_completed", "1-0-0", 100,
            ("achievement_name", $"{achievement}"), ("tier", (int)tier), ("current_level", Game.currentLevel)) =>
        GroupUsage = AnalyticGroupUsageType.CreateNewGroup;
}
