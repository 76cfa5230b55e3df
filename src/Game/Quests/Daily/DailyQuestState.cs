namespace Zimoweave;

/// <summary>One of today's quests with its progress. It is stored, and copied to the server.</summary>
public sealed class DailyQuestState
{
    public string name = "";
    public DailyQuestType type;
    public int requiredScore, score;
    public bool completed, rewardsCollected;
    /// <summary>The quest's slot in the day, from easy (0) to hard (2).</summary>
    public int difficulty;
    public List<Reward> rewards = [];
    /// <summary>True if the player has seen that the quest is completed.</summary>
    public bool userShown;
    /// <summary>The obstacle that the title names, if the quest asks for levels with a certain one.</summary>
    public LevelFeatures ingredient;
    /// <summary>The category from which the quest was drawn. Null in records of earlier versions.</summary>
    public QuestCategory? pool;
    public QuestCounterType counter;

    /// <summary>The reward, including what the jigsaw event adds.</summary>
    internal List<Reward> Prize => CurrentPrize.Of($"quest_{GetDifficultyIndex()}", rewards);
    internal int Percentage => 100 * score / Math.Max(1, requiredScore);

    /// <summary>Returns the slot from 0 to 2. Records of earlier versions count their slots from 1.</summary>
    public int GetDifficultyIndex() => pool == null ? difficulty - 1 : difficulty;

    /// <summary>Raises the score, never beyond the goal.</summary>
    public void RaiseScoreTo(int newScore)
    {
        score = Math.Clamp(newScore, Math.Min(score, requiredScore), requiredScore);
        completed |= score >= requiredScore;
    }

    /// <summary>
    /// Merges the same quest from another device. Streaks keep their own score, because a higher one may have been
    /// broken since; only a completed streak is taken over.
    /// </summary>
    internal void MergeWith(DailyQuestState other)
    {
        bool isStreak = counter is QuestCounterType.Streak or QuestCounterType.Flawless;
        if (!isStreak || other.completed) RaiseScoreTo(Math.Max(score, other.score));
        rewardsCollected |= other.rewardsCollected;
    }

    public override string ToString() => $"{type} [{score}/{requiredScore}]";
}
