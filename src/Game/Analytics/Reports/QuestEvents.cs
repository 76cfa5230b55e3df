namespace Zimoweave;

/// <summary>What is told of a quest: "Level_7", its kind, and its place in the day.</summary>
public abstract class QuestEvent(string name, string quest, string type, int difficulty, int questDay, string id)
    : BaseAnalitycsEvent(name, ("name", quest), ("type", type), ("difficulty", difficulty), ("quest_day", questDay),
        ("cluster", "-1"), ("quest_id", id))
{
    protected QuestEvent(string name, DailyQuestState quest, int questDay) : this(name,
        $"{quest.type}_{quest.requiredScore}", quest.type.ToString().ToLowerInvariant(), quest.difficulty, questDay,
        quest.name) { }
}

public sealed class QuestAvailableEvent(DailyQuestState quest, int questDay)
    : QuestEvent("quest_available", quest, questDay);

public sealed class QuestCompletedEvent : QuestEvent
{
    public QuestCompletedEvent(DailyQuestState quest, int questDay) : base("quest_completed", quest, questDay) =>
        GroupUsage = AnalyticGroupUsageType.CreateNewGroup;

    /// <summary>All quests of the day.</summary>
    public QuestCompletedEvent(int questDay)
        : base("quest_completed", "master_day_" + questDay, "master", 4, questDay, "master_0") =>
        GroupUsage = AnalyticGroupUsageType.CreateNewGroup;
}

public sealed class DailyGiftClaimedEvent : BaseAnalitycsEvent
{
    public DailyGiftClaimedEvent(int streak, int highest)
        : base("daily_gift_claimed", ("streak_current", streak), ("streak_maximum", highest)) =>
        GroupUsage = AnalyticGroupUsageType.CreateNewGroup;
}

public sealed class AchievementAvailableEvent(AchievementType achievement, AchievementRank tier)
    : BaseAnalitycsEvent("achievement_available", ("achievement_name", achievement.ToString()), ("tier", (int)tier),
        ("current_level", Game.currentLevel));

public sealed class AchievementCompletedEvent : BaseAnalitycsEvent
{
    public AchievementCompletedEvent(AchievementType achievement, AchievementRank tier)
        : base("achievement_completed", ("achievement_name", achievement.ToString()), ("tier", (int)tier),
            ("current_level", Game.currentLevel)) =>
        GroupUsage = AnalyticGroupUsageType.CreateNewGroup;
}
