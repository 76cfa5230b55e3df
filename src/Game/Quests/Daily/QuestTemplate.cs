namespace Zimoweave;

/// <summary>
/// The categories of quests. Three quests that are drawn for a day differ in category. The numbers are stored.
/// </summary>
public enum QuestCategory { Progression = 0, Skill = 1, Spend = 2, Liveops = 3 }

/// <summary>
/// What a quest counts. Quests that are drawn for a day all count something different, and not what the same slot
/// counted on the day before. The numbers are stored.
/// </summary>
public enum QuestCounterType
{
    None = 0, LevelWins = 1, Streak = 2, Flawless = 3, Energy = 4, Coins = 5, Boosters = 6, EventRadizIvadure = 7,
    EventJewelRush = 8, EventZimodoku = 9, EventTinySprint = 10, EventRushHour = 11, EventJigsaw = 12,
}

/// <summary>A quest as the catalogue defines it.</summary>
/// <param name="id">The name under which the player's progress is stored.</param>
/// <param name="slot">The slot in the day, from easy (0) to hard (2).</param>
/// <param name="trigger">Returns true if the quest can be done today. Null means always.</param>
/// <param name="rewards">The rewards; null for the usual ones of the slot.</param>
public sealed record QuestTemplate(string id, DailyQuestType type, QuestCategory category, QuestCounterType counter,
    int slot, int goal, Func<bool>? trigger = null, List<Reward>? rewards = null)
{
    public bool Eligible => QuestKinds.Instance.Knows(type) && trigger?.Invoke() != false;
}
