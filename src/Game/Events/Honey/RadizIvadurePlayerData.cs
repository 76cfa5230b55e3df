namespace Zimoweave;

[Stored("RadizIvadure")]
public sealed class RadizIvadurePlayerData : EventBaseDataLeaderboard
{
    /// <summary>Jars, multiplied.</summary>
    public int score;
    /// <summary>Which tasks hold. Nothing moves it so far.</summary>
    public int milestonesReached;
    public int boostersSpent;
    /// <summary>Of the level that ends, until it is banked.</summary>
    public int boosterShovelQuestScore, boosterRocketQuestScore, boosterPaintQuestScore, fillQuestScore;
    public int multiplierTier;
    /// <summary>One more level was won on the highest tier.</summary>
    public bool multiplierFull;
    /// <summary>So many jars the player has seen on the shelf.</summary>
    public int collectedJarsBeforePopup;

    internal override long Reached => score;
    internal override string Stand => $"{base.Stand} {multiplierTier}";

    internal int QuestScore(RadizIvadureTaskType type) => Of(type);

    private ref int Of(RadizIvadureTaskType type)
    {
        switch (type)
        {
            case RadizIvadureTaskType.BoosterShovel: return ref boosterShovelQuestScore;
            case RadizIvadureTaskType.BoosterRockets: return ref boosterRocketQuestScore;
            case RadizIvadureTaskType.BoosterPaint: return ref boosterPaintQuestScore;
            default: return ref fillQuestScore;
        }
    }

    /// <summary>What a level brought for a task.</summary>
    public void IncreaseQuestScore(RadizIvadureTaskType type, int amount)
    {
        Of(type) += amount;
        if (type != RadizIvadureTaskType.Fill) boostersSpent++;
    }

    /// <summary>What is left over doesn't count for the next level.</summary>
    public void ResetScores() =>
        (boosterShovelQuestScore, boosterRocketQuestScore, boosterPaintQuestScore, fillQuestScore) = (0, 0, 0, 0);

    public void UpdateMultiplierTier(bool passed, int tiers)
    {
        if (!passed) (multiplierTier, multiplierFull) = (0, false);
        else if (multiplierTier < tiers - 1) multiplierTier++;
        else multiplierFull = true;
    }
}
