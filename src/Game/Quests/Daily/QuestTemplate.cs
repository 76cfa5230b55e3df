namespace Zimoweave;

/// <summary>A day holds no two of a kind. Stored.</summary>
public enum QuestCategory { Progression = 0, Skill = 1, Spend = 2, Liveops = 3 }

/// <summary>What a quest counts: never twice in a day, nor at the same place on two days running. Stored.</summary>
public enum QuestCounterType
{
    None = 0, LevelWins = 1, Streak = 2, Flawless = 3, Energy = 4, Coins = 5, Boosters = 6, EventRadizIvadure = 7,
    EventJewelRush = 8, EventZimodoku = 9, EventTinySprint = 10, EventRushHour = 11, EventJigsaw = 12,
}

/// <summary>A quest as the catalogue knows it.</summary>
/// <param name="id">The player's progress is kept under it.</param>
/// <param name="slot">Its place in the day, from easy (0) to hard (2).</param>
/// <param name="trigger">Can it be done today?</param>
/// <param name="rewards">None: what its place pays.</param>
public sealed record QuestTemplate(string id, DailyQuestType type, QuestCategory category, QuestCounterType counter,
    int slot, int goal, Func<bool>? trigger = null, List<Reward>? rewards = null)
{
    public bool Eligible => QuestKinds.Instance.Knows(type) && trigger?.Invoke() != false;
}
