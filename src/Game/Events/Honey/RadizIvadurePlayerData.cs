namespace Zimoweave;

/// <summary>The player's progress in the honey harvest.</summary>
[Stored("RadizIvadure")]
public sealed class RadizIvadurePlayerData : EventBaseDataLeaderboard
{
    /// <summary>The player's jars, with the multipliers already applied.</summary>
    public int score;
    /// <summary>Chooses the present tasks. Nothing changes it so far.</summary>
    public int milestonesReached;
    /// <summary>
    /// A number for analytics. It grows by 3 with each won level, once for each kind of booster, used or not.
    /// </summary>
    public int boostersSpent;
    /// <summary>The progress that the last won level brought for each task, until it is turned into jars.</summary>
    public int boosterShovelQuestScore, boosterRocketQuestScore, boosterPaintQuestScore, fillQuestScore;
    /// <summary>The index of the present multiplier. It rises with each win, and a lost level sets it to 0.</summary>
    public int multiplierTier;
    /// <summary>True after one more win with the highest multiplier.</summary>
    public bool multiplierFull;
    /// <summary>The number of jars that the player saw in the ranking last.</summary>
    public int collectedJarsBeforePopup;

    internal override long RunProgress => score;
    internal override string Revision => $"{base.Revision} {multiplierTier}";

    internal int QuestScore(RadizIvadureTaskType type) => QuestScoreField(type);

    /// <summary>Returns the field that holds the progress of a task, so that it can be changed.</summary>
    private ref int QuestScoreField(RadizIvadureTaskType type)
    {
        switch (type)
        {
            case RadizIvadureTaskType.BoosterShovel: return ref boosterShovelQuestScore;
            case RadizIvadureTaskType.BoosterRockets: return ref boosterRocketQuestScore;
            case RadizIvadureTaskType.BoosterPaint: return ref boosterPaintQuestScore;
            default: return ref fillQuestScore;
        }
    }

    /// <summary>Adds what a level has brought for a task.</summary>
    public void IncreaseQuestScore(RadizIvadureTaskType type, int amount)
    {
        QuestScoreField(type) += amount;
        if (type != RadizIvadureTaskType.Fill) boostersSpent++;
    }

    /// <summary>Clears the progress of all tasks: what is left over doesn't count for the next level.</summary>
    public void ResetScores()
    {
        boosterShovelQuestScore = 0;
        boosterRocketQuestScore = 0;
        boosterPaintQuestScore = 0;
        fillQuestScore = 0;
    }

    public void UpdateMultiplierTier(bool passed, int tierCount)
    {
        if (!passed)
        {
            multiplierTier = 0;
            multiplierFull = false;
        }
        else if (multiplierTier < tierCount - 1) multiplierTier++;
        else multiplierFull = true;
    }
}
