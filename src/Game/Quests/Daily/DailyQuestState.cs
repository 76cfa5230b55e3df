namespace Zimoweave;

/// <summary>A quest of today, and how far the player has come with it. Stored, and copied to the server.</summary>
public sealed class DailyQuestState
{
    public string name = "";
    public DailyQuestType type;
    public int requiredScore, score;
    public bool completed, rewardsCollected;
    /// <summary>Its place in the day, from easy (0) to hard (2).</summary>
    public int difficulty;
    public List<Reward> rewards = [];
    /// <summary>What it pays now: the jigsaw may lay a pack into it.</summary>
    internal List<Reward> Prize => CurrentPrize.Of($"quest_{GetDifficultyIndex()}", rewards);
    /// <summary>The player has seen that it is done.</summary>
    public bool userShown;
    public LevelFeatures ingredient;
    public QuestCategory? pool;
    public QuestCounterType counter;

    /// <summary>Old records counted their quests from 1.</summary>
    public int GetDifficultyIndex() => pool == null ? difficulty - 1 : difficulty;

    /// <summary>Raises the score, never beyond the goal.</summary>
    public void Reach(int to)
    {
        score = Math.Clamp(to, Math.Min(score, requiredScore), requiredScore);
        completed |= score >= requiredScore;
    }

    internal int PerCent => 100 * score / Math.Max(1, requiredScore);

    /// <summary>The same quest, as another device has it. A row that was broken there stays so.</summary>
    internal void Unite(DailyQuestState other)
    {
        bool isRow = counter is QuestCounterType.Streak or QuestCounterType.Flawless;
        if (!isRow || other.completed) Reach(Math.Max(score, other.score));
        rewardsCollected |= other.rewardsCollected;
    }

    public override string ToString() => $"{type} [{score}/{requiredScore}]";
}
